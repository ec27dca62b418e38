import { $Show, t } from '@/common'
import { useServerStore } from '@/composables/useServerStore'

/** As it is stored: the titles of the pinned filters, joined by ",", and the place of the main field. */
interface SearchLayout { filter: string; input: number }

/** How an employee arranged the search bar of one page. */
export function useSearchLayout(key: string) {
  const store = useServerStore(0)
  let isRead = true

  async function read() {
    const stored = await store.read<Partial<SearchLayout>>(key)
    isRead = stored.ok
    const { filter, input } = (stored.ok && stored.value) || {}
    return { pins: (filter ?? '').split(',').filter(Boolean), input: Number(input ?? 0) }
  }

  async function save(pins: string[], input: number) {
    // Pins that could not be read were not removed by anybody.
    const unseen = isRead ? [] : (await read()).pins
    if (!isRead) return
    const layout: SearchLayout = { filter: [...new Set([...unseen, ...pins])].join(','), input }
    if (await store.write({ [key]: layout })) $Show.success(t('info.handle-succ'))
  }
  return { read, save }
}
