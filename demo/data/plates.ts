import type { ManufactureCode } from '../../src/api/records/process'
import { Table } from '../table'
import type { Work } from './pieces'

/** A whole plate: one code over bundles of several colours and sizes. */
export interface Plate {
  id: number
  number: string
  code: string
  snumber: string
  planId: number
  cid: number
  remark: string
  date: string
  print: number
  printdate: string
}

/** A bundle with a production code, `plate` 0 when it stands alone. */
export interface PlateBundle extends Pick<ManufactureCode, 'id' | 'number' | 'code' | 'pack' | 'unit' | 'snumber' | 'date' | 'print' | 'printdate'> {
  plate: number
  pid: number
  spid: number
  cid: number
  oid: number
  planId: number
}

/** Units of a step that somebody made on a bundle, or scrapped: then `unit` is 0. */
export interface Production extends Work {
  failUnit: number
  /** Set when the quantity was corrected: 0 units no longer tell. */
  isScrap?: boolean
}

/** Plates and bundles share their ids, since lists hold either. */
export const plateIds = 500_000
export const plates = new Table<Plate>([], plateIds)
export const plateBundles = new Table<PlateBundle>()
export const productions = new Table<Production>()
