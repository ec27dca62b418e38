/*
 * Feeds wheel positions and presets to the date picker and checks the answers it confirms.
 * `openPicker` stands in for the page: it turns the wheels, changes props and reads the latest
 * answer. The clock is fixed, so defaults and quick choices come out the same on each run.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import DatePicker from './DatePicker.vue'
import WheelSheet from './wheels/WheelSheet.vue'

// Months count from 0, so this is Thursday 5 March 2026. Just `Date` is faked, timers run on by
// themselves.
beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 2, 5, 9, 4, 7), toFake: ['Date'] }))
afterEach(() => vi.useRealTimers())

function openPicker(props: InstanceType<typeof DatePicker>['$props']) {
  const picker = mount(DatePicker, { props: { startYear: '2020', endYear: '2050', visible: true, ...props } })
  const sheet = picker.getComponent(WheelSheet)
  return {
    picker,
    async turn(positions: number[]) {
      sheet.vm.$emit('move', positions)
      await flushPromises()
    },
    async reopen(preset: object = {}) {
      await picker.setProps({ visible: false })
      await picker.setProps({ visible: true, ...preset })
    },
    /** What "sure" hands over. */
    async answer() {
      await picker.get('.sure').trigger('click')
      await flushPromises()
      // Earlier answers stay in `emitted`, so the last one counts.
      return picker.emitted('confirm')!.at(-1)![0]
    },
  }
}

test('a range stays where the user left it until the page sets another', async () => {
  const value = ['2026-01-10', '2026-01-20']
  const { turn, reopen, answer, picker } = openPicker({ mode: 'range', value })
  // The first wheels count from 2020, January and the 1st: 6, 0, 11 give 2026-01-12.
  await turn([6, 0, 11, 0, 0, 0, 10])
  // The page renders again and makes the same list anew.
  await picker.setProps({ value: [...value] })
  expect(await answer()).toMatchObject({ value: ['2026-01-12', '2026-01-20'] })
  await reopen()
  expect(await answer()).toMatchObject({ value: ['2026-01-12', '2026-01-20'] })
  // Equal dates in a new list reset the range when they come with the opening, but not while the
  // sheet is open, as above.
  await reopen({ value: [...value] })
  expect(await answer()).toMatchObject({ value: ['2026-01-10', '2026-01-20'] })
  await reopen({ value: [] })
  expect(await answer()).toMatchObject({ result: '2026-03-05~2026-03-05' })
})

test('a moment opens at its preset each time, without one at the present', async () => {
  const { turn, reopen, answer } = openPicker({ mode: 'date', fields: 'minute', value: '2026-01-31 10:20:30' })
  // 6, 1, 30 would be 31 February 2026, which is cut to the 28th.
  await turn([6, 1, 30, 10, 20])
  expect(await answer()).toMatchObject({ result: '2026-02-28 10:20' })
  await reopen()
  expect(await answer()).toMatchObject({ result: '2026-01-31 10:20' })
  await reopen({ value: '' })
  expect(await answer()).toMatchObject({ result: '2026-03-05 09:04' })
})

test('only an answer is confirmed: the mask and cancel just close', async () => {
  const { picker } = openPicker({ mode: 'range', showClear: true, value: [] })
  // Nothing writes `visible` back, so the sheet stays open for the second click and each click
  // emits its own false.
  await picker.get('header button').trigger('click')
  await picker.get('.van-overlay').trigger('click')
  expect(picker.emitted('update:visible')).toEqual([[false], [false]])
  expect(picker.emitted('confirm')).toBeUndefined()
  await picker.get('.clear').trigger('click')
  expect(picker.emitted('confirm')).toEqual([[{ result: '', value: '', obj: {} }]])
})

test('quick choices answer without opening', () => {
  const { picker } = openPicker({ mode: 'range', visible: false })
  // In order: this year, last month, this month, last week, this week, today. Weeks run from
  // Monday to Sunday.
  for (const choice of [0, 1, 2, 3, 4, 5]) picker.vm.quickSelect(choice)
  expect(picker.emitted<[{ result: string }]>('confirm')!.map(([{ result }]) => result)).toEqual([
    '2026-01-01~2026-12-31', '2026-02-01~2026-02-28', '2026-03-01~2026-03-31',
    '2026-02-23~2026-03-01', '2026-03-02~2026-03-08', '2026-03-05~2026-03-05',
  ])
})
