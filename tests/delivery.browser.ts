/*
 * Takes orders through payment, shipping, signature and return, while requests fail or a colleague
 * interferes, and checks that nothing is booked twice or lost. The pages are tapped through
 * insist, on which signNote and giveTwoBack are built, and the results are read from the server
 * through askCompany. The first two tests compare with figures read beforehand, so those must be
 * taken before the steps they measure. Trouble is made only once somebody has signed in.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { json } from '../src/api/endpoint'
import { cancelSendItemUnit, getCustomerNotSendOrderDetail, listBack, listOrder, listSend, listSendDetail, orderDetail, sendDetail } from '../src/api/order'
import { getNeedPayment } from '../src/api/payment'
import { generateSingleCode, scanInRecord } from '../src/api/stock'
import { openApp, openPage, openWithAccounts, signedIn, signIn } from './app'
import { askCompany, makeTrouble, scanAll } from './scanner'

/** Whatever fails, people tap again. */
async function insist(page: Page, tap: () => Promise<void>, goal: Locator) {
  // Each round looks for the goal, then tries the retry button for half a second, and only if that
  // cannot be clicked does it make the tap itself. A failed tap is swallowed and the next round
  // follows after 700 ms. The tap may therefore run many times, so it must bear repeating.
  await expect.poll(async () => {
    if (await goal.isVisible()) return true
    await page.getByRole('button', { name: '再试一次' }).last().click({ timeout: 500 }).catch(tap).catch(() => undefined)
    return goal.isVisible()
  }, { timeout: 150_000, interval: 700 }).toBe(true)
}

/** On the opened note. */
async function signNote(phone: Page) {
  const sign = phone.getByRole('button', { name: '签名' })
  // There is nothing to tap here: this only waits for the button and presses retry where a loading
  // failed.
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
  // If there is no save button to click, the pad has closed, so the signature button opens it
  // again and a later round saves. The loop ends when the note shows the signature.
  await insist(phone, () => save().catch(() => sign.click({ timeout: 500 })), phone.getByText('客户签名:'))
}

/** On the opened shipment; `shown` tells that they came back. */
async function giveTwoBack(page: Page, shown: string) {
  const back = page.getByRole('button', { name: '退货' }).first()
  await insist(page, async () => undefined, back)
  await back.click()
  const panel = page.locator('.popup.shown')
  // The two pairs are counted outside insist, since a repeated tap on +1 would add more. Only the
  // confirmation is repeated.
  await panel.getByLabel('+1').last().click({ clickCount: 2 })
  await insist(page, () => panel.getByRole('button', { name: '确定' }).click({ timeout: 500 }), page.getByText(shown).first())
}

it('lets a customer sign his note and give two pairs back, once, while every third request fails', async () => {
  const search = { cnumber: 'C0501', complete: 1 as const, page: 1, limit: 50 }
  // Neither signed nor partly returned, so that the signature must come from this test and the
  // returned pairs count from zero.
  const { id: sdid } = (await askCompany(listSend, search)).data.find(({ sign, sumCancelUnit }) => !sign && !sumCancelUnit)!
  const customer = (await askCompany(sendDetail, { id: sdid })).customer!
  const firstLine = async () => (await askCompany(listSendDetail, { sdid })).data[0]!
  // The total stands beside the rows in the answer, so one row is enough.
  const returned = async () => (await askCompany(listBack, { cnumber: search.cnumber, page: 1, limit: 1 })).sumData.sumUnit
  const owed = async () => (await askCompany(getNeedPayment, { page: 1, limit: 500 })).data.find(({ cid }) => cid === customer.id)!.needPay
  const before = { returned: await returned(), owed: await owed() }

  const phone = await openApp()
  await signIn(phone, 'customer', 'customer')
  await phone.waitForURL(/home\/home/)
  // Starts after the sign-in, which therefore goes undisturbed.
  await makeTrouble(phone, 3)
  await openPage(phone, `/pages/send/detail_share?sdid=${sdid}&showBill=1`)
  await signNote(phone)
  expect((await askCompany(sendDetail, { id: sdid })).sign).toBeTruthy()

  const page = await signedIn('boss', { hbtype: 0 })
  await makeTrouble(page, 3)
  await openPage(page, `/pages_sc/send/detail?sdid=${sdid}`)
  await giveTwoBack(page, '退货数量:0件2双,共2双')

  const line = await firstLine()
  expect(line.cancelUnit).toBe(2)
  expect(await returned()).toBe(before.returned + 2)
  // The debt falls by two pairs at the price of the line: at 85.5 a pair, by 171. Fractions may
  // not come out exactly, hence the tolerance.
  expect(await owed()).toBeCloseTo(before.owed - 2 * Number(line.price))
}, 120_000)

