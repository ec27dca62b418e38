import { expect, test } from 'vitest'
import { functionGroups } from '@/common/functions'
import { pageFiles } from '@/pageFiles'
import { pageTable } from '@/pageTable'
import { getDaysPayment, getOrderDateData } from './chart'
import { withoutNulls } from './endpoint'
import { listInRecord, listOutRecord } from './material'
import { getCollectionDetails } from './stock'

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

test('a text that is missing stays missing where a record\'s type says so, though another record promises it', () => {
  const answer = '{"data":[{"id":1,"date":null,"remark":null}]}'
  expect(JSON.parse(withoutNulls(listInRecord, answer))).toEqual({ data: [{ id: 1, date: '', remark: '' }] })
  expect(JSON.parse(withoutNulls(listOutRecord, answer))).toEqual({ data: [{ id: 1, remark: '' }] })
})

test('nothing at all in place of rows and their sums is no rows', () => {
  expect(JSON.parse(withoutNulls(listOutRecord, '{"code":1,"msg":"","data":null,"count":0}'))).toMatchObject({ code: 1, data: { data: [] } })
  expect(JSON.parse(withoutNulls(getCollectionDetails, '{"data":null}'))).toEqual({ data: { list: [] } })
  expect(JSON.parse(withoutNulls(getDaysPayment, '{"data":null}'))).toEqual({ data: null })
})

test('a chart\'s lists are promised although its type names them by parameters', () => {
  expect(JSON.parse(withoutNulls(getDaysPayment, '{"date":null,"inCome":null,"outCome":[1]}'))).toEqual({ date: [], inCome: [], outCome: [1] })
  expect(JSON.parse(withoutNulls(getOrderDateData, '{"data":{"orderUnit":null,"inCome":null}}'))).toEqual({ data: { orderUnit: [], inCome: null } })
})
