/*
 * Titles for registering as an employee or as a customer.
 */
import { texts } from './texts'

export default texts({
  title1: ['员工注册', 'Employee Registration'],
  title2: ['客户注册', 'Customer Registration'],
})
