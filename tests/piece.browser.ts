import { expect, it } from 'vitest'
import { json } from '../src/api/endpoint'
import { generateQrCode, listQrCode } from '../src/api/process'
import { openPage, signedIn } from './app'
import { askCompany, makeTrouble, scanAll } from './scanner'

/** A cutter, who does the first steps on a bundle. */
const cutter = '13800000006'

it.concurrent.each([
  ['without a touch', 0, 1],
  ['while every tenth request fails', 10, 3],
])('books ten bundles in a row, each once, %s', async (_title, trouble, taps) => {
  const { data: [like] } = await askCompany(listQrCode, { qrcode: 'P00001', page: 1, limit: 1 })
  const snumber = crypto.randomUUID()
  const line = { pid: like!.pid, spid: like!.spid, unit: 12, copies: 10 }
  const bundles = await askCompany(generateQrCode, { snumber, cid: '', detail: json([line]) })

  const page = await signedIn(cutter, { outerEquip: 1, ignoreCheck: 1 })
  await openPage(page, '/pages_sc/piece/scan')
  await page.getByText('扫码次数: 0').waitFor()
  if (trouble) await makeTrouble(page, trouble)
  expect(await scanAll(page, bundles.map(({ code }) => code))).toBe(taps)

  await page.getByText('扫码次数: 10').waitFor()
  const { data } = await askCompany(listQrCode, { snumber, page: 1, limit: 20 })
  expect(data.map(({ process }) => process)).toEqual(Array(10).fill('裁断'))
})
