/*
 * Drives the app through signing in, losing a session and getting it back, in one tab or in two.
 * The tests reach the form through openApp or signedIn and steer the server's side by intercepting
 * requests: code 301 ends a session, code 0 refuses with a message. Text typed into a page serves
 * as a marker, since it survives only if that page was kept and not built anew. An intercepted
 * route stays in force until it is removed, so each test lifts it before the step that has to
 * succeed.
 */
import { createServer, request } from 'node:http'
import type { AddressInfo } from 'node:net'
import { buffer } from 'node:stream/consumers'
import type { Page } from 'playwright-core'
import { expect, inject, it, onTestFinished } from 'vitest'
import { demoPassword } from '../demo/accounts'
import { openApp, openPage, signedIn, signIn } from './app'

it.each([['worker', 'employee'], ['customer', 'customer'], ['supplier', 'supplier']] as const)(
  '%s signs in, stays signed in after a reload, and opens the page that was asked for', async (username, type) => {
    const page = await openApp()
    await signIn(page, username, type)
    await page.waitForURL(/home\/home/)
    await openPage(page, '/pages_sc/set/index')
    await page.waitForURL(/set\/index/)
    await page.reload()
    await page.getByRole('heading', { name: '设置' }).waitFor()
    expect(page.url()).toContain('set/index')
    // Nothing that opens a session may be read off the device.
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(`${username}-`)
    // As its icon on the phone opens it.
    await page.goto(page.url().split('#')[0]!)
    await page.waitForURL(/home\/home/)
  })

it.each(['settings.js', 'assets/index-*.css'])('offers another try, and nothing else, without %s', async (file) => {
  const page = await openApp()
  await page.route(`**/${file}`, (route) => route.abort())
  await page.reload()
  const again = page.getByRole('button', { name: 'Try again' })
  await again.waitFor()
  // The file is still blocked during this pause, so the button has to be there afterwards as well.
  // The block is lifted before the tap, or the new try would fail like the first.
  await page.waitForTimeout(500)
  await page.unroute(`**/${file}`)
  await again.click()
  await page.locator('form').waitFor()
})

/** The app's address behind a proxy that hands over only a part of a file at first, which the browser keeps as the whole one. */
async function cutOnce(file: string, part: number) {
  let isCut = false
  const proxy = createServer((asked, answer) => {
    // Asks for the file uncompressed. The answer passes on no content encoding, and half of a
    // compressed body would be unreadable instead of merely short.
    const headers = { ...asked.headers, 'accept-encoding': 'identity' }
    asked.pipe(request(new URL(asked.url!, inject('address')), { method: asked.method, headers }, async (given) => {
      const body = await buffer(given)
      // Decided after the body has arrived and noted in the next statement without a pause
      // between, so two requests under way together cannot both be cut. Later requests for the
      // same file get it whole.
      const isPart = !isCut && asked.url!.includes(file)
      isCut ||= isPart
      // The max-age makes the browser reuse the cut answer for ten minutes. The original length is
      // not passed on, so the short body counts as complete.
      answer.writeHead(given.statusCode!, { 'Content-Type': given.headers['content-type'], 'Cache-Control': 'max-age=600' })
      // With part 0.5 a body of 1000 bytes ends after 500; with 0 it is empty.
      answer.end(isPart ? body.subarray(0, body.length * part) : body)
    }))
  }).listen(0, '127.0.0.1')
  onTestFinished(() => void proxy.close())
  // Port 0 lets the system choose a free port, which can be read only once the server listens.
  await new Promise((listens) => { proxy.once('listening', listens) })
  return `http://127.0.0.1:${(proxy.address() as AddressInfo).port}/`
}

it.each([
  ['settings.js', 0.5], ['assets/index-', 0.5], ['assets/index-', 0], ['assets/blocks-', 0.5],
])('starts although the browser has kept a part of %s as the whole file (%d)', async (file, part) => {
  const page = await openApp()
  await page.goto(await cutOnce(file, part))
  // A cut blocks file needs no tap: the form has to work at once. In the other cases the app does
  // not start until it is asked to try again.
  if (!file.includes('blocks')) await page.getByRole('button', { name: 'Try again' }).click()
  await signIn(page, 'worker')
  await page.waitForURL(/home\/home/)
})

it('asks for the company of an account with several, and forgets it for another account', async () => {
  const page = await openApp()
  await signIn(page, 'seller')
  await page.locator('.choice').click()
  await page.getByRole('menu').getByText('瑞步鞋业杭州分公司').click()
  // Refuses the login itself, so the company has been chosen but no session exists when the
  // account is changed.
  await page.route('**/mobile/login/login', (route) => route.fulfill({ json: { code: 0, msg: '公司已停用' } }))
  await page.locator('.main').click()
  await page.getByText('公司已停用').waitFor()
  await page.unroute('**/mobile/login/login')

  await page.locator('input[autocomplete=username]').fill('worker')
  // The wait begins before the tap, because a request that has already gone out would be missed.
  const lookUp = page.waitForRequest('**/mobile/login/tryLogin')
  await page.locator('form .main').click()
  // The company picked for the first account must not go along with the look-up of the second.
  expect(new URLSearchParams((await lookUp).postData()!).get('cmp')).toBe('')
  await page.waitForURL(/home\/home/)
})

