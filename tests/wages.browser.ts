/*
 * Plays through piecework in the browser: scanning codes, correcting, settling, printing and
 * adding up what was booked. Tests that change or look up a single bundle first book their own
 * through bookWork, straight at the server, and then feed its code to the page through scan. All
 * tests run at the same time against the same company, so they compare only their own rows or
 * figures that stand still. Totals are read from the foot of the topmost page, which also serves
 * as the sign that an answer has arrived.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { json } from '../src/api/endpoint'
import { generateQrCode, listProcessScanRecord, listQrCode, scanProductProcessConfirm } from '../src/api/process'
import { timeText } from '../src/plain/dates'
import { openApp, openPage, signedIn } from './app'
import { askCompany } from './scanner'

/** Two bundles of the test's own, with a step booked on each. */
async function bookWork() {
  const { data: [like] } = await askCompany(listQrCode, { qrcode: 'P00001', page: 1, limit: 1 })
  // A random snumber lets records find just these two bundles, whatever other tests book
  // meanwhile.
  const snumber = crypto.randomUUID()
  const line = { pid: like!.pid, spid: like!.spid, unit: 12, copies: 2 }
  const bundles = await askCompany(generateQrCode, { snumber, cid: '', detail: json([line]) })
  for (const { id } of bundles) await askCompany(scanProductProcessConfirm, { srId: id, processId: 1, cuid: '' })
  // Asks anew at each call, so a test sees the state after its changes and not that of the
  // booking.
  const records = async () => (await askCompany(listProcessScanRecord, { snumber, page: 1, limit: 20 })).data
  return { code: bundles[0]!.code, number: bundles[0]!.number, records }
}

async function scan(page: Page, button: string, code: string) {
  await page.getByRole('button', { name: button }).click()
  // Without this wait the code could be typed before anything listens for it.
  await page.locator('.listener .mask').waitFor()
  await page.keyboard.insertText(code)
  await page.keyboard.press('Enter')
}
/**
 * Pages opened earlier stay in the document before the newest one. The locator is resolved at each
 * use, so after going back it means the page below.
 */
const footOf = (page: Page) => page.locator('.page .foot').last()

