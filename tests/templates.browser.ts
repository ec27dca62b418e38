/*
 * Checks how templates and printed documents behave when saving is refused or others save at the
 * same time. The pages run as the boss, and the requests that write are intercepted, either to
 * answer them with a refusal or to read what was sent. Printing is observed through a fake plugin
 * that puts the address into the title, or through the window that opens. In both cases the footer
 * has to be saved before anything is printed.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import type { PrintTemplate } from '../src/api/records/label'
import { openPage, signedIn } from './app'

/**
 * Resolves with the data of the next write, so it has to be called before the tap that causes it.
 */
const written = async (page: Page) =>
  JSON.parse(new URLSearchParams((await page.waitForRequest('**/setDataStorage')).postData()!).get('data')!)

it('saves a label as it was dragged, and leaves what a colleague has added meanwhile', async () => {
  const page = await signedIn('boss')
  await openPage(page, `/pages/other/commonprintset?name=${encodeURIComponent('标准标签')}&id=1&editMode=1`)
  const frame = (await page.locator('.frame').boundingBox())!
  await page.mouse.move(frame.x + 20, frame.y + 20)
  await page.mouse.down()
  await page.mouse.move(frame.x + 68, frame.y + 44)
  await page.mouse.up()

  // Set up after the page has loaded its label, so the colleague's entry can reach the saved list
  // only if saving reads the stored list again.
  await page.route('**/getDataStorage', async (route) => {
    const answer = await (await route.fetch()).json()
    answer.data.wxPiecePrintList.push({ name: '同事的标签', element: [] })
    await route.fulfill({ json: answer })
  })
  // Answers in place of the server, so the drag does not change the stored templates for other
  // tests.
  await page.route('**/setDataStorage', (route) => route.fulfill({ json: { code: 1, msg: '' } }))
  const [{ wxPiecePrintList }] = await Promise.all([written(page), page.getByText('保存').click()])
  const [own, colleagues] = wxPiecePrintList as PrintTemplate[]
  // 750 tenths of a millimetre span the screen.
  expect(own).toMatchObject({ name: '标准标签', element: [{ type: 1, x: 120, y: 70 }, ...own!.element.slice(1)] })
  expect(own!.image).toMatch(/^http.*png$/)
  expect(colleagues!.name).toBe('同事的标签')
})

it('keeps a template whose deletion was refused, and the default with it', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages/other/printlist')
  let count = 0
  await page.route('**/setDataStorage', (route) => {
    count += 1
    return route.fulfill({ json: { code: 0, msg: '没有权限' } })
  })
  await page.getByRole('article').getByText('删除').click()
  await page.getByRole('alertdialog').getByText('确定').click()
  await page.getByText('没有权限').waitFor()
  expect(await page.getByRole('article').count()).toBe(1)
  // One refused write and no second one: the default must not be changed after the deletion has
  // failed.
  expect(count).toBe(1)
})

/** Its title tells what it was given to print. */
async function withDocumentPrinter() {
  const page = await signedIn('boss')
  await page.evaluate(() => {
    const printer = { printHTML: (options: { htmlUrl: string }) => { document.title = options.htmlUrl } }
    // The plugin lives on the window object and would be gone after a full load, so the page is
    // prepared before the document is opened within the app.
    window.appHost = { plugins: { 'XM-SysPrinter': printer as never } }
  })
  return page
}

it('prints at the tap that ends the typing of the title', async () => {
  const page = await withDocumentPrinter()
  await openPage(page, '/pages/other/pdf?type=1&id=1')
  await page.getByText('每页底部信息').waitFor()
  await page.getByLabel('标题').fill('对账用')
  const print = (await page.getByRole('button', { name: '打印' }).boundingBox())!
  // Taps at a point measured while the title field still has the focus. If leaving the field moved
  // the button away, this tap would miss it, whereas a click on the button would look for it
  // again.
  await page.touchscreen.tap(print.x + 20, print.y + 20)
  await page.waitForFunction(() => document.title.includes('/emp/print/printOrder?id=1'))
})

it('prints no document while its footer is refused', async () => {
  const page = await withDocumentPrinter()
  await openPage(page, '/pages/other/pdf?type=4&id=1')
  const line = page.locator('.page input').first()
  await line.waitFor()
  // The comma belongs to the text: the footer has to arrive as one entry, not split in two.
  const text = `${await line.inputValue()}, 7天内`
  await line.fill(text)
  await page.route('**/setPrintInfo', (route) => route.fulfill({ json: { code: 0, msg: '没有权限' } }))
  const print = page.getByRole('button', { name: '打印' })
  await print.click()
  await page.getByText('没有权限').waitFor()
  expect(await line.inputValue()).toBe(text)
  // The fake printer would have put an address here, so the unchanged title shows that it was not
  // called.
  expect(await page.title()).toBe('打印')

  await page.unroute('**/setPrintInfo')
  const [request] = await Promise.all([page.waitForRequest('**/setPrintInfo'), print.click()])
  expect(JSON.parse(new URLSearchParams(request.postData()!).get('data')!)[0].detail.footers[0]).toBe(text)
  await page.waitForFunction(() => document.title.includes('/emp/print/printPlan?id=1'))
})

it('opens a document in a window of its own, and none when its footer is refused', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages/other/pdf?type=1&id=1')
  // Waits for the new window and taps together, since the window may open before a later wait
  // begins.
  const print = () => Promise.all([page.context().waitForEvent('page'), page.getByRole('button', { name: '打印' }).click()])
  await page.locator('section input').last().fill('新页脚')
  // Refuses one time, so the second attempt below reaches the server without the route being
  // lifted.
  await page.route('**/setPrintInfo', (route) => route.fulfill({ json: { code: 0, msg: '没有保存' } }), { times: 1 })
  const [unused] = await print()
  await page.getByText('没有保存').waitFor()
  // The window opens with the tap, before the answer about the footer is known, and has to be
  // closed again after the refusal.
  expect(unused.isClosed()).toBe(true)
  await page.getByText('没有保存').waitFor({ state: 'hidden' })
  const [printed] = await print()
  await printed.getByText('新页脚').waitFor()
})
