/*
 * Fakes the clock for one toast, so that taps 400 and 600 ms later fall on either side of the 500
 * ms limit.
 */
import { expect, it, vi } from 'vitest'
import { showToast, tapToast, toast } from './overlay'

it('closes an error by a tap, but not by the second of two quick ones', () => {
  const clock = vi.spyOn(performance, 'now').mockReturnValue(1000)
  showToast({ text: 'refused', masked: true }, 3000)
  clock.mockRestore()
  tapToast({ timeStamp: 1400 } as Event)
  expect(toast.value?.text).toBe('refused')
  tapToast({ timeStamp: 1600 } as Event)
  expect(toast.value).toBeUndefined()
})
