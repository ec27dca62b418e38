import type { Endpoint, Paging } from '@/api/endpoint'
import { $api } from '@/common'
import { sameId } from '@/plain/records'
import { recordsIn } from './usePagedList'
import { needed } from './useSave'

/**
 * Tells whether a record is gone from a list, for the `arrived` of a deletion. It asks for all rows, since the record may be on
 * any page.
 */
export async function isGone<Fields extends Partial<Paging>, Data>(list: Endpoint<Fields, Data>, fields: Omit<NoInfer<Fields>, keyof Paging>, id: number | string) {
  const data = await needed($api.postForm(list, { ...fields, page: 1, limit: -1 } as never))
  return !recordsIn(data).some((row) => sameId((row as { id: number | string }).id, id))
}
