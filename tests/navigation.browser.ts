/*
 * Moves through the app's pages in a browser and checks what survives going back, reloading,
 * opening links and losing files. Each test signs in afresh, moves with openPage, taps or the
 * history, and judges the outcome by headings, addresses and what fields still hold. Lost or slow
 * files are played by routes over the assets, which are lifted before the app is expected to
 * recover. Many waits belong to the scenario, since they give a late second step, or a wrong one,
 * time to show.
 */
import { expect, it } from 'vitest'
import type { Page } from 'playwright-core'
import { getCustomerNotSendOrderDetail } from '../src/api/order'
import { openPage, openWithAccounts, signedIn } from './app'
import { askCompany } from './scanner'

/**
 * The list scrolls inside this element and not in the window, so positions are read and set here.
 */
const scroller = (page: Page) => page.locator('.page .body')
const heading = (page: Page) => page.locator('header h1')

it('finds a page below as it was left, and destroys the one that was left', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/order/list?id=1')
  // Counting starts at zero, so this waits for the sixteenth card. With fewer rows the list might
  // be too short to scroll to 1200.
  await page.locator('.rows .card').nth(15).waitFor()
  const field = page.locator('.search input').first()
  await field.fill('typed')
  // Nobody scrolls and taps within one frame.
  await scroller(page).evaluate((body) => new Promise((scrolled) => {
    // The listener is in place before the scroll starts, and the promise holds the test until the
    // page has had its scroll event.
    body.addEventListener('scroll', scrolled, { once: true })
    body.scrollTo({ top: 1200 })
  }))
  await openPage(page, '/pages_sc/employee/list')
  await expect.poll(() => heading(page).textContent()).toBe('职员列表')
  await page.locator('header .back').click()
  await expect.poll(() => heading(page).textContent()).toBe('订货单')
  // Read once, without polling: the text has to be there as soon as the page is back, not restored
  // later.
  expect(await field.inputValue()).toBe('typed')
  // If the height of the rows was lost, the list runs to its end, and loads more.
  await page.waitForTimeout(500)
  expect(await scroller(page).evaluate((body) => body.scrollTop)).toBe(1200)

  // This time the list itself is left, so the same address has to give a new page with an empty
  // field.
  await page.locator('header .back').click()
  await page.waitForURL(/home\/home/)
  await openPage(page, '/pages_sc/order/list?id=1')
  await field.waitFor()
  expect(await field.inputValue()).toBe('')
})

it('closes what lies over a page with the back key first, and then the page', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/order/add')
  await page.getByPlaceholder('请输入备注').fill('typed')
  await page.getByText('请选择客户').click()
  const picker = page.locator('.picker').filter({ visible: true })
  await picker.waitFor()
  // Three steps back follow in this test: the first may close only the picker, the second only the
  // view of chosen goods, and the third leaves the page.
  await page.evaluate(() => history.back())
  await picker.waitFor({ state: 'hidden' })
  await page.getByText('查看已选').click()
  await page.getByPlaceholder('请输入备注').waitFor({ state: 'hidden' })
  await page.evaluate(() => history.back())
  // The remark shows that the page under the closed view is still the one that was filled in, not
  // a new one.
  expect(await page.getByPlaceholder('请输入备注').inputValue()).toBe('typed')
  await page.evaluate(() => history.back())
  await page.waitForURL(/home\/home/)
})

it('keeps the returned goods if the user goes back to the search by mistake', async () => {
  const page = await signedIn('boss', { hbtype: 0 })
  await openPage(page, '/pages_sc/order/addBack')
  await page.getByText('请选择客户').click()
  await page.getByText('[C0501]').click()
  const search = () => page.locator('.foot').getByText('搜索').click()
  await search()
  // A pair, since other tests may have taken back some of this pack.
  await page.getByRole('article').first().getByLabel('+1').last().click()
  const pair = page.getByText('1双', { exact: true })
  await pair.waitFor()
  // This leads from the returned goods to the search. Searching again for the same customer has to
  // bring back the pair chosen before.
  await page.evaluate(() => history.back())
  await search()
  await pair.waitFor()

  // What was typed for one customer is not booked for the next.
  const remark = page.getByPlaceholder('请输入备注')
  await remark.fill('typed')
  // Back at the search, the customer is changed from C0501 to C0502, and only this change may
  // empty the remark.
  await page.evaluate(() => history.back())
  await page.getByText('杭州金履鞋城', { exact: true }).click()
  await page.getByText('[C0502]').click()
  await search()
  expect(await remark.inputValue()).toBe('')
})

