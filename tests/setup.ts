import { webcrypto } from 'node:crypto'
import { beforeEach, vi } from 'vitest'
import { setLanguage } from '../src/locale/translate'
import { shiftClock, testDay } from './day'

shiftClock(Date.parse(testDay) - Date.now())
vi.stubGlobal('crypto', webcrypto)
// jsdom has neither; components only need them to exist.
for (const name of ['IntersectionObserver', 'ResizeObserver']) vi.stubGlobal(name, class { observe() {} unobserve() {} disconnect() {} })
Object.assign(window.HTMLMediaElement.prototype, { play: () => Promise.resolve(), load() {} })
Element.prototype.scrollTo = () => {}

beforeEach(async () => {
  localStorage.clear()
  await setLanguage('zh-Hans')
})
