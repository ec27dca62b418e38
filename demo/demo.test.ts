/*
 * Runs the demo server on a local port and drives it through the typed endpoints of the client, so
 * that requests pass the same way as from the app. The server lives in the test process and
 * nothing puts its data back between tests: what one test books is still there for the next. That
 * is why many checks read a figure first and compare the difference. The helpers ask, signIn and
 * tokenOf carry the requests, and selfStoring finds goods that suit the tests about stock.
 */
import { createServer, type Server } from 'node:http'
import { afterAll, beforeAll, expect, test } from 'vitest'
import * as attendance from '../src/api/attendance'
import * as chart from '../src/api/chart'
import * as customers from '../src/api/customer'
import { json, type Answer, type Endpoint } from '../src/api/endpoint'
import * as material from '../src/api/material'
import * as order from '../src/api/order'
import * as payment from '../src/api/payment'
import * as printing from '../src/api/printing'
import * as process from '../src/api/process'
import * as product from '../src/api/product'
import type { SalaryAccounting } from '../src/api/records/attendance'
import * as session from '../src/api/session'
import * as stock from '../src/api/stock'
import * as system from '../src/api/system'
import { demoPassword } from './accounts'
import { serve } from './index'

let server: Server
/**
 * Empty until beforeAll has run, so requests can only be made inside tests.
 */
let address = ''
beforeAll(async () => {
  server = createServer((request, response) => void serve(request, response))
  // Port 0 lets the system choose a free one, so parallel runs don't collide. The number is known
  // only once the server listens, hence the wait before the address is put together.
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening))
  address = `http://127.0.0.1:${(server.address() as { port: number }).port}`
})
afterAll(() => server.close())

/**
 * Posts a form to an endpoint and returns the parsed answer, refusals included: a code of 0
 * doesn't throw, so callers have to look at it. NoInfer takes the field types from the path alone,
 * so that a wrong or missing field is a type error instead of widening the type.
 */
async function ask<Fields extends object, Data>(path: Endpoint<Fields, Data>, fields: NoInfer<Fields>, token = '') {
  // Every value becomes text, so undefined would arrive as the word "undefined" and an object as
  // "[object Object]". Nested data therefore has to go through json() first.
  const body = new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)]))
  const response = await fetch(address + path, { method: 'POST', headers: { 'X-Token': token }, body: String(body) })
  return await response.json() as Answer<Data>
}
/**
 * An empty cmp means that no company was chosen.
 */
const signIn = (username: string, cmp: number | '' = '') =>
  ask(session.userLogin, { username, password: demoPassword, type: 0, openid: '', cmp })
/**
 * Gives an empty token when the sign-in is refused, so a wrong user name shows only in the
 * requests that follow.
 */
async function tokenOf(username: string) {
  const answer = await signIn(username)
  return answer.code === 1 ? answer.data.token : ''
}

test('an employee of two companies signs in to the one that was chosen', async () => {
  const companies = await ask(session.userTryLogin, { username: 'seller', password: demoPassword, type: 0, openid: '', cmp: '' })
  // Both companies are offered before one is chosen. After signing in to 1002 the chosen one
  // stands first in the answer, so the order of the ids is part of the check.
  expect(companies.data?.data.map(({ cmp }) => cmp)).toEqual([9371, 1002])
  const answer = await signIn('seller', 1002)
  expect(answer.data).toMatchObject({ name: '赵敏', company: [{ id: 1002 }, { id: 9371 }] })
  // Without a token the server answers 301, which is neither success (1) nor an ordinary refusal
  // (0).
  expect(await ask(order.getOnumber, {})).toMatchObject({ code: 301 })
})

test('a piece code pays a step once, and a stock code enters once', async () => {
  const worker = await tokenOf('worker')
  const scanned = await ask(process.scanProductProcess, { code: 'P00002' }, worker)
  // The scan only tells which step is open; the booking has to send back its siId, under the name
  // srId, together with that step.
  const booking = { srId: scanned.data!.siId, processId: scanned.data!.processId, cuid: '' as const }
  expect(await ask(process.scanProductProcessConfirm, booking, worker)).toMatchObject({ code: 1 })
  // The very same booking again has to be refused, or the step would be paid twice.
  expect(await ask(process.scanProductProcessConfirm, booking, worker)).toMatchObject({ code: 0, msg: expect.stringContaining('不能重复扫码') })

  const packer = await tokenOf('packer')
  const box = { code: 'S00002', wid: 2, cid: '', pos: '', a: '', remark: '' } as const
  const entered = await ask(stock.scanInRecord, box, packer)
  expect(entered.data).toMatchObject([{ unit: 12 }])
  expect(await ask(stock.scanInRecord, box, packer)).toMatchObject({ code: 0, msg: expect.stringContaining('不能重复入库') })
  // Cancelling needs the id of the movement, not of the box. Afterwards the box may enter again,
  // so the refusal before depended on where the box is now and not on its having been scanned
  // once.
  await ask(stock.cancelScanRecord, { srid: entered.data![0]!.id }, packer)
  expect(await ask(stock.scanInRecord, box, packer)).toMatchObject({ code: 1 })
})

test('the pairs that were finished today are the same on the board and in the statistics', async () => {
  const boss = await tokenOf('boss')
  // Reads the same figure from two endpoints, one after the other.
  const made = async () => [
    (await ask(chart.panelData, {}, boss)).data!.todayUnit.todayComplete, (await ask(chart.getStatisticsData, { type: 1 }, boss)).data!.siCompleteUnit,
  ]
  // Only the board's figure is kept. As both are compared with it plus 12 at the end, the check
  // also proves that the two agree.
  const [before] = await made()
  // The code has to be at its last step here: the finished pairs rise by its 12 units with this
  // single booking.
  const { siId, processId } = (await ask(process.scanProductProcess, { code: 'P00009' }, boss)).data!
  await ask(process.scanProductProcessConfirm, { srId: siId, processId, cuid: '' }, boss)
  expect(await made()).toEqual([Number(before) + 12, Number(before) + 12])
})

