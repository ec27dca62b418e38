/*
 * Mounts the product picker against a played server, whose requests the tests answer by hand, and
 * checks what reaches `itemSelect`. `picker` wraps the mounted component in small actions: `open`
 * asks for a list and answers the request, `tap` and `plus` press buttons, and `chosen` reads the
 * last choice. With `useAmount` the specs are counted and go out together as a list on 确定; without
 * it a single record goes out as soon as it is tapped.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { $user } from '@/common'
import { toast } from '@/shell/overlay'
import { pages } from '@/shell/pages'
import { playServer, type Sent } from '../../tests/page'
import ListProductPicker from './ListProductPicker.vue'

let sent: Sent[]
beforeEach(() => {
  sent = playServer()
  // One test sets this to 2, which changes the unit in the footer from 箱 to 双, so every test has
  // to start from 0 again.
  $user.buyType = 0
})
enableAutoUnmount(afterEach)

const spec = (id: number, color: string, size: string) => ({ id, color, size, img: [], price: 90, unit: 12, wid: 3, stock: 5 })
const shoe = (id: number, ...specs: object[]) =>
  ({ id, name: `鞋${id}`, number: `A${id}`, img: ['a.png'], basePack: '双', packing: '箱', warehouse: 1, price: 80, unit: 10, stock: 30, specs })
const colored = shoe(1, spec(11, '红', '38'), spec(12, '红', '39'), spec(13, '蓝', '38'))

function picker(props: object = {}) {
  const wrapper = mount(ListProductPicker, { props: props as never })
  const vm = wrapper.vm as unknown as { openDialog: (key?: string, value?: string | number) => void }
  const tap = (text: string, at = 0) => wrapper.findAll('button').filter((button) => button.text() === text)[at]!.trigger('click')
  return {
    wrapper, tap,
    // The dialog is opened first because that sends the request. The answer goes to the newest
    // one.
    open: async (products: object[], key?: string, value?: string | number) => {
      vm.openDialog(key, value)
      await sent.at(-1)!.answer({ code: 1, data: products, count: products.length })
    },
    plus: (at: number) => wrapper.findAll('[aria-label="+1"]')[at]!.trigger('click'),
    chosen: () => wrapper.emitted('itemSelect')?.at(-1)?.[0],
  }
}

it('hands over the counted specs that are shown', async () => {
  const { wrapper, open, tap, plus, chosen } = picker({ valid: 2, editMode: true, useAmount: true })
  await open([colored])
  await tap('选择')
  // The fourth "+1" belongs to spec 13. Choosing 红 then hides it, so its count is missing from the
  // total. The first "+1" counts all shown specs: two taps give 2 and 2, and one more on spec 11
  // makes 3 + 2 = 5.
  await plus(3)
  await tap('红')
  await plus(0)
  await plus(0)
  await plus(1)
  expect(wrapper.get('footer').text()).toContain('共 5箱')
  await tap('确定')
  expect(chosen()).toMatchObject([{ id: 1, spid: 11, punit: 12, wid: 3, count: 3 }, { spid: 12, count: 2 }])
})

it('says so when nothing is counted, and names the units', async () => {
  $user.buyType = 2
  const { wrapper, open, tap, chosen } = picker({ editMode: true, useAmount: true })
  await open([colored])
  await tap('选择')
  await tap('确定')
  expect([toast.value?.text, chosen()]).toEqual(['没有数据', undefined])
  expect(wrapper.get('footer').text()).toContain('0双')
})

it('takes a product without specs as a whole, and asks for the spec of the others', async () => {
  const { open, tap, chosen } = picker()
  // The only spec has id 0 and a price of 1, but the expected price of 80, like `wid` and `stock`,
  // comes from the product itself.
  await open([shoe(2, { ...spec(0, '', ''), price: 1 }), colored])
  await tap('选择')
  expect(chosen()).toMatchObject({ id: 2, spid: 0, price: 80, unit: 10, wid: 1, stock: 30, stockParts: 0, color: '' })
  await tap('选择', 1)
  await tap('蓝-38')
  expect(chosen()).toMatchObject({ id: 1, spid: 13, price: 90, unit: 12, wid: 3, stock: 5, color: '蓝' })
})

it('never leaves another shoe open or listed for a scanned one', async () => {
  const { wrapper, open, tap } = picker({ editMode: true })
  await open([colored])
  expect(sent[0]!.fields).toMatchObject({ page: '1', limit: '20', product: '', valid: '0' })
  await tap('选择')
  // Not awaited at once, so that the former shoe must be gone one tick after opening.
  const opening = open([], 'barCode', '690')
  await wrapper.vm.$nextTick()
  expect(wrapper.text()).not.toContain('鞋1')
  await opening
  expect(sent[1]!.fields).toMatchObject({ barCode: '690', page: '1' })
})

it('leads back to the list from a shoe that was not wanted, but never loses counts', async () => {
  const { wrapper, open, tap, plus } = picker({ editMode: true, useAmount: true })
  await open([colored])
  const back = async () => {
    pages.stepBack()
    await wrapper.vm.$nextTick()
    return wrapper.find('.specs').exists()
  }
  await tap('选择')
  expect(await back()).toBe(false)
  await tap('选择')
  // A single count is enough to make the step back leave the specs open.
  await plus(1)
  expect(await back()).toBe(true)
  await open([colored])
  expect(wrapper.get('footer').text()).toContain('1')
})
