import type { PrintDeliveryLine, PrintDeliveryNote } from '@/api/records/printing'
import { dayText, twoDigits } from '@/plain/dates'
import { t } from '@/common'
import { phrase } from '@/locale/phrase'

export const newLine = (): PrintDeliveryLine => ({ id: '', oid: '', onumber: '', name: '', type: 0, amount: 0, price: 0, note: '' })
export const newNote = (deliveryNumber = '', today = new Date()): PrintDeliveryNote =>
  ({ date: dayText(today), deliveryNumber, cid: '', cname: '', sender: '', data: [] })

/** Returns a number for a new note: "2612201607001" at 16:07 on 20 December 2026. */
export const proposedNumber = (now = new Date()) =>
  `${[now.getFullYear() % 100, now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes()].map(twoDigits).join('')}001`

const isUntouched = ({ id, name, amount, price, note, oid }: PrintDeliveryLine) => !id && !name && !amount && !price && !note && !oid
export const filledLines = ({ data }: PrintDeliveryNote) => data.filter((line) => !isUntouched(line))

/** Returns why a note cannot be sent. The user must complete or delete a line that was begun: it is never left out silently. */
export function wrongIn(note: PrintDeliveryNote): string | undefined {
  if (!note.cid) return t('info.error-tips037')
  if (!note.deliveryNumber) return phrase('system.input', 'search.sendnumber')
  const at = note.data.findIndex((line) => !isUntouched(line) && (!line.name || !(Number(line.amount) > 0)))
  if (at >= 0) return `${at + 1}. ${phrase('system.input', note.data[at]!.name ? 'system.count' : 'system.pname')}`
}
