/*
 * Places, changes and pays orders while requests are refused, lost or overtaken by a colleague,
 * and checks that nothing is booked twice or overwritten. The first five tests begin with
 * takeOrder, which fills a cart and names a new customer, and the others work on stored orders. A
 * lost answer is played by fetching a request and then aborting it: the server has done the work,
 * but the page sees a network failure. What was really saved is then asked through askCompany,
 * past the page.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { listCustomer } from '../src/api/customer'
import { addOrderPay, editOrderDetail, listOrder, orderDetail } from '../src/api/order'
import { dayText } from '../src/plain/dates'
import { openPage, openWithAccounts, recognise, signedIn } from './app'
import { askCompany, makeTrouble } from './scanner'

/** Taps until it works, as people do. Whatever fails has to say so. */
async function insist(page: Page, button: Locator, goal: Locator) {
  const failure = page.getByRole('alert').getByText(/服务器繁忙|网络异常|请稍后/)
  const question = page.getByRole('alertdialog', { name: '提示' }).filter({ hasText: '仍要再提交一次吗' })
  await button.or(goal).first().waitFor()
  // Each round taps once and then waits for one of three outcomes: the goal, a failure or the
  // question whether to submit again.
  while (!await goal.isVisible()) {
    await button.click()
    await goal.or(failure).or(question).first().waitFor()
    // Agreeing could place a second order, so the answer is no, and the next round taps again.
    if (await question.isVisible()) await question.getByText('取消').click()
    // A message left from this round would pass for the answer to the next tap.
    await failure.waitFor({ state: 'hidden' })
  }
}

const again = (page: Page) => page.getByRole('button', { name: '再试一次' })
const orderNow = (page: Page) => page.getByRole('button', { name: '立即下单' })

/** A seller with two packs in the cart and a new customer at the table. */
async function takeOrder(cname: string, every = Infinity) {
  const page = await signedIn('13800000031')
  await makeTrouble(page, every)
  await openPage(page, '/pages_sc/product/list')
  const product = page.getByRole('button', { name: '选属性' }).first()
  await insist(page, again(page), product)
  await product.click()
  // One tap on each of two specs puts two packs in the cart, the totalAmount of 2 that tests below
  // expect.
  for (const place of [0, 1]) await page.locator('.spec').nth(place).getByLabel('+1').click()

  await openPage(page, '/pages_sc/order/add')
  await page.getByText('请选择客户').click()
  const picker = page.getByRole('dialog').filter({ has: page.getByPlaceholder('搜索') })
  await picker.getByRole('searchbox').fill(cname)
  // The name holds the time, so no stored customer matches it and the search ends with the offer
  // of a new one.
  await insist(page, picker.getByRole('button', { name: '搜索' }), picker.getByText('新客户'))
  await picker.getByText('新客户').click()
  await page.getByLabel('手机号').fill('13777770000')
  return page
}

it('orders once for a new customer, though every third request is refused or lost', async () => {
  const cname = `好事多磨鞋店${Date.now()}`
  const page = await takeOrder(cname, 3)
  await insist(page, orderNow(page), page.getByText('下单成功'))
  await page.waitForURL(/order\/list/)
  // Loading the list can fail as well, so the new order may show only after some retries.
  await insist(page, again(page), page.locator('.card', { hasText: cname }))

  const { list } = await askCompany(listOrder, { type: 1, cust: cname, page: 1, limit: 20 })
  // For arrays, toMatchObject also compares the length, so a second order under this name would
  // fail here.
  expect(list).toMatchObject([{ totalAmount: 2, empName: '曾文博', contact: { name: cname, phone: '13777770000' } }])
  expect(await askCompany(listCustomer, { cname })).toHaveLength(1)
  expect(await page.evaluate(() => localStorage['app.shopingcart2'])).toBe('[]')
})

it('makes neither the customer nor the order again when only the answers were lost', async () => {
  const cname = `一波三折鞋店${Date.now()}`
  const page = await takeOrder(cname)
  const failure = page.getByText('网络异常')
  // In the first round the customer is saved but the answer is lost, so no order goes out yet. The
  // second round has to go on with that customer, and loses the answer to the order.
  for (const path of ['**/addCustomer', '**/addOrder']) {
    await page.route(path, async (route) => {
      await route.fetch()
      await route.abort()
    }, { times: 1 })
    await orderNow(page).click()
    if (path === '**/addOrder') await recognise(page)
    await failure.waitFor()
    await failure.waitFor({ state: 'hidden' })
  }
  // Nothing is in the way of the third tap, so only the app itself can keep it from ordering
  // twice.
  await orderNow(page).click()
  await recognise(page)
  await page.getByText('下单成功').waitFor()
  await page.waitForURL(/order\/list/)
  expect((await askCompany(listOrder, { type: 1, cust: cname, page: 1, limit: 20 })).list).toHaveLength(1)
  expect(await askCompany(listCustomer, { cname })).toHaveLength(1)
})