// The mode decides how amounts are typed and shown: in mode 0 the order counts packs and a return
// reads as packs and pairs, in mode 2 both are plain pairs.
it.each([
  { hbtype: 0, word: '件', back: '退货数量:0件2双,共2双' },
  { hbtype: 2, word: '双', back: '退货数量:2双' },
])('keeps order, shipments, stock, returns and balance in step while every tenth request fails, in unit mode $hbtype', async ({ hbtype, word, back }) => {
  const cnumber = 'C0501'
  const { id: oid, customer } = (await askCompany(listOrder, { type: 1, cust: cnumber, state: '3,4', page: 1, limit: 1 })).list[0]!
  const lineNow = async () => (await askCompany(orderDetail, { id: oid, type: 1 })).detail[0]!
  const { id: odid, pid, spid, price, punit, unit } = await lineNow()
  // Gathers the line, what is left to send, the stock, the customer's totals and his debt into one
  // object. It is compared as a whole, so a figure that moves when it should not fails the test as
  // well. The line must still have something to send, or the lookup finds nothing.
  const figures = async () => {
    const line = await lineNow()
    const open = (await askCompany(getCustomerNotSendOrderDetail, { id: customer!.id, oid })).find((one) => one.odid === odid)!
    return {
      ordered: line.unit, sended: line.sended, back: line.cancelUnit ?? 0, left: open.notSendUnit, stock: open.stockW[0]!.stock,
      shipped: (await askCompany(listSend, { cnumber, page: 1, limit: 1 })).sumUnit,
      returned: (await askCompany(listBack, { cnumber, page: 1, limit: 1 })).sumData.sumUnit,
      owed: (await askCompany(getNeedPayment, { page: 1, limit: 500 })).data.find(({ cid }) => cid === customer!.id)!.needPay,
    }
  }

  const page = await signedIn('boss', { hbtype, outerEquip: 1 })
  await makeTrouble(page, 10)
  // The short timeouts let a blocked key fail soon, so that insist can try again.
  const type = async (number: number) => {
    for (const key of String(number)) await page.locator('.keys').getByRole('button', { name: key, exact: true }).click({ timeout: 1000 })
    await page.locator('.keys .ok').click({ timeout: 1000 })
  }

  // Four packs more, and a part of the money.
  await openWithAccounts(page, `/pages_sc/order/detail?id=${oid}&type=1`)
  const edit = page.locator('.foot').getByRole('button', { name: '编辑' })
  await insist(page, async () => undefined, edit)
  await edit.click()
  // With 120 pairs ordered in packs of 12, this is 14 packs in mode 0 and 168 pairs in mode 2.
  // Either way the order grows by 48 pairs.
  const wanted = (hbtype === 2 ? unit : Math.floor(unit / punit)) + (hbtype === 2 ? 4 * punit : 4)
  const count = page.locator('article .number').first()
  // The goal is the same number cell showing the wanted count. The whole count is typed anew each
  // time, not added to, so a repetition does no harm.
  await insist(page, async () => {
    await count.click({ timeout: 1000 })
    await type(wanted)
  }, count.and(page.getByText(`${wanted}${word}`, { exact: true })))
  // Taken after the packs were added and before the money, so the comparisons from here on start
  // with the larger order.
  const before = await figures()
  expect(before.ordered).toBe(unit + 4 * punit)
  await page.getByRole('button', { name: '金额设置' }).click()
  await page.locator('.popup.shown').getByRole('button', { name: '新增' }).first().click()
  // No payment that stands there already.
  const money = 1000 + Date.now() % 9000
  const payment = page.getByRole('dialog', { name: '收款记录' })
  await payment.getByText('金额').last().click()
  await type(money)
  // Only the confirmation is repeated. The amount, unlikely to stand there already, shows that the
  // payment has arrived.
  await insist(page, () => payment.getByRole('button', { name: '确定' }).click({ timeout: 1000 }), page.locator('.popup.shown').getByText(`￥${money}.00`))
  const paid = { ...before, owed: before.owed - money }
  expect(await figures()).toEqual(paid)

  // Three of the packs go, box by box, and a hasty scanner reads the first one twice.
  const boxes = await askCompany(generateSingleCode, {
    oid: '', snumber: crypto.randomUUID(), mnumber: '', cid: '', stockIn: 0, wid: '', back: '',
    data: json([{ pid, odid: '' as const, spid: Number(spid), amount: punit, copies: 3, remark: '' }]),
  })
  for (const { code } of boxes) await askCompany(scanInRecord, { code, wid: '', pos: '', cid: '', remark: '', a: '' })
  await openPage(page, `/pages_sc/send/stsend?id=${customer!.id}&oid=${oid}`)
  const scanning = page.getByText('扫码发货')
  await insist(page, async () => undefined, scanning)
  await scanning.click()
  await scanAll(page, boxes.map(({ code }) => code), () => page.locator('.foot .scan').click())
  // Three boxes of 12 are 36 pairs. Were the box that is read twice also booked twice, 48 would
  // go.
  const gone = 3 * punit
  // The stock is not listed because it ends where it was: the boxes were scanned in just before
  // and leave again with this shipment.
  const sent = {
    ...paid, sended: paid.sended + gone, left: paid.left - gone, shipped: paid.shipped + gone, owed: paid.owed + gone * Number(price),
  }
  expect(await figures()).toEqual(sent)

  // The customer signs for the last one on a phone of his own, and brings two pairs back.
  const { id: sdid } = (await askCompany(listSend, { cnumber, page: 1, limit: 1 })).data[0]!
  const phone = await openApp({ hbtype })
  await signIn(phone, 'customer', 'customer')
  await phone.waitForURL(/home\/home/)
  await makeTrouble(phone, 10)
  await openPage(phone, `/pages/send/detail_share?sdid=${sdid}`)
  await signNote(phone)
  // Closes the scanner by the corner of its mask if it is still listening. If there is no mask to
  // tap, the test simply goes on.
  await page.locator('.listener .mask').click({ position: { x: 9, y: 9 }, timeout: 10_000 }).catch(() => undefined)
  await openPage(page, `/pages_sc/send/detail?sdid=${sdid}`)
  await giveTwoBack(page, back)
  // The two returned pairs go back into stock and off the debt, while ordered, sent and remaining
  // amounts stay as they were.
  expect(await figures()).toEqual({ ...sent, back: sent.back + 2, stock: sent.stock + 2, returned: sent.returned + 2, owed: sent.owed - 2 * Number(price) })
})

