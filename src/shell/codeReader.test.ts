/*
 * Holds back the phone reader's answer to drive `findReader` through both outcomes: our own reader
 * after the timeout, then the phone's once the sample is read.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'

/** The smallest file that a browser can run. */
const wholeFile = Uint8Array.of(0, 97, 115, 109, 1, 0, 0, 0)

test("waits a second for the phone's reader, and takes it as soon as it has started", async () => {
  vi.useFakeTimers()
  let start!: (codes: { rawValue: string }[]) => void
  class PhoneReader {
    static getSupportedFormats = () => Promise.resolve(['qr_code'])
    detect = () => new Promise((resolve) => { start = resolve })
  }
  class OwnReader {}
  // Must precede the import: the module reads `BarcodeDetector` once, while it loads.
  vi.stubGlobal('BarcodeDetector', PhoneReader)
  // The browser has kept half of our own reader as the whole file.
  vi.stubGlobal('fetch', (_: string, { cache }: RequestInit) => Promise.resolve(new Response(cache ? wholeFile : wholeFile.slice(4))))
  const prepareZXingModule = vi.fn()
  vi.doMock('barcode-detector/ponyfill', () => ({ BarcodeDetector: OwnReader, prepareZXingModule }))
  HTMLCanvasElement.prototype.getContext = () => ({ fillRect() {} }) as never
  const { findReader } = await import('./codeReader')

  const first = findReader(['qr_code'])
  await vi.advanceTimersByTimeAsync(1000)
  expect(await first).toBeInstanceOf(OwnReader)
  // The first answer lacks four leading bytes and fails validation, so these bytes came from the
  // `reload` request.
  expect(new Uint8Array(prepareZXingModule.mock.lastCall![0].overrides.wasmBinary)).toEqual(wholeFile)
  // The race has ended, but `tryPhoneReader` still waits for this.
  start([{ rawValue: '1' }])
  await flushPromises()
  expect(await findReader(['qr_code'])).toBeInstanceOf(PhoneReader)
  // One format that the phone lacks rules its reader out.
  expect(await findReader(['qr_code', 'ean_13'])).toBeInstanceOf(OwnReader)
})
