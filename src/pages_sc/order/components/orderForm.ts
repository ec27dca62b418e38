import type { OrderForm as OrderFields } from '@/api/order'
import type { Contact, Customer, CustomerInvoice } from '@/api/records/customer'
import type { OrderInvoice } from '@/api/records/order'
import { $common, $user, t } from '@/common'
import type { TextKey } from '@/locale'

/** A new order or draft as it is filled in. Goods and money join it when it is saved. */
export type OrderForm = Omit<OrderFields, 'detail' | 'pay' | 'paydata' | 'free' | 'freedate' | 'accountid' | 'accountname'>

export function newOrderForm(): OrderForm {
  const taker = $user.userType === 0
    ? { emp: $user.id, empname: $user.name, toPrint: $user.order_auto_print }
    : { emp: '' as const, empname: '', toPrint: 0 }
  return {
    // -1: no customer yet. 0: a new customer, who is created with the order.
    cid: -1, cname: '', contact: '', contactValue: '', number: '', ...taker,
    invoicetype: 0, invoice: '', taxidentification: '', invoiceaddress: '', invoicephone: '', bankname: '', bankaccountnumber: '',
    payed: 0, state: 0, date: $common.formatTime(new Date()), expect: '', remark: '', address: '', method: '',
  }
}

export function setCustomer(form: OrderForm, customer: Customer) {
  const [contact] = customer.contact
  form.cid = customer.id
  form.cname = customer.cname
  form.contact = contact?.id ?? ''
  form.contactValue = contact ? deliveryText(customer.cname, contact) : t('info.error-tips103')
  setInvoice(form, customer)
}

function deliveryText(cname: string, { name, phone, district, address = '' }: Contact): string {
  const parts = [
    [t('customer.name'), cname],
    [t('contact.consignee'), name],
    [t('contact.phone'), phone || t('system.none')],
    [t('system.address'), district.join('') + address],
  ]
  return parts.map((part) => part.join(':')).join()
}

/** The details of an invoice. An ordinary one needs only the first two. */
const invoiceRows: { name: Exclude<keyof OrderInvoice, 'invoicetype'>; label: TextKey; missing: TextKey }[] = [
  { name: 'invoice', label: 'invoice.invoice', missing: 'info.error-tips104' },
  { name: 'taxidentification', label: 'invoice.taxIdentification', missing: 'info.error-tips105' },
  { name: 'invoiceaddress', label: 'system.address', missing: 'info.error-tips106' },
  { name: 'invoicephone', label: 'system.phone', missing: 'info.error-tips107' },
  { name: 'bankname', label: 'invoice.bankname', missing: 'info.error-tips108' },
  { name: 'bankaccountnumber', label: 'invoice.bankaccountnumber', missing: 'info.error-tips109' },
]
const askedRows = ({ invoicetype }: OrderForm) => invoiceRows.slice(0, [0, 2, 6][Number(invoicetype)])

export function setInvoice(form: OrderForm, invoice: CustomerInvoice) {
  const record = { ...invoice, taxidentification: invoice.taxIdentification }
  for (const { name } of invoiceRows) form[name] = record[name]
}

/** Returns the message for the first detail that the chosen kind of invoice lacks. */
export const checkInvoiceRight = (form: OrderForm) => askedRows(form).find(({ name }) => !form[name])?.missing

export const invoiceText = (form: OrderForm) => askedRows(form).map(({ name, label }) => `${t(label)}:${form[name]}`).join()
