import type { Endpoint, Ids } from '@/api/endpoint'
import { $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'
import { useAction } from '@/composables/useAction'
import type { PagedList } from '@/composables/usePagedList'

interface Code { id: number; number: string }
type IdsName = 'id' | 'ids' | 'deleteId'

/** Scraps codes that work or goods are booked on, one or all that are ticked. `name` is what the endpoint calls their ids. */
export function useScrap<Row extends Code>(
  endpoint: Endpoint<Partial<Record<IdsName, Ids>>, unknown>, list: Pick<PagedList<Row>, 'rows' | 'reload' | 'isOutdated'>, name: IdsName = 'id',
) {
  const scrap = useAction({
    ask: 'info.check-scrap',
    name: namesOf,
    endpoint,
    fields: (codes: readonly Code[]): Partial<Record<IdsName, Ids>> => ({ [name]: codes.map(({ id }) => id).join() }),
    async arrived(codes) {
      await list.reload()
      // What could not be read tells nothing.
      if (list.isOutdated.value) throw new RequestFailed()
      const left = new Set(list.rows.value.map(({ id }) => id))
      if (codes.every(({ id }) => left.has(id))) return false
      // The list shows by now which ones are gone.
      throw new RequestFailed()
    },
    toast: 'info.handle-succ', delay: 1200, reread: () => void list.reload(),
  })
  return (codes: readonly Code[]) => (codes.length ? scrap(codes) : $Show.error(t('info.error-tips079')))
}

/** Hundreds may be ticked: then their count says more than their names. */
function namesOf(codes: readonly Code[]): string {
  const names = codes.slice(0, 6).map(({ number }) => number).join(', ')
  return codes.length > 6 ? `${names} … (${codes.length})` : names
}
