import type { Endpoint, Ids } from '@/api/endpoint'
import { $Show, t } from '@/common'
import { useAction } from '@/composables/useAction'

interface Code { id: number; number: string }
type IdsName = 'id' | 'ids' | 'deleteId'

/**
 * Scraps codes that work or goods are booked on, one or all that are ticked. `isScrapped` looks for a code itself, not among
 * what the user has searched for. `name` is what the endpoint calls their ids.
 */
export function useScrap(
  endpoint: Endpoint<Partial<Record<IdsName, Ids>>, unknown>, isScrapped: (code: Code) => Promise<boolean>, reread: () => unknown,
  name: IdsName = 'id',
) {
  const scrap = useAction({
    ask: 'info.check-scrap',
    name: namesOf,
    endpoint,
    fields: (codes: readonly Code[]): Partial<Record<IdsName, Ids>> => ({ [name]: codes.map(({ id }) => id).join() }),
    // They go together: once the last one is gone, all are.
    arrived: (codes) => isScrapped(codes.at(-1)!),
    toast: 'info.handle-succ', delay: 1200, reread,
  })
  return (codes: readonly Code[]) => (codes.length ? scrap(codes) : $Show.error(t('info.error-tips079')))
}

/** Hundreds may be ticked: then their count says more than their names. */
function namesOf(codes: readonly Code[]): string {
  const names = codes.slice(0, 6).map(({ number }) => number).join(', ')
  return codes.length > 6 ? `${names} … (${codes.length})` : names
}
