import type { Page } from 'playwright-core'
import { encode } from 'uqr'
import { expect, inject, vi } from 'vitest'
import { demoPassword } from '../demo/accounts'
import type { Endpoint } from '../src/api/endpoint'
import { userLogin } from '../src/api/session'

/** Asks the demo company past the app, as its administrator: for codes of the test's own, and for what was booked. */
export async function askCompany<Fields extends object, Data>(
  path: Endpoint<Fields, Data>, fields: NoInfer<Fields>,
): Promise<Data> {
  const ask = async (asked: string, sent: object, token = '') => {
    const body = new URLSearchParams(Object.entries(sent))
    const headers = { 'X-Token': token }
    const response = await fetch(`${inject('address')}shoes${asked}`, { method: 'POST', headers, body })
    return (await response.json()).data
  }
  const { token } = await ask(userLogin, { type: 0, username: 'boss', password: demoPassword })
  return ask(path, fields, token)
}

/**
 * Refuses one of so many requests of this page, or loses it on the way there or back, in turn. The company's own trouble
 * would hit all tests.
 */
export function makeTrouble(page: Page, every: number) {
  let asked = 0
  return page.route('**/shoes/**', async (route) => {
    asked += 1
    if (asked % every) return route.fallback()
    const kind = (asked / every) % 3
    // Whoever may not look what became of a lost scan is asked, and `scanAll` answers nothing.
    if (kind === 0 && !route.request().url().includes('/search')) return route.fulfill({ json: { code: 0, msg: '服务器繁忙' } })
    if (kind === 1) await route.fetch()
    return route.abort()
  })
}

/** Holds labels side by side before the phone's camera. */
export function showToCamera(page: Page, texts: string[]) {
  return page.evaluate((labels) => {
    const canvas = document.createElement('canvas')
    const pen = canvas.getContext('2d')!
    const dot = 8
    const width = labels[0]!.length * dot
    canvas.width = width * labels.length
    canvas.height = width
    // A still picture makes no film.
    setInterval(() => {
      pen.fillStyle = '#fff'
      pen.fillRect(0, 0, canvas.width, width)
      pen.fillStyle = '#000'
      labels.forEach((rows, at) => rows.forEach((row, y) => row.forEach((isDark, x) => {
        if (isDark) pen.fillRect(at * width + x * dot, y * dot, dot, dot)
      })))
    }, 100)
    navigator.mediaDevices.getUserMedia = () => Promise.resolve(canvas.captureStream())
  }, texts.map((text) => encode(text, { border: 4 }).data))
}

/**
 * Types codes as fast as a scanner can, every third one twice, and scans again what the page says to. Settles with the
 * number of taps that it took. `open` taps what opens the scanner. All codes come in one moment: on a busy machine the
 * second reading of one would else be a scan for its next process.
 */
export async function scanAll(page: Page, codes: string[], open: () => Promise<void>): Promise<number> {
  const sounds: string[] = []
  await page.exposeFunction('hear', (source: string) => void sounds.push(source))
  await page.evaluate(() => {
    HTMLMediaElement.prototype.play = function play() { return Object(window).hear(this.src) }
  })
  const count = (result: string) => sounds.filter((source) => source.includes(result)).length
  const listener = page.locator('.listener .mask')
  let left = codes
  let taps = 0
  while (left.length) {
    taps += 1
    const heard = count('fail') + count('succ')
    await open()
    await listener.waitFor()
    await page.evaluate((texts) => {
      const input = document.querySelector<HTMLInputElement>('.listener input')!
      for (const text of texts) {
        input.value = text
        input.dispatchEvent(new Event('input'))
        input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }))
      }
    }, left.flatMap((code, index) => (index % 3 ? [code] : [code, code])))
    // Each code has its word, also the one whose request takes longest.
    await vi.waitUntil(() => count('fail') + count('succ') >= heard + left.length, { timeout: 120_000 })
    await page.locator('.band p:not(.missed, .past)').waitFor()
    // What had arrived although its answer was lost is in the books.
    const refused = (await page.locator('.band .refused').allTextContents()).filter((text) => !/不能重复|之前已登记/.test(text)).join()
    left = left.filter((code) => refused.includes(code))
  }
  expect(count('succ')).toBeGreaterThanOrEqual(codes.length - taps)
  return taps
}
