import type { Locator, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { listBack, listSend, listSendDetail, sendDetail } from '../src/api/order'
import { getNeedPayment } from '../src/api/payment'
import { openApp, openPage, signedIn, signIn } from './app'
import { askCompany, makeTrouble } from './scanner'

/** Whatever fails, people tap again. */
async function insist(page: Page, tap: () => Promise<void>, goal: Locator) {
  await expect.poll(async () => {
    if (await goal.isVisible()) return true
    await page.getByRole('button', { name: '再试一次' }).last().click({ timeout: 500 }).catch(tap).catch(() => undefined)
    return goal.isVisible()
  }, { timeout: 50_000, interval: 700 }).toBe(true)
}

it('lets a customer sign his note and give two pairs back, once, while every third request fails', async () => {
  const search = { cnumber: 'C0501', complete: 1 as const, page: 1, limit: 50 }
  const { id: sdid } = (await askCompany(listSend, search)).data.find(({ sign, sumCancelUnit }) => !sign && !sumCancelUnit)!
  const customer = (await askCompany(sendDetail, { id: sdid })).customer!
  const firstLine = async () => (await askCompany(listSendDetail, { sdid })).data[0]!
  const returned = async () => (await askCompany(listBack, { cnumber: search.cnumber, page: 1, limit: 1 })).sumData.sumUnit
  const owed = async () => (await askCompany(getNeedPayment, { page: 1, limit: 500 })).data.find(({ cid }) => cid === customer.id)!.needPay
  const before = { returned: await returned(), owed: await owed() }

  const phone = await openApp()
  await signIn(phone, 'customer', 'customer')
  await phone.waitForURL(/home\/home/)
  await makeTrouble(phone, 3)
  await openPage(phone, `/pages/send/detail_share?sdid=${sdid}&showBill=1`)
  const sign = phone.getByRole('button', { name: '签名' })
  await insist(phone, async () => undefined, sign)
  await sign.click()
  const canvas = phone.locator('canvas').last()
  // Once it has slid in.
  await canvas.hover()
  const pad = (await canvas.boundingBox())!
  await phone.mouse.move(pad.x + 40, pad.y + 40)
  await phone.mouse.down()
  await phone.mouse.move(pad.x + 150, pad.y + 120, { steps: 5 })
  await phone.mouse.up()
  // The pad closes when it saves; after a refusal it opens again with what was drawn.
  const save = () => phone.getByRole('button', { name: '保存' }).click({ timeout: 500 })
  await insist(phone, () => save().catch(() => sign.click({ timeout: 500 })), phone.getByText('客户签名:'))
  expect((await askCompany(sendDetail, { id: sdid })).sign).toBeTruthy()

  const page = await signedIn('boss', { hbtype: 0 })
  await makeTrouble(page, 3)
  await openPage(page, `/pages_sc/send/detail?sdid=${sdid}`)
  const back = page.getByRole('button', { name: '退货' }).first()
  await insist(page, async () => undefined, back)
  await back.click()
  const panel = page.locator('.popup.shown')
  await panel.getByLabel('+1').last().click({ clickCount: 2 })
  await insist(page, () => panel.getByRole('button', { name: '确定' }).click({ timeout: 500 }), page.getByText('退货数量:0件2双,共2双'))

  const line = await firstLine()
  expect(line.cancelUnit).toBe(2)
  expect(await returned()).toBe(before.returned + 2)
  expect(await owed()).toBeCloseTo(before.owed - 2 * line.price)
}, 120_000)
