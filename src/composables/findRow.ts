import type { Endpoint } from '@/api/endpoint'
import { $api } from '@/common'
import { sameId } from '@/plain/records'
import { recordsIn, type RowOf } from './usePagedList'
import { needed } from './useSave'

/** Reads a row of a list again. `fields` ask for all rows among which it may be. */
export async function findRow<Fields, Data>(list: Endpoint<Fields, Data>, fields: NoInfer<Fields>, id: number | string): Promise<RowOf<Data> | undefined> {
  const rows = recordsIn(await needed($api.postForm(list, fields as never)))
  return rows.find((row) => sameId((row as { id: number | string }).id, id))
}
