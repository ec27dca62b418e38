/*
 * Turns a delivery note and its grouped goods into display texts, and arranges them as the
 * description of a picture. `notePicture` takes the head, the lines and the total from the other
 * functions here, while the bill arrives as finished texts. All labels are translated at the time
 * of the call.
 */
import type { Send, SendGroupLine } from '@/api/records/order'
import { $user, t } from '@/common'
import type { DocumentPicture } from '@/flows/orders/drawDocument'
import { moneyText, priceText } from '@/plain/money'
import { commonWord, packText } from '@/plain/quantity'

/** Returns the texts above the goods, two for each line. */
export const headTexts = (note: Send, company: string) => [
  [`${t('system.customer')}:${note.customer?.name ?? ''}`, `${t('system.sendDate')}:${note.senddate}`],
  [note.number && `${t('system.saleNumber')}:${note.number}`, note.completeDate && `${t('system.completeTime')}:${note.completeDate}`],
  [`${t('system.user')}:${note.creator}`, company],
] as const

/**
 * Loose parts are added only above 0, and a missing sum is shown as 0. The packing word is drawn
 * from all lines together.
 */
export const totalText = ({ sumAmount, sumParts, sumUnit }: Send, lines: readonly SendGroupLine[]) =>
  `${sumAmount || 0}${commonWord(lines.map(({ packing }) => packing), $user.pack)}${sumParts > 0 ? sumParts : ''},${t('system.totalprice')}${sumUnit || 0}`

/**
 * Formats one line of goods. The prices are always included, so a caller that must hide them has
 * to leave them out itself.
 */
export function lineTexts(line: SendGroupLine) {
  // The user's unit steps in only if `basePack` is undefined, not if it is null or empty.
  const { amount, parts, packing, basePack = $user.unit, punit } = line
  // A count of 0 yields `false` and is filtered out: 2 箱 and 5 双 give "2箱5双", 2 箱 alone give "2箱",
  // and neither gives an empty text, shown as 0 below.
  const counted = [amount > 0 && amount + packing, parts > 0 && parts + basePack].filter(Boolean).join('')
  // Colour 红 and size 38 give the spec "红/38". With only one of them there is no slash, and with
  // neither the word for standard appears.
  return {
    number: line.pnumber,
    name: `${line.pname}(${packText({ unit: punit, basePack, packing })})`,
    spec: [line.color, line.size].filter(Boolean).join('/') || t('system.standard'),
    count: counted || '0',
    price: `￥${priceText(line.price)}`,
    money: `￥${moneyText(line.sumPrice)}`,
  }
}

/** Returns what the customer owed before, has paid that day, and owes now. Amounts below 0 are the customer's credit. */
export const billTexts = ({ sumLast, sumPay, sumNeedPay }: NonNullable<Send['dayBill']>) => [
  `${t(sumLast > 0 ? 'send.lastPay' : 'send.lastBalance')}:${moneyText(Math.abs(sumLast))}`,
  `${t('send.payNow')}:${moneyText(sumPay)}`,
  `${t(sumNeedPay > 0 ? 'send.customerPay' : 'send.customerBalance')}:${moneyText(Math.abs(sumNeedPay))}`,
]

/**
 * Each line of goods takes two rows, with the name below the number and the sum below the price.
 * Without `showPrice` the price column, its cells and the total price must all go together, since
 * cells match the columns by position. An empty `bill` adds no row of sums.
 */
export function notePicture(
  note: Send, lines: readonly SendGroupLine[], company: string, sign: string, showPrice: boolean, bill: readonly string[],
): DocumentPicture {
  const goods = t('system.pnumber')
  return {
    name: note.number,
    head: headTexts(note, company),
    columns: showPrice
      ? [[goods, 12], [t('system.spec'), 112], [t('system.price'), 215], [t('system.count'), 287]]
      : [[goods, 12], [t('system.spec'), 150], [t('system.count'), 287]],
    rows: lines.map(lineTexts).map(({ number, spec, price, count, name, money }) =>
      (showPrice ? [[number, spec, price, count], [name, '', money, '']] : [[number, spec, count], [name, '', '']])),
    sums: [
      [`${t('system.count')}:${totalText(note, lines)}`, ...showPrice ? [`${t('system.totalprice')}:${moneyText(note.sumPrice)}`] : []],
      ...bill.length ? [bill] : [],
    ],
    sign, signDate: note.signDate,
  }
}
