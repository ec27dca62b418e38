/*
 * Turns an order and the user's edits into the one flat record that saves it. headForm takes the
 * editable head out of the order, with the delivery method already in the form that is sent.
 * orderFields joins that head to the unchanged fields and adds the new lines as JSON, while the
 * contact also goes along as text.
 */
import { json } from '@/api/endpoint'
import type { OrderEdit } from '@/api/order'
import type { Order, OrderDetail } from '@/api/records/order'
import { t } from '@/common'
import { sentValue } from '@/locale/values'

/** The fields of an order's head that the user can change. */
export type HeadForm = Pick<Order, 'payed' | 'method' | 'address' | 'remark' | 'account'>

export const headForm = ({ payed, method, address, remark, account }: Order): HeadForm =>
  ({ payed, method: sentValue(method), address, remark, account })

/** Returns the order with its edited head and new lines, in the server's form. */
export function orderFields(order: Order, edited: HeadForm, added: readonly OrderDetail[]): OrderEdit {
  const {
    id, number, date, cdate, emp, empName, state, sum, paySum, freeSum, totalUnit, pri, customer, contact,
    invoicetype, invoice, taxidentification, invoiceaddress, invoicephone, bankname, bankaccountnumber,
  } = order
  const { account, ...head } = edited
  // Lines left at 0 units are dropped. The pack size goes out under another name, a missing spid
  // becomes 0, and the negative id that a new line has on the page is not sent.
  const lines = added.filter(({ unit }) => unit > 0).map(({ pid, spid = 0, punit, price, unit, valid, remark }) =>
    ({ pid, spid, odpunit: punit, price, unit, valid, remark }))
  // With no contact at all, contact is sent empty. With id 3 it is 3, and with id 0 the field is
  // missing altogether, while contactValue is empty.
  return {
    id, number, date, cdate, emp, empName, state, sum, paySum, freeSum, totalUnit, pri,
    invoicetype, invoice, taxidentification, invoiceaddress, invoicephone, bankname, bankaccountnumber,
    ...head, cid: customer?.id, cname: customer?.name, accountid: account?.id, accountname: account?.name,
    adddetail: json(lines), addpay: 0, addfree: 0, balancePay: '', balanceFree: '',
    // A contact without an id is left as it is.
    ...contact && !(contact.id > 0) ? {} : { contact: contact?.id ?? '' },
    contactValue: contact && contact.id > 0 ? contactText(contact, customer?.name) : '',
  }
}

function contactText({ name, phone, district, address }: NonNullable<Order['contact']>, customer = '') {
  const parts = [
    ['customer.name', customer], ['contact.people', name], ['contact.phone', phone], ['contact.transAddress', district.join('') + address],
  ] as const
  // Without an argument, join puts commas between the parts. An empty value keeps its caption.
  return parts.map(([caption, value]) => `${t(caption)}:${value}`).join()
}