it('shows over the whole page what a row, a foot or another sheet opens, and hides it with its page', async () => {
  const lines = await askCompany(getCustomerNotSendOrderDetail, { id: 0 })
  // A line also counts itself, so more than two means a customer with at least three lines.
  const { cid } = lines.find((line) => lines.filter((other) => other.cid === line.cid).length > 2)!
  const page = await signedIn('boss')
  // The locator is looked up anew at each use, so it stands for whichever wheel is visible at that
  // moment, on either page.
  const wheel = page.locator('.van-popup:visible')
  await openPage(page, `/pages_sc/send/stsend?id=${cid}`)
  await page.locator('.rows').getByText('仓库').first().click()
  await wheel.waitFor()
  await openWithAccounts(page, '/pages_sc/order/add')
  await page.getByRole('button', { name: '收款金额' }).click()
  // The wheel of the page below was left open. It must not show here, although its page still
  // exists.
  expect(await wheel.count()).toBe(0)
  const panel = page.getByRole('dialog', { name: '收款金额' })
  await panel.getByText('结算账号').click()
  // Playwright clicks only what would receive the click at that point, so this fails if the panel
  // or anything else lies over the wheel.
  await wheel.getByText('确定').click()
  await wheel.waitFor({ state: 'hidden' })
  await panel.getByRole('button', { name: '确定' }).click()
  await page.locator('header .back').click()
  // The wheel that was left open on the first page is back with it, and can still be confirmed.
  await wheel.getByText('确定').click()
  await wheel.waitFor({ state: 'hidden' })
})

it('turns a wheel also by mouse', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/payment/add')
  await page.getByText('日期', { exact: true }).click()
  const years = page.locator('.van-picker-column:visible').first()
  const chosen = years.locator('.van-picker-column__item--selected')
  // parseInt reads the leading digits and drops any text after them.
  const year = parseInt(await chosen.innerText())
  await chosen.hover()
  const { x, y, height } = (await chosen.boundingBox())!
  // Both offsets count from the top of the chosen row. Its box is measured once, since the years
  // move while the place of the chosen row stays.
  const drag = async (from: number, to: number) => {
    await page.mouse.move(x, y + from)
    await page.mouse.down()
    await page.mouse.move(x, y + to, { steps: 5 })
    await page.mouse.up()
  }
  // A click on the next year, by a hand that isn't quite still.
  await drag(height * 1.5, height * 1.5 + 3)
  // One and a half rows down is the middle of the next row. If rows are 44 pixels high, the press
  // lands at 66 and the release at 69, which has to count as a click and not as a drag.
  await expect.poll(async () => parseInt(await chosen.innerText())).toBe(year + 1)
  // Pulling down brings earlier years. With rows of 44 pixels, 200 pixels are about 4.5 rows, so
  // the wheel goes from year + 1 to year - 3 or further back.
  await drag(height / 2, height / 2 + 200)
  await expect.poll(async () => parseInt(await chosen.innerText())).toBeLessThan(year - 2)
})

it('types nothing for the second half of a slow double click on a number', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_tr/printing/add')
  // Here the keypad comes up below the mouse.
  await page.setViewportSize({ width: 360, height: 460 })
  await page.getByText('请输入数量').click()
  // The mouse is not moved after the first click, so the second press hits whatever has come up
  // under it. A clickCount of 2 marks it as part of a double click despite the pause.
  await page.waitForTimeout(400)
  await page.mouse.down({ clickCount: 2 })
  await page.mouse.up({ clickCount: 2 })
  await page.locator('.keys').getByRole('button', { name: '7', exact: true }).click()
  // A digit typed by the second click would stand in front of the 7.
  expect(await page.locator('output').textContent()).toBe('7')
})

it('opens a picture by double click, closes it by mouse, and can leave the page then', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/product/list')
  const small = page.getByLabel('图片').first()
  await small.waitFor()
  // Slower than the double click.
  await page.route('**/assets/**', (route) => page.waitForTimeout(500).then(() => route.continue()))
  await small.dblclick()
  const preview = page.locator('.van-image-preview')
  await preview.waitFor()
  // An earlier click could be the second half of the double click.
  await page.waitForTimeout(1000)
  // The button is held down for 300 ms, which still has to count as a click that closes the
  // picture.
  await preview.click({ delay: 300 })
  await preview.waitFor({ state: 'hidden' })
  // One step back has to leave the list, so the closed preview may not leave a history entry of
  // its own behind.
  await page.goBack()
  await small.waitFor({ state: 'hidden' })
})

