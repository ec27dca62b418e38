import type { Page } from 'playwright-core'
import { expect, inject } from 'vitest'
import { demoPassword } from '../demo/accounts'
import type { Endpoint } from '../src/api/endpoint'
import { userLogin } from '../src/api/system'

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

/** Refuses or loses, in turn, one of so many requests of this page. The company's own trouble would hit all tests. */
export function makeTrouble(page: Page, every: number) {
  let asked = 0
  return page.route('**/shoes/**', (route) => {
    asked += 1
    if (asked % every) return route.fallback()
    return asked % (2 * every) ? route.fulfill({ json: { code: 0, msg: '服务器繁忙' } }) : route.abort()
  })
}

/**
 * Scans by ear, as on a loud shop floor: what failed is scanned again, and a hasty thumb reads every code twice.
 * Settles with the number of taps that it took.
 */
export async function scanAll(page: Page, codes: string[]): Promise<number> {
  let heard: (source: string) => void
  await page.exposeFunction('hear', (source: string) => heard(source))
  await page.evaluate(() => {
    HTMLMediaElement.prototype.play = function play() { return Object(window).hear(this.src) }
  })
  const listener = page.getByText('请扫码')
  let taps = 0
  let isOpen = false
  for (const code of codes) {
    do {
      if (!isOpen) {
        await page.locator('.foot').getByText('扫码', { exact: true }).click()
        taps += 1
      }
      await listener.waitFor()
      const sound = new Promise<string>((resolve) => { heard = resolve })
      await page.keyboard.insertText(code)
      await listener.waitFor({ state: 'hidden' })
      await page.keyboard.insertText(code)
      isOpen = (await sound).includes('succ')
      if (!isOpen) expect(await page.getByRole('alert').textContent()).toMatch(/服务器繁忙|网络异常/)
    } while (!isOpen)
  }
  await page.locator('.listener .mask').click({ position: { x: 9, y: 9 } })
  return taps
}
