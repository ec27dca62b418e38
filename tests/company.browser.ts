import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { demoPassword } from '../demo/accounts'
import { employee } from '../demo/data/staff'
import { getCustomerNeedPayChart, getOrderCustData, getProductsStock, getScanMoneyGroupByEmp } from '../src/api/chart'
import { addCustomer } from '../src/api/customer'
import { json } from '../src/api/endpoint'
import { listRecord, listSupply, materialListOrder } from '../src/api/material'
import { listBack, listOrder, listSend, orderDetail } from '../src/api/order'
import { getCustomerPayment, getNeedPayment } from '../src/api/payment'
import { generateMachineQrCodeByOrder, listPlan, listProcessScanRecord, listQrCode, machineListQrCodeScanRecord, mListQrCode } from '../src/api/process'
import { getCollectionDetails, getProductStock, getStockQrCode, sumRecord } from '../src/api/stock'
import { dayText } from '../src/plain/dates'
import { round } from '../src/plain/money'
import { openApp, openPage, openWithAccounts, signedIn, signIn } from './app'
import { withLabelPrinter } from './printer'
import { askCompany } from './scanner'

const agree = (page: Page) => page.getByRole('alertdialog').getByText('确定').click()
const paging = { page: 1, limit: 20 }
/** Also if midnight comes meanwhile. */
const fromToday = { start: dayText(new Date()), end: '2999-12-31' }

async function typeNumber(page: Page, number: string) {
  for (const key of number) await page.getByRole('button', { name: key, exact: true }).last().click()
  await page.getByRole('button', { name: /^OK/ }).click()
}

async function scan(page: Page, code: string, opener = page.locator('.foot .scan')) {
  await opener.click()
  await page.locator('.listener .mask').waitFor()
  await page.keyboard.insertText(code)
  await page.keyboard.press('Enter')
}

