import { expect, it } from 'vitest'
import { listOrder } from '../src/api/order'
import { listMachineQrCode, machineListQrCodeScanRecord } from '../src/api/process'
import { openPage, signedIn } from './app'
import { withLabelPrinter } from './printer'
import { askCompany } from './scanner'

it('makes machine codes for an order, prints them, and books them for everybody on the shift', async () => {
  // What has not passed yet is shipped by no other test.
  const { list } = await askCompany(listOrder, { type: 1, state: '0', page: 1, limit: 100 })
  const { number } = list.find(({ totalAmount }) => totalAmount > 4)!
  const boss = await signedIn('boss')
  await withLabelPrinter(boss)
  await openPage(boss, '/pages_sc/piece/mcode')
  await boss.getByText('新增', { exact: true }).click()
  const panel = boss.getByRole('dialog', { name: '生成二维码' })
  await panel.getByText('请选择订单').click()
  await boss.locator('.picker').getByText(number, { exact: true }).click()
  const snumber = `T${Date.now()}`
  await panel.getByPlaceholder('请输入指令单号').fill(snumber)
  const marked = boss.waitForRequest('**/product/setPrintDate')
  await panel.getByText('商品数量').first().waitFor()
  await panel.getByText('生成', { exact: true }).click()
  await boss.getByRole('alertdialog').getByText('确定').click()
  await boss.getByRole('dialog', { name: '设置' }).getByText('确定').click()
  const { data: codes } = await askCompany(listMachineQrCode, { snumber, page: 1, limit: 50 })
  const printed = new URLSearchParams((await marked).postData()!).get('id')!.split(',').map(Number)
  expect(printed.sort()).toEqual(codes.map(({ id }) => id).sort())

  const worker = await signedIn('worker', { outerEquip: 1, ignoreCheck: 1 })
  await openPage(worker, '/pages_sc/piece/mathine')
  const before = Number(await worker.locator('.foot .sum b').textContent())
  const [first, second] = codes
  // Only after a success the scanner opens again by itself.
  for (const [code, result, isTapped] of [[first!.code, '计件成功', true], ['D0', '机位码不存在', false], [second!.code, '计件成功', true]] as const) {
    if (isTapped) await worker.locator('.foot .scan').click()
    await worker.locator('.listener .mask').waitFor()
    await worker.keyboard.insertText(code)
    await worker.keyboard.press('Enter')
    await worker.locator('.band').filter({ hasText: code }).getByText(result).waitFor()
  }
  await worker.locator('.foot .sum').getByText(String(before + first!.unit + second!.unit)).waitFor()
  const { sumUnit } = await askCompany(machineListQrCodeScanRecord, { code: first!.code })
  expect(sumUnit).toBe(first!.unit)

  // The next shift has begun since the page was opened.
  await worker.route('**/signInfo', async (route) => {
    const { data } = await (await route.fetch()).json()
    await route.fulfill({ json: { code: 1, msg: '', data: { ...data, msid: 987, sname: '夜班' } } })
  })
  const booked = worker.waitForRequest('**/scanCodeProcessConfirm')
  await worker.keyboard.insertText(first!.code)
  await worker.keyboard.press('Enter')
  expect(new URLSearchParams((await booked).postData()!).get('msid')).toBe('987')
  await worker.getByText('班次: 夜班').waitFor()
})
