/*
 * Captions for production progress. The three counts have counterparts for totals that begin with
 * `sum`. Keys are case-sensitive, so `PieceInfo` is read as `plan.PieceInfo`.
 */
import { texts } from './texts'

export default texts({
  generatedUnit: ['生成数', 'Coded'],
  completedUnit: ['完成数', 'Completed'],
  notCompletedUnit: ['未完成数', 'Not completed'],
  sumGeneratedUnit: ['总生成数', 'Total coded'],
  sumCompletedUnit: ['总完成数', 'Total completed'],
  sumNotCompletedUnit: ['总未完成数', 'Total not completed'],
  productionInfo: ['生产详情', 'Production details'],
  PieceInfo: ['计件记录', 'Piecework records'],
  createPurchase: ['已创建采购单', 'Purchase order created'],
  isPick: ['是否领料', 'Materials picked'],
  isParts: ['是副件单', 'Is Parts'],
})
