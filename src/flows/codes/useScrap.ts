import type { Endpoint, Ids } from '@/api/endpoint'
import { $Show, t } from '@/common'
import { useAction } from '@/composables/useAction'

interface Code { id: number; number: string }

/** Scraps codes that work or goods are booked on, one or all that are ticked. `name` is what the endpoint calls their ids. */
export function useScrap(endpoint: Endpoint<{ id?: Ids; ids?: Ids }, unknown>, then: () => void, name: 'id' | 'ids' = 'id') {
  const scrap = useAction({
    ask: 'info.check-scrap',
    name: (codes) => codes.map(({ number }) => number).join(', '),
    endpoint,
    fields(codes: readonly Code[]) {
      const ids = codes.map(({ id }) => id).join()
      return name === 'id' ? { id: ids } : { ids }
    },
    toast: 'info.handle-succ', delay: 1200, then: () => then(),
  })
  return (codes: readonly Code[]) => (codes.length ? scrap(codes) : $Show.error(t('info.error-tips079')))
}