it('keeps the number of a refused order, but draws another once a colleague has taken it', async () => {
  const page = await takeOrder(`后来居上鞋店${Date.now()}`)
  const sent: string[] = []
  let drawn = 0
  // Each call gives another number and counts it, so drawn tells how often the page has asked for
  // one.
  await page.route('**/getOnumber', (route) => route.fulfill({ json: { code: 1, msg: '', data: `N${Date.now()}-${drawn++}` } }))
  await page.route('**/addOrder', (route) => {
    sent.push(new URLSearchParams(route.request().postData()!).get('number')!)
    return route.fulfill({ json: { code: 0, msg: '不能下单' } })
  })
  // Waiting until the message is gone makes sure that the next one belongs to the next tap.
  const refuse = async () => {
    await orderNow(page).click()
    await page.getByText('不能下单').waitFor()
    await page.getByText('不能下单').waitFor({ state: 'hidden' })
  }
  await refuse()
  await refuse()
  // From here on the list shows an order with the first number, as if a colleague had used it.
  await page.route('**/listOrder', (route) => route.fulfill({ json: { code: 1, msg: '', data: { list: [{ id: 1, number: sent[0] }], total: 1 } } }))
  await refuse()
  // The second attempt repeats the number of the first and the third has another, so two were
  // drawn for three attempts.
  expect([sent[1] === sent[0], sent[2] === sent[0], drawn]).toEqual([true, false, 2])
})

const ordersOf = async (cust: string) => (await askCompany(listOrder, { type: 1, cust, page: 1, limit: 20 })).list
const packs = (page: Page) => page.evaluate(() => JSON.parse(localStorage['app.shopingcart2']).map(({ count }: { count: number }) => count))

it('finds out after a restart that an order was placed, and does not place it again', async () => {
  const cname = `从头再来鞋店${Date.now()}`
  const page = await takeOrder(cname)
  // The request is neither answered nor aborted: the promise tells when the server is done, while
  // the page still waits. The reload then takes away whatever the page knew only in memory.
  const placed = new Promise<void>((resolve) => {
    void page.route('**/addOrder', async (route) => {
      await route.fetch()
      resolve()
    })
  })
  await orderNow(page).click()
  await placed
  await page.reload()
  await recognise(page)
  // An empty cart is the sign that the app has found the order again after the restart.
  await expect.poll(() => packs(page)).toEqual([])
  expect(await ordersOf(cname)).toHaveLength(1)
})

it('keeps what another tab puts into the cart while the answer to an order is lost', async () => {
  const cname = `锦上添花鞋店${Date.now()}`
  const page = await takeOrder(cname)
  await page.route('**/addOrder', async (route) => {
    await route.fetch()
    await route.abort()
  }, { times: 1 })
  await orderNow(page).click()
  await page.getByText('网络异常').waitFor()

  // Both tabs belong to one context and share localStorage, so the cart of 2 becomes 3 in the
  // first tab too.
  const other = await page.context().newPage()
  await other.goto(`${page.url().split('#')[0]}#/pages_sc/product/list`)
  await other.getByRole('button', { name: '选属性' }).first().click()
  await other.locator('.spec').first().getByLabel('+1').click()
  await page.getByText('共3件').waitFor()

  await page.getByText('网络异常').waitFor({ state: 'hidden' })
  await orderNow(page).click()
  await recognise(page)
  await page.getByText('上次提交的已经保存').waitFor()
  await page.getByRole('button', { name: '确定' }).click()
  // The stored order still has the two packs it was sent with. The third was added later and must
  // neither join it nor vanish with it.
  expect(await ordersOf(cname)).toMatchObject([{ totalAmount: 2 }])
  expect([await packs(page), await packs(other)]).toEqual([[1], [1]])
})

it('shows a payment whose answer was lost once its sheet is closed, so that nobody books it again', async () => {
  // The oldest: other tests pay new ones. And nobody's whose debts they count.
  const { list } = await askCompany(listOrder, { type: 1, state: '1', page: 1, limit: 100 })
  // The order must have no payment yet, so that the single one counted at the end is the one made
  // here.
  const { id } = list.filter(({ paySum, customer }) => !paySum && customer?.id !== 501).at(-1)!
  const page = await signedIn('boss')
  await openWithAccounts(page, `/pages_sc/order/detail?id=${id}&type=1`)
  await page.locator('.foot').getByRole('button', { name: '编辑' }).click()
  await page.getByRole('button', { name: '金额设置' }).click()
  const quickAdd = page.getByRole('button', { name: '快速添加' }).first()
  await quickAdd.click()
  await page.route('**/addOrderPay', async (route) => {
    await route.fetch()
    await route.abort()
  }, { times: 1 })
  const sheet = page.getByRole('dialog', { name: '收款记录' })
  await sheet.getByRole('button', { name: '确定' }).click()
  await page.getByText('网络异常').waitFor()
  await page.getByText('网络异常').waitFor({ state: 'hidden' })
  // Closing the sheet has to bring the payment to light, although its answer never came. The
  // button for editing payments shows that.
  await sheet.getByRole('button', { name: '取消' }).click()
  await page.getByRole('button', { name: '编辑收款记录' }).waitFor()
  await quickAdd.click()
  // The payment now counts, so adding another is refused before anything is sent.
  await page.getByText('支付金额已超过或等于总价').waitFor()
  expect((await askCompany(orderDetail, { id, type: 1 })).pay).toHaveLength(1)
})

