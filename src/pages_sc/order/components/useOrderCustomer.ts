import { ref, type Ref } from 'vue'
import { customerDetail } from '@/api/customer'
import { productGetList } from '@/api/product'
import type { ContactForm } from '@/api/records/customer'
import { $api, $Show, $user } from '@/common'
import type { CartModel } from '@/common/cart'
import type { PickedCustomer } from '@/components/ListCustomerPicker.vue'
import { useNewCustomer } from '@/flows/customer/useNewCustomer'
import { usePage } from '@/shell/pages'
import { setCustomer, type OrderForm } from './orderForm'

/** Who a new order is for, and the cart at the prices that hold for him. A new name becomes a customer with the order. */
export function useOrderCustomer(orderForm: Ref<OrderForm>, shopingCart: CartModel) {
  const contact = ref<ContactForm>({ name: '', phone: '', transport: '', transportId: '', address: '', main: 1, district: '' })
  /** The customer is to be read: at first, and when somebody may have changed him. */
  const customerInit = ref(true)
  const isPriced = ref(false)
  const createCustomer = useNewCustomer()
  /** The prices of another customer must not arrive last. */
  let newest = 0
  const { customer } = usePage().query
  if (customer) $user.tempcid = Number(customer)

  /** Customers order for themselves; an employee for whom the address names, or goes on with whom he chose last. */
  async function load() {
    const own = ++newest
    isPriced.value = false
    const id = $user.userType === 0 ? $user.tempcid : $user.id
    if (customerInit.value && id) {
      const answer = await $api.postForm(customerDetail, { id })
      if (own !== newest) return
      // Nobody, when he was deleted meanwhile: the next attempt does without him.
      $user.tempcid = answer.data ? id : 0
      if (answer.code !== 1) return $Show.error(answer.msg)
      if (answer.data) setCustomer(orderForm.value, answer.data)
    }
    customerInit.value = false
    const ids = shopingCart.getProductList()
    if (ids.length) {
      const answer = await $api.postForm(productGetList, { id: ids.join(), valid: 1, limit: ids.length, cid: orderForm.value.cid || undefined })
      if (own !== newest) return
      if (answer.code !== 1) return $Show.error(answer.msg)
      shopingCart.updateItemList(answer.data, ids)
    }
    isPriced.value = true
  }

  function choose({ id, name = '' }: Partial<PickedCustomer> & { id: number }) {
    if (id) $user.tempcid = id
    else Object.assign(orderForm.value, { cid: 0, cname: name, invoicetype: 0 })
    customerInit.value = id > 0
    return load()
  }

  const create = async () => setCustomer(orderForm.value, await createCustomer(orderForm.value.cname, contact.value))
  return { contact, customerInit, isPriced, load, choose, create }
}
