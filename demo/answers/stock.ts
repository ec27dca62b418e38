import * as stock from '../../src/api/stock'
import { company } from '../company'
import { answer, page } from '../server'
import { has, search } from '../table'

answer(stock.listWarehouse, (fields) => page(search(company.warehouses.rows, fields, { name: has((row) => row.name) })
  .map(({ id, name, negative }) => ({ id, name, negative })), fields))
answer(stock.listWarehousePosition, ({ wid }) => ({
  data: (company.warehouses.find(wid)?.directory ?? []).map(({ name, detail }) => ({ name, pos: detail })),
}))
