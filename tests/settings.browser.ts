/*
 * Tests the settings pages: switching accounts, the customer filter and a customer's contacts.
 * Where a request would change stored data, a route often answers in place of the server, so a
 * refusal can be staged and the fields sent can be read with `fieldsOf`. What the browser keeps in
 * `localStorage` is checked directly, since it decides which accounts can return without a
 * password.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { openApp, openPage, signedIn, signIn } from './app'

const fieldsOf = async (page: Page, path: string, act: () => Promise<unknown>) => {
  // Waiting starts before `act` runs. Done the other way round, a quick request could be over
  // before anyone listened for it.
  const [request] = await Promise.all([page.waitForRequest(`**${path}`), act()])
  return Object.fromEntries(new URLSearchParams(request.postData()!))
}

it('lets an account return without its password, and none whose token is gone', async () => {
  const page = await signedIn('packer', { globalFs: 24, hbtype: 2 })
  await openPage(page, '/pages_sc/set/user')
  await page.getByRole('button', { name: '退出登录' }).click()
  // A second account signs in on the same phone, so the user page has one to switch back to.
  await signIn(page, 'customer', 'customer')
  await page.waitForURL(/home\/home/)
  await openPage(page, '/pages_sc/set/user')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.getByRole('alertdialog').getByText('确定', { exact: true }).click()
  await page.waitForURL(/home\/home/)
  await page.getByText('王建国').waitFor()
  // The whole session is the new one: a customer may not scan goods in.
  await page.getByText('扫码入库').first().waitFor()
  // `globalFs` outlives the change of accounts, whereas `hbtype` goes with the session that it
  // came from.
  expect(await page.evaluate(() => [localStorage['app.globalFs'], localStorage['app.hbtype']])).toEqual(['24', undefined])

  // Takes away the stored token of the other account. The current session is not touched by this,
  // as the reload shows.
  await page.evaluate(() => localStorage.removeItem('app-secret.userToken.1.501'))
  await page.reload()
  await page.getByText('王建国').waitFor()
  await openPage(page, '/pages_sc/set/user')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.getByText('杭州金履鞋城: 请输入密码').waitFor()
  // Without a token there is nothing to confirm: the page asks for the password at once and opens
  // no question.
  expect(await page.getByRole('alertdialog').count()).toBe(0)

  await page.getByRole('button', { name: '完全退出' }).click()
  await page.waitForURL(/index\/index/)
  // Leaving completely removes the accounts and tokens. Just `globalFs` stays.
  expect(await page.evaluate(() => Object.keys(localStorage))).toEqual(['app.globalFs'])
})

it('never wipes a customer filter that it could not read', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/set/index')
  const dialog = page.getByRole('dialog', { name: '客户状态' })
  await page.route('**/getDataStorage', (route) => route.abort())
  await page.getByText('客户筛选').click()
  await page.getByText('网络异常').waitFor()
  // Had the dialog opened after the failed reading, saving it would replace the stored filter with
  // an empty one.
  expect(await dialog.isVisible()).toBe(false)
  await page.unroute('**/getDataStorage')

  await page.getByText('客户筛选').click()
  await dialog.getByRole('button').nth(1).click()
  await page.route('**/setDataStorage', (route) => route.fulfill({ json: { code: 0, msg: '没有保存' } }))
  await dialog.getByRole('button', { name: '保存' }).click()
  await page.getByText('没有保存').waitFor()
  // A refused save keeps the dialog open, so the choice is not lost and can be sent again.
  expect(await dialog.isVisible()).toBe(true)
})

it('sends a contact with its carrier as chosen or as typed', async () => {
  const page = await openApp()
  await signIn(page, 'customer', 'customer')
  await page.waitForURL(/home\/home/)
  await openPage(page, '/pages_sc/set/personal')
  const panel = page.getByRole('dialog', { name: '新增联系人' })
  // The answer is faked, so the demo customer's contact stays as it is for other tests.
  await page.route('**/editCustomerAddress', (route) => route.fulfill({ json: { code: 1 } }))
  const save = () => fieldsOf(page, '/mobile/customer/editCustomerAddress', () => panel.getByRole('button', { name: '保存' }).click())
  await page.locator('.contact').first().click()
  const before = await save()
  expect(Number(before.transportId)).toBeGreaterThan(0)
  // The district travels as one string with three parts, separated by commas.
  expect(before.district!.split(',')).toHaveLength(3)

  // Saving makes the page read the user again. The contact is opened anew after that answer.
  await page.waitForResponse('**/getLoginUser')
  await page.locator('.contact').first().click()
  await panel.getByRole('switch', { name: '手动输入' }).click()
  await panel.getByLabel('货运').fill('顺路快运')
  // A typed carrier goes out as text with an empty `transportId`, so the id chosen before cannot
  // contradict it. The phone number is sent unchanged.
  expect(await save()).toMatchObject({ transport: '顺路快运', transportId: '', phone: before.phone })
})

it('deletes the contact that it names, also when the list has changed meanwhile', async () => {
  const page = await openApp()
  await signIn(page, 'customer', 'customer')
  await page.waitForURL(/home\/home/)
  await openPage(page, '/pages_sc/set/personal')
  const panel = page.getByRole('dialog', { name: '新增联系人' })
  await page.route('**/editCustomerAddress', (route) => route.fulfill({ json: { code: 0, msg: '没有保存' } }))
  await page.locator('.contact').click()
  await panel.getByRole('button', { name: '保存' }).click()
  await page.getByText('没有保存').waitFor()
  // From here on the user comes back without contacts, as if someone else had deleted them
  // meanwhile.
  await page.route('**/getLoginUser', async (route) => {
    const user = await (await route.fetch()).json()
    await route.fulfill({ json: { ...user, data: { ...user.data, contact: [] } } })
  })
  // Tapping delete reads the user again, so the list is already empty when the question is
  // answered.
  await Promise.all([page.waitForResponse('**/getLoginUser'), panel.getByRole('button', { name: '删除' }).click()])
  await page.route('**/deleteCustomerAddress', (route) => route.fulfill({ json: { code: 1 } }))
  const question = page.getByRole('alertdialog')
  // The id must come from the contact that was opened. Looking it up by its place in the new list
  // would find nothing.
  expect(await fieldsOf(page, '/mobile/customer/deleteCustomerAddress', () => question.getByText('确定', { exact: true }).click())).toMatchObject({ id: '1' })
})
