/*
 * Checks receipts, order payments and wage advances as the office enters them, down to the figures
 * that customers and employees are shown. The receipts go through a refusal, a lost answer and a
 * request that never arrives, and the statement must then hold exactly what was booked. The second
 * test picks an older payment and reads a day's piecework pay from the server first, then expects
 * the pages to agree.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { employee } from '../demo/data/staff'
import { orderDetail } from '../src/api/order'
import { getEmployeeScanMoney, listCustomerPayment } from '../src/api/payment'
import { dayText } from '../src/plain/dates'
import { openPage, recognise, signedIn } from './app'
import { askCompany } from './scanner'

/**
 * Opens the field by its caption, presses one key per character and closes with OK, so 1003.3
 * takes six keys before it. Only the field is sought in the given part, the keys in the whole
 * page.
 */
async function type(page: Page, caption: string, keys: string, within: Page | Locator = page) {
  await within.locator('.van-field:visible', { hasText: caption }).first().getByRole('button').first().click()
  for (const key of keys) await page.getByRole('button', { name: key, exact: true }).last().click()
  await page.getByRole('button', { name: /^OK/ }).click()
}

it('keeps a refused batch of receipts, and shows the booked one in the customer\'s statement to the cent', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/payment/add')
  await page.getByRole('tab', { name: '新增收款' }).click()
  await page.getByText('请选择客户').click()
  await page.getByText('宁波足缘鞋城').last().click()
  await type(page, '收款', '1003.3')
  // Going back while the request is under way must not cost the batch: the message and the save
  // button are still needed afterwards.
  await page.route('**/batchAddCustomerPayment', async (route) => {
    await page.evaluate(() => history.back())
    await route.fulfill({ json: { code: 0, msg: '账期已关闭' } })
  }, { times: 1 })
  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  await page.getByText('账期已关闭').waitFor()

  // Booked, but nobody hears of it. An equal one that was added by then is still to be booked.
  await page.route('**/batchAddCustomerPayment', async (route) => {
    // Passing the request on before aborting is what books the receipt. The plain abort further
    // down books nothing.
    await route.fetch()
    await route.abort()
  }, { times: 1 })
  await save.click()
  await page.getByText('网络异常').waitFor()
  await page.getByRole('button', { name: '新增' }).last().click()
  await page.getByText('请选择客户').click()
  await page.locator('.picker:visible').getByText('宁波足缘鞋城').click()
  await type(page, '收款', '1003.3', page.locator('section.card').last())
  await save.click()
  await recognise(page)
  await page.getByRole('alertdialog').getByText('确定').click()
  // Of the two equal cards, the one already booked is gone and the later one remains to be saved.
  await expect.poll(() => page.locator('section.card').count()).toBe(1)

  // This one has not arrived. The first is not offered in its place.
  await page.route('**/batchAddCustomerPayment', (route) => route.abort(), { times: 1 })
  await save.click()
  await page.getByText('网络异常').waitFor()
  // No question may come up now, for nothing here would answer it and the card would stay.
  await save.click()
  await expect.poll(() => page.locator('section.card').count()).toBe(0)

  await openPage(page, '/pages_sc/report/account?id=502')
  // One receipt was booked with the lost answer and one with the last save. A third would be a
  // double booking, and a single one a loss.
  await expect.poll(() => page.getByText('￥1003.3', { exact: true }).count()).toBe(2)
})

it('changes an order\'s payment from the receipts, and keeps an advance with the wages of its own period', async () => {
  const { data } = await askCompany(listCustomerPayment, { page: 1, limit: 20, order: 'desc' })
  // Today's belong to other tests, as does what this customer owes.
  const today = dayText(new Date())
  // The row must belong to an order, as its payment is changed here and then looked for in that
  // order. The dates are compared as text.
  const { oid = 0, onumber = '' } = data.find((row) =>
    Number(row.oid) > 0 && row.paid && row.plock === 0 && row.pay && row.date < today && row.cname !== '杭州金履鞋城')!
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/payment/record')
  await page.getByRole('article').filter({ hasText: onumber }).first().getByRole('button', { name: '编辑' }).click()
  const payments = page.getByRole('dialog', { name: '订单收款' })
  await type(page, '金额', '1.1')
  await payments.getByRole('button', { name: '确定' }).click()
  await payments.waitFor({ state: 'hidden' })
  expect((await askCompany(orderDetail, { id: oid, type: 1 })).pay.map(({ money }) => money)).toContain(1.1)

  const { id: eid, name } = employee('孙丽华')
  // Asked for today alone, this amount is expected both in the dialog and on the shared page after
  // the advance.
  const { scanMoney1 } = await askCompany(getEmployeeScanMoney, { eid, start: today, end: today })
  await openPage(page, '/pages_sc/payment/advance')
  await page.getByText('预支日期').first().waitFor()
  await page.getByRole('button', { name: '新增' }).click()
  await page.getByText('请选择员工').click()
  await page.locator('.picker:visible').getByText(name).click()
  const advance = page.getByRole('dialog', { name: '员工预支' })
  // Early in the day it is nothing yet, like what was advanced.
  await advance.getByText(`￥${scanMoney1}`).first().waitFor()
  // Chosen again, he may have earned more since.
  const readAnew = page.waitForRequest(/getEmployeeScanMoney/)
  await advance.locator('.van-cell', { hasText: '员工' }).first().click()
  await page.locator('.picker:visible').getByText(name).click()
  await readAnew
  await type(page, '预支金额', '200')
  await advance.getByRole('button', { name: '确定' }).click()
  await advance.waitFor({ state: 'hidden' })
  await openPage(page, `/pages/payment/advance_share?id=${eid}`)
  await page.getByText(`计件工资: ￥${scanMoney1}`).waitFor()
})
