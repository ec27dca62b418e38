import type { FieldValue } from '@/api/endpoint'
import type { PrintFieldSettings, PrintFieldType, PrintProcessEntry } from '@/api/records/printing'
import type { TextKey } from '@/locale'
import type { DatePickResult } from '@/plain/periods'

/** The types of fields. Companies cannot add customer fields: there is only one, `cid`. */
export const typeNames: Record<PrintFieldType, TextKey> = {
  1: 'system.character', 2: 'system.date', 3: 'system.integer', 4: 'system.decimals', 5: 'system.singleChoice', 6: 'system.picture',
  7: 'system.text', 8: 'system.switch', 9: 'system.supply', 10: 'system.goods', 11: 'system.link', 12: 'system.customer',
}

const builtIn: Partial<Record<string, PrintFieldType>> = { supply: 9, cid: 12, zhizhang: 10 }
/** Returns the type of a field. Some built-in fields have a fixed type, whatever the company has set. */
export const typeOf = ({ key, type }: { key: string; type: PrintFieldType }): PrintFieldType => builtIn[key] ?? type

/** A value as it is entered: a text, a number, an id, pictures, or the records of a process. */
export type Entered = string | number | string[] | PrintProcessEntry[]
/** A value with its text. Only suppliers, products and customers have a text. */
export interface EnteredField { value: Entered; text: string }

export const isEmpty = (value: unknown) =>
  value === '' || value === null || value === undefined || (Array.isArray(value) && !value.length)

/** Returns how many decimals a number field has. The settings store them as a step: 0.1, 0.01 and so on. */
export const decimalsOf = (option?: PrintFieldSettings | null, unsaid = 1): number =>
  (Number(option?.num_step) ? Math.max(1, Math.round(-Math.log10(Number(option!.num_step)))) || 1 : unsaid)

export const dateFormats = [
  'yyyy-MM-dd', 'yyyy/MM/dd', 'yyyy年MM月dd', 'yyyy-MM-dd HH:mm', 'yyyy/MM/dd HH:mm', 'yyyy年MM月dd HH:mm',
  'yyyy-MM-dd HH:mm:ss', 'yyyy/MM/dd HH:mm:ss', 'yyyy年MM月dd HH:mm:ss',
] as const

/** Returns how precise the dates of a format are. */
export const precisionOf = (format = ''): 'day' | 'minute' | 'second' => (format.includes('s') ? 'second' : format.includes('m') ? 'minute' : 'day')

/** Writes a picked date or time in its format. A date without a time gets midnight. */
export function writeDate({ obj: { year = '', month = '', day = '', hour = '00', minute = '00', second = '00' } }: DatePickResult, format = ''): string {
  const date = format.includes('年') ? `${year}年${month}月${day}` : [year, month, day].join(format.includes('/') ? '/' : '-')
  const time = { day: [], minute: [hour, minute], second: [hour, minute, second] }[precisionOf(format)].join(':')
  return time ? `${date} ${time}` : date
}

/** "[RB6007]帆布鞋 黑色-41" */
export const goodsText = (number: string, name: string, color?: string | null, size?: string | null) =>
  `[${number}]${name}${color && size ? ` ${color}-${size}` : ''}`

/**
 * Returns the fields that send goods from the order form: "pid-spid" and both ids. A scanned work order sends "pid_spid".
 */
export function goodsFields(key: string, value: string): Record<string, FieldValue> {
  const [pid = '', spid = ''] = value.split('-')
  return { [key]: value, [`${key}Pid`]: pid, [`${key}Spid`]: spid }
}