test('a customer finds his own prices in the catalogue', async () => {
  const [boss, customer] = [await tokenOf('boss'), (await ask(session.userLogin, { username: 'customer', password: demoPassword, type: 1, openid: '', cmp: '' })).data!]
  // The price of the first spec of product 1, as the owner of the token sees it. The customer
  // signs in with type 1, employees with type 0.
  const price = async (token: string) => (await ask(product.productGetList, { id: '1', valid: 1 }, token)).data![0]!.specs[0]!
  const { id: spid, price: usual } = await price(boss)
  await ask(customers.addCustomerPrice, { data: json([{ cid: customer.id, pid: 1, spid, price: usual - 10 }]) }, boss)
  // The special price is 10 lower and reaches the customer alone; the boss still sees the usual
  // one.
  expect([(await price(boss)).price, (await price(customer.token)).price]).toEqual([usual, usual - 10])
})

test('a customer deletes an order until it is passed, and an account is bound once', async () => {
  const boss = await tokenOf('boss')
  const customer = (await ask(session.userLogin, { username: 'customer', password: demoPassword, type: 1, openid: '', cmp: '' })).data!
  const { pid, spid } = await selfStoring(boss)
  // The explicit type arguments switch off the check of the fields, since the form holds nothing
  // but its lines.
  await ask<object, unknown>(order.addOrder, { detail: json([{ pid, spid, unit: 12, odpunit: 12, price: 90 }]) }, customer.token)
  // The list begins with the newest order, so one row is enough to find the one just made.
  const { id } = (await ask(order.listOrder, { type: 1, page: 1, limit: 1 }, customer.token)).data!.list[0]!
  const remove = () => ask(order.setOrderState, { ids: id, state: -2 }, customer.token)
  // State 6 passes the order and state 0 takes that back. The same deletion is refused in between
  // and accepted afterwards, so it is the state that decides.
  await ask(order.setOrderState, { ids: id, state: 6 }, boss)
  expect(await remove()).toMatchObject({ code: 0, msg: expect.stringContaining('已确认') })
  await ask(order.setOrderState, { ids: id, state: 0 }, boss)
  expect(await remove()).toMatchObject({ code: 1 })

  const account = { cmp: '9371', username: 'customer', password: demoPassword, type: 1, openid: 'o-1', userStr: '' } as const
  // The elements are evaluated from left to right, so the first call binds the account and the
  // second meets it bound.
  expect([(await ask(system.setBind, account)).code, await ask(system.setBind, account)]).toMatchObject([1, { code: 0, msg: expect.stringContaining('已绑定') }])
})

test('pages of a search follow one another and end', async () => {
  const boss = await tokenOf('boss')
  const pageOf = (page: number) => ask(order.listOrder, { type: 1, page, limit: 40, state: '4,5' }, boss)
  const { count = 0 } = await pageOf(1)
  // Asks for one page more than the count needs: 41 orders at 40 a page give 2 pages, and page 3
  // is asked as well. It has to answer with a list too, or flatMap would fail.
  const pages = await Promise.all(Array.from({ length: Math.ceil(count / 40) + 1 }, (_, index) => pageOf(index + 1)))
  const rows = pages.flatMap(({ data }) => data!.list)
  // With 40 orders or fewer there would be no second page and nothing to prove.
  expect(count).toBeGreaterThan(40)
  // A row that stood on two pages in place of another would make the distinct ids fewer than the
  // count.
  expect(new Set(rows.map(({ id }) => id)).size).toBe(count)
  expect(rows.every(({ state }) => state === 4 || state === 5)).toBe(true)
})

test('a return outlives a refused edit, and one line gives up what did not come back', async () => {
  const boss = await tokenOf('boss')
  // Shipments from which something was already taken back are left out, so that the units below
  // can be counted from nothing.
  const sent = (await ask(order.listSend, { complete: 1, page: 1, limit: 200 }, boss)).data!.data.filter(({ sumCancelUnit }) => !sumCancelUnit)
  const details = await Promise.all(sent.map(({ id }) => ask(order.listSendDetail, { sdid: id }, boss)))
  // Takes the first shipment with two lines or more, because the return needs one line to edit
  // wrongly and another to keep.
  const [one, other] = details.map(({ data }) => data!.data).find((lines) => lines.length > 1)!
  // The form of a return over both lines, with the units given by position. The empty id stands
  // for a new return; an edit spreads the form and then sets the real id over it.
  const form = (units: number[]) => ({
    id: '' as number | '', cid: one!.customer!.id, number: 'TH-EDIT', date: '', remark: '', stock: 1 as const, addToOrder: 0 as const, accountId: 1, backMoney: 0,
    backMoneyRemark: '', data: json([one!, other!].map(({ id }, at) => ({ id: '' as const, sdiid: id, unit: units[at]!, wid: 1 }))),
  })
  const found = async () => (await ask(order.listBack, { number: 'TH-EDIT', page: 1, limit: 9 }, boss)).data!.data
  await ask(order.createBack, form([2, 3]), boss)
  const { id } = (await found())[0]!
  // 9999 is more than was sent, so the whole edit is refused. The old return must still stand with
  // 2 + 3 = 5 units, which fails if the server removes the old lines before it checks the new
  // ones.
  expect(await ask(order.editBack, { ...form([2, 9999]), id }, boss)).toMatchObject({ code: 0 })
  expect(await found()).toMatchObject([{ id, sumUnit: 5 }])
  // Takes one unit off the first line only: its 2 become 1, and the return goes from 5 to 4.
  await ask(order.cancelSendItemUnit, { sdiid: one!.id, cancelUnit: 1 }, boss)
  expect(await found()).toMatchObject([{ id, sumUnit: 4 }])

  // An exchange: whose replacement was shipped can't be taken off the return any more.
  await ask(order.cancelBack, { deleteId: id }, boss)
  // The first return is deleted above, so the number finds only this one. Two units come back on
  // the first line, and addToOrder makes them due to the customer again.
  await ask(order.createBack, { ...form([2, 0]), addToOrder: 1 }, boss)
  const exchange = (await found())[0]!
  const cid = one!.customer!.id
  // Finds the order line that the exchange opened again, by order number, product name, colour and
  // size.
  const open = (await ask(order.getCustomerNotSendOrderDetail, { id: cid }, boss)).data!
    .find((line) => (['onumber', 'pname', 'color', 'size'] as const).every((name) => line[name] === one![name]))!
  const sending = { cid, contact: '', date: '', remark: '', stock: 1, stockIn: 0, complete: 1, upStockDate: 0 } as const
  // Ships the two replacement pairs, after which the return can't shrink without the customer
  // having received more than is owed to him.
  expect(await ask(order.addOrderSend, { ...sending, detail: json([{ odid: open.odid, sendUnit: 2 }]) }, boss)).toMatchObject({ code: 1 })
  // Three ways to make the return smaller: edit it from 2 to 1, delete it, or cancel a unit of its
  // line. They run one after another before the loop looks at the answers, and each has to be
  // refused.
  for (const less of [
    await ask(order.editBack, { ...form([1, 0]), id: exchange.id, addToOrder: 1 }, boss), await ask(order.cancelBack, { deleteId: exchange.id }, boss),
    await ask(order.cancelSendItemUnit, { sdiid: one!.id, cancelUnit: 1 }, boss),
  ]) expect(less).toMatchObject({ code: 0, msg: expect.stringContaining('已重新发货') })
  // None of the refused calls may have left a trace.
  expect(await found()).toMatchObject([{ sumUnit: 2 }])
})

