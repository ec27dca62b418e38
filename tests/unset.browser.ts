import { expect, it } from 'vitest'
import { openPage, signedIn } from './app'

/** Numbers that users may leave empty. The server then says null. */
const unset = new Set(['price', 'beginBill', 'beginReceive', 'sendLimit', 'sort', 'salary', 'scanMoney1', 'sumEmpMoney'])

it('sends back as nothing what was never set, and not as 0, whatever else is edited', async () => {
  const page = await signedIn('boss')
  await page.route(/\/shoes\/.*\/(edit|newMakeUp)\w+$/, (route) => route.fulfill({ json: { code: 0, msg: '到此为止' } }))
  await page.route(/\/shoes\/.*(\/(list|get|newGet)\w*|Detail)$/, async (route) => {
    const answer = await (await route.fetch()).text()
    await route.fulfill({ json: JSON.parse(answer, (name, value) => (unset.has(name) && typeof value === 'number' ? null : value)) })
  })
  for (const [address, edit, endpoint, sent] of [
    ['/pages_sc/customer/add?id=501&editModel=true', '', 'editCustomer', { beginBill: '', sendLimit: '' }],
    ['/pages_sc/supply/add?id=701', '', 'editSupply', { beginBill: '', beginReceive: '' }],
    ['/pages_sc/payment/advance', '编辑', 'editAdvance', { scanMoney1: '', sumEmpMoney: '' }],
    ['/pages_sc/store/detail', '编辑', 'editScanRecord', { price: '' }],
    ['/pages_tr/purchase/pstore', '编辑', 'editWare', { sort: '' }],
    ['/pages_tr/purchase/access', '编辑', 'editRecord', { price: '' }],
    ['/pages_tr/purchase/get', '编辑', 'editInRecord', { data: expect.stringContaining('"price":null') }],
    ['/pages_tr/attendance/applyrecord', '通过', 'newMakeUpCard', { daySalary: '' }],
  ] as const) {
    await openPage(page, address)
    // Other tests change the newest row, which is the first one.
    if (edit) await page.getByRole('button', { name: edit, exact: true }).last().click()
    const saved = page.waitForRequest((request) => request.url().endsWith(endpoint))
    await page.getByRole('button', { name: /^(保存|确定)$/ }).last().click()
    expect(Object.fromEntries(new URLSearchParams((await saved).postData()!)), address).toMatchObject(sent)
  }
})
