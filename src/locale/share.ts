/*
 * Captions for sharing: two lines that advertise the app, and names for what is shared.
 */
import { texts } from './texts'

export default texts({
  homeDesc1: ['手机管理工厂', 'Run your factory by phone'],
  homeDesc2: ['订单、库存、计件随手查', 'Orders, stock and piecework at hand'],
  order: ['订货单', 'Sales order'],
  advance: ['员工预支', 'Employee advance'],
  share: ['分享', 'Share'],
})
