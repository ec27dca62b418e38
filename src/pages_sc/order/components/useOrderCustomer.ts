import { ref, type Ref } from 'vue'
import { addCustomer, customerDetail, getCNumber, listCustomer } from '@/api/customer'
import { json } from '@/api/endpoint'
import { productGetList } from '@/api/product'
import type { ContactForm, Customer } from '@/api/records/customer'
import { $api, $Show, $user } from '@/common'
import type { CartModel } from '@/common/cart'
import type { PickedCustomer } from '@/components/ListCustomerPicker.vue'
import { needed } from '@/composables/useSave'
import { setCustomer, type OrderForm } from './orderForm'

/** Who a new order is for, and the cart at the prices that hold for him. A new name becomes a customer with the order. */
export function useOrderCustomer(orderForm: Ref<OrderForm>, shopingCart: CartModel) {
  const contact = ref<ContactForm>({ name: '', phone: '', transport: '', transportId: '', address: '', main: 1, district: '' })
  /** The customer is to be read: at first, and when somebody may have changed him. */
  const customerInit = ref(true)
  const isPriced = ref(false)
  /** That of a customer whose creation got no answer: he may be there all the same. */
  let cnumber = ''

  /** Customers order for themselves; an employee goes on with whom he chose last. */
  async function load() {
    isPriced.value = false
    const id = $user.userType === 0 ? $user.tempcid : $user.id
    if (customerInit.value && id) {
      $user.tempcid = 0
      const answer = await $api.postForm(customerDetail, { id })
      if (answer.code !== 1) return $Show.error(answer.msg)
      // Nobody, when he was deleted meanwhile.
      if (answer.data) {
        $user.tempcid = id
        setCustomer(orderForm.value, answer.data)
      }
    }
    customerInit.value = false
    await refresh()
  }

  async function refresh() {
    const ids = shopingCart.getProductList()
    if (ids.length) {
      const answer = await $api.postForm(productGetList, { id: ids.join(), valid: 1, limit: ids.length, cid: orderForm.value.cid || undefined })
      if (answer.code !== 1) return $Show.error(answer.msg)
      shopingCart.updateItemList(answer.data, ids)
    }
    isPriced.value = true
  }

  function choose({ id, name }: PickedCustomer) {
    if (id) $user.tempcid = id
    else Object.assign(orderForm.value, { cid: 0, cname: name, invoicetype: 0 })
    customerInit.value = id > 0
    return load()
  }

  async function create() {
    const { cname } = orderForm.value
    setCustomer(orderForm.value, await findCreated(cname) ?? await createNew(cname))
  }

  async function findCreated(cname: string): Promise<Customer | undefined> {
    if (!cnumber) return
    const namesakes = await needed($api.postForm(listCustomer, { cname, page: 1, limit: 20 }))
    const created = namesakes.find((customer) => customer.cnumber === cnumber)
    return created && needed($api.postForm(customerDetail, { id: created.id }))
  }

  async function createNew(cname: string): Promise<Customer> {
    const { phone = '' } = contact.value
    cnumber ||= await needed($api.postForm(getCNumber))
    const answer = await $api.postForm(addCustomer, {
      cnumber, cname, valid: 1, phone, username: phone, emp: $user.id, password: $user.cuspass,
      contacts: json(phone ? [{ ...contact.value, name: cname }] : []),
    })
    cnumber = ''
    return needed(answer)
  }
  return { contact, customerInit, isPriced, load, choose, create }
}