it('lets nobody change an order that could not be read again once it was saved: the old remark would come back', async () => {
  const { id } = (await askCompany(listOrder, { type: 1, state: '1', page: 1, limit: 100 })).list.at(-1)!
  const page = await signedIn('boss')
  await openPage(page, `/pages_sc/order/detail?id=${id}&type=1`)
  const edit = page.locator('.foot').getByRole('button', { name: '编辑' })
  await edit.click()
  await page.getByRole('textbox', { name: '备注' }).fill('周五送到')
  await page.route('**/editOrder', async (route) => {
    // The failing read is set up only when the change is sent, so it hits the read after saving
    // and none before it. It fails once, and the retry below gets through.
    await page.route('**/orderDetail', (next) => next.abort(), { times: 1 })
    await route.continue()
  })
  await page.locator('.foot').getByRole('button', { name: '确定' }).click()
  await again(page).waitFor()
  // The page still knows only the old remark, so editing stays shut until the order was read
  // again.
  expect(await edit.isVisible()).toBe(false)
  await again(page).click()
  await page.getByText('周五送到').waitFor()
  await edit.waitFor()
})

it('undoes nothing that a colleague has changed in an order while it is edited, and books no payment that stands there', async () => {
  const { list } = await askCompany(listOrder, { type: 1, state: '1', page: 1, limit: 100 })
  // Today's belong to other tests.
  const { id } = list.find(({ customer, date }) => customer?.id !== 501 && date < dayText(new Date()))!
  const stored = () => askCompany(orderDetail, { id, type: 1 })
  const page = await signedIn('boss', { hbtype: 0 })
  await openPage(page, `/pages_sc/order/detail?id=${id}&type=1`)
  await page.locator('.foot').getByRole('button', { name: '编辑' }).click()
  await page.getByRole('textbox', { name: '备注' }).fill('周五送到')

  const { detail: [line], pay } = await stored()
  // The colleague adds five packs. If unit is 20 and punit 10, that makes 70, and one more pack
  // from the user has to give 80. Counting from the old 20 would give 30 and undo the colleague's
  // change.
  const unit = line!.unit + 5 * line!.punit
  // The odd time makes a text by which this payment can be found on the page.
  const date = `${dayText(new Date())} 03:04`
  await askCompany(editOrderDetail, { ...line!, spid: line!.spid ?? 0, unit })
  // More than the customer owes: the rest of a smaller payment would settle other debts.
  await askCompany(addOrderPay, { oid: id, date, money: 1_000_000, img: '', accountId: 1 })

  const more = page.locator('.goods article').first().getByLabel('+1').first()
  await more.click()
  // The first tap was based on the old amount, so it only brings up the notice. The second one
  // counts from the new amount.
  await page.getByRole('alertdialog').filter({ hasText: '这里刚有改动' }).getByText('确定').click()
  await more.click()
  await expect.poll(async () => (await stored()).detail[0]!.unit).toBe(unit + line!.punit)
  await page.getByRole('button', { name: '金额设置' }).click()
  await page.getByText(date).waitFor()
  // The colleague's payment already covers the order, so the page has to refuse another one.
  await page.getByRole('button', { name: '快速添加' }).first().click()
  await page.getByText('支付金额已超过或等于总价').waitFor()
  await page.getByText('支付金额已超过或等于总价').waitFor({ state: 'hidden' })
  await page.goBack()
  await page.locator('.foot').getByRole('button', { name: '确定' }).click()
  await page.getByText('修改成功').waitFor()
  const after = await stored()
  // The user's remark is saved, the order counts as paid, and there is just one payment more than
  // before: the colleague's.
  expect([after.remark, after.payed, after.pay.length]).toEqual(['周五送到', 1, pay.length + 1])
})

it('makes no plan that lacks the goods just added to the order', async () => {
  const { list: [order] } = await askCompany(listOrder, { type: 1, state: '1', page: 1, limit: 1 })
  const page = await signedIn('boss')
  await openPage(page, `/pages_sc/order/detail?id=${order!.id}&type=1`)
  await page.locator('.foot').getByRole('button', { name: '编辑' }).click()
  await page.getByRole('button', { name: '新增商品' }).click()
  await page.getByRole('button', { name: '选择' }).first().click()
  const picker = page.getByRole('dialog')
  await picker.getByLabel('+1').last().click()
  await picker.getByRole('button', { name: '确定' }).click()
  await page.getByText('未保存').waitFor()
  const plan = page.getByRole('button', { name: '生成计划单' })
  await plan.click()
  // The warning has to come while the added goods are marked as unsaved, since the stored order
  // doesn't have them yet.
  await page.getByText('新增的商品还没有保存').waitFor()

  // Whoever has given them up can make a plan of the others.
  await page.route('**/addPlan', (route) => route.fulfill({ json: { code: 0, msg: '不能计划' } }))
  await page.locator('.foot').getByRole('button', { name: '返回' }).click()
  await plan.click()
  await page.getByText('不能计划').waitFor()
})
