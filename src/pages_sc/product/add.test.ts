/*
 * Mounts the product form on a played server and checks when it can be saved and which requests
 * that takes. `openForm` returns the page with helpers that tap a button by its text and find the
 * latest request for a path. The tests answer step by step, because an answer decides what the
 * page offers or sends next.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import { $user } from '@/common'
import { pageAt, playServer } from '../../../tests/page'
import Add from './add.vue'

// Without this, a page from one test would stay mounted during the next.
enableAutoUnmount(afterEach)

function openForm(query: Record<string, string> = {}) {
  const sent = playServer()
  const page = mount(Add, { global: { provide: pageAt('/pages_sc/product/add', query) } })
  const buttons = (text: string) => page.findAll('button').filter((button) => button.text() === text)
  return {
    page, sent, buttons,
    // Takes the latest match because a retry or a second save sends the same path again.
    last: (path: string) => sent.filter((request) => request.path.endsWith(path)).at(-1)!,
    async tap(text: string) {
      await buttons(text)[0]!.trigger('click')
      await flushPromises()
    },
  }
}

it('offers no saving before the product is there', async () => {
  const { sent, buttons, last, tap } = openForm({ id: '8' })
  await last('listWarehouse').answer({ code: 1, data: [] })
  await last('productDetail').lose()
  expect(buttons('保存')).toHaveLength(0)
  await tap('再试一次')
  await last('listWarehouse').answer({ code: 1, data: [] })
  const stored = { code: 1, data: { id: 8, number: 'A8', name: '单鞋', basePack: '双', packing: '件', unit: 12, price: 0, warehouse: 1, valid: 7 } }
  await last('productDetail').answer(stored)
  await tap('保存')
  await last('productDetail').answer(stored)
  // The price 0 must arrive as "0" and not as an empty text. The stored answer has no specs, yet
  // the field still goes out as an empty JSON list.
  expect(last('editProduct').fields).toMatchObject({ id: '8', number: 'A8', price: '0', specs: '[]' })
  expect(sent.some(({ path }) => path.endsWith('getPnumber'))).toBe(false)
})

it('draws a number for a new product without one, and another after a refusal: a colleague may have drawn the same', async () => {
  $user.warehouse = 2
  const { page, sent, last, tap } = openForm()
  await last('listWarehouse').answer({ code: 1, data: [{ id: 2, name: '电商仓' }] })
  await page.findAll('input')[1]!.setValue('单鞋')
  await tap('保存')
  await last('getPnumber').answer({ code: 0, msg: '没有编号' })
  await tap('保存')
  await last('getPnumber').answer({ code: 1, data: 'RB7' })
  await last('addProduct').answer({ code: 0, msg: '编号已存在' })
  await tap('保存')
  await last('getPnumber').answer({ code: 1, data: 'RB8' })
  // The filter drops the warehouse request. Two draws in a row show that a refused draw saves
  // nothing, and the third that RB7 is not used again after its refusal.
  expect(sent.map(({ path }) => path.split('/').at(-1)).filter((name) => /Pnumber|addProduct/.test(name!)))
    .toEqual(['getPnumber', 'getPnumber', 'addProduct', 'getPnumber', 'addProduct'])
  // The warehouse comes from `$user`, as nothing was chosen in the form.
  expect(last('addProduct').fields).toMatchObject({ id: '', number: 'RB8', warehouse: '2', unit: '20' })
})
