import { expect, it } from 'vitest'
import { json } from '../src/api/endpoint'
import { generateQrCode, listQrCode } from '../src/api/process'
import { openPage, signedIn } from './app'
import { askCompany, makeTrouble, scanAll } from './scanner'

/** Cutters, who do the first steps on a bundle. */
const cutter = '13800000006'

it('books thirty bundles in a row, each once, while every tenth request fails', async () => {
  const { data: [like] } = await askCompany(listQrCode, { qrcode: 'P00001', page: 1, limit: 1 })
  const snumber = crypto.randomUUID()
  const line = { pid: like!.pid, spid: like!.spid, unit: 12, copies: 30 }
  const bundles = await askCompany(generateQrCode, { snumber, cid: '', detail: json([line]) })

  const page = await signedIn(cutter, { outerEquip: 1, ignoreCheck: 1 })
  await openPage(page, '/pages_sc/piece/scan')
  await page.getByText('扫码次数: 0').waitFor()
  await makeTrouble(page, 10)
  const open = () => page.locator('.foot .scan').click()
  expect(await scanAll(page, bundles.map(({ code }) => code), open)).toBeLessThanOrEqual(8)

  await page.getByText('扫码次数: 30').waitFor()
  const { data } = await askCompany(listQrCode, { snumber, page: 1, limit: 40 })
  expect(data.map(({ process }) => process)).toEqual(Array(30).fill('裁断'))
})
