/*
 * Fakes a printer plugin that reports success for each call, along with a stored setting that
 * selects a Wi-Fi printer.
 */
import type { Page } from 'playwright-core'

/** Gives the phone a label printer that it reaches over Wi-Fi. */
export async function withLabelPrinter(page: Page) {
  await page.evaluate(() => {
    const done = (_: unknown, back: (answer: boolean) => void) => back(true)
    window.appHost = { plugins: { kvsdk: { connectWifi: done as never, sendData: done as never } } }
  })
  await page.route('**/getDataStorage', async (route) => {
    // The real answer is fetched and one entry replaced, so other stored settings still reach the
    // page.
    const answer = await (await route.fetch()).json()
    const printer = { printMode: 2, wifiIp: '192.168.1.8', wifiType: 1 }
    await route.fulfill({ json: { ...answer, data: { ...answer.data, wxPrintDefaultSet: printer } } })
  })
}
