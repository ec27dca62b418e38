/*
 * Tests the home tab and the scan pages as workers use them: piecework by code, work bills in a
 * row, and the menu arranged by touch. In the scanning tests, worker signs somebody in with added
 * rights, answers decides what the server says to each code, and the function it returns presses a
 * button and hands back the form that was sent. Bookings are thus checked by their request, and
 * none reaches the server.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { openApp, openPage, signIn } from './app'

const scanner = { outerEquip: 1 }

/** A worker who may also do what the rights name. */
async function worker(...rights: string[]) {
  const page = await openApp(scanner)
  // The server still answers the login, and only the rights are added on the way back. The route
  // must stand before the sign-in.
  await page.route('**/mobile/login/login', async (route) => {
    const answer = await (await route.fetch()).json()
    answer.data.permissions.push(...rights)
    await route.fulfill({ json: answer })
  })
  await signIn(page, 'worker')
  await page.waitForURL(/home\/home/)
  return page
}

async function scan(page: Page, code: string) {
  // Waits for the prompt, then puts the code in as one piece of text without single key presses.
  await page.getByText('请扫码').waitFor()
  await page.keyboard.insertText(code)
}

/** The server's answers by what was scanned; settles with what is booked next. */
async function answers(page: Page, path: string, found: Record<string, object>) {
  // The pattern has to match the whole address, so this route does not catch the one that ends in
  // Confirm. A code that was not prepared is refused with code 0.
  await page.route(`**${path}`, (route) => {
    const data = found[new URLSearchParams(route.request().postData()!).get('code')!]
    return route.fulfill({ json: data ? { code: 1, data } : { code: 0, msg: '码不存在' } })
  })
  await page.route(`**${path}Confirm`, (route) => route.fulfill({ json: { code: 1, data: { id: 1, planComplete: 0 } } }))
  return async (button: string) => {
    // Set up before the click, or a quick request would be missed. Form values are text, which is
    // why numbers are expected in quotes.
    const booking = page.waitForRequest(`**${path}Confirm`)
    await page.getByRole('dialog').getByRole('button', { name: button }).click()
    return Object.fromEntries(new URLSearchParams((await booking).postData()!))
  }
}

it('books the pieces of scanned codes as the worker settles them', async () => {
  const page = await worker('scanProcessSelCust')
  const check = {
    siId: 9, pname: '单鞋', pnumber: 'A1', color: '黑', size: '37', unit: 12,
    scanFree: 0, notScanProcess: [], processId: 5, processName: '质检', price1: '', price2: '', prType: 1, checkUnit: 11, autoOut: 1,
    remark: '', prRemark: '', cuid: 501, cnumber: 'C1', cname: '金履',
  }
  const sewing = { ...check, prType: 0, checkUnit: '', autoOut: 0, cuid: 502 }
  // The position in the list becomes the id, from 0 to 3, and only the first process is disabled.
  const notScanProcess = ['裁断', '针车', '成型', '包装'].map((prName, prId) => ({ prId, prName, enable: prId ? 1 : 0 }))
  const free = { ...sewing, scanFree: 1, notScanProcess }
  const book = await answers(page, '/mobile/process/scanProductProcess', { check, sewing, free, late: sewing })
  const look = async (code: string) => {
    await page.locator('.quick').getByText('扫码计件').click()
    await scan(page, code)
  }

  await look('check')
  // The count starts at 11 of 12, so the first tap fills it and the other two must change nothing.
  // The +1 after the split belongs to the second count, sent as outUnit.
  for (let taps = 0; taps < 3; taps++) await page.getByLabel('+1').click()
  await page.getByRole('switch', { name: '拆分' }).click()
  await page.getByLabel('+1').last().click()
  expect(await book('保存')).toMatchObject({ srId: '9', processId: '5', cuid: '501', checkUnit: '12', outUnit: '1' })

  // Nothing of one code may stick to the next, but a customer chosen by hand.
  await look('sewing')
  await page.getByText('[C1]金履').click()
  await page.getByText('杭州金履鞋城').click()
  // Compared exactly, so a count left over from the code before would fail. The customer picked by
  // hand, 501, replaces the 502 that came with the code.
  expect(await book('保存')).toEqual({ srId: '9', processId: '5', cuid: '501', cmp: '9371' })

  await look('free')
  // Saving without a process must be turned down with a message, and nothing is booked yet.
  await page.getByRole('button', { name: '保存' }).click()
  await page.getByText('请选择工序').waitFor()
  await page.getByRole('checkbox', { name: '包装' }).click()
  await page.getByRole('checkbox', { name: '针车' }).click()
  expect(await page.getByRole('checkbox', { name: '裁断' }).count()).toBe(0)
  // Ticked as 3 and then 1, but sent in the order of the list. The answer said 502 again, so 501
  // shows that the customer chosen before was kept.
  expect(await book('保存')).toMatchObject({ processId: '1,3', cuid: '501' })

  await look('nothing')
  await page.getByText('码不存在').waitFor()

  // A code that the home tab refused and the scan page then booked: scanned once more, it would book the next process.
  await page.keyboard.insertText('late')
  await page.getByText('再重扫：late').waitFor()
  await openPage(page, '/pages_sc/piece/scan')
  await page.locator('.foot').getByText('扫码', { exact: true }).click()
  await scan(page, 'late')
  await book('保存')
  await page.goBack()
  // Counting does not wait, so the home tab has to be there first, or zero would prove nothing.
  await page.locator('.quick').waitFor()
  expect(await page.getByText('再重扫').count()).toBe(0)
})

