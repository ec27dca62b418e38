import type { Endpoint } from '@/api/endpoint'
import type { CategoryNode } from '@/api/records/product'
import { presetRange, wholeDays, type DayRange } from '@/plain/periods'
import { addRecent } from './recent'

/** A filter in the filter sheet. The user's choices are kept in this object, where its owner can read them. */
export type FilterItem = OptionGroup | DateGroup | TreeGroup | ListGroup | NumberGroup | DistrictGroup

interface Group {
  /** Title. */
  name: string
  /** Pinned: the filter is shown as a chip below the search bar. */
  showDir?: boolean
  /** The right that a user needs to see the filter. */
  limit?: string
}
export interface FilterOption { id: string | number; label: string; select?: boolean; hide?: boolean }
export interface OptionGroup extends Group {
  /** 4 = a long list, 5 = options and a field for another value. */
  type?: 0 | 4 | 5
  key: string
  muti?: boolean
  option: FilterOption[]
  /**
   * `filter`: the list is folded. `hideIndex`: the first option that "more" has not shown yet. `filterValue`: the text that the
   * options must contain.
   */
  filter?: boolean
  hideIndex?: number
  filterValue?: string
  /** The device's storage key for the options last chosen from a folded list. */
  recentKey?: string
  customValue?: string
  /** The typed value that the list was last filtered by. The user may have typed something else since. */
  takenValue?: string
}
/** `key`: the fields of the first and the last day, joined by "-". */
export interface DateGroup extends Group { type: 1; key: string; showLabel: string }
export interface TreeGroup extends Group { type: 2; key: string; showLabel: string; selectIds: string; option: CategoryNode[] }
export interface ListGroup extends Group {
  type: 3
  key: string
  showLabel: string
  selectIds: string
  getUrl: Endpoint<{ query?: string; valid?: number | string }, { id: number; name: string }[]>
  /** The request field for the search text. */
  searchKey: 'query'
}
export interface NumberBound { key: string; value: string }
export interface NumberGroup extends Group { type: 6; option: [from: NumberBound, to: NumberBound] }
export interface DistrictGroup extends Group { type: 7; key: string; showLabel: string }

/** Request fields with their new values. An empty text clears a field. */
export type Change = Record<string, string>

export const isOptionGroup = (group: FilterItem): group is OptionGroup => !group.type || group.type === 4 || group.type === 5

const firstShown = 11
const moreShown = 12
const recentChoices = 10

/** Returns the chosen ids in the order of the options, followed by the typed value. */
function valueOf(group: OptionGroup): Change {
  const { key, option, customValue } = group
  group.takenValue = customValue
  return { [key]: [...option.filter(({ select }) => select).map(({ id }) => id), customValue].filter((one) => one || one === 0).join(',') }
}

function chooseOnly(group: OptionGroup, chosen?: FilterOption) {
  for (const option of group.option) option.select = option === chosen
}

export function tapOption(group: OptionGroup, option: FilterOption): Change {
  if (group.filter && group.recentKey && !option.select) addRecent(group.recentKey, String(option.id), recentChoices)
  if (group.muti) option.select = !option.select
  else {
    chooseOnly(group, option.select ? undefined : option)
    group.customValue = ''
  }
  return valueOf(group)
}

/** Takes the typed value. If it is one of the options, that option is chosen instead. */
export function takeCustomValue(group: OptionGroup): Change {
  const known = group.option.find(({ label }) => label === group.customValue)
  if (known) group.customValue = ''
  if (!group.muti) chooseOnly(group, known)
  else if (known) known.select = true
  return valueOf(group)
}

/** Takes a value that the user has typed or emptied without a tap on "search": the list would not match what the filter shows. */
export const takeTyped = (group: FilterItem): Change =>
  (isOptionGroup(group) && (group.customValue ?? '') !== (group.takenValue ?? '') ? takeCustomValue(group) : {})

/** Returns the first state of a long list: folded, or with all options shown. */
export const unfolded = (option: FilterOption[], filter: boolean) => ({
  filter,
  hideIndex: filter ? firstShown : option.length,
  option: option.map((one, index) => ({ ...one, hide: filter && index >= firstShown })),
})

export const hasMore = ({ hideIndex = 0, option }: OptionGroup) => hideIndex < option.length

export function showMore(group: OptionGroup) {
  const { hideIndex = 0, option } = group
  for (const one of option.slice(hideIndex, hideIndex + moreShown)) one.hide = false
  group.hideIndex = hideIndex + moreShown
}

/**
 * Shows only the options that contain the text. Hidden options are deselected, since the user would not see why rows are missing.
 */
export function narrowOptions(group: OptionGroup): Change | undefined {
  const text = group.filterValue
  if (!text) return resetOptions(group)
  const hadHidden = group.option.some(({ label, select }) => select && !label.includes(text))
  for (const option of group.option) {
    option.hide = !option.label.includes(text)
    option.select &&= !option.hide
  }
  group.hideIndex = group.option.length
  return hadHidden ? valueOf(group) : undefined
}

export function resetOptions(group: OptionGroup): Change {
  group.filterValue = ''
  group.hideIndex = firstShown
  group.option.forEach((option, index) => { option.hide = index >= firstShown })
  return clearGroup(group)
}

export function setDates(group: DateGroup, days?: DayRange): Change {
  const [startKey = '', endKey = ''] = group.key.split('-')
  group.showLabel = days ? `${days.start}~${days.end}` : ''
  const { start, end } = days ? wholeDays(days) : { start: '', end: '' }
  return { [startKey]: start, [endKey]: end }
}

export function setRecords(group: TreeGroup | ListGroup, records: { id: number | string; label: string }[]): Change {
  group.showLabel = records.map(({ label }) => label).join(',')
  group.selectIds = records.map(({ id }) => id).join(',')
  return { [group.key]: group.selectIds }
}

/** `text`: province, city and district, as far as the user chose them, joined by ",". */
export function setDistrict(group: DistrictGroup, text: string): Change {
  const [province = '', city = '', district = ''] = text.split(',')
  group.showLabel = text
  return { province, city, district }
}

export function setBound(bound: NumberBound, value: number): Change {
  bound.value = String(value || 0)
  return { [bound.key]: bound.value }
}

/** Clears the user's choice. A long list stays folded or filtered as it is. */
export function clearGroup(group: FilterItem): Change {
  if (group.type === 1) return setDates(group)
  if (group.type === 2 || group.type === 3) return setRecords(group, [])
  if (group.type === 7) return setDistrict(group, '')
  if (group.type === 6) {
    for (const bound of group.option) bound.value = ''
    return Object.fromEntries(group.option.map(({ key }) => [key, '']))
  }
  chooseOnly(group)
  group.customValue = ''
  return valueOf(group)
}

export function isInUse(group: FilterItem): boolean {
  if (group.type === 6) return group.option.some(({ value }) => value)
  if (isOptionGroup(group)) return group.option.some(({ select }) => select) || !!group.customValue
  return !!group.showLabel
}

/** Sets the first value of a filter: a period for dates, ids joined by "," for plain options. Other filters take no preset. */
export function applyPreset(group: FilterItem, preset: string | number | undefined): Change {
  if (preset === undefined || preset === '') return {}
  if (group.type === 1) {
    const days = presetRange(preset)
    return days ? setDates(group, days) : {}
  }
  if (group.type) return {}
  const ids = String(preset).split(',')
  for (const option of group.option) option.select = ids.includes(String(option.id))
  return { [group.key]: String(preset) }
}
