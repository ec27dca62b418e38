import type { ManufactureScanRecord } from '@/api/records/process'
import { round } from '@/plain/money'

/** A record is either of units made or of units scrapped. */
export const isMade = ({ unit }: ManufactureScanRecord) => unit > 0
export const unitsOf = (record: ManufactureScanRecord) => (isMade(record) ? record.unit : record.failunit)
/** Rates keep their decimals, and a missing one is 0. */
export const rate = (price: number) => `￥${round(price, 4)}`
/** Scrapped units earn nothing. */
export const wageOf = ({ unit }: ManufactureScanRecord, price: number) => rate(price * unit)
