/*
 * Checks the advice that the band gives for a code that was not counted, and that a tap too soon
 * does not close it.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useScan } from '@/composables/useScan'
import { useScanDesk, type CanScan } from '@/composables/useScanDesk'
import { pageAt } from '../../tests/page'
import ScanBand from './ScanBand.vue'

it.each<[string, ReturnType<CanScan>, boolean?]>([
  ['未计入，请先点扫码，再重扫：X', true],
  ['未计入，请先取消手动输入并点扫码，再重扫：X', true, true],
  ['未计入，请先点返回，再重扫：X', 'app.tapBack'],
  ['未计入：X', false],
])('says "%s", as the page can scan, and closes for nobody who has not seen it', async (text, canScan, byHand = false) => {
  const band = mount({
    components: { ScanBand },
    setup() {
      // The page registers its scanning first, since the text for the code 'X' depends on its
      // `canScan` and `byHand`.
      useScan({ handle: () => Promise.resolve(), canScan: () => canScan }).byHand.value = byHand
      useScanDesk().takeUnasked!('X')
    },
    template: '<ScanBand />',
  }, { global: { provide: pageAt('/test') } })
  await band.vm.$nextTick()
  const tap = (ms: number) => {
    // `timeStamp` is read-only on events, so it is redefined here. A tap at 300 ms leaves the band
    // open, one at 600 ms closes it.
    const click = Object.defineProperty(new Event('click'), 'timeStamp', { value: performance.now() + ms })
    band.get('.band').element.dispatchEvent(click)
    return band.vm.$nextTick()
  }
  await tap(300)
  expect(band.get('.missed span').text()).toBe(text)
  await tap(600)
  expect(band.find('.band').exists()).toBe(false)
})
