import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { scanOutRecord } from '@/api/stock'
import { $ScanEquip, $user } from '@/common'
import { dialog } from '@/shell/overlay'
import { pageAt, playServer } from '../../../tests/page'
import ExitPage from './exit.vue'

it('asks before a part of a box leaves once more after a lost answer, also when the page was left meanwhile', async () => {
  $user.limits = ['stockOutAutoIn']
  const sent = playServer()
  const scan = async () => {
    const page = mount(ExitPage, { global: { provide: pageAt('/pages_sc/store/exit') } })
    await page.findAll('.foot .check').at(-1)!.trigger('click')
    vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementationOnce((take) => Promise.resolve(take('S1')))
    await page.get('.scan').trigger('click')
    await flushPromises()
    return page
  }
  const first = await scan()
  await sent.at(-1)!.lose()
  first.unmount()
  const bookings = () => sent.filter(({ path }) => path === scanOutRecord).length
  expect([bookings(), dialog.value]).toEqual([1, undefined])
  await scan()
  expect([bookings(), dialog.value?.text]).toEqual([1, expect.stringContaining('S1')])
})
