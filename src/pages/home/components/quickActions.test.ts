/*
 * Checks which quick actions a user is offered, which of them the row shows, and where a scanned
 * code leads. `offered` writes the user type and limits into the shared `$user`, where they stay
 * until something sets them again. Page changes go to the spy `push`, so the tests read the path
 * and the query from its calls instead of opening a page. Server requests collect in `sent`, and a
 * test answers or loses them by hand. The last two tests mount the row itself, the final one with
 * fake timers.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $common, $OuterScan, $ScanEquip, $user } from '@/common'
import { useScan } from '@/composables/useScan'
import { toast } from '@/shell/overlay'
import { pageAt, playServer } from '../../../../tests/page'
import { buyForPlan, chosenActions, deliverOrder, offeredActions, orderProduct } from './quickActions'
import QuickActions from './QuickActions.vue'

const push = vi.spyOn($common, 'changeActionPage').mockResolvedValue(undefined)
// Some tests compare the exact number of calls, so calls from an earlier test must not remain.
beforeEach(() => void push.mockClear())

/**
 * The assignment comes first because `offeredActions` reads the user type while it runs.
 */
const offered = (userType: number, limits: string) => {
  Object.assign($user, { userType, limits: limits.split(',') })
  return offeredActions(vi.fn(), vi.fn())
}

// The ids come in the order of display, so the cart, 3, stands before 2. `addOrder` gives a user
// of type 1 nothing, and type 3 gets 9 and 10 whatever the limits are.
it.each([
  [0, 'addOrder,meterScan,meterScanSearch,addPerformance', [1, 3, 2, 4, 11]],
  [1, 'addOrder', []],
  [1, 'custScanAddOrder,custCart', [1, 3]],
  [3, 'materialOrder', [9, 10]],
])('offers a user of type %i with %s the actions %j', (userType, limits, ids) => {
  expect(offered(userType, limits).map(({ id }) => id)).toEqual(ids)
})

it('shows the first four until the user has chosen', () => {
  const actions = offered(0, 'addOrder,meterScan,meterScanSearch,manufacture,addPerformance')
  // Spreading the set into an array makes the comparison check the order, too.
  const chosen = (stored?: { id: number; state: boolean }[]) => [...chosenActions(actions, stored)]
  expect(chosen()).toEqual([1, 3, 2, 4])
  // An empty stored list counts as no choice, but a list whose entries are all off is a choice and
  // leaves the row empty.
  expect(chosen([])).toEqual([1, 3, 2, 4])
  expect(chosen([{ id: 1, state: false }])).toEqual([])
  // 9 is no longer offered.
  expect(chosen([{ id: 9, state: true }, { id: 7, state: true }])).toEqual([7])
})

it.each([
  ['id-77', { id: '77' }],
  ['6901234567892', { barCode: '6901234567892' }],
  ['S1,6901234567892', { barCode: '6901234567892' }],
  ['a,b,c', undefined],
])('opens the catalogue for the scanned text %s', (code, query) => {
  // This needs no waiting, since `orderProduct` changes the page or shows the error before it
  // returns.
  void orderProduct(code)
  if (query) expect(push).toHaveBeenCalledWith('/pages_sc/product/list', query)
  else expect(toast.value?.text).toBe('扫码不正确')
  expect(push).toHaveBeenCalledTimes(query ? 1 : 0)
})

it('opens a supplier only what is left to deliver or to buy', async () => {
  const sent = playServer()
  // In turn: a refused request, an order with one line, a plan with 5 - 5 = 0 left to buy, and one
  // whose second line leaves 5 - 4.5 = 0.5. The second and the fourth open a page. The link has
  // two "=", and the id is what stands between them, 12.
  for (const [scan, data] of [
    [() => deliverOrder('https://x/?moid=12=3'), null],
    [() => deliverOrder('https://x/?moid=12=3'), { data: [{}] }],
    [() => buyForPlan('8'), { data: [{ totalAmount: 5, planMo: 5 }] }],
    [() => buyForPlan('8'), { data: [{ totalAmount: 5, planMo: 5 }, { totalAmount: 5, planMo: 4.5 }] }],
  ] as const) {
    // Waiting here would never end, because the scan itself waits for the answer that the next
    // line gives.
    void scan()
    await sent.at(-1)!.answer({ code: data ? 1 : 0, data })
  }
  expect(sent[0]!.fields.moid).toBe('12')
  expect(push.mock.calls).toEqual([['/pages/other/supplyshare', { moid: '12' }], ['/pages_tr/purchase/sdetail', { planId: '8' }]])
})

it('lets nobody change a choice that could not be read', async () => {
  const sent = playServer()
  const actions = offered(0, 'addOrder,meterScan')
  const row = mount(QuickActions, { props: { actions }, global: { provide: pageAt('/pages/home/home') } })
  // Without the stored choice the row falls back to the first four actions, and these limits offer
  // three: 1, 3 and 2.
  await sent[0]!.lose()
  expect(row.findAll('.action')).toHaveLength(3)
  await row.get('.edit').trigger('click')
  await sent[1]!.lose()
  expect(row.find('.choice').exists()).toBe(false)
  // Each tap on edit after a failure asks again. The choice opens once the third request succeeds,
  // with the stored action 3 switched on.
  await row.get('.edit').trigger('click')
  await sent[2]!.answer({ code: 1, data: { homeMoblieQuickScan: [{ id: 3, state: true }] } })
  expect(row.findAll('.choice .on').map((action) => action.text())).toEqual(['购物车'])
})

it('gets the code that was asked for, and not a scanner that would open by itself', async () => {
  vi.useFakeTimers()
  $ScanEquip.outerEquip = 1
  $user.userType = 1
  const scanned = vi.fn()
  const page = mount({
    components: { QuickActions },
    setup() {
      // This gives the page a scan of its own next to the one that the action will ask for.
      void useScan({ handle: () => Promise.resolve({ done: '' }) }).submit('A')
      return { actions: [{ id: 1, label: 'home.quick-act04', scanned }] }
    },
    template: '<QuickActions :actions="actions" />',
  }, { global: { provide: pageAt('/pages/home/home') } })
  await vi.advanceTimersByTimeAsync(500)
  await page.get('.action').trigger('click')
  // Time passes between the tap and the code, which gives a scanner that opens by itself the
  // chance to take the code away from the action.
  await vi.advanceTimersByTimeAsync(1000)
  $OuterScan.tempFunc!('X')
  await vi.advanceTimersByTimeAsync(0)
  expect(scanned).toHaveBeenCalledWith('X')
  vi.useRealTimers()
})
