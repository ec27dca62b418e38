import { createServer, type Server } from 'node:http'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Answer, Endpoint } from '../src/api/endpoint'
import * as order from '../src/api/order'
import * as process from '../src/api/process'
import * as stock from '../src/api/stock'
import * as system from '../src/api/system'
import { demoPassword } from './accounts'
import { serve } from './index'

let server: Server
let address = ''
beforeAll(async () => {
  server = createServer((request, response) => void serve(request, response))
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening))
  address = `http://127.0.0.1:${(server.address() as { port: number }).port}`
})
afterAll(() => server.close())

async function ask<Fields extends object, Data>(path: Endpoint<Fields, Data>, fields: NoInfer<Fields>, token = '') {
  const body = new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)]))
  const response = await fetch(address + path, { method: 'POST', headers: { 'X-Token': token }, body: String(body) })
  return await response.json() as Answer<Data>
}
const signIn = (username: string, cmp: number | '' = '') =>
  ask(system.userLogin, { username, password: demoPassword, type: 0, openid: '', cmp })
async function tokenOf(username: string) {
  const answer = await signIn(username)
  return answer.code === 1 ? answer.data.token : ''
}

test('an employee of two companies signs in to the one that was chosen', async () => {
  const companies = await ask(system.userTryLogin, { username: 'seller', password: demoPassword, type: 0, openid: '', cmp: '' })
  expect(companies.data?.data.map(({ cmp }) => cmp)).toEqual([9371, 1002])
  const answer = await signIn('seller', 1002)
  expect(answer.data).toMatchObject({ name: '赵敏', company: [{ id: 1002 }, { id: 9371 }] })
  expect(await ask(order.getOnumber, {})).toMatchObject({ code: 301 })
})

test('a piece code pays a step once, and a stock code enters once', async () => {
  const worker = await tokenOf('worker')
  const scanned = await ask(process.scanProductProcess, { code: 'P00002' }, worker)
  const booking = { srId: scanned.data!.siId, processId: scanned.data!.processId, cuid: '' as const }
  expect(await ask(process.scanProductProcessConfirm, booking, worker)).toMatchObject({ code: 1 })
  expect(await ask(process.scanProductProcessConfirm, booking, worker)).toMatchObject({ code: 0, msg: expect.stringContaining('不能重复扫码') })

  const packer = await tokenOf('packer')
  const box = { code: 'S00002', wid: 2, cid: '', pos: '', a: '', remark: '' } as const
  const entered = await ask(stock.scanInRecord, box, packer)
  expect(entered.data).toMatchObject([{ unit: 12 }])
  expect(await ask(stock.scanInRecord, box, packer)).toMatchObject({ code: 0, msg: expect.stringContaining('不能重复入库') })
  await ask(stock.cancelScanRecord, { srid: entered.data![0]!.id }, packer)
  expect(await ask(stock.scanInRecord, box, packer)).toMatchObject({ code: 1 })
})

test('pages of a search follow one another and end', async () => {
  const boss = await tokenOf('boss')
  const pageOf = (page: number) => ask(order.listOrder, { type: 1, page, limit: 40, state: '4,5' }, boss)
  const first = await pageOf(1)
  const rows = [...first.data!.list, ...(await pageOf(2)).data!.list, ...(await pageOf(3)).data!.list]
  expect(first.count).toBeGreaterThan(40)
  expect(new Set(rows.map(({ id }) => id)).size).toBe(first.count)
  expect(rows.every(({ state }) => state === 4 || state === 5)).toBe(true)
})
