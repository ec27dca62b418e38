/*
 * Mounts the form fields one at a time and checks what they emit when a user taps or types and
 * when answers arrive. Where a field needs the server, `playServer()` gives the list `sent`, which
 * holds the requests in the order they were made. A request stays open until the test answers or
 * loses it, so a test can also let answers arrive in the wrong order. An update that is missing
 * matters as much as one that comes: loading a list must not look like a choice by the user.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import { toast } from '@/shell/overlay'
import { pageAt, playServer, typeNumber } from '../../../tests/page'
import WheelSheet from '../wheels/WheelSheet.vue'
import FeeField from './FeeField.vue'
import FormField from './FormField.vue'
import NumberField from './NumberField.vue'
import PickField from './PickField.vue'
import TreeField from './TreeField.vue'
import WarehouseField from './WarehouseField.vue'
import WheelField from './WheelField.vue'

// Without this, a field from an earlier test would stay mounted, and the search through the whole
// `document` in the last test could find its elements.
enableAutoUnmount(afterEach)
const global = { provide: pageAt('/test') }
/**
 * The records lie one level deeper, in `data.data`. `source` reads this shape as well as a plain
 * list in `data`.
 */
const suppliers = { code: 1, data: { data: [{ id: 1, number: 'S1', name: '宏达皮革' }, { id: 2, number: 'S2', name: '水头皮革' }], total: 2 } }

it('asks for a list when it is needed, and leaves a stored choice that the list lacks', async () => {
  const sent = playServer()
  const field = mount(PickField, { props: { modelValue: 9, name: '旧供应商', label: 'system.supply', from: 'suppliers' }, global })
  // The passed name is enough to fill the field, so no request may go out before the first tap.
  expect([sent.length, field.text()]).toEqual([0, '供应商旧供应商'])
  await field.get('.van-field').trigger('click')
  await sent[0]!.answer(suppliers)
  // Supplier 9 is not among 1 and 2. An update here would erase the stored choice merely because
  // the list was opened.
  expect(field.emitted()).not.toHaveProperty('update:modelValue')
  await field.findAll('.line button')[1]!.trigger('click')
  expect(field.emitted()).toMatchObject({ 'update:modelValue': [[2]], 'update:name': [['水头皮革']], pick: [[{ number: 'S2' }]] })
  await field.get('.clear').trigger('click')
  expect(field.emitted('update:modelValue')![1]).toEqual([''])
})

it('keeps the wheel at its choice when the others arrive, also if it was turned there for the last record', async () => {
  const choices = [[39, '39'], [40, '40'], [41, '41']] as const
  const field = mount(WheelField<number>, { props: { modelValue: 39, label: 'system.size', choices }, global })
  await field.get('.van-field').trigger('click')
  await field.findAll('.van-picker-column__item')[2]!.trigger('click')
  await flushPromises()
  await field.get('.sure').trigger('click')
  // The next record brings only its own choice at first, so 41 now has index 0 instead of 2.
  await field.setProps({ modelValue: 41, choices: [[41, '41']] })
  await field.get('.van-field').trigger('click')
  // The full list moves 41 back to index 2. A wheel that held on to index 0 would now give 39.
  await field.setProps({ choices })
  await field.get('.sure').trigger('click')
  expect(field.emitted('update:modelValue')).toEqual([[41], [41]])
})

it('opens the wheel at the present choice also if it was closed while it turned', async () => {
  const field = mount(WheelField<number>, { props: { modelValue: 39, label: 'system.size', choices: [[39, '39'], [40, '40'], [41, '41']] }, global })
  await field.get('.van-field').trigger('click')
  const column = field.get('.van-picker-column')
  await column.trigger('touchstart', { touches: [{ clientX: 0, clientY: 200 }] })
  // Moving from 200 to 100 drags the column towards later choices. The sheet is closed right after
  // the finger lifts, so a position left over from the drag would make `.sure` emit something
  // other than 39.
  await column.trigger('touchmove', { touches: [{ clientX: 0, clientY: 100 }] })
  await column.trigger('touchend')
  await field.get('header .soft').trigger('click')
  await field.get('.van-field').trigger('click')
  await field.get('.sure').trigger('click')
  expect(field.emitted('update:modelValue')).toEqual([[39]])
})

it('takes mobile numbers as phones copy them, and leaves other numbers as they are', async () => {
  const field = mount(FormField, { props: { label: 'system.phone' }, attrs: { type: 'tel' }, global })
  // The first text is wrapped in invisible direction marks, which have to go along with the
  // country code and the separators. The second holds two numbers, and removing its spaces would
  // run them together.
  const [copied, two] = ['\u202d+86 138 0013-8000\u202c', '13800138000 0755 88889999']
  for (const text of [copied, two, '(0086)138.0013.8000']) await field.get('input').setValue(text)
  expect(field.emitted('update:modelValue')).toEqual([['13800138000'], [two], ['13800138000']])
})

it('leaves a stored text whole that is longer than what can be typed', async () => {
  const field = mount(FormField, { props: { label: 'system.remark', modelValue: '12345', maxlength: '3' }, global })
  await field.setProps({ modelValue: '123456' })
  expect(field.emitted()).not.toHaveProperty('update:modelValue')
  const input = field.get('input')
  await input.trigger('focus')
  // The text has 6 characters at focus, so 6 is the limit while typing, not 3. '1234567' is cut to
  // the stored '123456' and emits nothing, while '12345x' passes whole.
  for (const text of ['1234567', '12345', '12345x']) await input.setValue(text)
  await input.setValue('12')
  // A new focus sets the limit again. '12' is shorter than `maxlength`, so 3 applies and '1234'
  // becomes '123'.
  await input.trigger('focus')
  await input.setValue('1234')
  expect(field.emitted('update:modelValue')).toEqual([['12345'], ['12345x'], ['12'], ['123']])
})

