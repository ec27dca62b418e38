/*
 * Captions for setting up processes, with their sequence, prices and templates. Plain names such
 * as `name` and `order` recur in other tables, and only the namespace keeps them apart:
 * `process.order` is a sequence, while `printing.order` is a printing order.
 */
import { texts } from './texts'

export default texts({
  checkProcess: ['质检工序', 'Quality check process'],
  showPrice: ['显示价格', 'Show price'],
  isOpen: ['是否开启', 'Enabled'],
  name: ['工序名称', 'processName'],
  order: ['工序顺序', 'Process order'],
  yes: ['已设工序', 'Processes set'],
  no: ['未设工序', 'No processes set'],
  rate: ['比例设置', 'Rate settings'],
  price: ['工序价格', 'Process price'],
  syncPrice: ['价格同步', 'Sync prices'],
  modelName: ['模板名称', 'Template name'],
  modelSelect: ['模板选择', 'Choose template'],
  modelInput: ['插入新工序', 'Insert process'],
  mainProcess: ['主工序', 'Main processes'],
  specProcess: ['规格工序', 'Spec processes'],
  tips: ['(红色有计件码,请慎改)', '(Red has piece codes, edit with care)'],
  rolePrice: ['角色工价', 'Price by role'],
  timePrice: ['时间工价', 'Price by time'],
  rp: ['工价', 'Piece rate'],
  jump: ['可跳过', 'Can be skipped'],
})
