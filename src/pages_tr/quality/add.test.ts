/*
 * Runs the evaluation page against a server whose answers each test gives by hand, and so decides
 * what has changed between loading and saving. One test edits a stored evaluation, the other adds
 * a new one and loses the answer.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { timeText } from '@/plain/dates'
import { sheet } from '@/shell/overlay'
import { pageAt, playServer, type Sent } from '../../../tests/page'
import Add from './add.vue'

let sent: Sent[]
/**
 * Takes the newest request, since the tests cause several to the same path, such as a second try
 * or the reading before a save.
 */
const last = (path: string) => sent.filter((request) => request.path.endsWith(path)).at(-1)!
beforeEach(() => {
  // The date stays real, so that the times which the second test makes fit the day that the page
  // sees.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  sent = playServer()
})
afterEach(() => vi.useRealTimers())
enableAutoUnmount(afterEach)

const open = (query: Record<string, string>) => {
  const page = mount(Add, { global: { provide: pageAt('/pages_tr/quality/add', query) } })
  const tap = (text: string) => page.findAll('button').find((button) => button.text() === text)?.trigger('click')
  return { page, tap }
}

it('edits an evaluation with its category at hand only, and keeps what that no longer lists, or a colleague has ticked since', async () => {
  const { page, tap } = open({ id: '5', qid: '4' })
  const evaluation = (...cids: number[]) => ({ code: 1, data: { enumber: 'E002', name: '李秀英', image: 'a,b', penalties: cids.map((cid) => ({ cid })) } })
  await last('/getPerformanceClassifyList').answer({ code: 0, msg: '忙' })
  await last('/getPerformanceDetail').answer(evaluation(77, 2))
  expect(page.text()).not.toContain('保存')
  await tap('再试一次')
  await last('/getPerformanceClassifyList').answer({ code: 1, data: [{ id: 1, label: '线头', score: 1 }, { id: 2, label: '胶水', score: 2 }] })
  await tap('线头')
  await tap('保存')
  await last('/getPerformanceDetail').answer(evaluation(77, 2, 3))
  // 77 and 3 are not in the category's list: 77 was stored from the start, 3 came with the second
  // reading. 1 was ticked here, and 2 was ticked before.
  expect(last('/editEmployeePerformance').fields).toMatchObject({ id: '5', cids: '77,3,1,2', image: 'a,b' })
})

it('asks after a lost answer about an evaluation from today, not about older ones', async () => {
  const { tap } = open({ code: 'emp-E002' })
  await vi.waitUntil(() => sent.length)
  await last('/codePerformance').answer({ code: 1, data: { eid: 2, enumber: 'E002', ename: '李秀英', category: 4, penalties: [{ cid: 1, name: '线头', score: 1 }] } })
  await tap('线头')
  await tap('保存')
  await last('/addEmployeePerformance').lose()
  for (const cdate of [timeText(new Date(Date.now() - 86_400_000)), timeText(new Date())]) {
    await tap('保存')
    await last('/getPerformanceList').answer({ code: 1, data: { data: [{ id: 7, ename: '李秀英', cdate, penalties: [{ name: '胶水', score: 1 }] }], total: 1 } })
    // Yesterday's evaluation does not count as the lost one, so the first round sends a second
    // request. Today's does, so the second round asks the user and the number stays at 2.
    expect(sent.filter(({ path }) => path.endsWith('/addEmployeePerformance'))).toHaveLength(2)
    // Without a question, the request has gone out again. Its answer is lost too, so that the next
    // round has to search once more.
    if (!sheet.value) await last('/addEmployeePerformance').lose()
  }
  expect(sheet.value!.title).toContain('李秀英 胶水')
})
