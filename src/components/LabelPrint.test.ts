/*
 * Prints labels on a fake Bluetooth printer and checks what reaches it and which rows are reported
 * to the server as printed. `place` mounts the component and plays the user: `agree` answers the
 * open question, `sure` starts the print from the panel. The timers are fake, so delays end only
 * as the tests move the clock. The stubbed `fetch` notes reported ids in `marked` and refuses as
 * many reports as `refusals` says.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setPSPrintDate } from '@/api/process'
import { $BlueTooth } from '@/common/blueTooth'
import { dialog } from '@/shell/overlay'
import { fakePrinter } from '../../demo/printer'
import LabelPrint from './LabelPrint.vue'
import PrintPanel from './PrintPanel.vue'

const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
const codes = Array.from({ length: 250 }, (_, index) => ({ id: index + 1, number: `J${index + 1}` }))

let marked: string[]
let refusals: number
let printer: ReturnType<typeof fakePrinter>['printer']

beforeEach(() => {
  vi.useFakeTimers()
  const fake = fakePrinter()
  printer = fake.printer
  window.appHost = { bluetooth: fake.radio }
  $BlueTooth.isInit = false
  marked = []
  refusals = 0
  const element = { id: 201, type: 0, code: 'number', label: '', text: '', x: 0, y: 0, width: 48, height: 48, fontSize: 1 }
  const data = {
    wxPrintDefaultSet: { printMode: 1, deviceId: 'paper-1', blueType: 1 },
    wxPiecePrintList: [{ name: 'A', width: 40, height: 30, fontValue: '', image: '', element: [element] }],
  }
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
    const ids = new URLSearchParams(body).get('id')
    // Thanks to `&&`, just the marking requests use up refusals.
    const isRefused = url.endsWith(setPSPrintDate) && refusals-- > 0
    if (ids && !isRefused) marked.push(ids)
    return { status: 200, text: async () => JSON.stringify(isRefused ? { code: 2, msg: '服务器忙' } : { code: 1, data }) }
  })
})
afterEach(() => vi.useRealTimers())

async function place(props = {}) {
  const labels = mount(LabelPrint, { props: { mode: 1, mark: setPSPrintDate, ...props } })
  await pass()
  const agree = async () => {
    // With fake timers, `waitFor` moves the clock on between its checks, so a question that comes
    // after a delay is found too.
    await vi.waitFor(() => { if (!dialog.value) throw new Error('no question yet') })
    dialog.value!.answer(true)
    await pass()
  }
  const sure = async () => {
    await labels.findComponent(PrintPanel).findAll('.foot button')[1]!.trigger('click')
    await pass(20_000)
  }
  return { labels, agree, sure }
}

test('marks what was printed, though rows change and a scan prints while the user still chooses', async () => {
  const { labels, agree, sure } = await place({ isMarked: ({ id }: { id: number }) => id !== 3 })
  const rows = [{ id: 1, number: 'A' }, { id: 2, number: 'B' }, { id: 3, number: 'C' }]
  const isPrinted = labels.vm.print(rows)
  // The labels must show the rows as they were at the call: A and not `changed`, although the list
  // is emptied as well.
  rows[0]!.number = 'changed'
  rows.length = 0
  await agree()
  void labels.vm.autoPrint({ id: 9, number: 'D', unit: 4 })
  await pass(5000)
  expect(printer.text()).toMatch(/"D"\r\nPRINT 4/)
  await sure()
  // Row 3 is printed but not reported, as `isMarked` turns it down. 9 comes first because its
  // label was printed before the user confirmed the others.
  expect([await isPrinted, marked]).toEqual([true, ['9', '1,2']])
  expect(printer.text().match(/"[A-D]"|PRINT \d/g)).toEqual(['"A"', 'PRINT 1', '"B"', 'PRINT 1', '"C"', 'PRINT 1'])
})

test('marks what was printed if the user closes the sheet while the printer still works', async () => {
  const { labels, agree } = await place()
  const isPrinted = labels.vm.print({ id: 1, number: 'A' })
  await agree()
  const [cancel, sure] = labels.findComponent(PrintPanel).findAll('.foot button')
  await sure!.trigger('click')
  await pass(2000)
  // Closing does not withdraw a print that has begun: its promise still gives true and its row is
  // marked.
  await cancel!.trigger('click')
  await pass(5000)
  expect([await isPrinted, marked]).toEqual([true, ['1']])
})

test('prints a long list by the hundred and says how far it came', async () => {
  const { labels, agree, sure } = await place()
  const read = vi.fn(async ({ page, limit }: { page: number; limit: number }) => codes.slice((page - 1) * limit, page * limit))
  const isPrinted = labels.vm.printAll(codes.length, read)
  expect(dialog.value?.text).toContain('250')
  await agree()
  await agree()
  await sure()
  expect(dialog.value?.text).toContain('100/250')
  // The second hundred is printed, but its report is refused. The run then ends at 200, and the
  // page with the last 50 is not read.
  refusals = 1
  await agree()
  await pass(20_000)
  expect(dialog.value?.text).toBe('已打印200/250，其余没有打印')
  await agree()
  // `marked` has one entry per accepted report, with the ids joined, so 1 stands for the first
  // hundred. The await comes first, so both counts are taken after the end.
  expect([await isPrinted, marked.length, read.mock.calls.length]).toEqual([false, 1, 2])
})