it('says what is wrong and keeps what was typed', async () => {
  const page = await openApp({ language: 'en' })
  await page.locator('form .main').click()
  // Turns down the dialog that the first tap brings; the second tap then gets as far as the
  // missing account.
  await page.getByRole('alertdialog').getByText('cancel').click()
  await page.locator('form .main').click()
  await page.getByText('Please enter an account').waitFor()
  await page.locator('input[autocomplete=username]').fill('worker')
  await page.locator('input[autocomplete=current-password]').fill('wrong')
  await page.locator('form .main').click()
  await page.getByText('账号或密码错误').waitFor()
  // The account is not typed again, so signing in succeeds only if the form has kept it.
  await page.locator('input[autocomplete=current-password]').fill(demoPassword)
  await page.locator('form .main').click()
  await page.waitForURL(/home\/home/)
})

/** The server ends the session of this page, at its next request. */
async function endSession(page: Page, path = '/pages/notice/message') {
  await page.route('**/shoes/**', (route) => route.fulfill({ json: { code: 301, msg: '' } }))
  await openPage(page, path)
  await page.waitForURL(/index\/index/)
  await page.unroute('**/shoes/**')
}

it('goes on where the session has ended, but for another person', async () => {
  const page = await signedIn('worker')
  await openPage(page, '/pages_sc/set/password')
  await page.locator('.page input').first().fill('demo')
  await endSession(page)
  await signIn(page, 'worker')
  await page.waitForURL(/notice\/message/)
  await page.waitForTimeout(500)
  await page.goBack()
  // The text was typed before the session ended and stands in no address, so finding it again
  // proves that the old page is still there.
  expect(await page.locator('.page input').first().inputValue()).toBe('demo')

  await page.route('**/shoes/**', (route) => route.fulfill({ json: { code: 301, msg: '' } }))
  // The added question mark changes the address before the hash, so the browser loads the app
  // afresh instead of just changing the route.
  await page.goto(`${page.url().split('#')[0]}?#/pages_sc/set/index`)
  await page.locator('form').waitFor()
  await page.unroute('**/shoes/**')
  await signIn(page, 'packer')
  // The page asked for was the settings page, but a different person signs in and has to land on
  // the home page.
  await page.waitForURL(/home\/home/)
  await page.getByText('王建国').first().waitFor()
})

it('signs in while the user is back at the form already, and shows new rights without a restart', async () => {
  const page = await signedIn('worker')
  await page.getByText('扫码计件').waitFor()
  expect(await page.getByText('扫码下单').count()).toBe(0)
  await openPage(page, '/pages_sc/set/password')
  await page.locator('.page input').first().fill('demo')
  await page.route('**/shoes/**', (route) => route.fulfill({ json: { code: 301, msg: '' } }))
  // Fills in the new password twice, so that the form is sent and its request meets the ended
  // session.
  for (const at of [1, 2]) await page.locator('.page input').nth(at).fill('Abc12345')
  await page.getByRole('button', { name: '确定' }).click()
  await page.waitForURL(/index\/index/)
  await page.unroute('**/shoes/**')

  let isBack = () => {}
  const back = new Promise<void>((resolve) => { isBack = resolve })
  // Holds the login answer until the user has gone back, and adds a right that the account lacked
  // when the test began.
  await page.route('**/mobile/login/login', async (route) => {
    const answer = await (await route.fetch()).json() as { data: { permissions: string[] } }
    answer.data.permissions.push('addOrder')
    await back
    await route.fulfill({ json: answer })
  })
  const asked = page.waitForRequest('**/mobile/login/login')
  await signIn(page, 'worker')
  // The request has to be under way before going back; otherwise nothing would sign in behind the
  // user's back.
  await asked
  await page.goBack()
  await page.waitForURL(/set\/password/)
  // Awaited from before the answer is released, as this request shows that pages are being built
  // for the new session.
  const built = page.waitForResponse('**/getWxMiniMsgSet')
  isBack()
  await built
  await page.waitForTimeout(500)
  expect(await page.locator('.page input').first().inputValue()).toBe('demo')
  await page.locator('header .back').click()
  // This entry was absent at the start. It appears through the added right, without a reload.
  await page.getByText('扫码下单').waitFor()
})

it('goes on when the same person signs in in another tab, and starts anew with anybody else', async () => {
  const page = await signedIn('worker')
  // A second tab of the same context shares the storage with the first, as two tabs of one browser
  // do.
  const other = await page.context().newPage()
  await other.goto(page.url())
  await other.getByText('李秀英').first().waitFor()
  await openPage(page, '/pages_sc/set/index')
  await endSession(other)
  await signIn(other, 'worker')
  await other.waitForURL(/notice\/message/)
  // The first tab must not have moved, because the same person has signed in.
  expect(page.url()).toContain('set/index')

  await endSession(other, '/pages/notice/notice')
  // On a busy machine it is gone before the home tab stands.
  const isTold = page.getByText('另一个窗口换了账号').waitFor()
  await signIn(other, 'packer')
  await isTold
  await page.waitForURL(/home\/home/)
  await page.getByText('王建国').first().waitFor()
})
