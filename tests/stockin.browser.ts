/*
 * Stores boxes by scanning while requests fail, and then undoes one of them. The boxes are made
 * through the API after the pattern of an existing code, the page is given a warehouse and a
 * position before the first scan, and in the end the API tells where each box lies. The trouble
 * begins once the position is chosen and lasts through the undoing.
 */
import { expect, it } from 'vitest'
import { json } from '../src/api/endpoint'
import { generateSingleCode, getStockQrCode } from '../src/api/stock'
import { openPage, signedIn } from './app'
import { askCompany, makeTrouble, scanAll } from './scanner'

it('puts fifteen boxes into a position while every fifth request fails, and takes one back', async () => {
  const { data: [like] } = await askCompany(getStockQrCode, { number: 'K00001', page: 1, limit: 1 })
  const snumber = crypto.randomUUID()
  const line = { pid: like!.pid, odid: '' as const, spid: Number(like!.spid), amount: 12, copies: 15, remark: '' }
  const boxes = await askCompany(generateSingleCode, {
    oid: '', snumber, mnumber: '', cid: '', stockIn: 0, wid: '', back: '', data: json([line]),
  })

  const page = await signedIn('packer', { outerEquip: 1 })
  await openPage(page, '/pages_sc/store/enter')
  await page.getByText('商品默认仓库').click()
  await page.getByText('电商仓').click()
  await page.getByText('确定', { exact: true }).click()
  await page.getByText('请选择库位').click()
  await page.getByText('E区').click()
  await page.getByText('确定', { exact: true }).filter({ visible: true }).click()
  await makeTrouble(page, 5)
  // Labels hold the serial number too.
  const open = () => page.locator('.foot .scan').click()
  expect(await scanAll(page, boxes.map(({ number, code }) => `${number},${code}`), open)).toBeLessThanOrEqual(6)

  await page.locator('.listener .mask').click({ position: { x: 9, y: 9 } })
  const rows = page.getByRole('article')
  const count = await rows.count()
  await rows.first().getByLabel('取消').click()
  await page.getByRole('alertdialog').getByText('确定').click()
  // Counting starts at 0, so with 15 rows this waits for the row at 14 to vanish, whichever row
  // was taken back.
  await rows.nth(count - 1).waitFor({ state: 'detached' })
  const { data } = await askCompany(getStockQrCode, { snumber, page: 1, limit: 40 })
  // The box taken back has neither warehouse nor position, which gives an empty text that sorts
  // first. The other 14 must be in place, and the limit of 40 would also let surplus codes show.
  expect(data.map(({ wname, pos }) => wname + pos).sort()).toEqual(['', ...Array(14).fill('电商仓E区-01')])
})