it('keeps the pair that a colleague has taken back while a return of the same line is entered', async () => {
  const sent = await askCompany(listSend, { complete: 1, page: 1, limit: 50 })
  // Copied before it is reversed, so the answer itself keeps its order. A shipment without returns
  // is needed for the counts of one and two pairs below.
  const { id: sdid } = [...sent.data].reverse().find(({ sumCancelUnit, customer }) => !sumCancelUnit && customer?.name !== '杭州金履鞋城')!
  const line = async () => (await askCompany(listSendDetail, { sdid })).data[0]!
  const page = await signedIn('boss', { hbtype: 0 })
  await openPage(page, `/pages_sc/send/detail?sdid=${sdid}`)
  const panel = page.locator('.popup.shown')
  const giveOneBack = async () => {
    await page.getByRole('button', { name: '退货' }).first().click()
    await panel.getByLabel('+1').last().click()
  }
  await giveOneBack()
  // Goes past the page while its panel is open, so what the page counted from is out of date when
  // it confirms.
  await askCompany(cancelSendItemUnit, { sdiid: (await line()).id, cancelUnit: 1 })
  await panel.getByRole('button', { name: '确定' }).click()
  await page.getByRole('alertdialog').filter({ hasText: '这里刚有改动' }).getByText('确定').click()
  // This one pair is the colleague's. The one entered here was not booked, so it is entered again
  // on top and makes two.
  await page.getByText('退货数量:0件1双').first().waitFor()
  await giveOneBack()
  await panel.getByRole('button', { name: '确定' }).click()
  await page.getByText('退货数量:0件2双').first().waitFor()
  expect((await line()).cancelUnit).toBe(2)
})