it('leads from field to field in front of the buttons when the keyboard leaves little room', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/employee/add')
  // The low window stands for the room that a phone's keyboard leaves.
  await page.setViewportSize({ width: 360, height: 300 })
  await page.getByLabel('手机号').click()
  const password = page.locator('input[autocomplete=new-password]')
  // Tab is pressed until the password field has the focus, however many fields lie between. If it
  // were never reached, the loop would end only with the test's time.
  while (await page.locator(':focus').getAttribute('autocomplete') !== 'new-password') await page.keyboard.press('Tab')
  // Both boxes are taken in the same layout. The lower edge of the field may touch the buttons but
  // not go under them.
  const [field, buttons] = await Promise.all([password, page.locator('main > .foot:visible')].map((box) => box.boundingBox()))
  expect(field!.y + field!.height).toBeLessThanOrEqual(buttons!.y)
})

it('carries any text in a query, and keeps the way back over a reload', async () => {
  const page = await signedIn('boss')
  // In a query, & would end the value, # would start a fragment, % would begin an escape and a
  // bare + would be read as a space.
  const product = '黑&白 #50% a+b'
  await openPage(page, `/pages_sc/order/list?id=1&product=${encodeURIComponent(product)}`)
  await expect.poll(() => heading(page).textContent()).toBe('订货单')
  await page.reload()
  await expect.poll(() => heading(page).textContent()).toBe('订货单')
  // The query stands behind the # of the address, where URL.search doesn't see it, so it is cut
  // out by hand.
  expect(new URLSearchParams(page.url().split('?')[1]).get('product')).toBe(product)
  await page.locator('header .back').click()
  await page.waitForURL(/home\/home/)
})

it('goes back one page for each "back", however busy the phone is, and keeps what is typed there', async () => {
  const page = await signedIn('boss')
  const remark = page.getByPlaceholder('请输入备注')
  await openPage(page, '/pages_sc/order/add')
  await remark.fill('typed')
  // Each function runs inside the page in one go, so both steps are asked for before the app can
  // react to the first. Going two entries down would end below the order page.
  for (const hurry of [
    () => { for (let taps = 0; taps < 2; taps += 1) document.querySelector<HTMLElement>('header .back')!.click() },
    () => { for (let presses = 0; presses < 2; presses += 1) history.back() },
    () => history.go(-2),
  ]) {
    await openPage(page, '/pages_sc/set/index')
    await expect.poll(() => heading(page).textContent()).toBe('设置')
    // Nobody taps a page that was not drawn yet: such a tap meant the one before.
    await page.evaluate(() => new Promise(requestAnimationFrame))
    await page.evaluate(hurry)
    await remark.waitFor()
    // A second step that comes late would leave the order page within this time.
    await page.waitForTimeout(300)
    expect(await remark.inputValue()).toBe('typed')
  }
})

