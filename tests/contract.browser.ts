/*
 * Plays two office errands through the app's own screens: hiring somebody who then signs a
 * contract on a phone, and agreeing on a salary that begins next year. The first follows one new
 * phone number from the office page to a second browser, then looks at pixels and file bytes
 * there. The second reads figures through askCompany before and after the change and compares
 * them. They run concurrently, so each works on a person of its own.
 */
import { expect, it } from 'vitest'
import { employee } from '../demo/data/staff'
import { getAccountingByYear } from '../src/api/attendance'
import { employeeDetail } from '../src/api/system'
import { openApp, openPage, signedIn, signIn } from './app'
import { askCompany } from './scanner'

it.concurrent('hires somebody, who finds a contract waiting, signs it on the phone and opens it as a PDF', async () => {
  // The last eight digits of the clock make an eleven-digit number that is new in each run:
  // 1799999912345 gives 13999912345. The same number signs the newcomer in on the phone below.
  const number = `139${String(Date.now()).slice(-8)}`
  const office = await signedIn('boss')
  await openPage(office, '/pages_sc/employee/add')
  await office.getByPlaceholder('请输入名字').fill('新人')
  await office.locator('input[type=tel]').fill(number)
  await office.getByRole('button', { name: '保存' }).click()
  await office.waitForURL(/employee\/list/)

  const phone = await openApp()
  await signIn(phone, number)
  await phone.getByRole('button', { name: '确定' }).click()
  await phone.getByRole('button', { name: '查看' }).click()
  await phone.getByRole('button', { name: '签名' }).click()
  const canvas = phone.locator('canvas')
  // Once it has slid in, the phone is turned.
  await canvas.hover()
  await phone.setViewportSize({ width: 640, height: 360 })
  // Measured only after the turn, because the new layout moves the pad and an older box would send
  // the finger beside it.
  const { x, y } = (await canvas.boundingBox())!
  await phone.mouse.move(x + 60, y + 60)
  await phone.mouse.down()
  await phone.mouse.move(x + 250, y + 160, { steps: 5 })
  await phone.mouse.up()
  // The bitmap may be finer than the pad on the screen. With 1280 pixels across 640, the scale is
  // 2 and the block read starts at 497, 317, around the end of the stroke. An untouched canvas
  // holds only zeros there.
  const isBelowFinger = await canvas.evaluate((pad: HTMLCanvasElement, [left, top]) => {
    const scale = pad.width / pad.clientWidth
    return pad.getContext('2d')!.getImageData(left * scale - 3, top * scale - 3, 6, 6).data.some(Boolean)
  }, [250, 160] as const)
  expect(isBelowFinger).toBe(true)
  const save = phone.getByRole('button', { name: '保存' })
  const { y: top, height } = (await save.boundingBox())!
  expect(top + height).toBeLessThanOrEqual(360)
  await save.click()
  await phone.waitForURL(/attendance\/contract/)
  await phone.getByText('暂无数据').waitFor()

  await openPage(phone, '/pages_tr/attendance/contract')
  await phone.getByRole('button', { name: '下载' }).click()
  // The wait is set up before the tap, or a quick popup would be missed.
  const opened = phone.waitForEvent('popup')
  await phone.getByRole('button', { name: '打开' }).click()
  const address = (await opened).url()
  // Fetched inside the page, where even a blob address can be read. The five characters are the
  // start of a PDF file.
  expect(await phone.evaluate(async (url) => (await (await fetch(url)).text()).slice(0, 5), address)).toBe('%PDF-')

  await phone.getByRole('button', { name: '查看' }).click()
  await phone.getByRole('button', { name: '已签名' }).waitFor()
  // The negative offsets bring the lower right corner of the image onto the canvas: a page of 1000
  // by 1400 is drawn at -700, -1200. A black pixel counts three times, for red, green and blue,
  // while an opaque alpha of 255 does not count.
  const ink = await phone.getByRole('img', { name: '劳动合同' }).evaluate(async (page: HTMLImageElement) => {
    await page.decode()
    const context = new OffscreenCanvas(300, 200).getContext('2d')!
    context.drawImage(page, 300 - page.naturalWidth, 200 - page.naturalHeight)
    return context.getImageData(0, 0, 300, 200).data.filter((color) => color < 128).length
  })
  expect(ink).toBeGreaterThan(100)
})

it.concurrent('agrees on a salary from next year on, which changes no month before', async () => {
  const { id, salary } = employee('冯永福')
  const year = new Date().getFullYear()
  // Asks anew at every call, so that the list read before the change can be compared with the one
  // after it.
  const paid = async () => (await askCompany(getAccountingByYear, { year, eid: id })).data.map(({ sumsalary }) => sumsalary)
  const before = await paid()

  const office = await signedIn('boss')
  await openPage(office, `/pages_sc/employee/add?id=${id}`)
  await office.locator('.van-cell', { hasText: '薪资' }).click()
  for (const key of '6000') await office.locator('.keys').getByText(key, { exact: true }).tap()
  await office.locator('.keys .ok').tap()
  await office.locator('.van-cell', { hasText: '工资生效月份' }).click()
  await office.locator('.van-picker:visible').getByText(String(year + 1)).click()
  await office.locator('.van-popup:visible .sure').click()
  await office.getByRole('button', { name: '保存' }).click()
  await office.waitForURL((url) => !url.hash.includes('add'))

  const stored = await askCompany(employeeDetail, { id })
  // The present salary stays as it was. The agreed one is added at the end of the monthly list,
  // under its own year.
  expect(stored.salary).toBe(salary)
  expect(stored.monthSalary.at(-1)).toMatchObject({ year: year + 1, salary: 6000 })
  expect(await paid()).toEqual(before)
})
