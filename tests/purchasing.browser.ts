/*
 * Plays a purchase from both sides: the buyer orders and books in, while the supplier reports
 * deliveries through a shared link in an app of its own. Two partial deliveries, 0.1 and then 0.2,
 * fill an order of 0.3, and the state of the order is checked after each. The amounts are chosen
 * for their decimals, which binary fractions cannot hold exactly, so a missing rounding would
 * show. Last, the supplier's own account must show the same delivery and its value.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { listRecord, materialListOrder } from '../src/api/material'
import { openApp, openPage, signedIn, signIn } from './app'
import { askCompany } from './scanner'

/** On the keypad that is open. */
async function press(page: Page, keys: string[]) {
  for (const key of keys) await page.locator('.keys').getByRole('button', { name: key, exact: true }).click()
  // Callers list the keys of the amount alone, as the confirming key is pressed here.
  await page.locator('.keys .ok').click()
}
const pick = async (page: Page, field: string, name: string) => {
  await page.getByText(field, { exact: true }).click()
  // Other pickers may be in the page but closed, so the name is looked for in the visible one.
  await page.locator('.picker:visible').getByText(name, { exact: true }).click()
}

it('orders leather from two suppliers, and books in what one of them delivers by the link until nothing is missing', async () => {
  const buyer = await signedIn('boss')
  for (const [supplier, material, amount] of [['平阳水头兴业皮革', '超纤荔枝纹_黑色_1.0mm', ['5']], ['温州宏达皮革', '头层黄牛皮_黑色_1.2mm', ['0', '.', '3']]] as const) {
    await openPage(buyer, '/pages_tr/purchase/add')
    await pick(buyer, '请选择供应商', supplier)
    await pick(buyer, '请选择仓库', '材料仓')
    await buyer.getByText('显示更多设置').click()
    await buyer.getByRole('radio', { name: '审核通过' }).click()
    await buyer.getByRole('button', { name: '新增' }).click()
    await pick(buyer, '请选择材料', material)
    const sheet = buyer.getByRole('dialog', { name: '采购单' })
    await sheet.locator('.van-field', { hasText: '数量' }).click()
    // The list is `as const` and thus read-only. Spreading it gives `press` the ordinary array
    // that it takes.
    await press(buyer, [...amount])
    await sheet.getByRole('button', { name: '确定' }).click()
    await buyer.getByRole('button', { name: '保存' }).click()
    await buyer.waitForURL(/purchase\/index/)
  }
  const { data: orders } = await askCompany(materialListOrder, { supplyName: '温州宏达皮革', page: 1, limit: 20 })
  // The amount of 0.3 tells the new order from others of the same supplier.
  const order = orders.find(({ detail }) => detail[0]!.amount === 0.3)!
  const card = buyer.getByRole('article').filter({ hasText: order.number })
  await card.getByText('审核通过').waitFor()

  // The supplier's app starts without the buyer's login and knows the order by the `moid` in the
  // link.
  const supplier = await openApp({}, `#/pages/other/supplyshare?moid=${order.id}`)
  await supplier.locator('input[type=tel]').fill('13600000701')
  await supplier.getByRole('button', { name: '确定' }).click()
  // `enter` fills in the amount while the dialog is open, so typing it and tapping MAX share the
  // steps around them.
  const deliver = async (enter: () => Promise<void>) => {
    await supplier.getByRole('button', { name: '新增发货' }).click()
    await enter()
    await supplier.getByRole('dialog', { name: '新增发货' }).getByRole('button', { name: '确定' }).click()
  }
  const bookIn = async () => {
    await card.getByRole('button', { name: '入库' }).click()
    await buyer.getByRole('dialog', { name: '入库' }).getByRole('button', { name: /^入库/ }).click()
  }

  // The phone check expires while the first one is written.
  await supplier.route('**/addMaterialSend', (route) => route.fulfill({ json: { code: 301, msg: '' } }), { times: 1 })
  await deliver(async () => {
    await supplier.getByRole('dialog').getByRole('button', { name: /^数量/ }).click()
    await press(supplier, ['0', '.', '1'])
  })
  // The refusal with 301 brings up the login. After it the delivery dialog must still hold the
  // 0.1, for it is confirmed again without typing.
  await supplier.getByRole('dialog', { name: '供应商登录' }).getByRole('button', { name: '确定' }).click()
  await supplier.getByRole('dialog', { name: '新增发货' }).getByRole('button', { name: '确定' }).click()
  await supplier.getByRole('cell', { name: '未完成' }).waitFor()
  await bookIn()
  await press(buyer, ['0', '.', '1'])
  await buyer.getByRole('button', { name: '保存' }).click()
  await card.getByText('部分入库').waitFor()

  // MAX stands for what is still open: 0.3 − 0.1. Plain floating point gives 0.19999999999999998
  // here.
  await deliver(() => supplier.getByRole('button', { name: 'MAX' }).click())
  await supplier.getByRole('cell', { name: '已完成' }).waitFor()
  // The pattern takes cells with exactly one decimal, so an unrounded amount would be missing from
  // the list. The latest delivery comes first.
  expect(await supplier.getByRole('article').getByRole('cell', { name: /^0\.\d$/ }).allTextContents()).toEqual(['0.2', '0.1'])
  await bookIn()
  await press(buyer, ['MAX'])
  await buyer.getByRole('button', { name: '保存' }).click()
  await card.getByText('已入库').waitFor()

  const { data: moves, amountSum } = await askCompany(listRecord, { onumber: order.number, page: 1, limit: 20 })
  // Added as floating-point numbers, 0.1 and 0.2 give 0.30000000000000004, but the sum has to be
  // 0.3 exactly.
  expect([moves.map(({ amount }) => amount), amountSum]).toEqual([[0.2, 0.1], 0.3])
  const office = await openApp()
  await signIn(office, 'supplier', 'supplier')
  await office.waitForURL(/home\/home/)
  await openPage(office, '/pages_sc/supply/account')
  const line = office.getByRole('article').filter({ hasText: order.number })
  // The amount times the price: 0.3 × 18.5 = 5.55.
  await line.getByText('5.55', { exact: true }).last().waitFor()
  expect(await line.getByRole('definition').allTextContents()).toEqual(expect.arrayContaining(['0.3尺', '0.3', '18.5', '5.55']))
  const facts = async (tab: number) => {
    await office.getByRole('tab').nth(tab).click()
    return office.getByRole('article').first().getByRole('term').allTextContents()
  }
  // The second tab names a unit price among its terms, the third must not.
  expect([await facts(1), await facts(2)].map((terms) => terms.some((term) => term.startsWith('单价')))).toEqual([true, false])

  // Loaded anew, the page for deliveries asks for the phone number. "Back" still leads to the supplier's own orders.
  await openPage(office, '/pages_tr/purchase/index')
  const ownOrders = office.getByRole('button', { name: '发货查看' })
  await ownOrders.first().click()
  await office.waitForURL(/supplyshare/)
  await office.reload()
  await office.locator('input[type=tel]').fill('13600000701')
  await office.getByRole('button', { name: '确定' }).click()
  await office.getByRole('button', { name: '新增发货' }).waitFor()
  // The reload dropped what the page had in memory, yet the way back must still end at the list
  // with 发货查看.
  await office.locator('header .back').click()
  await ownOrders.first().waitFor()
})
