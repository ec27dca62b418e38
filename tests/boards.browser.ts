import { expect, it } from 'vitest'
import { openPage, signedIn } from './app'

it('shows no figure under another period or tab, however late its answer comes, and none that was refused', async () => {
  const page = await signedIn('boss')
  const late: (() => void)[] = []
  /** Every figure is the asked period. Today's come last. */
  await page.route('**/shoes/chart/**', async (route) => {
    const fields = new URLSearchParams(route.request().postData() ?? '')
    const type = Number(fields.get('type'))
    if (type === 1) await new Promise<void>((answer) => { late.push(answer) })
    const data = { date: [`period ${type}`], orderUnit: [type], orderMoney: [type], recMoney: type }
    await route.fulfill({ json: type === 3 ? { code: 0, msg: '服务器繁忙' } : { code: 1, msg: '', data } }).catch(() => {})
  })
  const period = (name: string) => page.getByRole('radio', { name }).last().click()
  const figure = page.getByRole('button', { name: '收款金额' }).locator('b')
  const chart = page.locator('.chart table').last()

  await openPage(page, '/pages/statistics/index')
  await expect.poll(() => late.length).toBe(2)
  await period('本年')
  await expect.poll(() => figure.textContent()).toBe('5')
  late.splice(0).forEach((answer) => answer())
  await page.waitForTimeout(500)
  expect([await figure.textContent(), await chart.textContent()]).toEqual(['5', expect.stringContaining('period 5')])

  await period('本月')
  await expect.poll(() => page.getByText('再试一次').count()).toBe(2)
  expect(await page.getByText('period 5').count()).toBe(0)

  await openPage(page, '/pages_tr/billboard/storder')
  await expect.poll(() => late.length).toBe(4)
  await page.getByRole('tab', { name: '对比' }).click()
  await period('本年')
  await expect.poll(() => chart.textContent()).toContain('period 5')
  late.splice(0).forEach((answer) => answer())
  await page.waitForTimeout(500)
  expect(await page.getByText('period 1').count()).toBe(0)
})

it('says how much of a chart lies beyond the edge, and that there is nothing to show', async () => {
  const page = await signedIn('boss')
  await page.route('**/shoes/chart/**', (route) => route.fulfill({ json: { code: 1, msg: '', data: { date: Array.from({ length: 31 }, (_day, at) => `${at + 1}`), orderUnit: [] } } }))
  await openPage(page, '/pages/statistics/index')
  await page.getByText('1–3 / 31').waitFor()
  // The chart starts at its first day when it is drawn.
  await page.locator('.chart .van-loading').waitFor({ state: 'hidden' })
  await page.locator('.chart').evaluate((chart) => { chart.scrollLeft = chart.scrollWidth })
  await page.getByText('29–31 / 31').waitFor()

  await openPage(page, '/pages_tr/billboard/ststock')
  await page.locator('section', { hasText: '单商品库存统计' }).getByText('暂无数据').waitFor()
})

it("shows no figures of yesterday as today's when the phone wakes on another day", async () => {
  const page = await signedIn('boss')
  let day = 0
  await page.route('**/shoes/chart/**', (route) => route.fulfill({ json: { code: 1, msg: '', data: { date: [`day ${day}`], orderUnit: [day] } } }))
  const isShown = () => page.locator('.chart table', { hasText: `day ${day}` }).first().waitFor({ state: 'attached' })
  for (const path of ['/pages/statistics/index', '/pages_tr/billboard/storder']) {
    day += 1
    await openPage(page, path)
    await isShown()
    day += 1
    await page.clock.setFixedTime(await page.evaluate(() => Date.now() + 86_400_000))
    await page.evaluate(() => dispatchEvent(new Event('visibilitychange')))
    await isShown()
  }
})
