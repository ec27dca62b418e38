/*
 * Checks the printing orders, above all that a request whose answer is lost is not carried out
 * twice. Both tests let the request through to the server with `route.fetch()`, then abort it for
 * the page, and count how often the page sends it. The count has to stay at one while the user
 * still gets to a finished booking or order.
 */
import { expect, it } from 'vitest'
import { openPage, recognise, signedIn } from './app'

it('takes a new field through an order, and books a step of it by scanning', async () => {
  const page = await signedIn('boss', { outerEquip: 1 })
  const sheet = page.locator('.popup.shown')
  await openPage(page, '/pages_tr/printing/field')
  await page.locator('.foot button').click()
  await sheet.locator('input').first().fill('烫金')
  await sheet.locator('input').nth(1).focus()
  // The key is filled in by the page after the name, so the test waits until something follows
  // `self_` before it reads it.
  await expect.poll(() => sheet.locator('input').nth(1).inputValue()).toMatch(/^self_./)
  const key = await sheet.locator('input').nth(1).inputValue()
  await sheet.getByRole('button', { name: '确定' }).click()

  // Orders hold their values under the key: another name leaves it.
  const card = page.locator('article', { hasText: '烫金' })
  await card.getByRole('button', { name: '编辑' }).click()
  await sheet.locator('input').first().fill('烫银')
  await sheet.locator('input').nth(1).focus()
  await sheet.getByRole('button', { name: '确定' }).click()
  await page.locator('article', { hasText: '烫银' }).getByText(key).waitFor()

  await openPage(page, '/pages_tr/printing/scan')
  await page.getByRole('button', { name: '扫码' }).click()
  // The code is typed like a scanner's input, text and then Enter, and needs the listener open to
  // receive it.
  await page.locator('.listener .mask').waitFor()
  await page.keyboard.insertText('YS00046')
  await page.keyboard.press('Enter')
  const step = page.locator('article').first()
  await step.getByRole('button', { name: '新增' }).click()
  // The booking arrives, its answer doesn't: the next try must not book once more.
  let booked = 0
  await page.route('**/printing/addOrderDetail', async (route) => {
    booked += 1
    await route.fetch()
    await route.abort()
  })
  const sure = page.getByRole('button', { name: '确定' }).last()
  await sheet.getByRole('button', { name: '确定' }).click()
  // The second tap has to wait until the first request was sent, else the two could not be told
  // apart.
  await expect.poll(() => booked).toBe(1)
  // This tap must lead to a question about the unanswered submission instead of a second request.
  await sheet.getByRole('button', { name: '确定' }).click()
  await page.getByText('的提交没有收到回复').waitFor()
  await sure.click()
  // The card shows how things stand.
  await sheet.waitFor({ state: 'hidden' })
  await step.getByText('陈晓东').waitFor()
  expect(booked).toBe(1)
})

it('finds an order again whose answer was lost', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_tr/printing/add')
  await page.getByText('请选择客户').click()
  await page.locator('.picker:visible .line button').first().click()
  await page.getByPlaceholder('请输入品名').fill('鞋盒')
  await page.getByText('请输入数量').click()
  for (const key of ['5', 'OK']) await page.locator('.keys').getByRole('button', { name: key, exact: true }).click()
  let sent = 0
  // The pattern ends in `addOrder`, so it counts new orders and leaves `addOrderDetail` alone.
  await page.route('**/printing/addOrder', async (route) => {
    sent += 1
    await route.fetch()
    await route.abort()
  })
  const save = page.getByText('保存', { exact: true })
  await save.click()
  await page.getByText('网络异常').waitFor()
  await save.click()
  await recognise(page)
  await page.getByText('操作成功').waitFor()
  // The second save succeeded although one request was sent in all: the page recognised the order
  // that the server already had.
  expect(sent).toBe(1)
})
