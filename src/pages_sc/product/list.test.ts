/*
 * Drives the two product list pages as a user would, against a played server. Each test opens a
 * page, which answers its first list request, then taps, types or scans, and finally compares the
 * shown counts, the stored cart or the fields of the latest request. Tests that start with goods
 * in the cart must store them before the page is opened.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { $OuterScan, $ScanEquip, $user } from '@/common'
import { $cart } from '@/common/cart'
import SearchPanel from '@/components/SearchPanel.vue'
import { storage } from '@/shell/storage'
import { pageAt, playServer, typeNumber } from '../../../tests/page'
import FlatList from './flist.vue'
import List from './list.vue'

// Removes each mounted page after its test, so that it can't react to what the next one does.
enableAutoUnmount(afterEach)
beforeEach(() => {
  $user.init()
  $user.userType = 0
  $user.limits = ['showProductPrice', 'editOrderPrice', 'addOrder']
  $ScanEquip.outerEquip = 1
})

/**
 * Every spec has 12 units to a pack and a price of 10, on which the totals below rest.
 */
const spec = (id: number, color = '', size = '') => ({ id, color, size, unit: 12, price: 10 })
const insole = { id: 1, number: 'A1', name: '鞋垫', unit: 12, packing: '件', basePack: '双', img: [], specs: [spec(10)] }
const shoe = { ...insole, id: 2, number: 'A2', name: '单鞋', specs: [spec(21, '黑', '37'), spec(22, '黑', '38'), spec(23, '白', '37')] }

/**
 * Opens a page and answers its first list request. The server has to be played before mounting,
 * because the page asks for its list as it starts.
 */
async function open(component: Component, query: Record<string, string> = {}, products: object[] = [insole, shoe]) {
  const sent = playServer()
  const page = mount(component, { global: { provide: pageAt('/pages_sc/product/list', query) } })
  // Evaluated anew at each call, so `answer` and `fields` refer to the latest list request, not to
  // the first.
  const lists = () => sent.filter(({ path }) => path.endsWith('/getList'))
  const tap = (selector: string, at = 0) => page.findAll(selector)[at]!.trigger('click')
  const answer = (data: object[]) => lists().at(-1)!.answer({ code: 1, data, count: data.length })
  await flushPromises()
  await answer(products)
  return {
    page, tap, answer,
    fields: () => lists().at(-1)!.fields,
    /** By its text. */
    press: (text: string) => page.findAll('button').find((button) => button.text() === text)!.trigger('click'),
    counts: (within: string) => page.findAll(`${within} .number`).map((count) => count.text()),
  }
}
/**
 * Reads the stored cart and not the page, as spec id, count and price of each line.
 */
const cart = () => JSON.parse(storage.get('shopingcart2')).map(({ spid, count, price }: Record<string, number>) => [spid, count, price])

it('counts where the product stands, at the price that was agreed', async () => {
  const { page, tap, counts } = await open(List)
  await tap('article [aria-label="-1"]')
  expect(storage.get('shopingcart2')).toBe('')
  await tap('article [aria-label="+1"]')
  await tap('article .number')
  await typeNumber('15')
  await tap('article .price')
  await typeNumber('9.5')
  expect(cart()).toEqual([[10, 15, 9.5]])
  expect(page.get('.cart').text()).toBe('已选1种,共15件')

  // Emptying the count ends the agreement too: the next piece costs 10 again, not 9.5.
  await tap('article .number')
  await typeNumber('')
  expect(counts('article')).toEqual(['0件'])
  await tap('article [aria-label="+1"]')
  expect(cart()).toEqual([[10, 1, 10]])
})

