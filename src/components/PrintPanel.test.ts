/*
 * Prints through the panel to a fake Bluetooth printer and compares the commands that arrive, the
 * messages and the `endSend` events. Settings and templates come from `stored` through a stubbed
 * `fetch`, so a test changes `stored` before it mounts the panel. All waiting runs on fake timers:
 * nothing that depends on a delay happens until `pass` moves the clock.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PrintTemplate } from '@/api/records/label'
import { $BlueTooth } from '@/common/blueTooth'
import { dialog, toast } from '@/shell/overlay'
import { fakePrinter } from '../../demo/printer'
import PrintPanel from './PrintPanel.vue'

const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
const element = { id: 202, type: 0, code: 'pname', label: '', text: '', x: 0, y: 0, width: 48, height: 48, fontSize: 1 }
const template = (name: string, width: number): PrintTemplate =>
  ({ name, width, height: 30, fontValue: '', image: '', element: [element] })

let stored: Record<string, unknown>
let printer: ReturnType<typeof fakePrinter>['printer']

beforeEach(() => {
  vi.useFakeTimers()
  const fake = fakePrinter()
  printer = fake.printer
  window.appHost = { bluetooth: fake.radio }
  // `$BlueTooth` is shared by all tests, so it has to start anew with the fake radio of each one.
  $BlueTooth.isInit = false
  // The index '1' is a string and chooses template B, which is 50 wide. `wxSendIndex` points past
  // the end of its list, which has one template.
  stored = {
    wxPrintDefaultSet: { printMode: 1, deviceId: 'paper-1', blueType: 3 }, wxMutiSet: 1,
    wxPrintSetList: [template('A', 40), template('B', 50), template('C', 60)], wxPrintSetIndex: '1',
    wxSendList: [template('S', 40)], wxSendIndex: 5,
  }
  // A request with `data` is merged into `stored`, and one with `key` reads from it. Keys that are
  // not stored are absent from the answer, not null.
  vi.stubGlobal('fetch', async (_url: string, { body }: { body: string }) => {
    const { key, data } = Object.fromEntries(new URLSearchParams(body))
    if (data) Object.assign(stored, JSON.parse(data))
    return { status: 200, text: async () => JSON.stringify({ code: 1, data: key ? pick(key.split(',')) : null }) }
  })
})
afterEach(() => vi.useRealTimers())
const pick = (keys: string[]) => Object.fromEntries(keys.filter((key) => key in stored).map((key) => [key, stored[key]]))

async function openPanel(props: InstanceType<typeof PrintPanel>['$props'], copies?: number) {
  const panel = mount(PrintPanel, { props })
  await pass()
  // Not awaited, since opening may wait for the dialog that is answered below, and for timers that
  // only `pass` moves.
  void panel.vm.open(copies)
  await pass()
  dialog.value?.answer(true)
  await pass()
  const sure = () => panel.findAll('.foot button')[1]!.trigger('click')
  const copiesField = () => panel.get<HTMLInputElement>('.copies input')
  return { panel, sure, copiesField, isOpen: () => panel.get('[role=dialog]').attributes('aria-hidden') === 'false' }
}

test('prints two in a row with the stored template, once for two quick taps', async () => {
  const { panel, sure, copiesField, isOpen } = await openPanel({ selectItem: { pname: '鞋', unit: 3 } }, 9)
  // The record's unit of 3 wins over the 9 that was given to `open`.
  expect([isOpen(), copiesField().element.value]).toEqual([true, '3'])
  await sure()
  await sure()
  expect(toast.value?.text).toBe('操作过于频繁')
  await pass(4000)
  // With 8 dots for each unit of width, the second label starts at (50 + 2) × 8 = 416, and the row
  // is 416 + 50 × 8 = 816 wide. Three copies, two in a row, need two rows, hence `^PQ2`.
  expect(printer.text().split('\r\n')).toEqual([
    '^XA', '^CI14', '^CW1,E:SIMSUN.TTF', '^PW816', '^FO0,0^A1N,20,20^FD鞋^FS', '^FO416,0^A1N,20,20^FD鞋^FS', '^PQ2', '^XZ', '',
  ])
  expect(printer.calls.filter((call) => call === 'connect paper-1')).toHaveLength(1)
  expect([panel.emitted('endSend'), isOpen()]).toEqual([[[1, [{ pname: '鞋', unit: 3 }]]], false])
})

test('a failed write leaves the sheet open and nothing marked as printed', async () => {
  printer.refusesAt = 2
  const { panel, sure, isOpen } = await openPanel({ selectItem: { pname: '鞋' } })
  await sure()
  await pass(1600)
  expect(printer.writes).toBe(2)
  expect(toast.value?.text).toBe('write failed 10008')
  // A failed write is reported with 2 where a success has 1, and the sheet stays open for another
  // try.
  expect([panel.emitted('endSend'), isOpen()]).toEqual([[[2, [{ pname: '鞋' }]]], true])
  printer.isOff = true
  await pass(2000)
  await sure()
  await pass(1600)
  expect(toast.value?.text).toBe('未连接')
  expect(panel.emitted('endSend')).toHaveLength(1)
})

test('copies come from the dialog, or from each record', async () => {
  const list = [{ pname: 'A', unit: 2 }, { pname: 'B' }]
  stored.wxPrintDefaultSet = { deviceId: 'paper-1', blueType: 1 }
  const { copiesField, panel, sure } = await openPanel({ mode: 3, arrayMode: true, selectItem: list }, 300)
  const shown: string[] = [copiesField().element.value]
  // On focus the field is emptied and the old number becomes its hint. Leaving it turns 0 into 1,
  // caps 250 at 200, keeps 200 for an empty entry and cuts 7.9 to 7. The 300 from `open` was shown
  // without the cap.
  for (const typed of ['0', '250', '', '7.9']) {
    await copiesField().trigger('focus')
    expect([copiesField().element.value, copiesField().element.placeholder]).toEqual(['', shown.at(-1)])
    await copiesField().setValue(typed)
    await copiesField().trigger('blur')
    shown.push(copiesField().element.value)
  }
  expect(shown).toEqual(['300', '1', '200', '200', '7'])
  const printed = async () => {
    await sure()
    await pass(5000)
    return printer.text().match(/PRINT \d+/g)
  }
  expect(await printed()).toEqual(['PRINT 7', 'PRINT 7'])
  // Now each record gives its own copies: 2 from its unit, and 1 for the record without one.
  await panel.setProps({ editNumber: false })
  expect(await printed()).toEqual(['PRINT 2', 'PRINT 1'])
})

test('a page prints the next records as soon as the last are out', async () => {
  let left = 1
  // `left--` is 1 after the first print and 0 after the second, so the chain ends there. The
  // nested call must not be refused as too quick after the first.
  const { panel, sure } = await openPanel({ onEndSend: () => { if (left--) void panel.vm.sureNow(false) } })
  await sure()
  await pass(8000)
  expect(panel.emitted('endSend')).toHaveLength(2)
})

test('automatic prints never ask, and only ZPL printers print two in a row', async () => {
  const panel = mount(PrintPanel, { props: { selectItem: { pname: 'A', unit: 4 } } })
  // Scanned before the settings have come.
  void panel.vm.autoPrint(false, 0)
  // The record is changed right after the call, but the first job must still print A with its four
  // copies.
  void panel.setProps({ selectItem: { pname: 'B' } })
  await pass(4000)
  expect(printer.text()).toMatch(/\^FDA\^FS\r\n\^PQ4/)
  $BlueTooth.blueType = 2
  void panel.vm.autoPrint(true, 2)
  await pass(4000)
  // The height in the header is 30 × 8 = 240, followed by the two copies asked for. `[^!]*` rules
  // out a second job.
  expect(printer.text()).toMatch(/^! 90 200 200 240 2\r\n[^!]*T 4 0 0 0 B\r\n[^!]*$/)
  expect(panel.emitted('endSend')).toEqual([[1, [{ pname: 'A', unit: 4 }]], [1, [{ pname: 'B' }]]])
})

test('without a network, does not say that there are no templates', async () => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError()))
  await openPanel({})
  expect(toast.value?.text).toMatch(/^网络异常/)
})

test('says what is missing', async () => {
  const message = async (change: object) => {
    Object.assign(stored, change)
    // The toast is shared, so an old message would otherwise pass for a new one.
    toast.value = undefined
    const { panel } = await openPanel({})
    panel.unmount()
    return toast.value
  }
  printer.isOff = true
  expect(await message({})).toMatchObject({ text: '请先开启蓝牙' })
  // The printer is still off from the step before, so this also shows that the missing templates
  // are reported first.
  expect(await message({ wxPrintSetList: [] })).toMatchObject({ text: '没有配置模板' })

  stored.wxPrintDefaultSet = { printMode: 2 }
  void mount(PrintPanel, { props: { mode: 3 } }).vm.open()
  await pass()
  expect(dialog.value?.title).toBe('尚未设置')
})
