import { reactive } from 'vue'
import type { FieldValue } from '@/api/endpoint'
import { plainPhone } from '@/plain/phone'
import { usePagedList, type PagedList, type RowOf } from './usePagedList'

type ListOptions<Fields, Data, Row> = Parameters<typeof usePagedList<Fields, Data, Row>>[0]
type Searched = Record<string, FieldValue>

interface SearchOptions<Fields> {
  /** The search conditions before the user has entered any, such as `{ order: 'desc' }`. */
  start?: Partial<Fields>
  /**
   * The server's names for fields that the search bar calls something else: `{ category: 'pcategory', role: ['role', 'roles'] }`.
   */
  rename?: Record<string, (keyof Fields & string) | (keyof Fields & string)[]>
  /**
   * The search bar has presets, so the list waits for the bar's first search. Use `hasPreset(filterList)` if that depends on the
   * filters.
   */
  waitForPreset?: boolean
}

export interface SearchedList<Row, Data = unknown> extends PagedList<Row, Data> {
  /** Takes one field or several from the search bar, and starts again at page 1. An empty value clears a field. */
  search: (change?: string | object, value?: FieldValue) => Promise<void>
  /** All search conditions, under the search bar's names. Cleared fields are empty. */
  searchBox: Readonly<Searched>
}

/** A paged list below a search bar: `<SearchPanel @search="list.search" />`, `<PagedRows :list="list" />`. */
export function useListSearch<Fields, Data, Row = RowOf<Data>>(
  options: Omit<ListOptions<Fields, Data, Row>, 'firstLoad'> & SearchOptions<Fields>,
): SearchedList<Row, Data> {
  const { start, rename = {}, waitForPreset, ...listOptions } = options
  const searchBox = reactive<Searched>({ ...start })
  const list = usePagedList<Fields, Data, Row>({ ...listOptions, firstLoad: false })

  function search(change?: string | object, value?: FieldValue) {
    Object.assign(searchBox, typeof change === 'string' ? { [change]: value } : change)
    return list.search(filled())
  }

  /** Returns the fields that have a value, under the server's names and with phone numbers as it stores them. 0 is a value. */
  function filled(): Searched {
    // The search bar's arrow points down until the user turns it.
    const sought = searchBox.column ? { order: 'desc', ...searchBox } : searchBox
    const entries = Object.entries(sought).filter(([, value]) => value !== '' && value !== undefined && value !== null)
    return Object.fromEntries(entries.flatMap(([name, value]) => {
      const plain = name.endsWith('phone') ? plainPhone(String(value)) : value
      return [rename[name] ?? name].flat().map((sent) => [sent, plain])
    }))
  }

  if (!waitForPreset) void search()
  return { ...list, search, searchBox }
}