it('counts all specs that the filter leaves', async () => {
  const { page, tap, press, counts } = await open(List)
  await press('选属性')
  // The second spec, black 38, is counted by hand because the filter for 37 is about to hide it.
  await tap('.spec [aria-label="+1"]', 1)
  await tap('.filter')
  await press('37')
  expect(page.get('.filter').text()).toBe('37')
  // The tools act on the two specs in size 37 that are left: two up and one down makes 1 each.
  await tap('.tools [aria-label="+1"]')
  await tap('.tools [aria-label="+1"]')
  await tap('.tools [aria-label="-1"]')
  await press('黑')
  expect(counts('.spec')).toEqual(['1件'])
  await press('重置')
  expect(counts('.spec')).toEqual(['1件', '1件', '1件'])
  // 3 packs of 12 units at 10 make 360.
  expect(page.get('.total').text()).toBe('总计:￥360.00已选3件')
  expect(page.get('.van-badge').text()).toBe('3')
})

it('removes one of several lines of a spec, and shows the next', async () => {
  // Both lines have the same id and spec id, so neither tells which of them is to go.
  const line = { id: 1, spid: 10, number: 'A1', name: '鞋垫', unit: 12, price: 10, num: 0, unselect: false }
  storage.set('shopingcart2', JSON.stringify([{ ...line, count: 6 }, { ...line, count: 12 }]))
  const { tap, press, counts } = await open(List)
  await tap('.cart')
  await tap('[aria-label="删除"]')
  expect(counts('article')).toEqual(['12件'])
  await press('清空')
  expect([counts('article'), cart()]).toEqual([['0件'], []])
})

it('orders goods that were left out once they are counted in the cart', async () => {
  storage.set('shopingcart2', JSON.stringify([{ id: 1, spid: 10, number: 'A1', name: '鞋垫', unit: 12, price: 10, count: 1, num: 0, unselect: true }]))
  const { tap } = await open(List)
  await tap('.cart')
  await tap('.line [aria-label="+1"]')
  // One that was stored as left out and one that was added: the line now counts in full.
  expect($cart.maxUnit).toBe(2)
})

it('drops the product it was opened for with the first search', async () => {
  const { page, fields } = await open(List, { pid: '7' })
  expect(fields()).toEqual({ id: '7', valid: '1', page: '1', limit: '10', cmp: '' })
  page.getComponent(SearchPanel).vm.$emit('search', 'product', '靴')
  // The product id must be gone, or the search would stay within the product that the page was
  // opened for.
  expect(fields()).toEqual({ product: '靴', order: 'desc', valid: '1', page: '1', limit: '10', cmp: '' })
})

it('goes from one scanned shoe to the next', async () => {
  const { page, press, answer, fields } = await open(List, { id: '2' }, [shoe])
  const isOpen = () => page.findAll('.spec').length > 0
  await vi.waitFor(() => expect(isOpen()).toBe(true), 2000)
  await press('确定')
  // The page sets the handler in its own time. Until then the call throws, and `waitFor` tries
  // again.
  await vi.waitFor(() => $OuterScan.tempFunc!('690,6912'))
  await flushPromises()
  // Of a scanned text with two parts, the second is the bar code.
  expect(fields()).toMatchObject({ barCode: '6912', valid: '1' })
  expect(fields()).not.toHaveProperty('id')
  await answer([])
  await press('扫码下单')
  // A text with three parts leaves the former bar code as the last one asked for.
  $OuterScan.tempFunc!('a,b,c')
  await flushPromises()
  expect(fields().barCode).toBe('6912')
})

it('makes a line of every quantity where orders need it', async () => {
  const { tap, press, counts } = await open(FlatList)
  await press('新增件')
  // The blank and the 0 make no line. 12 and 6 make one each, and the later one comes first in the
  // cart.
  await typeNumber('12,,6,0')
  await press('选属性')
  await tap('.spec .van-button', 2)
  await typeNumber('3')
  expect(cart()).toEqual([[23, 3, 10], [10, 6, 10], [10, 12, 10]])

  await tap('.cart')
  // The last line is changed before the first is emptied, since removing a line moves up those
  // behind it.
  for (const [at, typed] of [[2, '7'], [0, '']] as const) {
    await tap('.line .number', at)
    await typeNumber(typed)
  }
  expect(counts('.line')).toEqual(['6件', '7件'])
})
