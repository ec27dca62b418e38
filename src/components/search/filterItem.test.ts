/*
 * Checks how filters turn the user's actions into request fields. Most tests build a small group,
 * act on it and compare both the returned change and the state left in the group. The groups are
 * changed in place, so the order of calls within a test matters.
 */
import { beforeEach, describe, expect, it, test } from 'vitest'
import {
  applyPreset, clearGroup, hasMore, narrowOptions, resetOptions, setBound, setDates, setDistrict, showMore, takeCustomValue, takeTyped, tapOption,
  unfolded,
  type DateGroup, type OptionGroup,
} from './filterItem'
import { readRecent } from './recent'

/**
 * Ids count from 1 in the order of the labels, so the third label is sent as "3".
 */
const group = (labels: string, more: Partial<OptionGroup> = {}): OptionGroup =>
  ({ key: 'field', name: '', option: labels.split(' ').map((label, index) => ({ id: index + 1, label })), ...more })
const shown = ({ option }: OptionGroup) => option.filter(({ hide }) => !hide).length

test('options are chosen one at a time or several, and sent in their own order', () => {
  const one = group('红 蓝 绿')
  // The second tap on the first option deselects it, which empties the field.
  expect([2, 0, 0].map((index) => tapOption(one, one.option[index]!).field)).toEqual(['3', '1', ''])
  const several = group('红 蓝 绿', { muti: true })
  expect([2, 0, 2].map((index) => tapOption(several, several.option[index]!).field)).toEqual(['3', '1,3', '1'])
})

test('a typed value takes the place of the options, unless it is one of them', () => {
  const colours = group('红 蓝', { type: 5 })
  tapOption(colours, colours.option[0]!)
  colours.customValue = '玫红'
  expect(takeCustomValue(colours)).toEqual({ field: '玫红' })
  colours.customValue = '蓝'
  expect(takeCustomValue(colours)).toEqual({ field: '2' })
  expect(colours.customValue).toBe('')
  colours.customValue = '玫红'
  takeCustomValue(colours)
  expect(tapOption(colours, colours.option[0]!)).toEqual({ field: '1' })
})

test('a value that was typed or emptied without a search is taken once', () => {
  const colours = group('红 蓝', { type: 5, customValue: '' })
  // All four steps share one group, which remembers the value last taken. The third step finds the
  // same text again and yields no change, while the fourth clears the field.
  const takes = ['', '玫红', '玫红', ''].map((text) => takeTyped(Object.assign(colours, { customValue: text })))
  expect(takes).toEqual([{}, { field: '玫红' }, {}, { field: '' }])
})

describe('a long list', () => {
  let roles: OptionGroup
  beforeEach(() => {
    const plain = group([...'abcdefghijklmnopqrstuvwxyz'].join(' '), { type: 4, muti: true, recentKey: 'searchRoles' })
    roles = { ...plain, ...unfolded(plain.option, true) }
  })

  it('unfolds by the dozen', () => {
    expect(shown(roles)).toBe(11)
    showMore(roles)
    // 11 options at first and 12 more make 23; the next dozen reaches past the end at 26.
    expect([shown(roles), hasMore(roles)]).toEqual([23, true])
    showMore(roles)
    expect([shown(roles), hasMore(roles)]).toEqual([26, false])
  })

  it('says so when the text filter drops a chosen option', () => {
    tapOption(roles, roles.option[0]!)
    tapOption(roles, roles.option[1]!)
    roles.filterValue = 'b'
    // Option 1 was chosen but does not contain "b", so it is deselected and a new value is
    // returned. The second call drops nothing and returns undefined.
    expect(narrowOptions(roles)).toEqual({ field: '2' })
    expect([shown(roles), hasMore(roles)]).toEqual([1, false])
    expect(narrowOptions(roles)).toBeUndefined()
    expect(resetOptions(roles)).toEqual({ field: '' })
    expect(shown(roles)).toBe(11)
  })

  it('remembers the ten newest choices', () => {
    for (const option of roles.option.slice(0, 11)) tapOption(roles, option)
    // This tap and the next deselect their options and are not remembered. The third tap chooses
    // option 5 again and moves it to the front; option 1 had already fallen out as the oldest of
    // eleven.
    tapOption(roles, roles.option[10]!)
    tapOption(roles, roles.option[4]!)
    tapOption(roles, roles.option[4]!)
    expect(readRecent('searchRoles')).toEqual(['5', '11', '10', '9', '8', '7', '6', '4', '3', '2'])
  })
})

test('ranges and districts fill and empty all of their fields', () => {
  const dates: DateGroup = { type: 1, key: 'cstart-cend', name: '', showLabel: '' }
  expect(setDates(dates, { start: '2026-01-05', end: '2026-01-09' })).toEqual({ cstart: '2026-01-05 00:00:00', cend: '2026-01-09 23:59:59' })
  expect(dates.showLabel).toBe('2026-01-05~2026-01-09')
  expect(clearGroup(dates)).toEqual({ cstart: '', cend: '' })
  // The missing parts are sent as empty texts, so that a city chosen earlier does not remain in
  // the request.
  expect(setDistrict({ type: 7, key: 'address', name: '', showLabel: '' }, '浙江省')).toEqual({ province: '浙江省', city: '', district: '' })
  expect(setBound({ key: 'from', value: '' }, 0)).toEqual({ from: '0' })
})

test('presets mark options and set periods; what says nothing sets nothing', () => {
  const state = group('启用 禁用')
  expect(applyPreset(state, 2)).toEqual({ field: '2' })
  expect(state.option.map(({ select }) => select)).toEqual([false, true])
  const dates: DateGroup = { type: 1, key: 'start-end', name: '', showLabel: '' }
  const today = applyPreset(dates, 'today')
  expect(today).toEqual(applyPreset(dates, 0))
  expect(String(today.end).slice(10)).toBe(' 23:59:59')
  for (const nothing of [undefined, '', '2026-01-05', 99]) expect(applyPreset(dates, nothing)).toEqual({})
  // A long list takes no preset, even if the id exists.
  expect(applyPreset(group('a', { type: 4 }), '1')).toEqual({})
})
