/*
 * Checks when a change of bundle moves the page and when only the row of cards. Each `show` makes
 * a new object, even for the same `siid`, as reading a code again does.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { Bundle } from './board'
import BundleCards from './BundleCards.vue'

it('scrolls the page to another bundle, but only the row when the same one is read again after a booking', async () => {
  const scroll = Element.prototype.scrollIntoView = vi.fn()
  // The test DOM has no layout, so the card's position must be given.
  vi.spyOn(HTMLElement.prototype, 'offsetLeft', 'get').mockReturnValue(500)
  const show = (siid: number) => {
    const bundle = { siid, steps: [] as unknown } as Bundle
    return { modelValue: bundle, bundles: [bundle], isRow: true }
  }
  const cards = mount(BundleCards, { props: show(1) })
  for (const siid of [1, 2]) {
    await cards.setProps(show(siid))
    await flushPromises()
    // Mounting scrolls once. Bundle 1 read again adds no call, bundle 2 adds the second.
    expect(scroll).toHaveBeenCalledTimes(siid)
    expect(cards.element.scrollLeft).toBe(500)
  }
})
