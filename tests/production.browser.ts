/*
 * Follows one plate of three bundles through creation, printing, booking, deletion and correction,
 * and checks the total after each step. The numbers build on each other: 36 pairs booked, 24 after
 * one record is deleted, 23 after another is corrected by one. The steps therefore cannot be
 * reordered or run alone. At the end three different queries have to agree with the last total.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { listQrCodeScanRecordGroup, listScanRecord, mListQrCode, scanQrCode } from '../src/api/process'
import { openPage, signedIn } from './app'
import { withLabelPrinter } from './printer'
import { askCompany } from './scanner'

const agree = (page: Page) => page.getByRole('alertdialog').getByText('确定').click()

it('follows a whole plate from its codes to the last pair, with a refusal, a correction and a cancelled booking', async () => {
  const page = await signedIn('boss', { outerEquip: 1 })
  await withLabelPrinter(page)
  const snumber = `T${Date.now()}`

  await openPage(page, '/pages_sc/piece/mixadd')
  await page.getByText('请选择商品').click()
  await page.locator('.picker .line button').first().click()
  await page.getByPlaceholder('请输入指令单号').fill(snumber)
  const tags = page.locator('.tags')
  await tags.first().locator('button').first().click()
  // One colour and three sizes at 12 pairs each make three bundles, 36 pairs in all.
  for (const size of [0, 1, 2]) await tags.nth(1).locator('button').nth(size).click()
  await page.locator('.tools input').fill('12')
  await page.getByText('生成', { exact: true }).click()
  await page.getByText('按颜色').click()
  await agree(page)
  await page.getByRole('dialog', { name: '设置' }).getByText('确定').click()
  const codes = () => askCompany(mListQrCode, { snumber, page: 1, limit: 20 })
  // The list has the latest bundle first. `print` is set after the codes were generated, hence the
  // polling.
  await expect.poll(async () => (await codes()).data.map(({ pack, unit, print }) => [pack, unit, print])).toEqual([['3扎', 12, 1], ['2扎', 12, 1], ['1扎', 12, 1]])

  await openPage(page, '/pages_sc/piece/product')
  await page.getByText('请扫描生产码').click()
  await page.locator('.listener .mask').waitFor()
  // Skips the first entry and takes the second, which is 2扎, as the page has to show below.
  const { data: [, bundle] } = await codes()
  await page.keyboard.insertText(bundle!.code)
  await page.keyboard.press('Enter')
  await page.locator('.bundle[aria-current=true]').getByText('2扎').waitFor()
  const booking = '**/scanQrCodeConfirm'
  // Refuses a single booking. The page must report it and book nothing, so that the next tap gives
  // 36 and not 72.
  await page.route(booking, (route) => route.fulfill({ json: { code: 0, msg: '服务器繁忙' } }), { times: 1 })
  const firstProcess = page.locator('.strip article').first()
  await firstProcess.getByText('直接登记').click()
  await page.getByText('服务器繁忙').waitFor()
  await agree(page)
  await firstProcess.getByText('直接登记').click()
  // Scanning one bundle is enough to register the whole plate: 3 × 12 = 36.
  await firstProcess.getByText('已生产:36').waitFor()

  await page.getByText('记录', { exact: true }).click()
  await page.getByRole('dialog', { name: '生产扫码记录' }).getByText('删除').first().click()
  await agree(page)
  // The deleted record held one bundle: 36 − 12 = 24.
  await firstProcess.getByText('已生产:24').waitFor()
  // Closes the records, then the board, as the back key does.
  await page.keyboard.press('Escape')
  await page.keyboard.press('Escape')
  await page.getByText('请扫描生产码').waitFor()

  await openPage(page, `/pages_sc/piece/proList?id=1&snumber=${snumber}`)
  await page.getByRole('article').first().getByText('编辑').click()
  // Lowers one of the two remaining records from 12 to 11, which makes 11 + 12 = 23.
  await page.getByRole('button', { name: '-1' }).click()
  await page.getByRole('dialog').getByText('确定').click()
  await page.getByText('累计生产数:23').waitFor()

  // Several records open with 0, which nobody books by a slip of the finger.
  await page.getByText('全选').click()
  await page.locator('.page .foot').last().getByText('编辑').click()
  await page.getByRole('dialog', { name: '(2条)' }).getByText('确定').click()
  await page.getByText('数量和工资都将变为0').waitFor()
  // Leaves the question and the dialog without agreeing, so both records keep their numbers and
  // the total stays at 23.
  await page.keyboard.press('Escape')
  await page.keyboard.press('Escape')

  const { sumUnit } = await askCompany(listScanRecord, { snumber, page: 1, limit: 20 })
  const { data: [group] } = await askCompany(listQrCodeScanRecordGroup, { snumber, page: 1, limit: 20 })
  const { processes } = await askCompany(scanQrCode, { code: bundle!.code })
  // The sum of the records, the grouped record and the scanned code's first process must all say
  // 23. The last one was asked with a single bundle's code and still counts the plate.
  expect([sumUnit, group!.process[0]!.sumUnit, processes[0]!.unit]).toEqual([23, 23, 23])
})
