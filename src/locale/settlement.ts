/*
 * Captions for settlement: the account, its balances and the clearing date.
 */
import { texts } from './texts'

export default texts({
  account: ['结算账号', 'Settlement account'],
  money: ['清算余额', 'Cleared balance'],
  balance: ['金额统计', 'Account total'],
  date: ['清算日期', 'Clearing date'],
})
