/*
 * Loads forms from altered answers, saves them without touching a field, and compares what is
 * posted with what was loaded. signedInAt rewrites the answers on their way to the page, and
 * saveUntouched catches the request that a save sends. Since these saves are answered in the
 * browser and never reach the server, the forms can follow each other in one page without changing
 * each other's data.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { openPage, signedIn } from './app'

/** Signs in at a company that stores other values than the demo company, and that refuses all saves. */
async function signedInAt(change: (name: string, value: unknown) => unknown) {
  const page = await signedIn('boss')
  await page.route(/\/shoes\/.*\/(edit|newMakeUp)\w+$/, (route) => route.fulfill({ json: { code: 0, msg: '到此为止' } }))
  // JSON.parse calls change for each value, innermost first, with its key as the name; array items
  // come with their index, the whole answer with an empty name. The result takes the value's
  // place, so change must hand back what it leaves alone: undefined would drop the entry.
  await page.route(/\/shoes\/.*(\/(list|get|newGet)\w*|Detail)$/, async (route) => {
    const answer = await (await route.fetch()).text()
    await route.fulfill({ json: JSON.parse(answer, change) })
  })
  return page
}

/** Opens a form and saves it as it is. Returns what is sent. */
async function saveUntouched(page: Page, address: string, edit: string, endpoint: string) {
  await openPage(page, address)
  // Other tests change the newest row, which is the first one.
  if (edit) await page.getByRole('button', { name: edit, exact: true }).last().click()
  // Waiting starts before the click, or a quick request could be missed.
  const saved = page.waitForRequest((request) => request.url().endsWith(endpoint))
  await page.getByRole('button', { name: /^(保存|确定)$/ }).last().click()
  return Object.fromEntries(new URLSearchParams((await saved).postData()!))
}

/** Numbers that users may leave empty. The server then says null. */
const unset = new Set(['price', 'beginBill', 'beginReceive', 'sendLimit', 'sort', 'salary', 'scanMoney1', 'sumEmpMoney'])

it('sends back as nothing what was never set, and not as 0, whatever else is edited', async () => {
  const page = await signedInAt((name, value) => (unset.has(name) && typeof value === 'number' ? null : value))
  // Plain form fields send null as an empty text, while the rows of editInRecord travel as JSON
  // text and keep the word null.
  for (const [address, edit, endpoint, sent] of [
    ['/pages_sc/customer/add?id=501&editModel=true', '', 'editCustomer', { beginBill: '', sendLimit: '' }],
    ['/pages_sc/supply/add?id=701', '', 'editSupply', { beginBill: '', beginReceive: '' }],
    ['/pages_sc/payment/advance', '编辑', 'editAdvance', { scanMoney1: '', sumEmpMoney: '' }],
    ['/pages_sc/store/detail', '编辑', 'editScanRecord', { price: '' }],
    ['/pages_tr/purchase/pstore', '编辑', 'editWare', { sort: '' }],
    ['/pages_tr/purchase/access', '编辑', 'editRecord', { price: '' }],
    ['/pages_tr/purchase/get', '编辑', 'editInRecord', { data: expect.stringContaining('"price":null') }],
    ['/pages_tr/attendance/applyrecord', '通过', 'newMakeUpCard', { daySalary: '' }],
  ] as const) expect(await saveUntouched(page, address, edit, endpoint), address).toMatchObject(sent)
})

it('sends back whole the texts that are longer than their fields', async () => {
  // 301 characters with a different last one, so a text cut at 300 fails, too.
  const long = `${'长'.repeat(300)}。`
  const page = await signedInAt((name, value) => (/^(label|remark)$/.test(name) && typeof value === 'string' ? long : value))
  for (const [address, edit, endpoint, name] of [
    ['/pages_sc/customer/add?id=501&editModel=true', '', 'editCustomer', 'remark'],
    ['/pages_sc/material/treeset?type=1', '编辑', 'editCustomerClassify', 'name'],
    ['/pages_tr/purchase/pstore', '编辑', 'editWare', 'remark'],
  ] as const) expect(await saveUntouched(page, address, edit, endpoint), address).toMatchObject({ [name]: long })
})
