/*
 * Sends clicks with chosen time stamps through the listener that startPages adds, and checks which
 * ones reach a button's own handler. Module state such as the last tap, the covers and the top
 * page carries over from step to step, so the times and call counts in the first test run on. Its
 * steps change what is open, then tap less or more than 300 ms after the tap before.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeAll, expect, it, vi } from 'vitest'
import { showMask } from './overlay'
import OverlayLayer from './OverlayLayer.vue'
import { coverPage, pages, startPages } from './pages'

beforeAll(() => startPages({ tabs: [], title: () => '', load: () => Promise.resolve({}), onLost: () => {}, home: () => undefined }))

it('keeps the second half of a double tap from what lies below a closed dialog, in an opened picker or on the next page, but not below the loading mask', async () => {
  // Until the next frame seenAt is Infinity, and every click would be dropped.
  await new Promise(requestAnimationFrame)
  const [sure, order] = [document.createElement('button'), document.createElement('button')]
  document.body.append(sure, order)
  // isGone goes by client rects: order now counts as visible, while sure, without any, plays the
  // closed dialog.
  order.getClientRects = () => [new DOMRect()] as unknown as DOMRectList
  order.onclick = vi.fn()
  const seen = performance.now() + 1000
  const tap = (button: Element, time: number) =>
    button.dispatchEvent(Object.defineProperty(new MouseEvent('click', { bubbles: true, detail: 1 }), 'timeStamp', { value: seen + time }))
  tap(sure, 0)
  tap(order, 250)
  expect(order.onclick).not.toHaveBeenCalled()
  tap(order, 600)
  tap(order, 700)
  expect(order.onclick).toHaveBeenCalledTimes(2)

  const layer = mount(OverlayLayer, { attachTo: document.body })
  const unmask = showMask('')
  await flushPromises()
  tap(layer.get('.blocker').element, 1200)
  unmask()
  await flushPromises()
  tap(order, 1400)
  expect(order.onclick).toHaveBeenCalledTimes(3)

  const closePicker = coverPage(() => {})
  // Impatient users tap three times or more.
  for (const time of [1600, 1800, 2000]) tap(order, time)
  expect(order.onclick).toHaveBeenCalledTimes(3)
  // A dropped tap still becomes the last one, so this is 400 ms after 2000 and passes.
  tap(order, 2400)
  expect(order.onclick).toHaveBeenCalledTimes(4)
  // That tap closes the picker, and opens a question in its place.
  closePicker()
  coverPage(() => {})
  tap(order, 2500)
  expect(order.onclick).toHaveBeenCalledTimes(4)

  const unmaskPanel = showMask('')
  await flushPromises()
  tap(layer.get('.blocker').element, 3000)
  const closePanel = coverPage(() => {})
  unmaskPanel()
  await flushPromises()
  tap(order, 3200)
  expect(order.onclick).toHaveBeenCalledTimes(4)
  tap(order, 3600)
  closePanel()
  // Only 200 ms later, but the question now on top was already open at 3600, so the tap counts.
  tap(order, 3800)
  expect(order.onclick).toHaveBeenCalledTimes(6)
  await pages.push('/next')
  tap(order, 4000)
  expect(order.onclick).toHaveBeenCalledTimes(6)
})

it('opens the page of the last tap only, and drops a tap there that was meant for the page before', async () => {
  const entries = history.length
  await Promise.all([pages.push('/slow'), pages.push('/last')])
  expect(history.length).toBe(entries + 1)
  await new Promise(requestAnimationFrame)
  const order = document.body.appendChild(document.createElement('button'))
  order.onclick = vi.fn()
  for (const timeStamp of [0, performance.now() + 9000]) {
    // At 200 pixels from the earlier taps, the first click cannot pass for a second half, so only
    // seenAt drops it.
    order.dispatchEvent(Object.defineProperty(new MouseEvent('click', { bubbles: true, clientX: 200 }), 'timeStamp', { value: timeStamp }))
    expect(order.onclick).toHaveBeenCalledTimes(timeStamp ? 1 : 0)
  }
})
