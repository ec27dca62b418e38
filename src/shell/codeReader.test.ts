import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'

test("waits a second for the phone's reader, and takes it as soon as it has started", async () => {
  vi.useFakeTimers()
  let start!: (codes: { rawValue: string }[]) => void
  class PhoneReader {
    static getSupportedFormats = () => Promise.resolve(['qr_code'])
    detect = () => new Promise((resolve) => { start = resolve })
  }
  class OwnReader {}
  vi.stubGlobal('BarcodeDetector', PhoneReader)
  vi.stubGlobal('fetch', () => Promise.resolve(new Response('')))
  vi.doMock('barcode-detector/ponyfill', () => ({ BarcodeDetector: OwnReader, prepareZXingModule: () => {} }))
  HTMLCanvasElement.prototype.getContext = () => ({ fillRect() {} }) as never
  const { findReader } = await import('./codeReader')

  const first = findReader(['qr_code'])
  await vi.advanceTimersByTimeAsync(1000)
  expect(await first).toBeInstanceOf(OwnReader)
  start([{ rawValue: '1' }])
  await flushPromises()
  expect(await findReader(['qr_code'])).toBeInstanceOf(PhoneReader)
  expect(await findReader(['qr_code', 'ean_13'])).toBeInstanceOf(OwnReader)
})
