/*
 * Captions for three ways to sign in, registered as the namespace `index`.
 */
import { texts } from './texts'

export default texts({
  userLogin: ['员工登录', 'employeeLogin'],
  customerLogin: ['客户登录', 'customerLogin'],
  scanLogin: ['扫码登录', 'scanLogin'],
})
