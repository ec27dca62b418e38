/*
 * Mounts whole edit pages and checks that a save sends what the server holds at that moment, not
 * what the page loaded at first. The stubbed `fetch` plays the server: its `value` changes between
 * the load and the click on save, and `saved` notes what arrives at the edit path. A page passes
 * only if it reads the record again before it sends it.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { editApprove, getApproveDetail } from '@/api/attendance'
import { customerDetail, editCustomer, editTransport, transportDetail } from '@/api/customer'
import { editSupply, materialEditOrder, materialEditProduct, materialOrderDetail, materialProductDetail, supplyDetail } from '@/api/material'
import { editPlan, editTemplate, planDetail, templateDetail } from '@/api/process'
import { editProduct, spProductDetail } from '@/api/product'
import { editEmployee, employeeDetail } from '@/api/system'
import { pageFiles } from '@/pageFiles'
import { pageAt } from '../../tests/page'

enableAutoUnmount(afterEach)

const person = { name: '李', phone: '13800000008' }
/**
 * Carries the field names of several kinds of rows at once, so that the plan, the template and the
 * purchase order can share it.
 */
const line = { id: 1, pid: 1, mid: 1, msid: 1, name: '皮', mname: '皮', amount: 5, price: 2, unit: 12 }

// The server takes these records whole: whatever the form does not renew, a colleague loses.
it.each<[page: string, read: string, record: object, edit: string, name: string]>([
  ['pages_sc/customer/add', customerDetail, { cname: '鞋城', phone: person.phone }, editCustomer, 'remark'],
  ['pages_sc/employee/add', employeeDetail, { ...person, rank: 3 }, editEmployee, 'remark'],
  ['pages_sc/plan/add', planDetail, { planItems: [line] }, editPlan, 'note'],
  ['pages_sc/process/madd', templateDetail, { name: '单鞋', process: [line] }, editTemplate, 'remark'],
  ['pages_sc/product/add', spProductDetail, { name: '单鞋', number: 'A8', basePack: '双', packing: '件', unit: 12, price: 9, warehouse: 1, valid: 7 }, editProduct, 'remark'],
  ['pages_sc/raw_material/add', materialProductDetail, { name: '皮', packing: '米', price: 2 }, materialEditProduct, 'remark'],
  ['pages_sc/supply/add', supplyDetail, { name: '宏达' }, editSupply, 'remark'],
  ['pages_sc/transfor/add', transportDetail, { ...person, sort: 1 }, editTransport, 'address'],
  ['pages_tr/attendance/addapprove', getApproveDetail, { ttype: 1, start: '2026-03-01', matter: '买胶水' }, editApprove, 'account'],
  ['pages_tr/purchase/add', materialOrderDetail, { supply: 1, wid: 1, detail: [line], pays: [] }, materialEditOrder, 'remark'],
])('%s keeps what a colleague has changed while it was open', async (path, read, record, edit, name) => {
  // The stub looks this up at each request, so a change reaches the next read but not the record
  // already loaded.
  let value = 'old'
  const saved = vi.fn()
  vi.stubGlobal('fetch', (url: string, { body }: { body: string }) => {
    if (url.endsWith(edit)) saved(new URLSearchParams(body).get(name))
    // The tested field comes last and overrides one of the same name in `record`. Requests other
    // than the two reads named here succeed with null as their data.
    const data = url.endsWith(read) ? { id: 8, ...record, [name]: value } : url.endsWith('GetEmpInfo') ? { rank: 1 } : null
    return Promise.resolve({ status: 200, text: () => Promise.resolve(JSON.stringify({ code: 1, data })) })
  })
  const { default: component } = await pageFiles[`./${path}.vue`]!()
  const page = mount(component, { global: { provide: pageAt(`/${path}`, { id: '8', editModel: 'true' }) } })
  await flushPromises()
  // Must come after the first load and before the click. Earlier, the page would load 'new' at
  // once, and the test would pass without a second read.
  value = 'new'
  await page.get('.foot .van-button--primary').trigger('click')
  // The click starts a read and then the edit request, so the call arrives some steps later.
  await vi.waitFor(() => expect(saved).toHaveBeenCalledWith('new'))
})