test('what came without a delivery note is not taken off the next one, which keeps its price until some of it came', async () => {
  const boss = await tokenOf('boss')
  // The supplier signs in with a purchase order and his phone number, and gets a token of his own.
  const supplier = (await ask(material.supplyLogin, { moid: 32, phone: '13600000701' })).data!.token
  // Books what arrived for one line of purchase order 32 at a cash price of 18.
  const receive = (modid: number, amount: number) =>
    ask(material.orderInRecord, { id: 32, date: '2026-03-01', mwid: 1, data: json([{ id: modid, in: amount, present: 18 }]) }, boss)
  const [line] = (await ask(material.getMaterialOrderDetailToSend, { moid: 32 }, supplier)).data!.data
  // These 50 arrive before there is any delivery note.
  await receive(line!.modid, 50)
  // Announces the rest of the line at a price of 19. With an ordered amount of 200, for example,
  // the note would say 150.
  const sent = { ...line!, sendAmount: line!.amount - 50, price: 19 }
  await ask(material.addMaterialSend, { moid: 32, date: '', remark: '', data: json([sent]) }, supplier)
  const notes = async () => (await ask(material.getMaterialSend, { moid: 32, page: 1, limit: 9 }, supplier)).data!.data
  const others = [{ sendAmount: 0 }, { sendAmount: 0 }]
  // complete counts all 50 that came, but sumSendAmount, what is still on its way, equals the full
  // amount of the note: the earlier goods are not set against it. The two other lines of the order
  // stand on the note with nothing sent.
  expect(await notes()).toMatchObject([{ state: 0, detail: [{ price: 19, sendAmount: sent.sendAmount, sumSendAmount: sent.sendAmount, complete: 50 }, ...others] }])
  await receive(line!.modid, 10)
  // Now there is a note, so the 10 are taken off it, the order line stands at 50 + 10 = 60, and
  // the state of the note changes to 1.
  expect(await notes()).toMatchObject([{ state: 1, detail: [{ sumSendAmount: sent.sendAmount - 10, complete: 60 }, ...others] }])
})

test('an old purchase document stays on its day when it is saved, and what came stays as long as it is used', async () => {
  const boss = await tokenOf('boss')
  // A limit of -1 asks for all rows on one page.
  const all = { page: 1, limit: -1 }
  const pages = { page1: 1, page2: 1, page3: 1, page4: 1, limit1: -1, limit2: -1, limit3: -1, limit4: -1 }
  const stored = async (id: number) => (await ask(material.materialOrderDetail, { id }, boss)).data!
  const received = (await ask(material.materialListOrder, { ...all, state: 4 }, boss)).data!.data
  // Looks among the last nine received orders for one that has a payment, since the test compares
  // the supplier's payments before and after.
  const order = (await Promise.all(received.slice(-9).map(({ id }) => stored(id)))).find(({ pays }) => pays.length)!
  // Sends the stored order back as the edit form would. It says state 1 although the order is at
  // 4, to show that saving doesn't throw a received order back.
  const save = (pays: material.PayForm[]) => ask(material.materialEditOrder, {
    ...order, date: order.cdate, mwid: order.wid, premark: '', pid: -1, cid: -1, state: 1, pay: json(pays),
    detail: json(order.detail.map((line) => ({ ...line, lastPrice: 0 }))),
  }, boss)
  const statement = async () => (await ask(material.supplyPayment, { id: order.supply, ...pages }, boss)).data!
  const before = await statement()
  await save([...order.pays, { type: 1, accountId: 5, way: '现金', money: 7 }])
  // The state stays 4, and the new payment of 7 stands at the head while the older ones are
  // unchanged.
  expect([(await stored(order.id)).state, (await statement()).payData]).toEqual([4, [expect.objectContaining({ money: 7 }), ...before.payData]])
  await save(order.pays)
  // Saving once more without the extra payment has to bring back the whole statement, dates and
  // sums included.
  expect(await statement()).toEqual(before)

  const { id } = (await ask(material.listInRecord, all, boss)).data!.data.at(-1)!
  const { detail, cdate: date, ware: mwid, number } = (await ask(material.inRecordDetail, { id }, boss)).data!
  const { mid, msid, price, amount: came } = detail[0]!
  // Saves the receipt with another amount on its first line and everything else as it was stored.
  const edit = (amount: number) =>
    ask(material.editInRecord, { id, number, date, mwid, eid: 1, remark: '', data: json([{ ...detail[0]!, amount }]) }, boss)
  const journal = async () => (await ask(material.listRecord, all, boss)).data!.data
  const moves = await journal()
  await edit(came)
  // Saving the same amount must leave the journal as it was, in content as well as in order.
  expect(await journal()).toEqual(moves)
  // Picks the row of the warehouse by its position, so it relies on one row for each warehouse, in
  // the order of ids from 1.
  const { amount } = (await ask(material.listProductSpecStock, { mid, msid }, boss)).data!.data[mwid - 1]!
  const line = { mid, msid, price, amount, remark: '' }
  // Returns all that lies of this material in that warehouse, so nothing is left there to cover a
  // smaller receipt.
  await ask(material.createReturn, { number: '', date, mwid, supply: order.supply, remark: '', pay: json([]), detail: json([line]) }, boss)
  // One less on the receipt, no receipt at all, or its movement deleted from the journal: each
  // would push the stock below zero, so each is refused.
  for (const refused of [
    await edit(came - 1), await ask(material.deleteInRecord, { deleteId: id }, boss),
    await ask(material.deleteRecord, { deleteId: moves.find(({ onumber }) => onumber === number)!.id }, boss),
  ]) expect(refused).toMatchObject({ code: 0, msg: expect.stringContaining('库存不足') })
})

