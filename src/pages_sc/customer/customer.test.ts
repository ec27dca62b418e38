/*
 * Checks the customer form on two levels: the first tests call the functions for validation,
 * contacts, merging and routes directly, the last two mount the page against a played server. That
 * server lists the requests in `sent` and leaves each open until the test answers or loses it, so
 * the order of clicks and answers is part of what is checked.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { $user } from '@/common'
import { RequestFailed } from '@/common/request'
import { withEdits } from '@/plain/edits'
import { pageAt, playServer } from '../../../tests/page'
import Add from './add.vue'
import RelationPanel from './components/RelationPanel.vue'
import { newCustomer, sentCustomer, typedContacts, withContact, wrongIn } from './components/draft'
import { shortestTour } from './components/shortestTour'
import { readLine } from './components/useTour'

const contact = { name: '李', phone: '13800001111', district: '', main: 1 as const }

it('says what keeps a customer from being saved', () => {
  // Each case changes one field of a new, named customer; undefined means that it can be saved. An
  // empty phone passes, but a filled one must be valid.
  const cases: [object, string | undefined][] = [
    [{ cname: '' }, 'info.error-tips007'],
    [{ phone: '12345' }, 'info.error-tips033'],
    [{ phone: '0577-123456' }, 'info.error-tips033'],
    [{ phone: '' }, undefined],
    [{ contacts: [contact, { ...contact, name: '' }] }, 'info.error-tips022'],
    [{ contacts: [contact] }, undefined],
  ]
  for (const [fields, wrong] of cases) expect(wrongIn({ ...newCustomer(), cname: '金履', ...fields }), JSON.stringify(fields)).toBe(wrong)
  expect(wrongIn({ ...newCustomer(), cname: '金履', contacts: [{ ...contact, phone: '' }] })).toMatch(/李/)
})

it('keeps one default contact, and sends neither a cleared contract nor the colleagues of a public customer', () => {
  // The contact at index 1 is saved with `main: 1`, so the first must give it up: 1, 0 becomes 0,
  // 1.
  expect(withContact([contact, { ...contact, main: 0 }], { ...contact, index: 1 }).map(({ main }) => main)).toEqual([0, 1])
  const customer = { ...newCustomer(), start: '2026-01-01', end: '2026-12-31', staff: '7,8' }
  expect(sentCustomer({ ...customer, self: 1 })).toMatchObject({ signdate: '2026-01-01,2026-12-31', showEmp: '7,8' })
  // With `self` as in a new customer the colleagues 7 and 8 are dropped, and two empty dates give
  // an empty text, not a lone comma.
  expect(sentCustomer({ ...customer, start: '', end: '' })).toMatchObject({ signdate: '', showEmp: '' })
})

it('merges what two people have changed at one contact, though each change gives it a new id, and also after a refused or lost save', () => {
  const stored = (id: number, phone: string, name = '李') => [{ id, name, phone, district: [], main: 0 as const }]
  const loaded = typedContacts(stored(4, '13800001111'))
  const typed = withContact(loaded, { ...loaded[0]!, name: '王', qq: '5', index: 0 })
  // The stored id is now 9 instead of 4. First only the phone has changed there; then the name 王
  // is stored too, as after a save whose answer was lost. Both must give one contact, not two.
  for (const now of [stored(9, '13800002222'), stored(9, '13800002222', '王')]) {
    const contacts = withEdits(loaded, typed, typedContacts(now, typed))
    expect(JSON.parse(sentCustomer({ ...newCustomer(), contacts }).contacts)).toEqual([{ name: '王', phone: '13800002222', qq: '5', district: '', main: 0, index: 1 }])
  }
})

it('plans a short tour through every landmark, also those at one place, and reads the road', () => {
  // On a line: there and back is the shortest, in whichever direction.
  const points = [0, 3, 1, 4, 2, 2].map((step) => ({ lat: 30 + step / 100, lng: 120 }))
  const path = shortestTour(points)
  expect([...path].sort()).toEqual([0, 1, 2, 3, 4, 5])
  // Adds up the legs and the way back to point 0. The farthest point is 0.04 away, so the shortest
  // round is 0.08; one needless step there and back would make it 0.1.
  const length = [...path, 0].slice(1).reduce((all, to, at) => all + Math.abs(points[to]!.lat - points[path[at]!]!.lat), 0)
  expect(length).toBeCloseTo(0.08)
  // After the first pair come steps in millionths: 30.1 + 0.001 = 30.101 and 121.3 - 0.002 =
  // 121.298.
  expect(readLine([30.1, 121.3, 1000, -2000])[1]).toEqual({ lat: expect.closeTo(30.101), lng: expect.closeTo(121.298) })
})

it('keeps the number of a customer whose answer was lost, and draws a new one once that was refused', async () => {
  $user.init()
  const sent = playServer()
  const page = mount(Add, { global: { provide: pageAt('/pages_sc/customer/add') } })
  await page.findAll('input')[1]!.setValue('金履')
  const save = async () => {
    await page.get('.foot button').trigger('click')
    await flushPromises()
  }
  const last = (name: string) => sent.filter(({ path }) => path.endsWith(name)).at(-1)!
  await save()
  await last('getCNumber').answer({ code: 1, data: 'C7' })
  await last('addCustomer').lose()
  await save()
  // After a lost answer the page looks for the customer in the list first; finding none, it sends
  // C7 again.
  await last('listCustomer').answer({ code: 1, data: [] })
  await last('addCustomer').answer({ code: 0, msg: '客户编号C7已存在' })
  await save()
  await last('getCNumber').answer({ code: 1, data: 'C8' })
  await last('listCustomer').answer({ code: 1, data: [] })
  expect(sent.filter(({ path }) => path.endsWith('addCustomer')).map(({ fields }) => fields.cnumber)).toEqual(['C7', 'C7', 'C8'])
})

it('shows and saves no relations that could not be read again: the one that was just added would be lost', async () => {
  $user.init()
  const sent = playServer()
  // The user was told of the lost request.
  const config = { errorHandler: (error: unknown) => { expect(error).toBeInstanceOf(RequestFailed) } }
  const page = mount(Add, { global: { config, provide: pageAt('/pages_sc/customer/add', { id: '5', editModel: 'true' }) } })
  const customer = { id: 5, cname: '金履', cnumber: 'C5', categoryName: [], contact: [], relationship: [{ id: 1, name: '足缘' }] }
  await sent.at(-1)!.answer({ code: 1, data: customer })
  expect(page.text()).toContain('足缘')
  page.getComponent(RelationPanel).vm.$emit('added', {} as never)
  await flushPromises()
  await sent.at(-1)!.lose()
  expect(page.text()).not.toContain('足缘')
  await page.get('.foot button').trigger('click')
  await flushPromises()
  // Saving reads the customer first. 安实 is known only from this answer and must still be sent,
  // hence two relations.
  await sent.at(-1)!.answer({ code: 1, data: { ...customer, relationship: [...customer.relationship, { id: 2, name: '安实' }] } })
  expect(JSON.parse(sent.at(-1)!.fields.relationship!)).toHaveLength(2)
})
