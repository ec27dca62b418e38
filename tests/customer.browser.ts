import { expect, it } from 'vitest'
import { getContactMapList } from '../src/api/followUp'
import { listCustomer } from '../src/api/customer'
import { openPage, signedIn } from './app'
import { askCompany } from './scanner'

it('makes one customer of what a seller types at the door, also when an answer is lost or the landmark refused', async () => {
  const cname = `街角鞋店${Date.now()}`
  const page = await signedIn('boss')
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 27.9935, longitude: 120.636 })
  await openPage(page, '/pages_sc/customer/addsp')
  // The place is found first, and does not replace what is typed then.
  const name = page.getByRole('textbox', { name: '客户名称' })
  await expect.poll(() => name.inputValue()).toBe('中国鞋都')
  await name.fill('街角鞋')
  await page.getByRole('textbox', { name: '跟进内容' }).fill('要两个样')
  await page.route('**/addCustomer', async (route) => {
    await route.fetch()
    await route.abort()
  })
  let refusals = 0
  await page.route('**/addContactMap', (route) => (refusals++ ? route.fallback() : route.fulfill({ json: { code: 0, msg: '服务器繁忙' } })))

  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  await page.getByText('网络异常').waitFor()
  await page.getByText('网络异常').waitFor({ state: 'hidden' })
  await name.fill(cname)
  await save.click()
  await page.getByText('服务器繁忙').waitFor()
  await page.getByText('服务器繁忙').waitFor({ state: 'hidden' })
  await save.click()
  await page.waitForURL(/customer\/splist/)
  await page.locator('.card', { hasText: cname }).waitFor()

  const found = await askCompany(listCustomer, { cname: '街角鞋', page: 1, limit: 20 })
  expect(found).toMatchObject([{ cname }])
  const { data } = await askCompany(getContactMapList, { cids: found[0]!.id })
  expect(data).toMatchObject([{ value: '中国鞋都', follow: [{ info: '要两个样' }] }])
})