it('looks up what an id stands for, and hands over several as the server takes them', async () => {
  const sent = playServer()
  const field = mount(PickField, { props: { modelValue: '2,1', label: 'system.supply', from: 'suppliers', many: true }, global })
  // No name is passed here, so the list is requested without a tap.
  await flushPromises()
  await sent[0]!.answer(suppliers)
  // The names follow the order of the ids, 2 before 1, not that of the list.
  expect(field.text()).toContain('水头皮革,宏达皮革')
  await field.get('.van-field').trigger('click')
  // Supplier 1 is already ticked, so this tap unticks it and the text '2' remains.
  await field.findAll('.line button')[0]!.trigger('click')
  await field.get('.picker .van-button--primary').trigger('click')
  expect(field.emitted('update:modelValue')).toEqual([['2']])
})

it('never shows a chosen warehouse as none, and to name it is not to choose it', async () => {
  const sent = playServer()
  const field = mount(WarehouseField, { props: { modelValue: 115, label: 'system.warehouse' }, global })
  await flushPromises()
  expect(field.text()).toContain('ID 115')
  await sent[0]!.answer({ code: 1, data: [{ id: 7, name: '成品仓', negative: 0 }, { id: 115, name: '外仓', negative: 0 }] })
  expect(field.text()).toContain('外仓')
  // The answer only supplies the name for 115. An update would make an untouched form look
  // changed.
  expect(field.emitted()).not.toHaveProperty('update:modelValue')
})

it('adds a node to those that were chosen, also to one that the tree lacks', async () => {
  const tree = ['车间', '包装', '仓库'].map((label, index) => ({ id: index + 1, label, children: [] }))
  const field = mount(TreeField, { props: { modelValue: '1,9', name: '车间,厂长', label: 'system.roles', many: true, tree }, global })
  await field.get('.van-field').trigger('click')
  await flushPromises()
  await field.findAll('.node button')[3]!.trigger('click')
  await field.get('.picker .van-button--primary').trigger('click')
  // Node 9 is kept although the tree lacks it. It moves to the front in both texts, so ids and
  // names still match by position.
  expect(field.emitted()).toMatchObject({ 'update:modelValue': [['9,1,3']], 'update:name': [['厂长,车间,仓库']] })
})

it('keeps the stored fee of a record, and none of another department', async () => {
  const sent = playServer()
  const chosen = { modelValue: 41 as number | '', item: 4 as number | '', name: '差旅/机票' }
  // The handlers write updates back into the props as `v-model` would, so `field.props()` shows
  // what a page would hold.
  const field = mount(FeeField, {
    props: {
      ...chosen, department: 1, label: 'attendance.ftype' as const,
      'onUpdate:modelValue': (modelValue) => field.setProps({ modelValue }),
      'onUpdate:item': (item) => field.setProps({ item }), 'onUpdate:name': (name) => field.setProps({ name }),
    },
    global,
  })
  await sent[0]!.answer({ code: 1, data: { data: [{ id: 5, name: '办公', children: [{ id: 51, name: '纸张' }] }] } })
  expect(field.props()).toMatchObject(chosen)
  await field.setProps({ department: 2 })
  await field.setProps({ department: 3 })
  // The old fee is gone before either department has answered.
  expect(field.props()).toMatchObject({ modelValue: '', item: '', name: '' })
  await sent[2]!.answer({ code: 1, data: { data: [{ id: 6, name: '运费', children: [{ id: 61, name: '快递' }] }] } })
  // This answer belongs to department 2, which was left before it came. It must not replace the
  // fee from department 3.
  await sent[1]!.answer({ code: 1, data: { data: [] } })
  expect(field.props()).toMatchObject({ modelValue: 61, item: 6, name: '运费/快递' })
  // The form was there before its record.
  await field.setProps({ ...chosen, department: 1 })
  await sent[3]!.answer({ code: 1, data: { data: [] } })
  // Department and fee changed together this time, so the fee stays, even though the list is
  // empty, and no toast appears.
  expect([field.props(), toast.value]).toMatchObject([chosen, undefined])
})

it('reads the fees of a department again if they were lost', async () => {
  const sent = playServer()
  const field = mount(FeeField, {
    props: { modelValue: '', item: '', name: '', department: 1, label: 'attendance.ftype' }, global: { ...global, config: { errorHandler: () => {} } },
  })
  await sent[0]!.lose()
  // The tap sends a second request, and the wheel opens once that is answered, without another
  // tap.
  await field.get('.van-field').trigger('click')
  await sent[1]!.answer({ code: 1, data: { data: [{ id: 5, name: '办公', children: [{ id: 51, name: '纸张' }] }] } })
  expect(field.getComponent(WheelSheet).props('show')).toBe(true)
})

it('takes no more than the highest number, and says that an empty entry is 0', async () => {
  const field = mount(NumberField, { props: { modelValue: 12, label: 'system.count', max: 50 }, global })
  await field.get('.van-field').trigger('click')
  // The button shows 0 although the field holds 12, so the user sees what an empty entry will
  // give.
  expect(document.querySelector('.ok')!.textContent).toBe('OK0')
  await typeNumber('60')
  await field.get('button').trigger('click')
  await typeNumber('')
  expect(field.emitted('update:modelValue')).toEqual([[50], [0]])
})
