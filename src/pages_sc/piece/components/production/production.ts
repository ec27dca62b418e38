import type { ManufactureScanRecord } from '@/api/records/process'
import { round } from '@/plain/money'

/** Whether a record counts units that were made. Otherwise it counts scrapped ones. */
export const isMade = ({ unit }: ManufactureScanRecord) => unit > 0
export const unitsOf = (record: ManufactureScanRecord) => (isMade(record) ? record.unit : record.failunit)
/** Formats a rate with all its decimals. A missing one is 0. */
export const rate = (price: number) => `￥${round(price, 4)}`
/** Returns the wages of a record. Scrapped units earn nothing. */
export const wageOf = ({ unit }: ManufactureScanRecord, price: number) => rate(price * unit)
