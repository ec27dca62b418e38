/*
 * Plays a save whose answer is lost, followed by a second try, on the page of an existing
 * warehouse. The test answers each request by hand, in the order in which the page sends them.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { pageAt, playServer } from '../../../tests/page'
import Add from './add.vue'

enableAutoUnmount(afterEach)

it('stores a new area once, though the answer was lost, and keeps what a colleague has changed since', async () => {
  const sent = playServer()
  // Searches anew at each call, because the second save asks the same paths again and must get its
  // own answers.
  const last = (path: string) => sent.filter((request) => request.path.endsWith(path)).at(-1)!
  const page = mount(Add, { global: { provide: pageAt('/pages_sc/stock/add', { id: '3' }) } })
  const stored = { id: 3, name: '外贸仓', wauth: 0, remark: '', priority: 10, negative: 1, emps: [], directory: [{ id: 1, name: 'A', detail: [{ id: 2, name: '01' }] }] }
  await vi.waitUntil(() => sent.length)
  await last('/wareDDetail').answer({ code: 1, data: stored })
  const tap = (text: string) => page.findAll('button').filter((button) => button.text() === text).at(-1)!.trigger('click')
  await tap('新增')
  await page.findAll('input').at(-1)!.setValue('B')
  await tap('确定')

  const areas = [...stored.directory, { id: 9, name: 'B', detail: [] }]
  // In the first round the server still has the old state. In the second it has area B under id 9,
  // and a colleague's remark.
  for (const now of [stored, { ...stored, remark: '二楼', directory: areas }]) {
    await tap('保存')
    await last('/wareDDetail').answer({ code: 1, data: now })
    await last('/listWareD').answer({ code: 1, data: { data: [now] } })
    if (now === stored) await last('/editWareD').lose()
  }
  const { remark, directory } = last('/editWareD').fields
  // Adding the area blindly again would give A, B, B, and sending the form's old remark would give
  // an empty text.
  expect([remark, JSON.parse(directory!).map(({ name }: { name: string }) => name)]).toEqual(['二楼', ['A', 'B']])
})
