import { expect, it } from 'vitest'
import { openPage, signedIn } from './app'

it('keeps a refused batch of receipts, and shows the booked one in the customer\'s statement to the cent', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/payment/add')
  await page.getByRole('tab', { name: '新增收款' }).click()
  await page.getByText('请选择客户').click()
  await page.getByText('宁波足缘鞋城').last().click()
  const type = async (caption: string, keys: string) => {
    await page.locator('.van-field', { hasText: caption }).first().getByRole('button').first().click()
    for (const key of keys) await page.getByRole('button', { name: key, exact: true }).last().click()
    await page.getByRole('button', { name: /^OK/ }).click()
  }
  await type('收款', '1003.3')
  await page.route('**/batchAddCustomerPayment', (route) => route.fulfill({ json: { code: 0, msg: '账期已关闭' } }), { times: 1 })
  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  await page.getByText('账期已关闭').waitFor()
  await page.locator('.blocker').click()
  await save.click()
  await expect.poll(() => page.locator('section.card').count()).toBe(0)

  await openPage(page, '/pages_sc/report/account?id=502')
  await page.getByText('￥1003.3').first().waitFor()
})
