import type { OrderInvoice, OrderPay, OrderState } from '../../src/api/records/order'
import { customers } from './customers'
import { companyAccounts } from './money'
import { products } from './products'
import { dayAgo, numbered, seeded, timeAgo } from './seed'

export interface KnownLine {
  id: number
  pid: number
  spid: number
  unit: number
  /** Units per pack when it was ordered. */
  punit: number
  price: number
  valid: 0 | 1
  /** Units shipped, and units that came back. */
  sended: number
  cancelUnit: number
  remark: string
}

/** An order, or a draft when its `type` is 0; money and quantities are summed when somebody asks. */
export interface KnownOrder extends OrderInvoice {
  id: number
  type: 0 | 1
  number: string
  date: string
  expect: string
  state: OrderState
  cid: number
  emp: number
  contact: number
  accountid: number
  payed: 0 | 1
  remark: string
  method: string
  address: string
  sign: string
  signDate: string
  attach: { path: string }[]
  pay: OrderPay[]
  free: OrderPay[]
  lines: KnownLine[]
}

const random = seeded(71)
const open = products.filter(({ valid, specs }) => valid & 1 && specs.length)
const buyers = customers.filter(({ state, valid }) => state === '合作中' && valid)
const remarks = ['', '', '', '', '鞋盒贴客户商标', '月底前发齐', '分两批发货', '外箱写明尺码']

let lineId = 0
/** One colour of a style, a pack or two of each size: that is how shops order. */
function linesOf(sentShare: number): KnownLine[] {
  return Array.from({ length: random.whole(1, 3) }, () => random.pick(open)).flatMap(({ id, specs }) => {
    const { color } = random.pick(specs)
    return specs.filter((spec) => spec.color === color && random.chance(0.8)).map((spec) => {
      const unit = random.whole(1, 4) * 12
      return {
        id: ++lineId, pid: id, spid: spec.id, unit, punit: 12, price: Number(spec.price), valid: 1 as const,
        sended: sentShare === 1 || random.chance(sentShare) ? unit : 0, cancelUnit: 0, remark: '',
      }
    })
  })
}

let payId = 0
function payment(money: number, date: string): OrderPay {
  const account = random.pick(companyAccounts)
  return { id: ++payId, date, money, img: [], accountId: account.id, accountName: account.name, balanced: 0 }
}

const stateAfter = (days: number): OrderState => {
  if (days < 3) return random.chance(0.6) ? 0 : 1
  if (days < 12) return random.pick([1, 1, 3])
  return random.pick([3, 4, 4, 4, 4, 5, -1])
}

const drafts = 8
export const orders: KnownOrder[] = Array.from({ length: 150 + drafts }, (_, index) => {
  const id = 150 + drafts - index
  const type = index < drafts ? 0 : 1
  const days = type ? Math.floor((index - drafts) * 0.7) : index
  const state = type ? stateAfter(days) : 0
  const buyer = index === drafts + 2 || index === drafts + 9 ? customers[0]! : random.pick(buyers)
  const lines = linesOf({ 3: 0.5, 4: 1, 5: 1 }[state as number] ?? 0)
  const sum = lines.reduce((total, { unit, price }) => total + unit * price, 0)
  const paid = state === 4 && random.chance(0.7) ? 1 : Number(random.chance(0.3)) * 0.3
  const { invoice, taxIdentification, invoiceaddress, invoicephone, bankname, bankaccountnumber } = buyer
  return {
    id, type, number: numbered(type ? 'XS' : 'CG', id, 5), date: timeAgo(days, 9 + (id % 9), id % 60),
    expect: dayAgo(days - 15), state, cid: buyer.id,
    emp: buyer.emp, contact: buyer.contact[0]!.id, accountid: 1, payed: paid === 1 ? 1 : 0, remark: random.pick(remarks),
    method: '', address: '',
    sign: '', signDate: '', attach: [], pay: paid ? [payment(Math.round(sum * paid), timeAgo(Math.max(0, days - 2), 15))] : [], free: [], lines,
    invoicetype: 0, invoice, taxidentification: taxIdentification, invoiceaddress, invoicephone, bankname, bankaccountnumber,
  }
})