test('a draft that passes can be shipped, and what waits for its scan-out leaves the stock once', async () => {
  const boss = await tokenOf('boss')
  const drafts = async () => (await ask(order.listOrder, { type: 0, page: 1, limit: -1 }, boss)).data!.list
  const { id: oid, customer } = (await drafts())[0]!
  // Passing the draft has to take it out of the list of drafts and make its lines available for
  // shipping.
  await ask(order.setOrderState, { ids: oid, state: 6 }, boss)
  expect((await drafts()).some(({ id }) => id === oid)).toBe(false)
  const [line] = (await ask(order.getCustomerNotSendOrderDetail, { id: customer!.id, oid }, boss)).data!
  expect(line).toBeDefined()

  // An open line whose stock covers all that is still to be sent, so that a shortage can't be the
  // reason if the shipment fails.
  const ready = (await ask(order.getCustomerNotSendOrderDetail, { id: 0 }, boss)).data!.find(({ astkUnit, notSendUnit }) => astkUnit >= notSendUnit)!
  // With complete at 0 the shipment is only announced: its units wait for the scan-out.
  await ask(order.addOrderSend, {
    cid: ready.cid, contact: '', date: '', remark: '', stock: 0, stockIn: 0, complete: 0, upStockDate: 0, detail: json([{ odid: ready.odid, sendUnit: ready.notSendUnit }]),
  }, boss)
  const sdid = (await ask(order.listSend, { page: 1, limit: 1 }, boss)).data!.data[0]!.id
  const units = async () => (await ask(order.listSendDetail, { sdid }, boss)).data!.data.map(({ preOut, stockOutUnit }) => [preOut, stockOutUnit])
  // Each pair is what still waits and what has left the stock. Before the scan-out everything
  // waits.
  expect(await units()).toEqual([[ready.notSendUnit, 0]])
  // The second tap stands for a double click; it must not take the units out of the stock again.
  for (let tap = 0; tap < 2; tap++) await ask(order.setOrderSendComplete, { id: sdid, complete: 1 }, boss)
  expect(await units()).toEqual([[0, ready.notSendUnit]])
})

test('finished plans have their piece codes, and what waits for the packer lies in boxes', async () => {
  const boss = await tokenOf('boss')
  const all = { page: 1, limit: -1 }
  const plans = (await ask(process.listPlan, all, boss)).data!.data
  // Comparing the filtered list with an empty one shows the offending plans when it fails, which a
  // bare true or false would not.
  expect(plans.filter(({ completedUnit, generatedUnit }) => completedUnit > generatedUnit)).toEqual([])
  const boxes = (await ask(stock.getStockQrCode, { state: 1, ...all }, boss)).data!.data
  const waiting = (await ask(order.listSend, { complete: 0, ...all }, boss)).data!.data
  const lines = (await Promise.all(waiting.map(({ id }) => ask(order.listSendDetail, { sdid: id }, boss)))).flatMap(({ data }) => data!.data)
  // Without waiting lines the loop below would pass without having checked anything.
  expect(lines.length).toBeGreaterThan(0)
  for (const { pnumber, color, size, preOut } of lines) {
    const here = boxes.filter((box) => box.pnumber === pnumber && box.color === color && box.size === size)
    // The boxes in stock have to cover the waiting units: two boxes of 12 are enough for 20, one
    // is not.
    expect(here.reduce((sum, { unit }) => sum + unit, 0)).toBeGreaterThanOrEqual(preOut)
  }
})

