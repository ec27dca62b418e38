/*
 * Captions for wage advances, each a pair of Chinese and English.
 */
import { texts } from './texts'

export default texts({
  date: ['预支日期', 'Advance date'],
  round: ['预支周期', 'Advance period'],
  money: ['预支金额', 'Advance amount'],
  sumMoney: ['已预支工资', 'Wages advanced'],
  scanMoney: ['计件工资', 'Piecework wages'],
})
