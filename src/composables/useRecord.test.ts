/*
 * Follows a record through changed fields, late answers, refusals, lost requests and returns to
 * its page. The tests answer requests by their index in `sent`, and read `isReady` and `isLost` to
 * see whether a form may open or the user has to ask again. Changed refs need a `nextTick` first,
 * because the watcher that clears the record and loads anew runs later.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h, KeepAlive, nextTick, ref } from 'vue'
import { post } from '@/api/endpoint'
import { lastLoss } from '@/common/request'
import { toast } from '@/shell/overlay'
import { onPage, playServer } from '../../tests/page'
import { usePagedList } from './usePagedList'
import { useRecord } from './useRecord'

const readSlip = post<{ month: number }, { salary: number }>('/slip')

it('never shows the figures of one month under the name of another', async () => {
  const sent = playServer()
  const month = ref(5)
  const { result: { record, isLost, load } } = onPage(() => useRecord(readSlip, () => ({ month: month.value })))
  await sent[0]!.answer({ code: 1, data: { salary: 500 } })
  month.value = 6
  await nextTick()
  expect(record.value).toBeUndefined()
  month.value = 7
  await nextTick()
  await sent[2]!.lose()
  // June's answer comes after July was asked for, so it is dropped and does not lift the loss
  // either.
  await sent[1]!.answer({ code: 1, data: { salary: 600 } })
  expect([record.value, isLost.value]).toEqual([undefined, true])
  void load()
  await sent[3]!.answer({ code: 1, data: { salary: 700 } })
  expect([record.value, isLost.value]).toEqual([{ salary: 700 }, false])
  void load()
  await sent[4]!.answer({ code: 0, msg: '没有权限' })
  // Reading the same month again keeps the old figures when refused; a changed month clears them.
  expect([record.value, isLost.value, toast.value?.text]).toEqual([{ salary: 700 }, true, '没有权限'])
})

it('holds a form back until its record is there; a new record needs none', async () => {
  const sent = playServer()
  const id = ref<number>()
  const filled: object[] = []
  const { result: { isReady } } = onPage(() =>
    useRecord(readSlip, () => (id.value ? { month: id.value } : undefined), { then: (slip) => filled.push(slip) }))
  // Without fields nothing is sent, and the form is ready at once.
  expect([isReady.value, sent.length]).toEqual([true, 0])
  id.value = 3
  await nextTick()
  expect(isReady.value).toBe(false)
  await sent[0]!.answer({ code: 1, data: { salary: 300 } })
  expect([isReady.value, filled]).toEqual([true, [{ salary: 300 }]])
})

it('opens the form of a record that does not exist yet, but not after a lost request', async () => {
  const sent = playServer()
  let opened = 0
  const { result: { isReady, isLost, load } } = onPage(() => useRecord(readSlip, { month: 1 }, { ifNone: () => { opened += 1 } }))
  await sent[0]!.lose()
  expect([isReady.value, isLost.value, opened]).toEqual([false, true, 0])
  void load()
  await sent[1]!.answer({ code: 0, msg: '没有数据' })
  void load()
  await sent[2]!.answer({ code: 1, data: null })
  // Both the refusal and the null record call `ifNone`, hence 2; the lost request had no answer
  // and did not.
  expect([isReady.value, isLost.value, opened]).toEqual([true, false, 2])
})

it('asks again for what was lost, and for nothing else, when its page is back in sight', async () => {
  const sent = playServer()
  const isSeen = ref(true)
  const endpoint = post<object, object[]>('/list')
  const page = {
    setup() {
      useRecord(readSlip, { month: 1 })
      usePagedList({ endpoint })
      // The list of a picker that nobody has opened.
      usePagedList({ endpoint, firstLoad: false })
      return () => null
    },
  }
  // `KeepAlive` keeps the page's state while it is out of sight. Mounting it anew would send first
  // requests and hide what the return itself does.
  mount(() => h(KeepAlive, () => (isSeen.value ? h(page) : undefined)))
  const leaveAndReturn = async () => {
    // Each step needs its own tick, or Vue would see no change between leaving and returning.
    for (const seen of [false, true]) {
      isSeen.value = seen
      await nextTick()
    }
    return sent.length
  }
  for (const request of sent) await request.lose()
  // Two first requests plus their two repeats; the unopened picker is still waiting and sends
  // none.
  expect(await leaveAndReturn()).toBe(4)
  for (const request of sent.slice(2)) await request.answer({ code: 1, data: [] })
  expect(await leaveAndReturn()).toBe(4)
  // A save without an answer may have changed all that was read before.
  lastLoss.at = Date.now() + 1
  // The loss lies 1 ms ahead, so it is later than both readings even within the same millisecond.
  // The record has no form to overwrite, so it is read again like the list.
  expect(await leaveAndReturn()).toBe(6)
  // `lastLoss` is shared by the whole module, so it must not stay set for tests that follow.
  lastLoss.at = 0
})