test('scanned boxes of a day stand on one note, in the size that was ordered, and open a finished shipment again when they come back', async () => {
  const packer = await tokenOf('packer')
  // Unwraps the answer for the packer. It doesn't check the code, so a refusal shows up only when
  // its missing data is used.
  const data = async <Fields extends object, Data>(path: Endpoint<Fields, Data>, fields: NoInfer<Fields>) => (await ask(path, fields, packer)).data!
  const sends = (complete: 0 | 1) => data(order.listSend, { complete, page: 1, limit: -1 })
  const unsent = await data(order.getCustomerNotSendOrderDetail, { id: 0 })
  // At least 12 units have to be open, because two boxes of 6 are scanned out for this line.
  const { onumber, odid, cid, notSendUnit } = unsent.find((line) => line.notSendUnit >= 12 && line.color)!
  const [found] = await data(order.getListOrder, { number: onumber, page: 1, limit: 1 })
  // The open line names no product ids, so they are looked up in the order through the id of the
  // line.
  const { pid, spid } = (await data(order.orderDetail, { id: found!.id, type: 1 })).detail.find(({ id }) => id === odid)!
  const { specs } = (await data(product.productGetList, { id: String(pid) }))[0]!
  // Whether this customer still waits for anything in that colour and size, whatever the product.
  const ordered = (color: string, size: string) => unsent.some((line) => line.cid === cid && line.color === color && line.size === size)
  // A spec of the same product that he didn't order, for a box that has to be refused.
  const other = specs.find(({ color, size }) => !ordered(color, size))!.id
  // Two specs with two copies of 6 units each: boxes 0 and 1 hold the ordered size, box 2 and the
  // last one the other.
  const boxes = await data(stock.generateSingleCode, {
    oid: '', snumber: '', mnumber: '', cid: '', stockIn: 0, wid: '', back: '',
    data: json([Number(spid), other].map((one) => ({ pid, odid: '' as const, spid: one, amount: 6, copies: 2, remark: '' }))),
  })
  // Books all four boxes into warehouse 1 in one call, since only what is in stock can be scanned
  // out.
  await data(stock.scanInSpRecord, { siid: boxes.map(({ id }) => id).join(), wid: 1, cid: '', pos: '', a: '' })
  const scan = ({ code }: { code: string }) => ask(stock.scanOutRecord, { code, cid, wid: -1, send: 1 }, packer)

  const before = await sends(1)
  // A box in the wrong size is refused, and it comes before the count of shipments changes, so it
  // can't have opened a note.
  expect(await scan(boxes[2]!)).toMatchObject({ code: 0 })
  // Both boxes are scanned in turn, but only the answer for the first is kept, to cancel it later.
  const [first] = [await scan(boxes[0]!), await scan(boxes[1]!)]
  // A line that was sent in full drops out of the open list, so a missing line means 0 left: with
  // 12 open units, two boxes of 6 make it vanish.
  const left = async () => (await data(order.getCustomerNotSendOrderDetail, { id: cid })).find((line) => line.odid === odid)?.notSendUnit ?? 0
  // One shipment more and not two, 12 units more on the notes, and 12 fewer open on the order
  // line.
  expect([(await sends(1)).count - before.count, (await sends(1)).sumUnit - before.sumUnit, notSendUnit - await left()]).toEqual([1, 12, 12])
  await data(stock.cancelScanRecord, { srid: first.data![0]!.id })
  // One box came back, so 6 of the 12 units stay on the note and the other 6 are due again.
  expect([(await sends(1)).sumUnit - before.sumUnit, notSendUnit - await left()]).toEqual([6, 6])

  const { id: sdid } = (await sends(0)).data[0]!
  await data(order.setOrderSendComplete, { id: sdid, complete: 1 })
  const { list: [gone] } = await data(stock.getCollectionDetails, { sdid, page: 1, limit: 1 })
  await data(stock.cancelScanRecord, { srid: gone!.id })
  // Once a movement of the completed shipment is cancelled, it has to be listed as waiting again.
  expect((await sends(0)).data.some(({ id }) => id === sdid)).toBe(true)
})

