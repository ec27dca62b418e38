/*
 * Covers the ways into the app that start from a search or a link: an invitation, the binding of
 * an account, a customer's statement and a day's summary. Most pages are opened directly by their
 * address, without signing in first. The last test takes a token from a running session and hands
 * it to other pages, to see which rights it carries and whether it stays apart from a session
 * already on the device.
 */
import { expect, it } from 'vitest'
import { demoPassword } from '../demo/accounts'
import { openApp, openPage, signedIn, signIn } from './app'

it('finds goods, orders and customers by a few characters', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages/other/msearch?value=XS0001')
  await page.getByRole('tab', { name: '订单' }).click()
  await page.getByText(/^XS0001\d$/).first().click()
  await page.waitForURL(/order\/detail\?id=\d+&type=1/)
})

it('lets somebody who was invited register and sign in', async () => {
  const page = await openApp({}, '#/pages/other/regshare?code=inviteEmp9371')
  await page.getByRole('button', { name: '包装工' }).click()
  const [name, phone, password] = [0, 1, 2].map((at) => page.locator('.van-field input').nth(at))
  await name!.fill('新来的')
  await phone!.fill('13912345678')
  await password!.fill(demoPassword)
  await page.getByRole('button', { name: '保存' }).click()
  await page.waitForURL(/index\/index/)
  // The telephone number given at registration is the account name from now on.
  await signIn(page, '13912345678')
  await page.getByText('新来的').first().waitFor()
})

it('binds an account by a link, and goes on as it', async () => {
  const page = await openApp({}, '#/pages/other/bind?openid=abc&cmp=9371&bindCust=501')
  await page.getByText('杭州金履鞋城').click()
  await page.getByRole('button', { name: '使用该账号' }).click()
  await page.waitForURL(/home\/home/)
  await page.getByText('杭州金履鞋城').first().waitFor()

  // Uses the openid and company of the binding above, so the binding has to come first.
  const reader = await openApp({}, '#/pages/other/bind?openid=abc&cmp=9371&p=1')
  await reader.getByRole('button', { name: '详细', exact: true }).click()
  await reader.getByText('期初应收').waitFor()
  await reader.getByRole('button', { name: '打印' }).click()
  await reader.getByText('每页底部信息').waitFor()
  // The statement's token is never stored: a reload leads back to the list.
  await reader.goBack()
  await reader.getByText('期初应收').waitFor()
  await reader.reload()
  await reader.getByText('杭州金履鞋城').waitFor()
  expect(reader.url()).toContain('other/bind')
})

it('opens the summary of a day from its link, with no more than its reader may see', async () => {
  const own = await signedIn('packer')
  // Any request of the signed-in packer carries the token; the wait has to begin before the page
  // is opened.
  const sent = own.waitForRequest(/\/shoes\//)
  await openPage(own, '/pages/notice/message')
  const token = (await sent).headers()['x-token']!
  const page = await openApp({}, `#/pages/other/menushare?token=${token}&cmp=9371`)
  await page.getByText('总入库').waitFor()
  // The packer's rights apply to the link too, so the number of orders is missing from the
  // summary.
  expect(await page.getByText('订单数量').count()).toBe(0)
  // It leads to the records behind its figures, and not into the app of whoever made the link.
  expect(await page.locator('header .back').count()).toBe(0)
  await page.getByText('总入库').click()
  await page.waitForURL(/store\/detail/)
  await openPage(page, '/pages_sc/set/index')
  // Leaving the linked pages leads to the sign-in form, as the token opens no session for the rest
  // of the app.
  await page.locator('input[autocomplete=username]').waitFor()

  // On a phone with a session of its own, that one goes on.
  const boss = await signedIn('boss')
  await openPage(boss, '/pages_sc/set/password')
  await boss.locator('.page input').first().fill('demo')
  // A tab in the same context shares the boss's storage, so the link could disturb the session
  // there.
  const reader = await boss.context().newPage()
  await reader.goto(page.url().replace(/#.*/, `#/pages/other/menushare?token=${token}&cmp=9371`))
  await reader.getByText('总入库').click()
  await reader.waitForURL(/store\/detail/)
  // The typed text is still there, so the boss's tab was not started anew by the link in the other
  // tab.
  expect(await boss.locator('.page input').first().inputValue()).toBe('demo')
  const resumed = reader.waitForRequest(/\/shoes\//)
  await reader.reload()
  // After a reload the tab still sends the token of the link, not that of the boss.
  expect((await resumed).headers()['x-token']).toBe(token)
  // Without the part after the hash the same tab opens the app itself, and there the boss's own
  // session goes on.
  await reader.goto(page.url().replace(/#.*/, ''))
  await reader.getByText('陈晓东').first().waitFor()

  // An unknown token leads to the sign-in form, whereas a link without any token is reported as
  // incomplete.
  const broken = await openApp({}, '#/pages/other/menushare?token=gone&cmp=9371')
  await broken.locator('input[autocomplete=username]').waitFor()
  const cut = await openApp({}, '#/pages/other/menushare?time=2026-03-01')
  await cut.getByText('链接不完整').waitFor()
})
