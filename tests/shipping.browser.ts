/*
 * Checks that units sent and units still open agree when the app ships under failing requests. It
 * reads the open order lines of a customer, makes and stores boxes for two of them through the
 * API, and then lets a signed-in page scan the boxes of one line and ship more by hand. The
 * amounts noted before the page opens are the base for the later comparisons, so nothing else may
 * ship to this customer meanwhile.
 */
import { expect, it, vi } from 'vitest'
import { json } from '../src/api/endpoint'
import { getCustomerNotSendOrderDetail, listOrder, listSend, orderDetail } from '../src/api/order'
import { generateSingleCode, getStockQrCode, scanInRecord } from '../src/api/stock'
import { openPage, signedIn } from './app'
import { askCompany, makeTrouble, scanAll } from './scanner'

it('ships a customer box by box and then by hand, nothing twice, while every fifth request fails', async () => {
  // Others ship to the customer with an account of his own, and to one that they make.
  const open = (await askCompany(getCustomerNotSendOrderDetail, { id: 0 })).filter((line) => /^C(?!0501)/.test(line.cnumber) && line.notSendUnit >= 12)
  // Groups the lines by customer and takes the first group with at least two, so that both lines
  // belong to one customer: the first is scanned, the second is left for shipping by hand.
  const [wanted, other] = open.map(({ cid }) => open.filter((line) => line.cid === cid)).find((lines) => lines.length > 1)!
  const { cid, cnumber } = wanted!
  const unsent = () => askCompany(getCustomerNotSendOrderDetail, { id: cid })
  const unitsLeft = async () => (await unsent()).reduce((sum, line) => sum + line.notSendUnit, 0)
  const unitsSent = async () => (await askCompany(listSend, { cnumber, page: 1, limit: 1 })).sumUnit
  const [left, sent] = [await unitsLeft(), await unitsSent()]

  const snumber = crypto.randomUUID()
  // Makes three boxes of 4 units for an order line and scans them into stock. That is 12 units,
  // which is why a line needs at least 12 unsent ones.
  const store = async ({ onumber, odid }: typeof open[number]) => {
    const { list: [order] } = await askCompany(listOrder, { type: 1, number: onumber, page: 1, limit: 1 })
    const { pid, spid } = (await askCompany(orderDetail, { id: order!.id, type: 1 })).detail.find(({ id }) => id === odid)!
    const boxes = await askCompany(generateSingleCode, {
      oid: '', snumber, mnumber: '', cid: '', stockIn: 0, wid: '', back: '',
      data: json([{ pid, odid: '' as const, spid: Number(spid), amount: 4, copies: 3, remark: '' }]),
    })
    for (const { code } of boxes) await askCompany(scanInRecord, { code, wid: '', pos: '', cid: '', remark: '', a: '' })
    return boxes
  }
  await store(other!)
  const boxes = await store(wanted!)

  const page = await signedIn('boss', { outerEquip: 1, hbtype: 0 })
  await openPage(page, `/pages_sc/send/stsend?id=${cid}`)
  await page.getByText('扫码发货').click()
  await makeTrouble(page, 5)
  await scanAll(page, boxes.map(({ code }) => code), () => page.locator('.foot .scan').click())
  expect(await unitsLeft()).toBe(left - 12)

  // The scanner is open again, unless the last answer was lost, but the last success lies over it at first.
  await page.locator('.listener .mask').click({ position: { x: 9, y: 9 }, timeout: 10_000 }).catch(() => undefined)
  await page.getByText('扫码发货').click()
  // Whatever fails, people tap again.
  await vi.waitUntil(async () => {
    // A button that is absent costs 1.5 seconds and is passed over, so one round fits whichever
    // step the page has reached. Rounds end once more than the 12 scanned units have left the open
    // orders.
    for (const name of ['确定', /再试一次$/, '全部发货', '确定']) {
      await page.getByRole('button', { name, exact: true }).last().click({ timeout: 1500 }).catch(() => undefined)
    }
    return await unitsLeft() < left - 12
  }, { timeout: 180_000, interval: 500 })
  // Compares two separate sources: what the sending list gained must equal what the open orders
  // lost. A repeated request that was booked twice in one of them would show here.
  expect(await unitsSent() - sent).toBe(left - await unitsLeft())
  const codes = await askCompany(getStockQrCode, { snumber, page: 1, limit: 9 })
  // Both lines' boxes share the serial number, so the six codes are narrowed to the three that
  // were scanned.
  expect(codes.data.filter(({ code }) => boxes.some((box) => box.code === code)).map(({ state }) => state)).toEqual([2, 2, 2])
})
