import * as process from '../../src/api/process'
import { company } from '../company'
import { movementKinds } from '../data/warehouses'
import { answer, page } from '../server'
import { among, has, search } from '../table'

answer(process.getProcessList, (fields) => page(search(company.processes.rows, fields, {
  name: has((row) => row.name), valid: among((row) => row.valid),
}), fields))
answer(process.getLightProcessList, (fields) => page(company.processes.rows.map(({ id, name }) => ({ id, name })), fields))
answer(process.listMachine, () => ({ data: company.machines.rows }))
answer(process.listStockType, () => movementKinds.map((label) => ({ value: label, label })))
