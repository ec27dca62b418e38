/*
 * Runs the Bluetooth settings page against a fake printer and a played server. `openPage` mounts
 * the page and answers its request for the stored settings, and `tap` then works the buttons by
 * their text. `$BlueTooth` is shared by the tests, so its `isInit` is reset before each one.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test } from 'vitest'
import { $BlueTooth } from '@/common/blueTooth'
import { fakePrinter } from '../../../demo/printer'
import { pageAt, playServer, type Sent } from '../../../tests/page'
import Bluetooth from './bluetooth.vue'

let fake: ReturnType<typeof fakePrinter>
let sent: Sent[]
beforeEach(() => {
  fake = fakePrinter()
  window.appHost = { bluetooth: fake.radio }
  sent = playServer()
  $BlueTooth.isInit = false
})

async function openPage(stored?: object) {
  const page = mount(Bluetooth, { global: { provide: pageAt('/pages/other/bluetooth') } })
  await flushPromises()
  await sent.at(-1)!.answer({ code: 1, data: stored ? { wxPrintDefaultSet: stored } : {} })
  // The text must match exactly, and `position` selects among buttons with the same text.
  const tap = async (text: string, position = 0) => {
    await page.findAll('button').filter((button) => button.text() === text)[position]!.trigger('click')
    await flushPromises()
  }
  return { page, tap }
}

test('of two printers with one name the second can be chosen, and is stored with the usual ids left open', async () => {
  const { page, tap } = await openPage({ printMode: 1, deviceId: 'paper-1', blueLabel: 'P50-0001', serviceId: 'a', characteristicId: 'b', wifiIp: '10.0.0.7' })
  await tap('搜索')
  // The first of these cells is the printer in use, which has no button. The first button
  // therefore belongs to the other printer of the same name, paper-2.
  expect(page.findAll('.van-cell').map((cell) => cell.text()).slice(-3)).toEqual(['P50-0001', 'P50-0001使用', 'N31BT使用'])
  await tap('使用')
  await tap('保存')
  // The service and characteristic ids of the old printer must not go along to the new one, so
  // they are stored empty. The address for wifi stays.
  expect(JSON.parse(sent.at(-1)!.fields.data!)).toEqual({ wxPrintDefaultSet: {
    printMode: 1, deviceId: 'paper-2', blueLabel: 'P50-0001', serviceId: '', characteristicId: '', blueType: 3, wifiIp: '10.0.0.7', wifiType: 3,
  } })
  // Until the server has accepted the settings, printing keeps the old printer.
  expect($BlueTooth.deviceId).toBe('paper-1')
  await sent.at(-1)!.answer({ code: 1 })
  await new Promise((done) => { setTimeout(done, 5) })
  expect($BlueTooth).toMatchObject({ deviceId: 'paper-2', serviceId: '0000FF00-0000-1000-8000-00805F9B34FB' })
})

test('a search ends after 15 reports', async () => {
  // Reports 17 devices one at a time, two more than the page takes. The search must be stopped
  // once, although reports still come in after the fifteenth.
  fake.radio.scan = async (onFound) => {
    for (let report = 1; report <= 17; report++) onFound([{ id: `${report}`, name: `N41 ${report}` }])
  }
  const { page, tap } = await openPage()
  await page.findAll('[role=radio]')[0]!.trigger('click')
  await tap('搜索')
  expect(page.text()).toContain('N41 15')
  expect(page.text()).not.toContain('N41 16')
  expect(fake.printer.calls.filter((call) => call === 'stop scan')).toHaveLength(1)
})

test('says what stands in the way', async () => {
  const { page, tap } = await openPage({ printMode: 1, deviceId: 'paper-1' })
  // The printer goes off after the page has opened. The check then shows the error of the
  // connection as it came, whereas the search asks the user to turn on Bluetooth.
  fake.printer.isOff = true
  await tap('检测')
  expect(page.get('[role=alert]').text()).toBe('{"errMsg":"connection failed","errCode":10003,"errno":10003}')
  await tap('搜索')
  expect(page.get('[role=alert]').text()).toBe('请先开启蓝牙')
})
