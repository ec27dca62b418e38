/*
 * Captions for invoice details: title, taxpayer number, bank and bank account.
 */
import { texts } from './texts'

export default texts({
  title: ['发票信息', 'Invoice info'],
  invoice: ['发票抬头', 'Invoice title'],
  taxIdentification: ['纳税人识别号', 'Taxpayer number'],
  bankname: ['开户银行', 'Bank'],
  bankaccountnumber: ['银行账号', 'Bank account'],
})