test('the books agree with each other, and go on to when something is posted', async () => {
  const boss = await tokenOf('boss')
  const all = { page: 1, limit: -1 }
  // Adds up numbers, numeric strings and gaps, which count as 0, and rounds to two decimals.
  // Without the rounding 0.1 + 0.2 would not equal 0.3, and the exact comparisons below would
  // fail.
  const add = (values: (number | string | undefined)[]) => Math.round(values.reduce<number>((sum, value) => sum + Number(value ?? 0), 0) * 100) / 100
  // Unlike the bare ask, this fails the test at once when a request is refused, so a booking that
  // didn't happen can't look like books that agree.
  const data = async <Fields extends object, Data>(path: Endpoint<Fields, Data>, fields: NoInfer<Fields>) => {
    const answer = await ask(path, fields, boss)
    expect(answer).toMatchObject({ code: 1 })
    return answer.data!
  }

  const allDays = { type: 'auto', start: '2000-01-01', end: '2999-12-31' } as const

  /** What two pages say about the same thing. */
  async function figures() {
    // The requests run one after another, and the names on the left belong to them by position: a
    // new one has to be added at the same place in both lists.
    const [orders, specs, lines, sends, backs, products, moves, owed, receipts, fees, others, accounts, stocked, journal, suppliers] = [
      await data(order.listOrder, { ...all, type: 1 }), await data(order.orderStatisticByProd, all), await data(order.getOrderStatisticDetail, all),
      await data(order.listSend, all), await data(order.listBack, all),
      await data(product.productGetList, all),
      await data(stock.getCollectionDetails, all), await data(payment.getNeedPayment, all), await data(payment.listCustomerPayment, all),
      await data(payment.listOtherFee, all), await data(payment.listOtherPayment, all), await data(system.getCompanyAccount, all),
      await data(material.listProductSpec, all), await data(material.listRecord, all), await data(material.listSupply, all),
    ]
    const { unChecked: board } = await data(chart.getStateOrder, {})
    const summary = await data(chart.getStatisticsData, { ...allDays, type: 6 })
    // Boards add up pairs.
    expect(products.filter((one) => one.stock && one.basePack !== '双')).toEqual([])
    // One row a page is enough here, since only the sums of the statements are used and they must
    // not depend on the page.
    const pages = { page1: 1, page2: 1, page3: 1, page4: 1, limit1: 1, limit2: 1, limit3: 1, limit4: 1 }
    const statements = await Promise.all(suppliers.data.map(({ id }) => data(material.supplyPayment, { id, ...pages })))
    // Only completed shipments count as sold; what waits for its scan-out is not owed yet.
    const sales = add(sends.data.filter(({ complete }) => complete).map(({ sumPrice }) => sumPrice))
    // Each entry is a pair: a figure as one page states it, and the same figure from another page
    // or added up from single bookings. Cash, for instance, is the sum of the balances on one
    // side, and on the other the opening money plus receipts, less refunds, less payments to
    // suppliers, plus or minus other income and costs. Other payments that name a supplier are
    // left out there, because the supplier's statement already holds them and they would count
    // twice.
    return {
      shipped: [
        add(orders.list.map(({ sendUnit }) => sendUnit)),
        add([sends.sumUnit, -backs.sumData.sumUnit]),
      ],
      soldOut: [sends.sumStockOutUnit, -add(moves.list.filter(({ oper }) => ['销售出库', '扫码出库'].includes(oper)).map(({ srunit }) => srunit))],
      specs: [specs.data.length, new Set(lines.data.map(({ pnumber, color, size }) => `${pnumber}/${color}/${size}`)).size],
      ordered: [orders.sumUnit, Number((await data(chart.getOrderCount, allDays)).count)],
      sentUnits: [sends.sumUnit - sends.sumCancelUnit, Number(summary.sendUnit)],
      sentMoney: [sends.sumPrice, Number(summary.sendMoney)],
      boards: [
        add((await data(stock.getProductStock, all)).data.map((one) => one.stock)), Number((await data(chart.getStateStock, {})).stockUnit),
      ],
      stock: [add(products.map((one) => one.stock)), add([moves.total.inunitsum, moves.total.outunitsum])],
      owed: [board.uncheckAmount, add(owed.data.map(({ needPay }) => needPay))],
      unpaid: [board.ordercount, orders.list.filter(({ state, sum, paySum, freeSum }) => state >= 0 && paySum + freeSum < sum).length],
      receivable: [
        add(owed.data.map(({ needPay }) => needPay)),
        add([...owed.data.map(({ beginbill }) => beginbill), sales, fees.sumAmount, -receipts.sumPay, -receipts.sumFree, receipts.sumBack, ...receipts.data.map(({ otherBack = 0 }) => -otherBack)]),
      ],
      cash: [
        add(accounts.map(({ balance }) => balance)),
        add([
          ...accounts.map(({ money }) => Number(money)), receipts.sumPay, -receipts.sumBack, ...statements.flatMap(({ paySum, backSum }) => [-paySum, backSum]),
          ...others.data.filter(({ supply }) => !supply).map(({ type, amount }) => (type === 2 ? amount : -amount)),
        ]),
      ],
      payable: [
        add(statements.map(({ total }) => total)),
        add([
          ...journal.data.filter(({ oper }) => ['采购单入库', '退货出库'].includes(oper)).map(({ money }) => money),
          ...statements.flatMap(({ beginBill, beginReceive, paySum, freeSum, backSum }) => [beginBill, -beginReceive, -paySum, -freeSum, backSum]),
        ]),
      ],
      material: [add(stocked.data.map(({ amount }) => amount)), add([journal.amountSum])],
    }
  }
  const before = await figures()
  for (const [one, other] of Object.values(before)) expect(one).toBe(other)
  // Two zeros would agree without proving anything, so each figure has to be other than zero. This
  // also catches NaN, which toBe accepts as equal to itself.
  expect(Object.values(before).every(([one]) => one)).toBe(true)

  // A month's wage is what was booked in it.
  const [helper, today] = [30, new Date()]
  // The month goes out without a leading zero, so March is "3".
  const thisMonth = { year: today.getFullYear(), month: String(today.getMonth() + 1) }
  const slip = await data(attendance.getCurrentAccounting, { eid: 2, ...thisMonth }) as SalaryAccounting
  // The end has to reach the last second of the day, or work booked on the last day of the period
  // would be missing from the lists.
  const booked = { ...all, eid: 2, start: `${slip.start} 00:00:00`, end: `${slip.end} 23:59:59` }
  const [pieces, made] = [await data(process.listProcessScanRecord, booked), await data(process.listScanRecord, booked)]
  const [shared, bills] = [await data(process.machineListQrCodeScanRecord, booked), await data(product.listWorkBillRecord, { ...booked, enumber: 'E002' })]
  // Four books make up the wage: piece codes, production codes, shared machine records and work
  // bills. It is compared to the cent, as the sums are not rounded here.
  expect(slip.oversalary).toBeCloseTo(pieces.sumPrice! + made.sumPrice1 + shared.sumEmpPrice + bills.sumPrice, 2)

  // Who has left the company and helps out is paid for the work without clocking in.
  const { siId, notScanProcess: [step] } = await data(process.scanProductProcess, { code: 'P00005' })
  // Books a step of the code for employee 30 in the name of the boss.
  await data(process.scanEmpProductProcessConfirm, { srId: siId, processId: step!.prId, cuid: '', emp: helper })
  expect(await data(attendance.getCurrentAccounting, { eid: helper, ...thisMonth })).toMatchObject({ eid: helper })

  // Ship what lies in stock, take a pair of it back with a refund, sell one over the counter, receive a payment and some leather at two
  // prices, and pay its supplier.
  const open = (await data(order.getCustomerNotSendOrderDetail, { id: 0 })).find(({ astkUnit, notSendUnit }) => astkUnit >= notSendUnit)!
  const sending = { contact: '', date: '', remark: '', stock: 1, stockIn: 0, complete: 1, upStockDate: 0 } as const
  await data(order.addOrderSend, { ...sending, cid: open.cid, detail: json([{ odid: open.odid, sendUnit: open.notSendUnit }]) })
  // Finds the order by its number and takes the first line that was sent from it, to return a pair
  // of that.
  const sent = (await data(order.listSendDetail, { oid: (await data(order.getListOrder, { ...all, number: open.onumber }))[0]!.id })).data[0]!
  // One pair goes back into warehouse 1, and 50 are refunded from account 1.
  await data(order.createBack, {
    id: '', cid: open.cid, number: '', date: '', remark: '', stock: 1, addToOrder: 0, accountId: 1, backMoney: 50, backMoneyRemark: '',
    data: json([{ id: '' as const, sdiid: sent.id, unit: 1, wid: 1 }]),
  })
  // Needs a product of warehouse 1 whose first spec is in stock, because the sale over the counter
  // takes exactly that spec.
  const shoe = (await data(product.productGetList, all)).find(({ warehouse, specs }) => warehouse === 1 && specs[0]!.stock > 0)!
  // With generateSend the sale writes a shipment as well, so it counts as shipped and not merely
  // as gone from the stock.
  await data(product.addOutboundRecord, {
    date: '', oper: '销售出库', generateSend: 1, pass: 1, cid: open.cid, detail: json([{ pid: shoe.id, spid: shoe.specs[0]!.id, wid: 1, remark: '', amount: 1 }]),
  })
  const money = { cuid: open.cid, cname: open.cname, pay: 1000, back: '', free: 8, otherBack: '', date: '', accountid: 1, remark: '', img: '' }
  await data(payment.batchAddCustomerPayment, { data: json([money]) })
  const leather = await data(material.materialOrderDetail, { id: 32 })
  // Two deliveries on one order line at different cash prices: 12.5 at 18 is 225 and 3 at 20 is
  // 60, together 285. A statement that used one price for the line would miss this.
  for (const [count, present] of [[12.5, 18], [3, 20]] as const) {
    await data(material.orderInRecord, { id: 32, date: '2026-03-01', mwid: 1, data: json([{ id: leather.detail[0]!.id, in: count, present }]) })
  }
  // An expense that names a supplier is a payment to him, so it has to lower both the cash and
  // what is owed to him.
  const expense = { type: 3, amount: 500, date: '', account: '', accountid: 1, category: '', categoryName: '', remark: '', supply: leather.supply, supplyName: '', img: '' } as const
  await data(payment.batchAddOtherPayment, { data: json([expense]) })

  const after = await figures()
  for (const [one, other] of Object.values(after)) expect(one).toBe(other)
  // The pair that came back and the pair sold over the counter cancel each other out, here and in
  // the stock below, so only the shipped line remains.
  expect(after.shipped[0]! - before.shipped[0]!).toBe(open.notSendUnit)
  expect(after.stock[0]! - before.stock[0]!).toBe(-open.notSendUnit)
  // 1000 received, less the refund of 50 and the 500 for the supplier, makes 450. The 8 that were
  // let off move no cash.
  expect(after.cash[0]! - before.cash[0]!).toBeCloseTo(450, 2)
  expect(after.material[0]! - before.material[0]!).toBeCloseTo(15.5, 2)
  // 285 more is owed for the leather and 500 less after the payment, so the debt changes by -215.
  expect(after.payable[0]! - before.payable[0]!).toBeCloseTo(285 - 500, 2)
})