it.concurrent('corrects and settles what a scanned bundle shows, and nothing behind it', async () => {
  const { code, number, records } = await bookWork()
  const page = await signedIn('boss', { outerEquip: 1 })
  await openPage(page, '/pages_sc/piece/index')
  // The sixteenth row must be there before scrolling, since a list that is still short would stop
  // before 2000.
  await page.getByRole('article').nth(15).waitFor()
  const body = page.locator('.page .body')
  await body.evaluate((list) => list.scrollTo({ top: 2000 }))
  await scan(page, '扫码追溯', code)
  // 12 is the scanned bundle alone; both together would make 24.
  await footOf(page).getByText('总数:12双').waitFor()

  await page.getByRole('button', { name: '数量编辑' }).click()
  await page.getByLabel('-1').click()
  await page.getByRole('button', { name: '确定' }).click()
  await footOf(page).getByText('总数:11双').waitFor()

  await page.getByRole('button', { name: '设置' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // Without exact, the name would also match longer ones that contain it.
  await page.getByRole('button', { name: '结算', exact: true }).click()
  await page.getByText('已结算').waitFor()
  // The default sort compares rows as text, which puts false before true whatever order the server
  // answers in. The bundle that was not scanned must still have its 12 pairs, unsettled.
  expect((await records()).map((row) => [row.number === number, row.unit, row.calculated]).sort()).toEqual([[false, 12, 0], [true, 11, 1]])

  await page.evaluate(() => history.back())
  await footOf(page).getByText('总数:11双').waitFor({ state: 'hidden' })
  // Other tests book, too, so the rows may have moved a little.
  expect(await body.evaluate((list) => Math.round(list.scrollTop / 1000))).toBe(2)
})

it.concurrent('prints the label of the code that it was opened for, though its switch comes late, and lets rows be ticked after a search', async () => {
  const { code } = await bookWork()
  const page = await signedIn('boss', { outerEquip: 1 })
  // Holds the switch back until the search result is on screen, which forces the late order.
  // Requests for other settings go on to the handlers registered before.
  await page.route('**/getDataStorage', async (route) => {
    if (!route.request().postData()?.includes('wxScanSearchAutoPrint')) return route.fallback()
    await footOf(page).getByText('总数:12双').waitFor()
    await route.fulfill({ json: { code: 1, msg: '', data: { wxScanSearchAutoPrint: 1 } } })
  })
  // Listening starts before the page opens, because printing follows without a click.
  const printing = page.waitForRequest((request) => !!request.postData()?.includes('wxPrintSetList'))
  await openPage(page, `/pages_sc/piece/index?code=${code}`)
  await footOf(page).getByText('总数:12双').waitFor()
  await printing
  expect(await page.getByText('全选').count()).toBe(0)

  await page.getByRole('switch', { name: '精确查询' }).click()
  await page.getByText('全选').waitFor()
  await scan(page, '扫码追溯', code)
  await footOf(page).getByText('总数:12双').waitFor()
  expect(await page.getByText('全选').count()).toBe(1)
})

it.concurrent('shows a worker his own wages, which are those of the records behind them, and never under another period', async () => {
  const page = await signedIn('worker')
  let isRefused = false
  // The flag is read at each request, so the test can turn refusals on and off without a new
  // route.
  await page.route('**/getScanRecordStatisic', (route) => (isRefused ? route.fulfill({ json: { code: 0, msg: '服务器繁忙' } }) : route.fallback()))
  await openPage(page, '/pages_sc/piece/fund?type=1')
  await page.getByRole('radio', { name: '按工序' }).click()
  const group = page.locator('article', { hasText: '折边' })
  const units = await group.locator('tbody td').first().textContent()

  isRefused = true
  await page.getByRole('radio', { name: '今天' }).click()
  await page.getByText('服务器繁忙').waitFor()
  // After the refusal both the marked period and the figures must be the old ones; today's mark
  // above the month's wages would be a lie.
  expect(await page.getByRole('radio', { name: '本月' }).getAttribute('aria-checked')).toBe('true')
  expect(await group.locator('tbody td').first().textContent()).toBe(units)
  isRefused = false

  await page.getByText('服务器繁忙').waitFor({ state: 'hidden' })
  await group.click()
  await footOf(page).getByText(`总数:${units}双`).waitFor()
  const workers = await page.locator('.page').last().locator('article').allTextContents()
  expect(workers.every((text) => text.includes('李秀英'))).toBe(true)
})

it.concurrent('sums a night shift over midnight, the same by record and by employee', async () => {
  const page = await signedIn('boss')
  // No night is long on a holiday, and last night's is still being worked on, by other tests too: the phone's day is another one.
  const ago = (days: number) => new Date(Date.now() - days * 86_400_000)
  const { data } = await askCompany(listProcessScanRecord, { start: timeText(ago(14)), end: timeText(ago(2)), page: 1, limit: -1 })
  // Keeps the day of each record from 20:00 on: one at 21:10 counts for its date, one at 02:00 for
  // none. Two-digit hours compare correctly as text.
  const nights = data.flatMap(({ date }) => (date.slice(11, 13) >= '20' ? date.slice(0, 10) : []))
  // The day with the most evening records wins, the earlier found on a tie. Without any such
  // record reduce throws, so the test cannot pass on an empty night.
  const longest = nights.reduce((one, other) => (nights.filter((night) => night === other).length > nights.filter((night) => night === one).length ? other : one))
  // Two days later, so that the choice of the day before yesterday hits this night: for the 3rd
  // the clock shows the 5th. Noon keeps an hour's clock change from shifting the date.
  await page.clock.setFixedTime(new Date(new Date(`${longest}T12:00`).getTime() + 2 * 86_400_000))
  await openPage(page, '/pages_sc/piece/check')
  for (const choice of ['前天', '夜班']) await page.getByRole('radio', { name: choice }).click()
  const times = page.getByRole('button', { name: /^\d{4}-/ })
  await times.getByText('20:00:00').waitFor()
  const [from, to] = (await times.allTextContents()).map((text) => new Date(text).getTime())
  // From 20:00 to 08:00 is 12 hours only if the end falls on the next day; on the same day it
  // would be minus 12.
  expect(to! - from!).toBe(12 * 3600_000)
  // The sums of the whole day stand there until those of the night arrive.
  await page.locator('.rows:not(.outdated)').waitFor()
  const total = await footOf(page).textContent()
  await page.getByRole('radio', { name: '按员工查看' }).click()
  await page.locator('article .van-icon-arrow-down').first().waitFor()
  expect(await footOf(page).textContent()).toBe(total)

  // What was chosen in a refused search stays marked, and goes with the next one.
  await page.getByRole('button', { name: '筛选' }).click()
  const [one, other] = [0, 1].map((group) => page.locator('.column > div').nth(group).getByRole('button').first())
  const path = '**/getQrCodeScanRecordSumGroupByEmp'
  // Returns the names of the conditions sent, not their values. The wait is set up before the
  // click so that the request is not missed.
  const conditions = async (click: () => Promise<void>) => {
    const asked = page.waitForRequest(path)
    await click()
    return Object.keys((await asked).postDataJSON())
  }
  // Refuses one request only; the next reaches the server again.
  await page.route(path, (route) => route.fulfill({ json: { code: 0, msg: '服务器繁忙' } }), { times: 1 })
  const refused = await conditions(() => one!.click())
  await page.getByText('服务器繁忙').waitFor()
  await page.getByText('服务器繁忙').waitFor({ state: 'hidden' })
  const next = await conditions(() => other!.click())
  expect(next).toEqual(expect.arrayContaining(refused))
  // One more name than before: the second choice has joined the first, not replaced it.
  expect(next).toHaveLength(refused.length + 1)
})

it.concurrent('tells somebody without an account what was booked on a code, and nothing of it under the next', async () => {
  const { code } = await bookWork()
  const page = await openApp({ outerEquip: 1 }, '#/pages_sc/piece/share?cmp=9371')
  await scan(page, '扫码', code)
  await footOf(page).getByText('总数:12双').waitFor()
  await scan(page, '扫码', 'nothing')
  await page.getByText('计件码不存在').waitFor()
  // The count below does not wait, so the emptied total has to show first.
  await footOf(page).getByText('总数:0双').waitFor()
  expect(await page.locator('article').count()).toBe(0)
})
