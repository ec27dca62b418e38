/*
 * Tests what becomes of a prospect typed in at the door when saving fails halfway. Saving sends
 * the customer, the landmark and the note one after another, and the tests lose or refuse answers
 * along that way. Both start from meetProspect with a name that holds the time, by which they find
 * their own customer again.
 */
import { expect, it } from 'vitest'
import { getContactMapList } from '../src/api/followUp'
import { listCustomer } from '../src/api/customer'
import { openPage, recognise, signedIn } from './app'
import { askCompany } from './scanner'

/** A seller at the door, with a name and a note typed in. */
async function meetProspect(cname: string) {
  const page = await signedIn('boss')
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 27.9935, longitude: 120.636 })
  await openPage(page, '/pages_sc/customer/addsp')
  // The place is found first, and does not replace what is typed then.
  const name = page.getByRole('textbox', { name: '客户名称' })
  await expect.poll(() => name.inputValue()).toBe('中国鞋都')
  await name.fill(cname)
  await page.getByRole('textbox', { name: '跟进内容' }).fill('要两个样')
  return { page, save: page.getByRole('button', { name: '保存' }) }
}

it('makes one customer, landmark and note of what a seller types at the door, though every answer is lost', async () => {
  const cname = `街角鞋店${Date.now()}`
  const { page, save } = await meetProspect(cname)
  for (const path of ['**/addCustomer', '**/addContactMap', '**/addFollowUp']) {
    // The request reaches the server before its answer is dropped, so the record is stored while
    // the page sees a network error. It happens once per path, and the next attempt gets through.
    await page.route(path, async (route) => {
      await route.fetch()
      await route.abort()
    }, { times: 1 })
    await save.click()
    // In the first round nothing has been stored before, so there is nothing to recognise yet.
    if (path !== '**/addCustomer') await recognise(page)
    await page.getByText('网络异常').waitFor()
    // The old notice has to go first, or the next round would take it for its own.
    await page.getByText('网络异常').waitFor({ state: 'hidden' })
  }
  await save.click()
  await recognise(page)
  await page.waitForURL(/customer\/splist/)
  await page.locator('.card', { hasText: cname }).waitFor()

  const found = await askCompany(listCustomer, { cname, page: 1, limit: 20 })
  // An array must match in length too, so a second customer of this name would fail here, as would
  // a second landmark or note below.
  expect(found).toMatchObject([{ cname }])
  const { data } = await askCompany(getContactMapList, { cids: found[0]!.id })
  expect(data).toMatchObject([{ value: '中国鞋都', follow: [{ info: '要两个样' }] }])
})

it('says that a customer is saved whose landmark was refused, and goes on', async () => {
  const cname = `转角鞋店${Date.now()}`
  const { page, save } = await meetProspect(cname)
  // Code 0 with a message is a refusal, unlike a lost answer, and it holds for every attempt here.
  await page.route('**/addContactMap', (route) => route.fulfill({ json: { code: 0, msg: '地标太多' } }))
  await save.click()
  await page.getByText(/客户已保存.*地标太多/).waitFor()
  await page.waitForURL(/customer\/splist/)
  await page.locator('.card', { hasText: cname }).waitFor()
})
