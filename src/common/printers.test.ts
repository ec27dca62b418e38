/*
 * Runs label jobs against a fake Bluetooth printer and a fake Wi-Fi plugin, and checks what
 * reaches them, what the mask says and how each job ends. Time is faked: a test moves it on with
 * `pass` and compares what has happened up to that moment. The Wi-Fi test replaces
 * `window.appHost` with native functions whose answers it changes between jobs.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { $BlueTooth } from '@/common/blueTooth'
import { $KVSDK } from '@/common/kvsdk'
import { mask } from '@/shell/overlay'
import { fakePrinter } from '../../demo/printer'

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
let { printer, radio } = fakePrinter()

beforeEach(() => {
  // The semicolon is needed: the next line starts with a parenthesis and would otherwise be read
  // as a call of this line's result.
  vi.useFakeTimers();
  ({ printer, radio } = fakePrinter())
  window.appHost = { bluetooth: radio }
  $BlueTooth.updateInfo({ deviceId: 'paper-1' })
})
afterEach(() => vi.useRealTimers())

const service = 'characteristics 0000FF00-0000-1000-8000-00805F9B34FB'
/** 33 bytes. */
const job = btoa('A'.repeat(33))

test('a job goes out in acknowledged chunks, and the next one waits until the printer is free', async () => {
  const first = $BlueTooth.printJob(job)
  const second = $BlueTooth.printJob('QkI=')
  // The second job is still waiting here. It must go to paper-1 all the same, the printer chosen
  // when it was queued.
  $BlueTooth.updateInfo({ deviceId: 'paper-2' })
  await pass(1499)
  expect(printer.calls).toEqual(['connect paper-1', 'mtu 160'])
  expect(mask.value?.text).toBe('连接中....')
  await pass(50)
  const written = ['write 0000FF02 15', 'write 0000FF02 15', 'write 0000FF02 3']
  expect(printer.calls.slice(2)).toEqual(['services', service, ...written])
  expect(mask.value?.text).toBe('发送中....')
  expect(printer.text()).toBe('A'.repeat(33))
  await pass(1900)
  expect(printer.calls.at(-1)).toBe(written[2])
  await pass(100)
  expect(await first).toBe(true)
  // The first job made seven calls up to here: connect, mtu, services, characteristics and three
  // writes. Its close must come before the second job's connect.
  expect(printer.calls.slice(7)).toEqual(['close', 'connect paper-1', 'mtu 160'])
  await pass(4000)
  expect(await second).toBe(true)
  expect(printer.text()).toBe('BB')
  expect(mask.value).toBeUndefined()
})

test('a refused write ends the job at once', async () => {
  printer.refusesAt = 2
  const failure = $BlueTooth.printJob(job).catch(String)
  await pass(1600)
  expect(await failure).toBe('Error: write failed 10008')
  expect(printer.calls.slice(-3)).toEqual(['write 0000FF02 15', 'write 0000FF02 15', 'close'])
  expect(mask.value).toBeUndefined()
})

test('a printer that is out of reach holds up nobody', async () => {
  printer.isOff = true
  // No time passes here, so this await would never end if the job waited for a timer before giving
  // up.
  expect(await $BlueTooth.printJob(job)).toBe(false)
  printer.isOff = false
  radio.connect = async () => ({ ...await fakePrinter().radio.connect({ id: '', name: '' }), characteristics: () => Promise.reject(new Error('gone')) })
  const lost = $BlueTooth.printJob(job)
  await pass(1600)
  expect(await lost).toBe(false)
})

test('a long job tells how far it is', async () => {
  const done = $BlueTooth.printJob(btoa('A'.repeat(15 * 200)))
  // The 3000 bytes make 200 chunks of 15. After the first 1500 ms, 600 ms are enough for about 100
  // of them at 6 ms each, hence 49 or 50%.
  await pass(1500 + 100 * 6)
  expect(mask.value?.text).toMatch(/^发送中\.\.\.\. (49|50)%$/)
  await pass(4000)
  await done
})

test('Wi-Fi counts as printed only what the plugin took', async () => {
  const calls: unknown[] = []
  const answers: Record<string, unknown> = { connectWifi: true, sendData: true }
  const native = (name: string) => (...[options, callback]: unknown[]) => {
    calls.push([name, options])
    // An answer left `undefined` stands for a plugin that never calls back, so the job runs into
    // its time limit.
    if (typeof callback === 'function' && answers[name] !== undefined) callback(answers[name])
  }
  const outcome = async (ms: number) => {
    calls.length = 0
    const end = $KVSDK.printJob('10.0.0.7', job).then(() => 'sent', ({ message }: Error) => message)
    await pass(0)
    if (ms) expect(mask.value?.text).toBe('发送中....')
    await pass(ms)
    return end
  }
  expect(await outcome(0)).toBe('这个浏览器不能打印标签')

  window.appHost = { plugins: { kvsdk: Object.fromEntries(['connectWifi', 'sendData', 'disconnect'].map((name) => [name, native(name)])) } }
  expect(await outcome(1500)).toBe('sent')
  expect(calls).toEqual([
    ['connectWifi', { ip: '10.0.0.7' }], ['sendData', { data: job, connectType: 0 }], ['disconnect', { connectType: 0 }],
  ])
  expect(mask.value).toBeUndefined()
  answers.sendData = 'no paper'
  expect(await outcome(0)).toBe('no paper')
  answers.connectWifi = undefined
  expect(await outcome(20_000)).toBe('未连接')
  // The data is not sent after a failed connection, but the `finally` in `printJob` still
  // disconnects.
  expect(calls).toEqual([['connectWifi', { ip: '10.0.0.7' }], ['disconnect', { connectType: 0 }]])
})