it('scans work bills on until a code is refused or the page is left', async () => {
  const page = await worker('scanWorkBillCode', 'deleteWorkBillRecord')
  const work = { codeId: 3, pnumber: 'A1', pname: '单鞋', color: '黑', size: '', price: 0.5, unit: 12, prname: '针车' }
  const book = await answers(page, '/emp/workBill/scanWorkBillCode', { G1: work, G2: work })
  // Tells at once whether the scanner is open, without waiting, so the pauses below give it time
  // to open by mistake.
  const isWaiting = () => page.getByText('请扫码').isVisible()
  await openPage(page, '/pages_sc/workbill/scan')
  await page.getByPlaceholder('手动输入').fill('G1')
  await page.keyboard.press('Enter')
  await page.getByText('标准').waitFor()
  expect(await book('确定')).toMatchObject({ codeId: '3' })
  // Nobody taps scan here: after a booking the prompt must come back by itself.
  await scan(page, 'G9')
  await page.getByText('码不存在').waitFor()
  await page.waitForTimeout(1500)
  expect(await isWaiting()).toBe(false)

  // After the refusal the scanner stays closed until it is opened by hand.
  await page.locator('.foot .scan').click()
  await scan(page, 'G2')
  await book('确定')
  // Leaves right after a booking, when the next scan would otherwise begin.
  await page.goBack()
  await page.waitForTimeout(1500)
  expect(await isWaiting()).toBe(false)
})

it('lets a thumb arrange the menu', async () => {
  const page = await openApp()
  // As it was before anybody arranged it.
  await page.route('**/getTableCols', (route) => route.fulfill({ json: { code: 1, data: {} } }))
  await signIn(page, 'packer')
  await page.waitForURL(/home\/home/)
  await page.getByText('功能', { exact: true }).click()
  await page.getByRole('switch', { name: '设置' }).click()
  const { x, y } = (await page.locator('.area').getByText('扫码入库').boundingBox())!
  // Playwright's own touchscreen only taps, so the drag is sent through the DevTools protocol,
  // which needs Chromium.
  const touch = await page.context().newCDPSession(page)
  // Without a distance the list of touch points is empty, as it must be when the finger lifts.
  const finger = (type: 'touchStart' | 'touchMove' | 'touchEnd', dx?: number) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints: dx === undefined ? [] : [{ x: x + dx, y }] })
  await finger('touchStart', 0)
  // The finger rests before it moves, so that this is a hold and not a swipe.
  await page.waitForTimeout(300)
  // Moves from 0 to 160 in steps of 20, so the tile passes over its neighbour gradually instead of
  // jumping.
  for (let dx = 0; dx <= 164; dx += 20) await finger('touchMove', dx)
  await finger('touchEnd')
  await page.locator('.area').getByText('销售发货').click()
  await page.getByRole('button', { name: '保存' }).click()
  await page.waitForURL(/home\/home/)
  // Joined with commas, the labels show which tiles are neighbours: the dragged one now follows
  // 扫码出库, and the tapped one is gone.
  const tiles = (await page.locator('.tiles button').allInnerTexts()).join()
  expect(tiles).toContain('扫码出库,扫码入库,库存明细')
  expect(tiles).not.toContain('销售发货')
})
