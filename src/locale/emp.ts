/*
 * Captions for employee accounts, where `rankname1` to `rankname3` name the levels from platform
 * management down to ordinary employees.
 */
import { texts } from './texts'

export default texts({
  rank: ['账号等级', 'Account Level'],
  rankname1: ['总平台管理', 'Total Platform Management'],
  rankname2: ['公司管理员', 'Company Administrator'],
  rankname3: ['普通员工', 'Ordinary employees'],
  valid: ['是否启用', 'Enabled'],
  loginAgain: ['重新登录', 'loginAgain'],
})