/** Goods that enter the stock when their last step is booked, and how many of them lie there. */
async function selfStoring(token: string) {
  const products = (await ask(product.productGetList, { page: 1, limit: -1 }, token)).data!
  const details = await Promise.all(products.map(({ id }) => ask(product.spProductDetail, { id }, token)))
  // The details have to be read for all products, as the choice depends on autoStockin; with no
  // such product the test stops here.
  const shoe = details.find(({ data }) => data!.autoStockin && data!.warehouse === 1)!.data!
  const [pid, spid] = [shoe.id, shoe.specs[0]!.id]
  // Adds up the spec over all warehouses and asks anew at each call, so a transfer between
  // warehouses must not change it.
  const stocked = async () => (await ask(stock.getSpecStock, { pid, spid }, token)).data!.reduce((sum, one) => sum + one.stock, 0)
  return { shoe, pid, spid, stocked }
}

test('goods that the books name stay, and so do their specs', async () => {
  const boss = await tokenOf('boss')
  const { shoe, pid } = await selfStoring(boss)
  // Saves the product unchanged except for the given specs; the type arguments let the form differ
  // from the declared fields.
  const save = (specs: object[]) =>
    ask<object, unknown>(product.editProduct, { ...shoe, label: '', img: '', tabSpec: '[]', appSpec: '[]', specs: json(specs) }, boss)
  // Deleting the product, and saving it without its first spec, would both leave bookings that
  // name something gone.
  for (const refused of [await ask(product.deleteProduct, { deleteId: pid }, boss), await save(shoe.specs.slice(1))]) {
    expect(refused).toMatchObject({ code: 0, msg: expect.stringContaining('已被使用') })
  }
  // Deleted and made again in the form, they are still what lies in stock.
  expect(await save(shoe.specs.map((spec) => ({ ...spec, id: '' })))).toMatchObject({ code: 1 })
  // The specs were sent without ids, and have to come back with their old ones in the same order.
  expect((await ask(product.spProductDetail, { id: pid }, boss)).data!.specs.map(({ id }) => id)).toEqual(shoe.specs.map(({ id }) => id))
  // A page that stood open may still hold what is deleted: all lists that name it would close.
  const { id: oid } = (await ask(order.listOrder, { type: 1, page: 1, limit: 1 }, boss)).data!.list[0]!
  const line = (await ask(order.orderDetail, { id: oid, type: 1 }, boss)).data!.detail[0]!
  // Two ways to be gone: a product that doesn't exist, and a spec that doesn't exist on a product
  // that does.
  for (const gone of [{ pid: 99999, spid: '' as const }, { pid, spid: 99999 }]) {
    const plan = { number: '', date: '', note: '', cid: '' as const, detail: json([{ ...gone, unit: 12 }]) }
    // Three forms name the goods differently. The printing order joins both ids with a dash, so
    // the first case becomes "99999-0", since Number('') is 0.
    for (const refused of [
      await ask(process.addPlan, plan, boss), await ask(order.editOrderDetail, { ...line, ...gone, spid: Number(gone.spid) }, boss),
      await ask(printing.addOrder, { number: 'T-1', zhizhang: `${gone.pid}-${Number(gone.spid)}` }, boss),
    ]) expect(refused).toMatchObject({ code: 0, msg: expect.stringContaining('已被删除') })
  }
})

test('a deleted customer or account is refused, but nobody has to choose one for a plan or a fee', async () => {
  const boss = await tokenOf('boss')
  const { pid, spid } = await selfStoring(boss)
  const detail = json([{ pid, spid, unit: 12 }])
  const fee = { title: '样品费', amount: 60, date: '', remark: '' }
  // 99999 is a customer that doesn't exist and has to be refused; 0 means nobody and has to be
  // accepted.
  for (const cid of [99999, 0] as const) {
    for (const { code } of [
      await ask(process.addPlan, { number: '', date: '', note: '', cid, detail }, boss), await ask(payment.addOtherFee, { data: json([{ ...fee, cid }]) }, boss),
    ]) expect(code).toBe(cid ? 0 : 1)
  }
  const money = { cuid: 501, cname: '', pay: 1000, back: '', free: '', otherBack: '', date: '', accountid: 99999, remark: '', img: '' } as const
  // The same rule for the account that the money goes to.
  expect(await ask(payment.batchAddCustomerPayment, { data: json([money]) }, boss)).toMatchObject({ code: 0, msg: expect.stringContaining('已被删除') })
})

