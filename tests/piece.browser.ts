/*
 * Scans freshly generated bundles as a cutter and compares what the pages show with what the
 * company has booked. `makeBundles` files each set under a random `snumber`, so these concurrent
 * tests count only their own bundles. Its `processes` asks the company anew on each call and
 * therefore belongs after the scanning.
 */
import { expect, it } from 'vitest'
import { json } from '../src/api/endpoint'
import { generateQrCode, listQrCode } from '../src/api/process'
import { openPage, signedIn } from './app'
import { askCompany, makeTrouble, scanAll, showToCamera } from './scanner'

/** Cutters, who do the first steps on a bundle. */
const cutter = '13800000006'

async function makeBundles(copies: number) {
  // An existing code lends its `pid` and `spid`, so the new line names a product that the company
  // knows.
  const { data: [like] } = await askCompany(listQrCode, { qrcode: 'P00001', page: 1, limit: 1 })
  const snumber = crypto.randomUUID()
  const line = { pid: like!.pid, spid: like!.spid, unit: 12, copies }
  const bundles = await askCompany(generateQrCode, { snumber, cid: '', detail: json([line]) })
  const processes = async () => {
    const { data } = await askCompany(listQrCode, { snumber, page: 1, limit: 40 })
    return data.map(({ process }) => process)
  }
  return { codes: bundles.map(({ code }) => code), processes }
}

it.concurrent('books fifteen bundles in a row, each once, while every tenth request fails', async () => {
  const { codes, processes } = await makeBundles(15)
  const page = await signedIn(cutter, { outerEquip: 1, ignoreCheck: 1 })
  await openPage(page, '/pages_sc/piece/scan')
  await page.getByText('扫码次数: 0').waitFor()
  await makeTrouble(page, 10)
  // One tap has to carry several codes: a scanner that closed after each booking would need at
  // least fifteen taps.
  expect(await scanAll(page, codes, () => page.locator('.foot .scan').click())).toBeLessThanOrEqual(8)
  await page.getByText('扫码次数: 15').waitFor()
  expect(await processes()).toEqual(Array(15).fill('裁断'))
})

it.concurrent('books one bundle a tap from the home tab, and refuses the others aloud', async () => {
  const { codes, processes } = await makeBundles(5)
  const page = await signedIn(cutter, { outerEquip: 1, ignoreCheck: 1 })
  await makeTrouble(page, 10)
  // Here a tap books a single bundle, so five codes need five taps, and a failed request adds
  // more.
  expect(await scanAll(page, codes, () => page.locator('.quick').getByText('扫码计件').click())).toBeGreaterThanOrEqual(5)
  expect(await processes()).toEqual(Array(5).fill('裁断'))
})

it.concurrent('books each label in sight of the camera once, until the user scans again', async () => {
  const { codes, processes } = await makeBundles(2)
  const page = await signedIn(cutter, { ignoreCheck: 1 })
  await openPage(page, '/pages_sc/piece/scan')
  await showToCamera(page, codes)
  // Both labels stay in view. The first opening books one process for each (2), the second the
  // next process (4).
  for (const [count, process] of [[2, '裁断'], [4, '削皮']] as const) {
    await page.locator('.foot .scan').click()
    await page.getByText(`扫码次数: ${count}`).waitFor()
    // This notice proves that a label was read again, so the check below shows that the repeat
    // booked nothing.
    await page.locator('.camera').getByText('此码刚扫过').waitFor()
    expect(await processes()).toEqual([process, process])
    await page.keyboard.press('Escape')
  }
})
