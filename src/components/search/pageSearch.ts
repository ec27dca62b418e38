import type { Endpoint } from '@/api/endpoint'
import { $api, $user } from '@/common'
import { filterOf, type Ask, type FilterFlag } from './catalogue'
import { applyPreset, type Change, type FilterItem } from './filterItem'

/** A text that can be searched for. `value`: what it holds when the page opens. */
export interface SearchField { label: string; key: string; value?: string }
/** `value`: the column; the first choice is the server's own order, with an empty one. */
export interface SortChoice { label: string; value: string }
/** A filter, as it is or with a request field, a title or a preset of the page's. */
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

/** What a list with these filters opens with. */
export const presetsOf = (filterList: FilterEntry[]): Change =>
  Object.assign({}, ...filterList.map((entry) => applyPreset(makeGroup(entry), read(entry).value)))

/** The search bar will start the list by itself. */
export const hasPreset = (filterList: FilterEntry[]) => Object.keys(presetsOf(filterList)).length > 0

/** The groups that the user may see. What can't be had from the server leaves its group without options. */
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

/** Several filters read the same answer. */
function askOnce(): Ask {
  const answers = new Map<string, Promise<unknown>>()
  return <Fields, Data>(endpoint: Endpoint<Fields, Data>, fields?: Fields) => {
    const answer = answers.get(endpoint) ?? $api.postUnshown(endpoint, fields as Fields & { cmp?: number })
      .then(({ code, data }) => (code === 1 ? data : undefined), () => undefined)
    answers.set(endpoint, answer)
    return answer as Promise<Data | undefined>
  }
}
