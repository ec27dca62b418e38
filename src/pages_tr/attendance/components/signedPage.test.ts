/*
 * Checks how `drawSignedPage` falls back when the browser can't make a large picture, with stubs
 * for the image and the canvas.
 */
import { expect, it, vi } from 'vitest'
import { drawSignedPage } from './signedPage'

it('signs a contract of many pages in a smaller picture if the phone makes none of its size, and none if it makes no picture at all', async () => {
  // The page has 1240 × 14040 = 17409600 pixels, more than these 16777216, so the first drawing
  // gives null. The second is about 1217 wide.
  let mostPixels = 4096 * 4096
  vi.stubGlobal('Image', class { naturalWidth = 1240; naturalHeight = 14_040; decode = () => Promise.resolve() })
  HTMLCanvasElement.prototype.getContext = () => ({ scale() {}, fillRect() {}, drawImage() {} }) as never
  HTMLCanvasElement.prototype.toBlob = function (done) { done(this.width * this.height > mostPixels ? null : new Blob([`${this.width}`])) }
  const sign = () => drawSignedPage('contract.png', { path: 'signature.png', pixelRatio: 2 })
  expect(Number(await (await sign()).text())).toBeGreaterThan(1200)
  mostPixels = 0
  await expect(sign()).rejects.toThrow()
})
