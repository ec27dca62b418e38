/*
 * Turns an order into the texts of a shareable document, and those texts into the description of a
 * picture. `sharedOrder` formats each line and adds up the lines that are still ordered, and
 * `orderPicture` arranges its result in columns, rows and sums. `orderTotals` calculates both the
 * single lines and the whole, so the two follow the same rules.
 */
import type { Order } from '@/api/records/order'
import { $user, t } from '@/common'
import type { DocumentPicture } from '@/flows/orders/drawDocument'
import { isOrdered, orderTotals } from '@/flows/orders/orderTotals'
import { phrase } from '@/locale/phrase'
import { moneyText } from '@/plain/money'
import { commonWord, packText } from '@/plain/quantity'

/** A line as the document shows it. A line that is no longer ordered has neither count nor money. */
export interface DocumentLine { id: number; isFirst: boolean; number: string; name: string; spec: string; count: string; price: string; money: string }

/** Turns an order into a document: its lines by product, and its totals. */
export function sharedOrder(order: Order) {
  // Holds the product of the last line that is still ordered. Lines that are no longer ordered
  // leave it alone: of three lines of one product whose first was dropped, the second is marked as
  // first. This relies on lines of a product standing together in `order.detail`.
  let product: number | undefined
  const lines = order.detail.map((line): DocumentLine => {
    const isCounted = isOrdered(line)
    const { packs, loose, money } = orderTotals([line])
    const isFirst = isCounted && line.pid !== product
    if (isCounted) product = line.pid
    // The unit price stays on a line that is no longer ordered, while its count and money are
    // empty. A line without a color shows the word for standard instead of color and size.
    return {
      id: line.id, isFirst, number: line.pnumber, name: `${line.pname}(${packText({ unit: line.punit, packing: line.packing, basePack: line.basePack })})`,
      spec: line.color ? `${line.color}/${line.size}` : t('system.standard'),
      count: isCounted ? countText(packs, loose, line.packing, line.basePack) : '',
      price: `￥${line.price || 0}`, money: isCounted ? `￥${moneyText(money)}` : '',
    }
  })
  const ordered = order.detail.filter(isOrdered)
  const { packs, loose, units, money } = orderTotals(ordered)
  // Lines that are no longer ordered have no say in the words for packs and units.
  const packWord = commonWord(ordered.map(({ packing }) => packing), $user.pack)
  const unitWord = commonWord(ordered.map(({ basePack }) => basePack), $user.unit)
  // `money` is added up from the lines, but `open` starts from the order's own sum: with a sum of
  // 100, 5 free and 60 paid, 35 are open.
  return {
    lines,
    count: `${countText(packs, loose, packWord, unitWord)},${t('system.sumTo')}${units}${unitWord}`,
    money: `￥${moneyText(money)}`,
    pay: `￥${moneyText(order.paySum)}`,
    free: `￥${moneyText(order.freeSum)}`,
    open: `￥${moneyText(order.sum - order.freeSum - order.paySum)}`,
  }
}

/**
 * Leaves out a part that is zero: 2 packs and 3 loose give both parts without a space, 0 packs and
 * 3 loose give the loose part alone, and nothing at all gives "0".
 */
const countText = (packs: number, loose: number, packWord: string, unitWord: string) =>
  [packs > 0 && packs + packWord, loose > 0 && loose + unitWord].filter(Boolean).join('') || '0'

/** Turns an order into a picture, which contains no money without `showPrice`. */
export function orderPicture(order: Order, company: string, sign: string, showPrice: boolean): DocumentPicture {
  const { lines, count, money, pay, free, open } = sharedOrder(order)
  const goods = `${t('system.pnumber')}&${t('system.pname')}`
  // There are four columns with prices and three without, and `rows` below must have as many
  // cells. Change both together.
  const columns = showPrice
    ? [[goods, 12], [t('system.spec'), 128], [t('system.count'), 200], [`${t('system.price')}&${t('system.subtotal')}`, 280]] as const
    : [[goods, 12], [t('system.spec'), 185], [t('system.count'), 285]] as const
  // Each line takes two rows, with the name and the money below the number and the price. Every
  // text with money depends on `showPrice`, so a new one needs the same condition.
  return {
    name: order.number,
    head: [
      [`${t('system.onumber')}:${order.number}`, `${t('system.date')}:${order.cdate}`],
      [`${t('system.customer')}:${order.customer?.name ?? ''}`, `${t('system.user')}:${order.empName}`],
      [company],
    ],
    columns,
    rows: lines.map((line) => (showPrice
      ? [[line.number, line.spec, line.count, line.price], [line.name, '', '', line.money]]
      : [[line.number, line.spec, line.count], [line.name, '', '']])),
    sums: [
      [`${t('system.totalCount')}:${count}`, ...showPrice ? [`${t('system.totalMoney')}:${money}`] : []],
      ...showPrice ? [[`${t('orderShare.pay')}:${pay}`, `${t('orderShare.free')}:${free}`, `${t('orderShare.need')}:${open}`]] : [],
    ],
    sign, signDate: order.signDate,
  }
}

/** Returns the caption of the signature. */
export const signTitle = () => phrase('system.customer', 'system.sign')
