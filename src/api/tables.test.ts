import { expect, test } from 'vitest'
import { functionGroups } from '@/common/functions'
import { pageFiles } from '@/pageFiles'
import { pageTable } from '@/pageTable'
import { newGetAttendanceCalendar } from './attendance'
import { getDaysPayment } from './chart'
import { getCustomerClassify } from './customer'
import { readJson } from './endpoint'
import { listOutRecord } from './material'
import { getOrderPayment } from './payment'
import { getOrderFieldSet, scanOrder } from './printing'
import { getFilterCondition } from './process'
import { spProductDetail } from './product'
import { getWxMiniMsgSet } from './session'
import { getCollectionDetails } from './stock'
import { listEmployee } from './system'

const tables = import.meta.glob<Record<string, unknown>>(['./*.ts', '!./{endpoint,plugin}.ts', '!./*.test.ts'], { eager: true })
const endpoints = Object.entries(tables).flatMap(([file, table]) => Object.entries(table).map(([name, path]) => [`${file} ${name}`, path]))

test('each path stands once in its table, and is well formed', () => {
  expect(endpoints.filter(([, path]) => !/^\/\w+(\/\w+)+$/.test(String(path)))).toEqual([])
  for (const table of Object.values(tables)) expect(new Set(Object.values(table)).size).toBe(Object.keys(table).length)
})

test('every route has its page, and the menu leads nowhere else', () => {
  // The sign-in page comes with the app itself.
  expect(Object.keys(pageTable).filter((path) => !(`./${path}.vue` in pageFiles))).toEqual(['pages/index/index'])
  const paths = functionGroups.flatMap(({ item }) => item.map(({ path }) => path.slice(1).split('?')[0]!))
  expect(paths.filter((path) => !(path in pageTable))).toEqual([])
})

const read = (path: string, data: unknown) => readJson(path, JSON.stringify({ code: 1, data }))!.data

const noMovements = { list: [], total: { inamountsum: 0, inpartssum: 0, inunitsum: 0, outamountsum: 0, outpartssum: 0, outunitsum: 0 } }

test.each<[string, unknown, unknown]>([
  // A text, a list, nothing for what may be missing, at every depth; numbers written as texts, if they are not too long for one,
  // and the other way round.
  [getCustomerClassify, [{ id: '1', label: null, pid: null, children: [{ id: '1234567890123456789', label: 3, children: null }] }],
    [{ id: 1, label: '', children: [{ id: '1234567890123456789', label: '3', children: [] }] }]],
  // Records without members, and sums of nothing.
  [getWxMiniMsgSet, [], { templateList: [] }],
  [getWxMiniMsgSet, { bindMiniUser: [], templateList: null }, { bindMiniUser: {}, templateList: [] }],
  [getCollectionDetails, { list: [] }, noMovements],
  [getCollectionDetails, { list: null, total: null }, noMovements],
  // 0 is no price, but nobody's id, and no order.
  [scanOrder, { oid: null, order: [], items: [{ key: 'a', name: null, price: null }] },
    { oid: null, order: null, items: [{ key: 'a', name: '', price: 0, detail: [] }], eitems: [] }],
  [newGetAttendanceCalendar, { '2026-03-01': { attId: null, attwork: null, leak: null, hTitle: null } }, { '2026-03-01': { attId: null, attwork: null, leak: 0 } }],
  // Rows that are null go, but the columns of each module stay at its place.
  [getFilterCondition, { color: [null, { color: '黑' }] }, expect.objectContaining({ color: [{ color: '黑' }] })],
  [getOrderFieldSet, { row: [1, 2], colClass: [null, 3] }, { row: [1, 2], colClass: [null, 3], fields: [], data: [] }],
  // A product that never had a price asks for one before it is saved.
  [spProductDetail, { price: null }, expect.objectContaining({ price: '' })],
  [getDaysPayment, { date: ['1'], inCome: null }, { date: ['1'], inCome: [], outCome: [] }],
])('%s reads as its type promises', (path, sent, promised) => {
  expect(read(path, sent)).toEqual(promised)
})

test.each([
  [listOutRecord, { data: [], total: 0 }],
  [getCollectionDetails, noMovements],
  [listEmployee, []],
  [getDaysPayment, { date: [], inCome: [], outCome: [] }],
  // A record that has not come, though it has lists of its own.
  [getOrderPayment, null],
])('%s without anything: an empty list or statistic, or no record', (path, nothing) => {
  expect(read(path, null)).toEqual(nothing)
  expect(read(path, undefined)).toEqual(nothing)
  expect(read(path, [])).toEqual(nothing)
})