it('takes twelve pairs from the order to the last cent, with the same figures wherever they show', async () => {
  const phone = `1${Date.now()}`.slice(0, 11)
  const cname = `有始有终鞋店${phone}`
  const customer = await askCompany(addCustomer, {
    cname, cnumber: `T${phone}`, phone, username: phone, password: demoPassword, valid: 1, emp: 4,
    contacts: json([]),
  })

  const buyer = await openApp()
  await signIn(buyer, phone, 'customer')
  await buyer.waitForURL(/home\/home/)
  await openPage(buyer, '/pages_sc/product/list')
  await buyer.getByRole('button', { name: '选属性' }).first().click()
  await buyer.locator('.spec').first().getByLabel('+1').click()
  await openPage(buyer, '/pages_sc/order/add')
  await buyer.getByRole('button', { name: '立即下单' }).click()
  await buyer.waitForURL(/order\/list/)
  const order = async () => (await askCompany(listOrder, { type: 1, cust: cname, ...paging })).list[0]!
  const { id: oid, number } = await order()

  const office = await signedIn('boss', { outerEquip: 1, hbtype: 0 })
  await withLabelPrinter(office)
  await openWithAccounts(office, `/pages_sc/order/detail?id=${oid}&type=1`)
  await office.getByRole('button', { name: '通过' }).click()
  await office.getByRole('button', { name: '编辑', exact: true }).click()
  await office.getByRole('button', { name: '金额设置' }).click()
  const payments = office.getByRole('dialog', { name: '金额设置' })
  await payments.getByRole('button', { name: '新增' }).first().click()
  const form = office.getByRole('dialog', { name: '收款记录' })
  await form.getByText('请输入收款金额').click()
  await typeNumber(office, '336.4')
  await form.getByText('确定').click()
  await form.waitFor({ state: 'hidden' })
  await payments.getByLabel('关闭').click()
  await office.getByRole('main').getByRole('button', { name: '返回' }).click()
  await office.getByRole('button', { name: '生成计划单' }).click()
  await agree(office)

  const plan = office.getByRole('article').filter({ hasText: number })
  const make = async (what: string) => {
    await plan.getByText('生成', { exact: true }).click()
    await office.getByRole('menu').getByText(what).click()
    const panel = office.getByRole('dialog', { name: what })
    await panel.locator('section').first().waitFor()
    return panel
  }
  const purchase = await make('采购单')
  await purchase.getByText('请选择仓库').waitFor({ state: 'hidden' })
  await purchase.getByText('审核通过').click()
  await purchase.getByRole('textbox').fill(number)
  await purchase.getByText('生成', { exact: true }).click()
  await purchase.waitFor({ state: 'hidden' })
  for (const codes of ['生产码', '计件码', '库存码']) {
    const panel = await make(codes)
    await panel.getByText('生成', { exact: true }).click()
    await agree(office)
    await office.getByRole('dialog', { name: '设置' }).getByText('确定').click()
    await office.getByRole('dialog', { name: '设置' }).waitFor({ state: 'hidden' })
  }

  // The supplier of the leather delivers by link, on a phone that has never seen the app.
  const { data: purchases } = await askCompany(materialListOrder, { remark: number, ...paging })
  const { id: moid, number: monumber, detail: leather } = purchases.find(({ supplyName }) => supplyName === '温州宏达皮革')!
  const supplier = await openApp({}, `#/pages/other/supplyshare?moid=${moid}`)
  await supplier.getByRole('textbox').fill((await askCompany(listSupply, { name: '温州宏达皮革', ...paging })).data[0]!.phone)
  await supplier.getByRole('button', { name: '确定' }).click()
  await supplier.getByRole('button', { name: '新增发货' }).click()
  await supplier.getByText('MAX').click()
  await supplier.getByRole('dialog').getByText('确定').click()
  await supplier.getByRole('table').getByText('已完成').first().waitFor()

  await openPage(office, '/pages_tr/purchase/index')
  await office.getByRole('article').filter({ hasText: monumber }).getByText('入库', { exact: true }).click()
  const arrival = office.getByRole('dialog', { name: '入库' })
  for (const [index, { amount }] of leather.entries()) {
    await arrival.locator('section').nth(index).getByRole('button').last().click()
    await typeNumber(office, String(amount))
  }
  await arrival.getByText('保存').click()
  await office.getByRole('article').filter({ hasText: monumber }).getByText('已入库').waitFor()

  // Fourteen steps on the board; a pair is scrapped and made again.
  const [bundle] = (await askCompany(mListQrCode, { snumber: number, ...paging })).data
  await openPage(office, '/pages_sc/piece/product')
  await scan(office, bundle!.code, office.getByText('请扫描生产码'))
  await office.getByText('全选').last().click()
  await office.getByRole('button', { name: '确定' }).click()
  const step = office.getByRole('article').filter({ hasText: '贴底' })
  await step.getByText('已生产:12').waitFor()
  await office.getByText('报废', { exact: true }).click()
  await step.getByText('12', { exact: true }).click()
  await typeNumber(office, '1')
  await step.getByText('直接登记').click()
  await step.getByText('报废:1').waitFor()
  await office.getByText('生产', { exact: true }).first().click()
  await step.getByText('直接登记').click()
  await step.getByText('已生产:13').waitFor()

  // A cutter books with the handheld, a worker for everybody at her machine.
  const { name: ename, phone: cutterPhone } = employee('郑海涛')
  const wages = async () => (await askCompany(getScanMoneyGroupByEmp, { ...fromToday, sort: 1, role: '' })).data.find((one) => one.ename === ename)?.sumMoney1 ?? 0
  const wagesBefore = await wages()
  const [piece] = (await askCompany(listQrCode, { snumber: number, ...paging })).data
  const cutter = await signedIn(cutterPhone, { outerEquip: 1, ignoreCheck: 1 })
  await openPage(cutter, '/pages_sc/piece/scan')
  await scan(cutter, piece!.code)
  await cutter.getByText('计件成功').waitFor()
  const [{ id: odid = 0, pid = 0, spid = 0 } = {}] = (await askCompany(orderDetail, { id: oid, type: 1 })).detail
  const [machineCode] = await askCompany(generateMachineQrCodeByOrder, { oid, snumber: number, detail: json([{ odid, pid, spid, unit: 12, copies: 1 }]) })
  const worker = await signedIn('worker', { outerEquip: 1, ignoreCheck: 1 })
  await openPage(worker, '/pages_sc/piece/mathine')
  await scan(worker, machineCode!.code)
  await worker.getByText('计件成功').waitFor()

  // The bundle goes into its box, and the packer ships it. The customer signs and sends one pair back.
  const [box] = (await askCompany(getStockQrCode, { snumber: number, ...paging })).data
  await openPage(office, '/pages_sc/piece/store')
  await scan(office, box!.code, office.getByText('扫码外箱二维码'))
  await office.getByText('可装入').first().waitFor()
  await scan(office, piece!.code)
  await office.getByText('已完成').waitFor()
  const packer = await signedIn('packer')
  await openPage(packer, `/pages_sc/send/stsend?oid=${oid}&id=${customer.id}`)
  await packer.getByRole('article').waitFor()
  await packer.getByText('全部发货').click()
  await packer.getByRole('button', { name: '确定' }).click()
  await packer.getByText('发货成功').first().waitFor()
  const shipment = async () => (await askCompany(listSend, { cnumber: customer.cnumber, ...paging })).data[0]!
  const { id: sdid } = await shipment()

  await openPage(buyer, `/pages/send/detail_share?sdid=${sdid}&showBill=1`)
  await buyer.getByRole('button', { name: '签名' }).click()
  const canvas = buyer.locator('canvas').last()
  await canvas.dragTo(canvas, { sourcePosition: { x: 30, y: 60 }, targetPosition: { x: 90, y: 40 } })
  await buyer.getByRole('button', { name: '保存' }).click()
  await buyer.getByText('客户签名:').waitFor()

  await openPage(office, `/pages_sc/send/detail?sdid=${sdid}`)
  await office.getByRole('button', { name: '退货' }).first().click()
  await office.locator('.popup.shown').getByLabel('+1').last().click()
  await office.locator('.popup.shown').getByRole('button', { name: '确定' }).click()
  await office.getByText('退货数量:0件1双,共1双').first().waitFor()

  // Wages are settled, and the customer pays what is still owed, without a word on the order.
  await openPage(office, '/pages_sc/piece/index')
  await scan(office, piece!.code, office.getByRole('button', { name: '扫码追溯' }))
  await office.locator('.foot').getByText('总数:12双').waitFor()
  await office.getByRole('button', { name: '设置' }).click()
  await office.getByRole('button', { name: '确定' }).click()
  await office.getByRole('button', { name: '结算', exact: true }).click()
  await office.getByText('已结算').waitFor()

  const owed = async () => (await askCompany(getNeedPayment, { page: 1, limit: 999 })).data.find(({ cid }) => cid === customer.id)?.needPay ?? 0
  await openPage(office, `/pages_sc/report/account?id=${customer.id}`)
  await office.getByText('￥1071.6').first().waitFor()
  /** The order's detail, the list, the board and the receivables. */
  const allSay = async (word: string, tag: string, money: number) => {
    await openPage(office, `/pages_sc/order/detail?id=${oid}&type=1`)
    await office.getByRole('article').getByText(word, { exact: true }).waitFor()
    await openPage(office, '/pages_sc/order/list')
    await office.getByRole('article').filter({ hasText: number }).getByText(tag, { exact: true }).waitFor()
    const board = await askCompany(getCustomerNeedPayChart, { type: 6, ...fromToday, orderby: 'needPay' })
    expect([board.needPay[board.cname.indexOf(cname)] ?? 0, await owed()]).toEqual([money, money])
  }
  await allSay('未结算', '未付款', 1071.6)
  await openPage(office, '/pages_sc/payment/add')
  await office.getByRole('tab', { name: '新增收款' }).click()
  await office.getByText('请选择客户').click()
  await office.getByText(cname).last().click()
  await office.locator('.van-field:visible', { hasText: '收款' }).first().getByRole('button').first().click()
  await typeNumber(office, '1071.6')
  await office.getByRole('button', { name: '保存' }).click()
  await expect.poll(owed).toBe(0)
  await allSay('已结算', '已付款', 0)

  // Eleven pairs, wherever somebody looks.
  await openPage(buyer, `/pages/order/detail_share?id=${oid}&type=1`)
  await buyer.getByText('共11双').waitFor()
  await openPage(buyer, `/pages/send/detail_share?sdid=${sdid}`)
  await buyer.getByText('11双', { exact: true }).waitFor()
  await openPage(office, `/pages_sc/order/detail?id=${oid}&type=1`)
  await office.getByText('共11双').waitFor()
  const statement = await askCompany(getCustomerPayment, { cid: customer.id, ...paging })
  /** Others move the same goods meanwhile. */
  await expect.poll(async () => {
    const [report] = (await askCompany(getProductStock, { pid, ...paging })).data
    const { sum } = await askCompany(sumRecord, { pnumber: report!.pnumber, ...paging })
    const { product, stock } = await askCompany(getProductsStock, {})
    return [sum.sumin + sum.sumout, Number(stock[product.indexOf(report!.pname)])].map((units) => units - report!.stock)
  }).toEqual([0, 0])

  const customers = await askCompany(getOrderCustData, { type: 6, ...fromToday })
  const work = await askCompany(listProcessScanRecord, { snumber: number, ...paging })
  const moved = await askCompany(getCollectionDetails, { cname, ...paging })
  const { sumMpCompleteUnit, totalUnit, sendUnit, sendPercent, sum, paySum, state } = await order()
  const { completedUnit } = (await askCompany(listPlan, { number, ...paging })).data[0]!
  const { sumUnit, sumCancelUnit, sumPrice, sign } = await shipment()
  expect({
    order: [sumMpCompleteUnit, totalUnit, sendUnit, sendPercent, sum, paySum, state], plan: completedUnit, shipment: [sumUnit, sumCancelUnit, sumPrice, !!sign],
    stillOwed: await owed(), leather: (await askCompany(listRecord, { onumber: monumber, ...paging })).amountSum,
    returns: (await askCompany(listBack, { cnumber: customer.cnumber, ...paging })).sumData.sumUnit,
    movements: moved.list.reduce((sum, { srunit }) => sum + srunit, 0),
    work: [work.sumUnit, work.data[0]!.calculated], machine: (await askCompany(machineListQrCodeScanRecord, { code: machineCode!.code })).sumUnit,
    wages: round(await wages() - wagesBefore, 2), board: [customers.orderUnit, customers.orderMoney].map((values) => values[customers.cname.indexOf(cname)]),
    statement: [statement.sendData!.sumUnit, statement.sendData!.sumPrice],
  }).toEqual({
    order: [12, 11, 11, 100, 1408, 1408, 4], plan: 12, shipment: [12, 1, 1408, true], stillOwed: 0, leather: 31.8, returns: 1, movements: -11, work: [12, 1], machine: 12,
    wages: round(work.sumPrice, 2), board: [11, 1408], statement: [11, 1408],
  })
})
