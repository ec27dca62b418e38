/*
 * Holds a title and the caption for switching the display.
 */
import { texts } from './texts'

export default texts({
  change: ['切换显示', 'SwitchDisplay'],
  title: ['发货单', 'Invoice'],
})
