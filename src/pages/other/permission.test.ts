/*
 * Mounts the page of roles and its panel against a played server, and checks which rights a save
 * sends. Each test answers the requests by hand in the order in which they are sent, so an index
 * into `sent` fixes that order too. A save reads the roles first, and what it sends combines that
 * fresh answer with the user's own changes.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { pageKey, topPage } from '@/shell/pages'
import { onPage, playServer } from '../../../tests/page'
import RolePanel from './components/RolePanel.vue'
import RoleSheet from './components/RoleSheet.vue'
import Permission from './permission.vue'

const right = (id: number, type: number) => ({ id, type, name: `权限${id}` })
/**
 * Listed out of order on purpose: types 1 and 3 fill the fixed places for looking and updating,
 * type 7 is a further right, so a full tick gives 2,4,9.
 */
const mobileP = [{ label: '订单', value: '1', permissions: [{ name: '销售订单', permissions: [right(9, 7), right(4, 3), right(2, 1)] }] }]
/**
 * The id is the same for all, so a role with another name counts as the same one, renamed.
 */
const role = (name: string, ...rights: number[]) => ({ id: 5, name, permissions: { mobileP: rights } })

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }))
afterEach(() => vi.useRealTimers())

it('saves the ticked rights of a role as it is called and placed by then', async () => {
  const sent = playServer()
  onPage(() => {})
  const page = mount(Permission, { global: { provide: { [pageKey as symbol]: topPage.value } } })
  const sheet = page.getComponent(RoleSheet)
  /** The roles are read again first. */
  let roles: unknown[] = []
  // Returns the save request still unanswered, so that each step decides whether it succeeds.
  const save = async () => {
    await page.findAll('.foot .van-button').at(-1)!.trigger('click')
    await flushPromises()
    await sent.at(-1)!.answer({ code: 1, data: roles })
    return sent.at(-1)!
  }
  // Acts as if the sheet had changed the roles, and moves the faked clock on so that a delayed
  // read has been sent before it is answered.
  const changed = async (...data: unknown[]) => {
    roles = data
    sheet.vm.$emit('changed')
    await vi.advanceTimersByTimeAsync(1200)
    await sent.at(-1)!.answer({ code: 1, data })
  }
  await sent[0]!.answer({ code: 1, data: [{ cateId: 1, cateName: '生产', sort: 1, roles: [] }, role('车工', 4)] })
  await sent[1]!.answer({ code: 1, data: { mobileP } })
  sheet.vm.$emit('choose', role('车工', 4))

  // The role now has a new name and sits in category 1, though it was chosen as 车工 without one.
  await changed({ cateId: 1, cateName: '生产', sort: 1, roles: [role('针车工', 4)] })
  expect((await save()).fields).toMatchObject({ id: '5', name: '针车工', cate: '1', access: '{"pc":"","app":"","mobileP":"4"}' })
  await sent.at(-1)!.answer({ code: 0, msg: '稍后再试' })
  await page.get('.card .check').trigger('click')
  expect((await save()).fields.access).toContain('"2,4,9"')
  await sent.at(-1)!.answer({ code: 0, msg: '稍后再试' })

  // What a colleague has taken away since stays away, beside the user's own ticks.
  roles = [role('针车工')]
  // Right 4 was stored before and is missing from the fresh answer, while 2 and 9 were ticked
  // here.
  expect((await save()).fields.access).toContain('"2,9"')
  await sent.at(-1)!.answer({ code: 1 })
  // After the successful save no ticks are pending, so the server's 2 stands alone.
  await changed(role('针车工', 2))
  expect((await save()).fields.access).toContain('"2"')
  await sent.at(-1)!.answer({ code: 0, msg: '稍后再试' })

  // Of a deleted role nothing stays behind.
  await changed()
  expect(page.text()).toContain('请选择')
  expect((await save()).fields).toMatchObject({ id: '', name: '', access: '{"pc":"","app":"","mobileP":-1}' })
})

it('renames a role with the rights that a colleague has given it since', async () => {
  const sent = playServer()
  onPage(() => {})
  const panel = mount(RolePanel, { props: { groups: [] }, global: { provide: { [pageKey as symbol]: topPage.value } } })
  panel.vm.edRole(role('车工', 4) as never)
  await flushPromises()
  await panel.findAll('input').at(-1)!.setValue('针车工')
  await panel.get('footer .van-button').trigger('click')
  await flushPromises()
  // The panel was opened with right 4 only. The 9 can come only from this answer.
  await sent[0]!.answer({ code: 1, data: [role('车工', 4, 9)] })
  expect(sent[1]!.fields).toMatchObject({ id: '5', name: '针车工', access: '{"app":"","pc":"","mobileP":"4,9"}' })
})
