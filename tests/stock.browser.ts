/*
 * Checks that stock figures follow what the pages for taking out and moving goods report. Each
 * test first puts goods into warehouse 1 through the API and notes the stock, then works on the
 * page like a user with an external scanner, and finally asks the API again. The figures are
 * compared with those noted before, so other stock in the demo data does not matter, but the
 * noting has to come after the preparation and before the first scan.
 */
import { expect, it } from 'vitest'
import { json } from '../src/api/endpoint'
import { addInboundRecord, productGetList } from '../src/api/product'
import { generateSingleCode, getCollectionDetails, getProductStockDetail, getSpecStock, getStockQrCode, scanInSpRecord } from '../src/api/stock'
import { openPage, signedIn } from './app'
import { askCompany, scanAll } from './scanner'

it('takes thirty boxes out after one tap, and refuses one of them aloud the second time', async () => {
  const { data: [like] } = await askCompany(getStockQrCode, { number: 'K00001', page: 1, limit: 1 })
  const { pid, spid } = like!
  const snumber = crypto.randomUUID()
  const boxes = await askCompany(generateSingleCode, {
    oid: '', snumber, mnumber: '', cid: '', stockIn: 0, wid: '', back: '',
    data: json([{ pid, odid: '' as const, spid: Number(spid), amount: 12, copies: 30, remark: '' }]),
  })
  // Stores the thirty boxes in warehouse 1 with one call, their ids joined by commas. Without this
  // there would be nothing to take out.
  await askCompany(scanInSpRecord, { siid: boxes.map(({ id }) => id).join(), wid: 1, cid: '', pos: '', a: '' })
  const stock = async () => (await askCompany(getSpecStock, { pid, spid: Number(spid) })).find(({ id }) => id === 1)!.stock
  const before = await stock()

  const page = await signedIn('packer', { outerEquip: 1 })
  await openPage(page, '/pages_sc/store/exit')
  const open = () => page.locator('.foot .scan').click()
  expect(await scanAll(page, boxes.map(({ code }) => code), open)).toBe(1)
  // Thirty boxes of 12 units make 360.
  expect(await stock()).toBe(before - 360)
  await page.getByText('30件').first().waitFor()

  // An external scanner acts as a keyboard: it types the code and ends with Enter.
  await page.keyboard.insertText(boxes[0]!.code)
  await page.keyboard.press('Enter')
  await page.locator('.band .refused').filter({ hasText: boxes[0]!.code }).waitFor()
  // The refused box must not be taken off again, so the stock stays at the same 360 below the
  // start.
  expect(await stock()).toBe(before - 360)
  await page.keyboard.insertText(boxes[1]!.code)
  await page.keyboard.press('Enter')
  await page.locator('.band .missed').waitFor()
  // Both messages leave the search field free.
  await page.getByText('请选择指定客户').click()
  // A click waits until the field itself would receive it, so a message lying over it would fail
  // the test.
  await page.locator('.picker:visible input').first().click()
})

it('moves what a warehouse holds, and keeps on the form what it does not', async () => {
  const [product] = await askCompany(productGetList, { id: 2 })
  const [first, second] = product!.specs
  const stocks = async (spid: number) => Object.fromEntries((await askCompany(getSpecStock, { pid: product!.id, spid })).map(({ id, stock }) => [id, stock]))
  // Adds five packs of the first size to warehouse 1, so that moving one pack cannot fail for want
  // of stock.
  await askCompany(addInboundRecord, {
    date: '', oper: '其他入库', detail: json([{ pid: product!.id, spid: first!.id, wid: 1, remark: '', amount: first!.unit * 5 }]),
  })
  const [held, short] = [await stocks(first!.id), await stocks(second!.id)]

  const page = await signedIn('packer', { outerEquip: 1 })
  await openPage(page, '/pages_sc/store/ntransfor')
  await page.getByText('请选择入货仓库').click()
  await page.getByText('电商仓').click()
  await page.getByText('确定', { exact: true }).click()
  await page.locator('.ways').getByText('扫码').click()
  await page.locator('.listener .mask').waitFor()
  await page.keyboard.insertText(`id-${product!.id}`)
  await page.keyboard.press('Enter')
  const picker = page.locator('.picker:visible')
  await picker.getByText('选择', { exact: true }).click()
  // Opens the number pad of one row and taps the count digit by digit, so 9999 takes four taps
  // before the pad is closed.
  const typed = async (at: number, count: number) => {
    await picker.locator('.list .number').nth(at).click()
    for (const digit of String(count)) await page.locator('.keys').getByText(digit, { exact: true }).click()
    await page.locator('.keys .ok').click()
  }
  await typed(0, 1)
  // More than the warehouse holds of the second size, so this line has to be refused while the
  // first is booked.
  await typed(1, 9999)
  await picker.getByText('确定').click()
  await page.getByRole('article').nth(1).waitFor()
  await page.locator('.foot').getByText('保存').click()
  await page.getByRole('alertdialog').getByText('没有记账').waitFor()
  // The line that was booked leaves the form; the refused one stays.
  expect(await page.getByRole('article').count()).toBe(1)
  expect(await stocks(second!.id)).toEqual(short)
  // A count of 1 means one pack. With 100 and 40 units held and 12 in a pack, the warehouses end
  // with 88 and 52, and any others stay as they were.
  expect(await stocks(first!.id)).toEqual({ ...held, 1: held[1]! - first!.unit, 2: held[2]! + first!.unit })

  // The report and the records tell the same.
  const report = await askCompany(getProductStockDetail, { pid: String(product!.id), group: 0, page: 1, limit: -1 })
  // A move between warehouses leaves the sum unchanged, so the figures from before it still give
  // the right total.
  const all = Object.values(held).reduce((sum, stock) => sum + stock, 0)
  expect(report.find(({ color, size }) => color === first!.color && size === first!.size)!.stock).toBe(all)
  const { list } = await askCompany(getCollectionDetails, { pname: product!.name, page: 1, limit: 2 })
  // One move writes two records, one out and one in; sorting makes their order in the list
  // irrelevant.
  expect(list.map(({ srunit }) => srunit).sort((one, other) => one - other)).toEqual([-first!.unit, first!.unit])
})
