/*
 * Mounts the page for editing an employee and saves twice, to check that an unset salary is sent
 * as empty or null and not as 0. Each save reads the employee again before it sends
 * `editEmployee`.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import { pageAt, playServer, typeNumber } from '../../../tests/page'
import Add from './add.vue'

enableAutoUnmount(afterEach)

it('leaves a salary that was never set unset, whatever else is changed', async () => {
  const sent = playServer()
  const page = mount(Add, { global: { provide: pageAt('/pages_sc/employee/add', { id: '8' }) } })
  const last = (path: string) => sent.filter((request) => request.path.endsWith(path)).at(-1)!
  await last('GetEmpInfo').answer({ code: 1, data: { rank: 2 } })
  const history = [{ year: 2025, month: 3, postSalary: null, salary: null }]
  const stored = { code: 1, data: { id: 8, name: '王建国', phone: '13800000008', rank: 3, salary: null, postSalary: null, monthSalary: history } }
  await last('employeeDetail').answer(stored)
  const save = async () => {
    await page.get('.foot button').trigger('click')
    await flushPromises()
    await last('employeeDetail').answer(stored)
    return { ...last('editEmployee').fields, monthSalary: JSON.parse(last('editEmployee').fields.monthSalary!) }
  }
  expect(await save()).toMatchObject({ salary: '', postSalary: '', monthSalary: history })
  // The refusal keeps the form open, so that the same page can be changed and saved again.
  await last('editEmployee').answer({ code: 0, msg: '' })
  await page.findAll('.van-field').find((field) => field.text().startsWith('岗位工资'))!.trigger('click')
  await typeNumber('300')
  // The typed 300 adds a second month, in which the salary that was not touched stays null.
  expect((await save()).monthSalary).toMatchObject([history[0], { postSalary: 300, salary: null }])
})
