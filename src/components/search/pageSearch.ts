import type { Endpoint } from '@/api/endpoint'
import { $api, $user } from '@/common'
import { filterOf, type Ask, type FilterFlag } from './catalogue'
import { applyPreset, type Change, type FilterItem } from './filterItem'

/** A text field of the search. `value`: its text when the page opens. */
export interface SearchField { label: string; key: string; value?: string }
/** A sort order. `value` is the column; the first choice is the server's own order, with an empty value. */
export interface SortChoice { label: string; value: string }
/** A filter, either unchanged or with the page's own request field, title or preset. */
export type FilterEntry = FilterFlag | {
  label: FilterFlag
  /** Two fields joined by "-" for a range. */
  key?: string
  name?: string
  /** Ids joined by ","; for dates a period as `presetRange` knows it, "today", "month" or "year". */
  value?: string | number
}

const read = (entry: FilterEntry) => (typeof entry === 'string' ? { label: entry } : entry)

function makeGroup(entry: FilterEntry): FilterItem {
  const { label, key, name } = read(entry)
  const group = filterOf(label).make()
  if (name) group.name = name
  if (!key) return group
  if (group.type === 6) key.split('-').forEach((field, index) => { group.option[index]!.key = field })
  else group.key = key
  return group
}

/** Returns the request fields that these filters set when the page opens. */
export const presetsOf = (filterList: FilterEntry[]): Change =>
  Object.assign({}, ...filterList.map((entry) => applyPreset(makeGroup(entry), read(entry).value)))

/** Tells whether a filter has a preset, so that the search bar starts the list by itself. */
export const hasPreset = (filterList: FilterEntry[]) => Object.keys(presetsOf(filterList)).length > 0

/** Loads the filters that the user may see. If the server does not return the options of a filter, it stays without any. */
export async function loadGroups(filterList: FilterEntry[]): Promise<FilterItem[]> {
  const ask = askOnce()
  const groups = await Promise.all(filterList.map(async (entry) => {
    const { label, value } = read(entry)
    const group = Object.assign(makeGroup(entry), await filterOf(label).fill?.(ask))
    applyPreset(group, value)
    return group
  }))
  return groups.filter(({ limit }) => !limit || $user.checkLimits(limit))
}

/** Asks each endpoint only once, since several filters read the same answer. */
function askOnce(): Ask {
  const answers = new Map<string, Promise<unknown>>()
  return <Fields, Data>(endpoint: Endpoint<Fields, Data>, fields?: Fields) => {
    const answer = answers.get(endpoint) ?? $api.postUnshown(endpoint, fields as Fields & { cmp?: number })
      .then(({ code, data }) => (code === 1 ? data : undefined), () => undefined)
    answers.set(endpoint, answer)
    return answer as Promise<Data | undefined>
  }
}
