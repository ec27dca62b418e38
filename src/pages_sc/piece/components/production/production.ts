import type { ManufactureScanRecord } from '@/api/records/process'
import { round } from '@/plain/money'

/** A record is either of units made or of units scrapped. */
export const isMade = ({ unit }: ManufactureScanRecord) => unit > 0
export const unitsOf = (record: ManufactureScanRecord) => (isMade(record) ? record.unit : record.failunit)
/** Scrapped units earn nothing. */
export const wageOf = ({ unit }: ManufactureScanRecord, price: number) => `￥${round(price * unit, 4)}`
