import { expect, test } from 'vitest'
import { functionGroups } from '@/common/functions'
import { pageFiles } from '@/pageFiles'
import { pageTable } from '@/pageTable'
import { getDaysPayment, getOrderDateData } from './chart'
import { readJson } from './endpoint'
import { listInRecord, listOutRecord } from './material'
import { listOrder } from './order'
import { getOrderFieldSet } from './printing'
import { getCollectionDetails } from './stock'
import { listEmployee } from './system'

const tables = import.meta.glob<Record<string, unknown>>(['./*.ts', '!./{endpoint,plugin}.ts', '!./*.test.ts'], { eager: true })
const endpoints = Object.entries(tables).flatMap(([file, table]) => Object.entries(table).map(([name, path]) => [`${file} ${name}`, path]))

test('the server\'s whole interface is here, each path once a table and well formed', () => {
  expect(endpoints).toHaveLength(616)
  expect(endpoints.filter(([, path]) => !/^\/\w+(\/\w+)+$/.test(String(path)))).toEqual([])
  for (const table of Object.values(tables)) expect(new Set(Object.values(table)).size).toBe(Object.keys(table).length)
})

test('every route has its page, and the menu leads nowhere else', () => {
  expect(Object.keys(pageTable).filter((path) => !(`./${path}.vue` in pageFiles))).toEqual([])
  expect(Object.keys(pageTable)).toHaveLength(190)
  const paths = functionGroups.flatMap(({ item }) => item.map(({ path }) => path.slice(1).split('?')[0]!))
  expect(paths.filter((path) => !(path in pageTable))).toEqual([])
})

test('null becomes what the types promise: a text, a list, 0 or nothing', () => {
  const read = (path: string, row: string) => (readJson(path, `{"code":1,"data":{"data":[${row}]}}`)!.data as { data: unknown[] }).data[0]
  expect(read(listInRecord, '{"id":1,"date":null,"remark":null}')).toEqual({ id: 1, date: '', remark: '' })
  expect(read(listOutRecord, '{"id":1,"date":null,"remark":null}')).toEqual({ id: 1, remark: '' })
  // A share of nothing is none, and nobody's id is not 0.
  expect(read(listOrder, '{"totalUnit":null,"district":null,"sendPercent":null,"emp":null}')).toEqual({ totalUnit: 0, district: [], sendPercent: null, emp: null })
})

test('a list that was left out is empty', () => {
  expect(readJson(getDaysPayment, '{"code":1,"data":{"date":["1"]}}')?.data).toEqual({ date: ['1'], inCome: [], outCome: [] })
  // Its rows' lists are not its own.
  expect(readJson(listOrder, '{"code":1,"data":{"sumUnit":0}}')?.data).toEqual({ sumUnit: 0, list: [] })
})

test.each([
  [listOutRecord, { data: [] }],
  [getCollectionDetails, { list: [] }],
  [listEmployee, []],
  // A record that has not come, though it has a list called `data` itself.
  [getOrderFieldSet, null],
])('%s without anything is an empty list, or no record', (path, nothing) => {
  expect(readJson(path, '{"code":1,"msg":"","data":null,"count":0}')?.data).toEqual(nothing)
  expect(readJson(path, '{"code":1,"msg":""}')?.data).toEqual(nothing)
})

test('a chart\'s lists are promised although its type names them by parameters', () => {
  expect(readJson(getDaysPayment, '{"data":{"date":null,"inCome":null,"outCome":[1]}}')?.data).toEqual({ date: [], inCome: [], outCome: [1] })
  expect(readJson(getOrderDateData, '{"data":{"orderUnit":null,"inCome":null}}')?.data).toEqual({ orderUnit: [], inCome: null })
})
