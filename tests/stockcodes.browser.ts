/*
 * Follows new codes from the form that makes them, through the printer, to a shelf, and checks
 * that four sources count the same goods. The page does the work, while the API tells which codes
 * came into being and what the lists say. The figures are taken twice, once when the codes exist
 * but lie nowhere, and once when the cards show their position. The difference between the two is
 * what counts, whatever the warehouse held before.
 */
import { expect, it } from 'vitest'
import { getCollectionDetails, getProductStockDetail, getSpecStock, getStockQrCode, sumRecord } from '../src/api/stock'
import { openPage, signedIn } from './app'
import { withLabelPrinter } from './printer'
import { askCompany } from './scanner'

it('makes codes for a product, prints them and puts them on a shelf at once, which all lists tell alike', async () => {
  const page = await signedIn('packer')
  await withLabelPrinter(page)
  await openPage(page, '/pages_sc/store/code')
  await page.getByText('新增', { exact: true }).click()
  const panel = page.getByRole('dialog', { name: '生成二维码' })
  // The time makes the serial number differ from run to run, so that looking it up finds the codes
  // of this test.
  const snumber = `T${Date.now()}`
  await panel.getByPlaceholder('请输入指令单号').fill(snumber)
  await panel.getByText('请选择商品').click()
  await page.locator('.picker:visible').getByText('选择', { exact: true }).first().click()
  await page.locator('.picker:visible .list').getByText(/-\d\d$/).first().click()
  const type = async (caption: string, digits: string) => {
    await panel.getByText(caption).click()
    for (const digit of digits) await page.locator('.keys').getByText(digit, { exact: true }).click()
    await page.locator('.keys .ok').click()
  }
  await type('商品数量', '12')
  await type('二维码数量', '3')
  // Starts waiting before the codes are made, because the request goes out behind the two dialogs.
  // It is read further down.
  const marked = page.waitForRequest('**/product/setPrintDate')
  await panel.getByText('生成', { exact: true }).click()
  await page.getByRole('alertdialog').getByText('确定').click()
  await page.getByRole('dialog', { name: '设置' }).getByText('确定').click()
  const { data: codes } = await askCompany(getStockQrCode, { snumber, page: 1, limit: 10 })
  const printed = new URLSearchParams((await marked).postData()!).get('id')!.split(',').map(Number)
  // Both lists are sorted as text, so 10 comes before 9 in each. That does no harm, since the two
  // sides are ordered alike.
  expect([codes.length, printed.sort()]).toEqual([3, codes.map(({ id }) => id).sort()])

  const { pid, pname, color, size } = codes[0]!
  const spid = Number(codes[0]!.spid)
  // The lists are asked by product name and may hold other colours and sizes, which must not be
  // counted.
  const isOwn = (row: { color: string; size: string }) => row.color === color && row.size === size
  // Midnight may come meanwhile.
  const fromToday = { start: `${codes[0]!.cdate.slice(0, 10)} 00:00:00`, end: '2999-12-31 23:59:59' }
  /** What each list says of these goods in the second warehouse. */
  const told = async () => ({
    stock: (await askCompany(getSpecStock, { pid, spid })).find(({ id }) => id === 2)!.stock,
    movements: (await askCompany(getCollectionDetails, { ...fromToday, pname, wid: '2', page: 1, limit: -1 })).list
      .filter(isOwn).reduce((sum, { srunit }) => sum + srunit, 0),
    summary: (await askCompany(sumRecord, { ...fromToday, pname, wid: '2', page: 1, limit: -1 })).list.find(isOwn)?.in ?? 0,
    report: (await askCompany(getProductStockDetail, { pid: String(pid), group: 1, wid: '2', page: 1, limit: -1 }))
      .filter((row) => isOwn(row) && row.pos === 'E区-01').reduce((sum, { stock }) => sum + stock, 0),
  })
  const before = await told()

  const cards = page.getByRole('article').filter({ hasText: snumber })
  // A tap selects a card; the button at the foot then works on the three selected ones together.
  for (const card of await cards.all()) await card.locator('strong').first().click()
  await page.locator('.foot').getByText('入库').click()
  const move = page.getByRole('dialog', { name: '入库' })
  await move.getByText('商品默认仓库').click()
  await page.locator('.picker:visible').getByText('电商仓').click()
  await page.locator('.picker:visible').getByText('确定', { exact: true }).click()
  await move.getByText('请选择库位').click()
  await page.locator('.picker:visible, .van-popup:visible').getByText('E区', { exact: true }).click()
  await page.locator('header:visible').getByText('确定', { exact: true }).click()
  await move.locator('footer').getByText('确定', { exact: true }).click()
  // Waits for the third card to show warehouse and position. Reading the figures earlier could
  // catch the boxes half stored.
  await cards.filter({ hasText: '电商仓 | E区-01' }).nth(2).waitFor()
  const after = await told()
  // Three boxes of 12 units add 36 to each figure. A list that missed a box, or counted one twice,
  // would differ.
  expect(after).toEqual({ stock: before.stock + 36, movements: before.movements + 36, summary: before.summary + 36, report: before.report + 36 })
})
