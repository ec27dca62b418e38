import { $Show, t } from '@/common'
import { useServerStore } from '@/composables/useServerStore'

/** The layout as the server stores it: the titles of the pinned filters, joined by ",", and the index of the main field. */
interface SearchLayout { filter: string; input: number }

/** Reads and saves how an employee has arranged the search bar of a page. */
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
    // If the stored pins could not be read before, the user has not removed them, so they are kept.
    const unseen = isRead ? [] : (await read()).pins
    if (!isRead) return
    const layout: SearchLayout = { filter: [...new Set([...unseen, ...pins])].join(','), input }
    if (await store.write({ [key]: layout })) $Show.success(t('info.handle-succ'))
  }
  return { read, save }
}