test('a plan keeps its codes and its work, whatever number it or they get', async () => {
  const boss = await tokenOf('boss')
  const plans = async () => (await ask(process.listPlan, { page: 1, limit: -1 }, boss)).data!
  // Takes a finished plan with goods in stock, so that there is work to lose. Whatever stands in
  // plan besides id and number is compared as a whole after each save.
  const { id, number, ...plan } = (await plans()).data.find(({ complete, stockUnit }) => complete === 2 && stockUnit)!
  const { planItems } = (await ask(process.planDetail, { id }, boss)).data!
  const form = { date: plan.date, note: plan.note, cid: plan.cid, detail: json(planItems) }
  // Codes without a plan have a number, too. Without any it keeps the one that it has.
  const other = (await ask(process.mListQrCode, { page: 1, limit: 1 }, boss)).data!.data[0]!.snumber
  // The order of the numbers matters: the empty one comes right after the number of other codes,
  // so the plan has to keep that one, which is why "typed || other" is expected. The last round
  // puts the plan's own number back.
  for (const typed of [other, '', 'T-2', number]) {
    await ask(process.editPlan, { ...form, id, number: typed }, boss)
    expect((await plans()).data.find((one) => one.id === id)).toEqual({ ...plan, id, number: typed || other })
  }

  // The same goods may stand in two lines.
  await ask(process.addPlan, { ...form, detail: json([...planItems, ...planItems]), number: 'T-3' }, boss)
  // The newest plan stands first in the list.
  const planId = (await plans()).data[0]!.id
  const detail = json(planItems.map(({ pid, spid, unit }) => ({ pid, spid, unit, copies: 1 })))
  // Each line stands twice, and each round makes codes for one set. For a single line of 120, the
  // first round leaves [120] and the second leaves nothing. Codes that were counted for both equal
  // lines at once would empty the list too early.
  for (const left of [planItems.map(({ unit }) => unit), []]) {
    await ask(process.generateQrCode, { planId, snumber: 'T-4', cid: '', detail }, boss)
    expect((await ask(process.getNotGeneratedPlanItem, { id: planId }, boss)).data!.map(({ notGeneratedUnit }) => notGeneratedUnit)).toEqual(left)
  }
})

test('pairs are in stock once, however often they are finished, packed, counted, transferred or scanned', async () => {
  const boss = await tokenOf('boss')
  const { pid, spid, stocked } = await selfStoring(boss)
  const before = await stocked()
  // What this test has added since it began, whatever the stock was before.
  const added = async () => await stocked() - before
  const about = { snumber: '', cid: '', oid: '', stockIn: 0, wid: '' } as const
  const { code } = (await ask(process.generateQrCode, { ...about, detail: json([{ pid, spid, unit: 12, copies: 1 }]) }, boss)).data![0]!
  // Books step after step until the scan answers without data, which means that nothing is left to
  // do on the code.
  async function finish() {
    for (;;) {
      const { data } = await ask(process.scanProductProcess, { code }, boss)
      if (!data) return
      await ask(process.scanProductProcessConfirm, { srId: data.siId, processId: data.processId, cuid: '' }, boss)
    }
  }
  // Finishing brings 12 pairs into stock, and cancelling the last step takes them out. The second
  // round shows that a cancelled step can be booked again without counting twice.
  for (let time = 0; time < 2; time++) {
    await finish()
    expect(await added()).toBe(12)
    const records = (await ask(process.searchProcessScanRecord, { code }, boss)).data!.data
    expect(await ask(process.cancelQrCodeScanRecord, { id: String(records.at(-1)!.id), delAfter: 1 }, boss)).toMatchObject({ code: 1 })
    expect(await added()).toBe(0)
  }

  const [box] = (await ask(stock.generateSingleCode, {
    ...about, mnumber: '', back: '', data: json([{ pid, odid: '' as const, spid, amount: 12, copies: 1, remark: '' }]),
  }, boss)).data!
  const { id, number, code: mCode } = box!
  // The box as the list of stock codes shows it at the moment of the call.
  const held = async () => (await ask(stock.getStockQrCode, { number, page: 1, limit: 1 }, boss)).data!.data[0]
  // Packs the pairs of the piece code into the box before their last step is booked. Finishing
  // afterwards must leave 12 in stock and not 24.
  await ask(process.processIn, { code, wid: 1, cid: '', mCode }, boss)
  await finish()
  expect(await added()).toBe(12)
  // Correcting the box from 12 to 10 has to correct the stock along with it.
  await ask(stock.editScanItem, { id, cid: '', spid, unit: 10, remark: '' }, boss)
  expect([await added(), await held()]).toMatchObject([10, { unit: 10, state: 1 }])

  // Moves before + 10 pairs, which is all there is of the spec, from warehouse 1 to 3. The total
  // stays, and the box has to go along.
  await ask(product.stockTransfer, { date: '', data: json([{ pid, spid, outware: 1, inware: 3, packunit: 12, unit: before + 10, remark: '' }]) }, boss)
  expect([await added(), await held()]).toMatchObject([10, { state: 1, wname: '外贸仓' }])
  // A transfer is two movements. Only the incoming one is cancelled here, yet the box must be back
  // in the first warehouse and the total unchanged, so the outgoing one has to go with it.
  const { list: [half] } = (await ask(stock.getCollectionDetails, { oper: '调拨入库', page: 1, limit: 1 }, boss)).data!
  await ask(stock.cancelScanRecord, { srid: half!.id }, boss)
  expect([await added(), await held()]).toMatchObject([10, { state: 1, wname: '成品仓' }])

  const [out] = (await ask(stock.scanOutRecord, { code: mCode }, boss)).data!
  await ask(stock.scanInRecord, { code: mCode, wid: 1, cid: '', pos: '', a: 1, remark: '' }, boss)
  // The box left and came in again. Cancelling the way out now would put the same pairs in stock a
  // second time, so it is refused.
  expect(await ask(stock.cancelScanRecord, { srid: out!.id }, boss)).toMatchObject({ code: 0, msg: expect.stringContaining('已重新入库') })
})
