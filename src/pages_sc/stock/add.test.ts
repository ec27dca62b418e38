import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { pageAt, playServer } from '../../../tests/page'
import Add from './add.vue'

enableAutoUnmount(afterEach)

it('saves a warehouse once, though the answer was lost', async () => {
  const sent = playServer()
  const last = (path: string) => sent.filter((request) => request.path.endsWith(path)).at(-1)!
  const page = mount(Add, { global: { provide: pageAt('/pages_sc/stock/add', { id: '3' }) } })
  const stored = { id: 3, name: '外贸仓', wauth: 0, remark: '', priority: 10, negative: 1, emps: [], directory: [{ id: 1, name: 'A', detail: [{ id: 2, name: '01' }] }] }
  await vi.waitUntil(() => sent.length)
  await last('/wareDDetail').answer({ code: 1, data: stored })
  const save = () => page.findAll('button').find((button) => button.text() === '保存')!.trigger('click')

  for (let attempt = 0; attempt < 2; attempt++) {
    await save()
    await last('/wareDDetail').answer({ code: 1, data: stored })
    await last('/listWareD').answer({ code: 1, data: { data: [stored] } })
    if (!attempt) await last('/editWareD').lose()
  }
  expect(sent.filter(({ path }) => path.endsWith('/editWareD'))).toHaveLength(1)
})
