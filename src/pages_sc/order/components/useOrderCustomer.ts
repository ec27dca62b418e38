import { ref, type Ref } from 'vue'
import { customerDetail } from '@/api/customer'
import { productGetList } from '@/api/product'
import type { ContactForm } from '@/api/records/customer'
import { $api, $Show, $user } from '@/common'
import { $cart } from '@/common/cart'
import type { PickedCustomer } from '@/components/ListCustomerPicker.vue'
import { useNewCustomer } from '@/flows/customer/useNewCustomer'
import { usePage } from '@/shell/pages'
import { setCustomer, type OrderForm } from './orderForm'

/** Manages the customer of a new order, and the prices in the cart. A new name becomes a customer when the order is saved. */
export function useOrderCustomer(orderForm: Ref<OrderForm>) {
  const contact = ref<ContactForm>({ name: '', phone: '', transport: '', transportId: '', address: '', main: 1, district: '' })
  /** Set if the customer must be read: at first, and when the customer's record may have changed. */
  const customerInit = ref(true)
  const isPriced = ref(false)
  const createCustomer = useNewCustomer()
  /** Counts the calls of `load`, so that late prices for another customer are ignored. */
  let newest = 0
  const { customer } = usePage().query
  if (customer) $user.tempcid = Number(customer)

  /** Reads the customer and the prices. Customers order for themselves, employees for the one in the address or their last one. */
  async function load() {
    const own = ++newest
    isPriced.value = false
    const id = $user.userType === 0 ? $user.tempcid : $user.id
    if (customerInit.value && id) {
      const answer = await $api.postForm(customerDetail, { id })
      if (own !== newest) return
      // A customer who was deleted meanwhile is forgotten.
      $user.tempcid = answer.data ? id : 0
      if (answer.code !== 1) return $Show.error(answer.msg)
      if (answer.data) setCustomer(orderForm.value, answer.data)
    }
    customerInit.value = false
    const ids = $cart.getProductList()
    if (ids.length) {
      const answer = await $api.postForm(productGetList, { id: ids.join(), valid: 1, limit: ids.length, cid: orderForm.value.cid || undefined })
      if (own !== newest) return
      if (answer.code !== 1) return $Show.error(answer.msg)
      $cart.updateItemList(answer.data, ids)
    }
    isPriced.value = true
  }

  function choose({ id, name = '' }: Partial<PickedCustomer> & { id: number }) {
    $user.tempcid = id
    if (!id) Object.assign(orderForm.value, { cid: 0, cname: name, invoicetype: 0 })
    customerInit.value = id > 0
    return load()
  }

  /** Reads the chosen customer again when the user returns, since the record may have changed. A new name stays. */
  function readOnReturn() {
    if (orderForm.value.cid <= 0) return
    $user.tempcid = orderForm.value.cid
    customerInit.value = true
  }

  const create = async () => setCustomer(orderForm.value, await createCustomer(orderForm.value.cname, contact.value))
  return { contact, readOnReturn, isPriced, load, choose, create }
}
