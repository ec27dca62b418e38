import type { Endpoint, Paging } from '@/api/endpoint'
import { findRow } from './findRow'

/**
 * Tells whether a record is gone from a list, for the `arrived` of a deletion. It asks for all rows, since the record may be on
 * any page.
 */
export async function isGone<Fields extends Partial<Paging>, Data>(list: Endpoint<Fields, Data>, fields: Omit<NoInfer<Fields>, keyof Paging>, id: number | string) {
  return !await findRow(list, { ...fields, page: 1, limit: -1 } as never, id)
}
