/*
 * Answers the calls that list, change and delete processes, and those for the templates made of
 * them. Processes are rows of `books.processes`, while templates sit in a table that belongs to
 * this module. Form fields arrive as text, so `typed` and `flag` convert them before they are
 * stored. A template step holds a copy of the name and prices of its process, but the roles are
 * looked up when templates are listed.
 */
import * as process from '../../src/api/process'
import type { TemplateStep } from '../../src/api/records/process'
import { books } from '../books'
import { movementKinds } from '../data/warehouses'
import { specRoutings } from '../goods'
import { answer, page, parsed, refuse, type Received } from '../server'
import { search } from '../lists'
import { flag, listed, Table } from '../table'

answer(process.getProcessList, (fields) => page(search(books.processes.rows, fields), fields))
answer(process.getLightProcessList, (fields) => page(books.processes.rows.map(({ id, name }) => ({ id, name })), fields))
answer(process.listStockType, () => movementKinds.map((label) => ({ value: label, label })))

// Changing processes

const numbers = ['sort', 'price1', 'price2', 'open', 'open2', 'mix', 'valid', 'needConfirm', 'type', 'money', 'per1', 'per2'] as const
/**
 * Sets every name in `numbers`, so a field that is missing or no number is stored as 0, on an edit
 * too.
 */
const typed = (fields: Received<process.ProcessForm>) => {
  // Starting from the known roles drops unknown ids and keeps `roles` and `roleNames` in the same
  // order.
  const roles = books.roles.rows.filter(({ id }) => listed(fields.roles).includes(String(id)))
  return {
    ...Object.fromEntries(numbers.map((name) => [name, Number(fields[name]) || 0])) as unknown as Record<typeof numbers[number], never>,
    name: fields.name ?? '', roles: roles.map(({ id }) => id), roleNames: roles.map(({ name }) => name), setAll: '' as const,
  }
}
/**
 * When adding there is no id, and `Number(undefined)` is NaN, which differs from every row id, so
 * any equal name counts. When editing, the row itself is passed over.
 */
const isTaken = ({ name, id }: { name?: string; id?: string }) => books.processes.rows.some((row) => row.name === name && row.id !== Number(id))
answer(process.addProcess, (fields) => (isTaken(fields) ? refuse('工序名称已存在') : void books.processes.add(typed(fields))))
answer(process.editProcess, (fields) => (isTaken(fields) ? refuse('工序名称已存在') : void books.processes.edit(fields.id, typed(fields))))
answer(process.deleteProcess, ({ deleteId }) => {
  // A process can be used by a product's own routing or by that of one of its specs, so both are
  // gathered as lists of steps.
  const routings = books.products.rows.flatMap((row) => [row.process, ...row.specs.map(({ id }) => specRoutings.get(id) ?? [])])
  // Nothing is returned here, so the removal below is held back only because `refuse` does not
  // come back.
  if (routings.flat().some(({ prid }) => prid === Number(deleteId))) refuse('该工序正在使用，不能删除')
  books.processes.remove(deleteId)
})
answer(process.setProcessOpen, ({ id, open }) => void books.processes.edit(id, { open: flag(open === '1') }))
answer(process.setProcessValid, ({ id, valid }) => void books.processes.edit(id, { valid: flag(valid === '1') }))
answer(process.setProcessNeedConfirm, ({ id, needConfirm }) => void books.processes.edit(id, { needConfirm: flag(needConfirm === '1') }))

// Templates of routings

const steps = (...ids: number[]): TemplateStep[] =>
  ids.map((id) => books.processes.find(id)!).map(({ id, name, price1, price2 }) => ({ id, name, price1, price2 }))
/**
 * The steps are copied when the module loads; a later change of price in a process does not reach
 * them.
 */
const templates = new Table([
  { id: 1, name: '皮鞋全流程', remark: '冷粘工艺', process: steps(...books.processes.rows.map(({ id }) => id)) },
  { id: 2, name: '凉鞋流程', remark: '不打孔、不折边', process: steps(1, 5, 6, 7, 8, 9, 10, 11, 13, 14) },
  { id: 3, name: '配件检验包装', remark: '', process: steps(13, 14) },
])
/**
 * A step whose process has since been deleted gets empty lists, so the template can still be
 * shown.
 */
const withRoles = (step: TemplateStep) => {
  const { roles = [], roleNames = [] } = books.processes.find(step.id) ?? {}
  return { ...step, roles, roleNames }
}
answer(process.listTemplate, (fields) => page(search(templates.rows, fields)
  .map((row) => ({ ...row, process: row.process.map(withRoles) })), fields))
answer(process.templateDetail, ({ id }) => templates.find(id) ?? refuse('模板不存在'))
const template = ({ name = '', remark = '', processDetail }: Received<process.TemplateForm>) =>
  ({ name, remark, process: parsed(processDetail, []).map(({ key: _key, ...step }) => step) })
answer(process.addTemplate, (fields) => void templates.add(template(fields)))
answer(process.editTemplate, (fields) => void templates.edit(fields.id, template(fields)))
answer(process.deleteTemplate, ({ deleteId }) => templates.remove(deleteId))