it('leaves a page that still reads, and leads home from one that a link opened', async () => {
  const page = await signedIn('boss')
  // A handler that neither answers nor aborts leaves the request open, so the list goes on reading
  // while the page is left.
  await page.route('**/listOrder', () => {})
  await openPage(page, '/pages_sc/order/list?id=1')
  await page.getByRole('status').waitFor()
  await page.locator('header .back').click()
  await page.locator('.tabs').waitFor()
  expect(await page.locator('.blocker').count()).toBe(0)

  // A new tab of the same context shares the sign-in but has no page of the app below it, so
  // "back" has to lead home instead.
  const linked = await page.context().newPage()
  await linked.goto(page.url().replace(/#.*/, '#/pages_sc/set/index'))
  await linked.locator('header .back').click()
  await linked.waitForURL(/home\/home/)
})

it('opens a page at the next tap when the network has lost its files', async () => {
  const page = await signedIn('boss')
  // The files of what stands on the home tab are there already.
  await page.locator('.tabs button').nth(1).click()
  const tile = page.getByText('新增材料入库')
  await tile.waitFor()
  await page.route('**/assets/**', (route) => route.fulfill({ status: 502 }))
  await tile.click()
  const failure = page.getByText('网络异常')
  await failure.waitFor()
  await page.unroute('**/assets/**')
  // The message has to be gone first, so that the second tap is judged by its own outcome.
  await failure.waitFor({ state: 'hidden' })
  await tile.click()
  await page.waitForURL(/purchase\/addget/)
})

it('opens a page at the next tap when its files never came', async () => {
  const page = await signedIn('boss')
  await page.locator('.tabs button').nth(1).click()
  const tile = page.getByText('新增材料入库')
  await tile.waitFor()
  // Nobody has a minute.
  await page.evaluate(() => {
    // Waits of 9 seconds or more run twenty times faster: 60000 ms become 3000, while 8000 stay
    // 8000. Short timers keep their pace, so the rest of the page behaves as usual.
    const { setTimeout } = window
    window.setTimeout = ((then: () => void, ms = 0) => setTimeout(then, ms < 9000 ? ms : ms / 20)) as typeof setTimeout
  })
  await page.route('**/assets/**', () => {})
  await tile.click()
  await page.getByText('网络异常').waitFor()
  await page.unroute('**/assets/**')
  await tile.click()
  await page.waitForURL(/purchase\/addget/)
})

it('blames the network for lost files only', async () => {
  const page = await signedIn('boss')
  // The files do arrive but throw when they run, so the message has to speak of an error and not
  // of the network.
  await page.route('**/assets/*.js', (route) => route.fulfill({ contentType: 'text/javascript', body: 'throw new Error("broken")' }))
  await openPage(page, '/pages_sc/transfor/add')
  await page.getByText('这里出错了').waitFor()
})

it('leads back over a link whose page was lost', async () => {
  const page = await signedIn('boss')
  await page.route('**/assets/**', (route) => route.abort())
  await openPage(page, '/pages_sc/transfor/add')
  await page.getByText('网络异常').waitFor()
  await page.unroute('**/assets/**')
  await openPage(page, '/pages_sc/set/index')
  await expect.poll(() => heading(page).textContent()).toBe('设置')
  // The page that failed to load has kept its place in the history, so going back reaches it and
  // loads it now.
  await page.evaluate(() => history.back())
  await expect.poll(() => heading(page).textContent()).toBe('新增货运')
  await page.locator('header .back').click()
  await page.waitForURL(/home\/home/)
})

it('leads back from a link that was opened when the page below was lost', async () => {
  const page = await signedIn('boss')
  for (const [path, title] of [['/pages_sc/employee/list', '职员列表'], ['/pages_sc/set/index', '设置']] as const) {
    await openPage(page, path)
    await expect.poll(() => heading(page).textContent()).toBe(title)
  }
  // After the reload only the top page is loaded. The list below is just a history entry, and its
  // files have to be fetched on the way back.
  await page.reload()
  await expect.poll(() => heading(page).textContent()).toBe('设置')
  await page.route('**/assets/**', (route) => route.abort())
  await page.evaluate(() => history.back())
  await page.getByText('网络异常').waitFor()
  await page.unroute('**/assets/**')
  // The link is opened on top of the lost page. Going back from it has to load the list, not skip
  // it.
  await openPage(page, '/pages_sc/transfor/add')
  await expect.poll(() => heading(page).textContent()).toBe('新增货运')
  await page.locator('header .back').click()
  await expect.poll(() => heading(page).textContent()).toBe('职员列表')
})

it('asks before it loads a new version, and keeps what was typed until then', async () => {
  const page = await signedIn('boss')
  await page.locator('.tabs button').nth(1).click()
  const tile = page.getByText('新增货运')
  await tile.waitFor()
  await openPage(page, '/pages_sc/order/add')
  const remark = page.getByPlaceholder('请输入备注')
  await remark.fill('typed')
  const start = page.url().replace(/#.*/, '')
  // The old files are gone and the start page names others, as after an update. Both together are
  // what the app has to take for a new version.
  await page.route('**/assets/**', (route) => route.fulfill({ status: 404, body: 'gone' }))
  await page.route(start, async (route) => {
    const body = await (await route.fetch()).text()
    return route.fulfill({ contentType: 'text/html', body: body.replaceAll('assets/index-', 'assets/index-2') })
  })
  const question = page.getByRole('alertdialog').filter({ hasText: '新版本' })
  await openPage(page, '/pages_sc/employee/list')
  await question.getByText('取消').click()
  expect(await remark.inputValue()).toBe('typed')
  // Refusing once doesn't settle it: the next tap on a page that isn't loaded has to ask again.
  await page.locator('header .back').click()
  await tile.click()
  await question.waitFor()
  // The real files have to be within reach again before the user agrees, since agreeing loads the
  // app anew.
  await page.unrouteAll()
  await question.getByText('确定').click()
  // After loading, the app has to go on to the page that was tapped, with the tab it was tapped on
  // below it.
  await expect.poll(() => heading(page).textContent()).toBe('新增货运')
  await page.locator('header .back').click()
  await page.waitForURL(/action\/action/)
})

it('finds the way home from more pages than a browser remembers', async () => {
  const page = await signedIn('boss')
  // Browsers keep about 50 entries for a tab, so after 52 pages the entry of the home page has
  // dropped out.
  for (let opened = 1; opened <= 52; opened += 1) {
    await openPage(page, `/pages_sc/set/index?n=${opened}`)
    // Each page must have its own entry before the next one opens, or the count would fall short.
    await page.waitForFunction((depth) => history.state?.depth === depth, opened)
  }
  await openPage(page, '/pages/my/my')
  await page.locator('.tabs button').first().click()
  await page.waitForURL(/home\/home/)
})
