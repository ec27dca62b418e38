import { json, type FieldValue } from '@/api/endpoint'
import type { PrintFormField, PrintOrder, PrintOrderField, PrintProcessEntry } from '@/api/records/printing'
import { t } from '@/common'
import { goodsFields, goodsText, isEmpty, typeOf, type EnteredField } from './printFields'

/** An entry while it is edited. Its time is also its `key`: see `useEdits`. */
export type EntryDraft = PrintProcessEntry & { key: string }
export const entryDraft = (entry: PrintProcessEntry): EntryDraft => ({ ...entry, key: String(entry.date).slice(0, 19) })

/** Returns the value of a field in a new order. */
export function startValue(field: PrintFormField): EnteredField {
  const type = typeOf(field)
  const value = field.scan || type === 6 ? [] : type === 8 ? Math.trunc(Number(field.dvalue)) || 0 : field.dvalue ?? ''
  return { value, text: '' }
}

/** Returns the value of a field in a stored order. An empty one stays empty, even if new orders have a default. */
export function storedValue(field: PrintOrderField, order: PrintOrder): EnteredField {
  const { key } = field
  const value = order[key]
  const texts = (name: string) => String(order[`${key}${name}`] ?? '')
  if (field.scan) {
    const detail = (value as { detail?: (PrintProcessEntry | null)[] } | undefined)?.detail
    return { value: Array.isArray(detail) ? detail.filter((entry) => entry !== null).map(entryDraft) : [], text: '' }
  }
  switch (typeOf(field)) {
    case 6: return { value: Array.isArray(value) ? value : [], text: '' }
    case 8: return { value: Number(value) === 1 ? 1 : 0, text: '' }
    case 9: return { value: Number(value) || '', text: texts('Name') }
    case 10: return Number(order[`${key}Pid`])
      ? { value: `${texts('Pid')}-${texts('Spid') || 0}`, text: goodsText(texts('Pnumber'), texts('Pname'), texts('SpColor'), texts('SpSize')) }
      : { value: '', text: '' }
    case 12: return { value: Number(value) || '', text: order.cname ? `[${order.cnumber ?? ''}]${order.cname}` : '' }
    default: return { value: (value as string | number | undefined) ?? '', text: '' }
  }
}

/** Returns the text of a field in a list. For suppliers, customers and goods, the server may send a name with the id or instead. */
export function shownText(field: PrintOrderField, order: PrintOrder): string {
  const value = order[field.key]
  if (typeOf(field) === 8) return t(Number(value) === 1 ? 'system.yes' : 'system.no')
  return storedValue(field, order).text || (typeof value === 'object' ? '' : String(value ?? ''))
}

/** Returns the name of the first required field that is empty. Processes may be empty, since their work comes later. */
export const missingField = (fields: readonly PrintFormField[], values: Record<string, EnteredField>) =>
  fields.find(({ rq, scan, key }) => rq && !scan && isEmpty(values[key]?.value))?.rename

/** Returns the fields in the server's form. Fields that were cleared are sent, too, since they would otherwise keep their value. */
export function orderFields(fields: readonly PrintFormField[], values: Record<string, EnteredField>, stored?: PrintOrder) {
  const sent: Record<string, FieldValue> = {}
  for (const field of fields) {
    const { key, scan } = field
    const { value } = values[key]!
    const isEmptied = () => !!stored && key !== 'number' && !isEmpty(storedValue(field, stored).value)
    if (scan) sent[key] = json({ detail: (value as EntryDraft[]).map(({ key: _time, ...entry }) => entry) })
    else if (isEmpty(value) && !isEmptied()) continue
    else if (typeOf(field) === 10) Object.assign(sent, goodsFields(key, String(value)))
    else sent[key] = Array.isArray(value) ? value.join() : value
  }
  return sent
}
