import type { Endpoint, Ids } from '@/api/endpoint'
import { $Show, t } from '@/common'
import { useAction } from '@/composables/useAction'

interface Code { id: number; number: string }
type IdsName = 'id' | 'ids' | 'deleteId'

/**
 * Scraps one code, or all that are ticked, with the work or goods that are booked on them. `name` is the endpoint's name for the
 * ids.
 */
export function useScrap(endpoint: Endpoint<Partial<Record<IdsName, Ids>>, unknown>, reread: () => unknown, name: IdsName = 'id') {
  const scrap = useAction({
    ask: 'info.check-scrap',
    name: namesOf,
    endpoint,
    fields: (codes: readonly Code[]): Partial<Record<IdsName, Ids>> => ({ [name]: codes.map(({ id }) => id).join() }),
    toast: 'info.handle-succ', delay: 1200, reread,
  })
  return (codes: readonly Code[]) => (codes.length ? scrap(codes) : $Show.error(t('info.error-tips079')))
}

/** Names the first six codes, and says how many there are: hundreds may be ticked. */
function namesOf(codes: readonly Code[]): string {
  const names = codes.slice(0, 6).map(({ number }) => number).join(', ')
  return codes.length > 6 ? `${names} … (${codes.length})` : names
}
