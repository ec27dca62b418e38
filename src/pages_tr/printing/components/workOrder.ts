import type { FieldValue } from '@/api/endpoint'
import type { ScannedPrintOrder } from '@/api/records/printing'
import type { EnteredField } from './printFields'

type Field = ScannedPrintOrder['eitems'][number]

/** Returns the type of a field. On work orders, the paper and the supplier have the type that the company has set. */
export const workOrderType = ({ key, type }: Field) => (key === 'cid' ? 12 : type)

/** Returns the fields of a scanned order that the user can change. Pictures can be changed only in the office. */
export const changeableFields = ({ eitems = [], order }: ScannedPrintOrder) =>
  eitems.filter((field) => workOrderType(field) !== 6).map((field) => ({ ...field, entered: valueOf(field, order) }))

function valueOf(field: Field, order: ScannedPrintOrder['order']): EnteredField {
  const value = field.value ?? ''
  const named = (number: string, name: string) => (value && order?.[name] ? `[${order[number] ?? ''}]${order[name]}` : String(value))
  const { key } = field
  switch (workOrderType(field)) {
    case 8: return { value: value === '是' ? 1 : value === '否' ? 0 : value, text: '' }
    case 9: return { value, text: named(`${key}Number`, `${key}Name`) }
    case 10: return { value, text: [named(`${key}Pnumber`, `${key}Pname`), order?.[`${key}Attribute`]].filter(Boolean).join('_') }
    case 12: return { value, text: named('cnumber', 'cname') }
    default: return { value, text: '' }
  }
}

export const enteredFields = (order: ScannedPrintOrder) => Object.fromEntries(changeableFields(order).map(({ key, entered }) => [key, entered]))

export const workOrderFields = (order: ScannedPrintOrder, values: Record<string, EnteredField>): Record<string, FieldValue> =>
  Object.fromEntries(changeableFields(order).map(({ key }) => [key, values[key]!.value as FieldValue]))
