import { addCustomer, customerDetail, getCNumber, listCustomer } from '@/api/customer'
import { json } from '@/api/endpoint'
import type { ContactForm, Customer } from '@/api/records/customer'
import { $api, $user } from '@/common'
import { needed } from '@/composables/useSave'

/** Makes a customer of a typed name. One whose creation got no answer is looked for first: he may be there all the same. */
export function useNewCustomer() {
  /** Sent, and nobody knows what became of it. */
  let unanswered: { cname: string; cnumber: string } | undefined

  async function find({ cname, cnumber }: { cname: string; cnumber: string }): Promise<Customer | undefined> {
    const namesakes = await needed($api.postForm(listCustomer, { cname, page: 1, limit: 20 }))
    const created = namesakes.find((customer) => customer.cnumber === cnumber)
    return created && needed($api.postForm(customerDetail, { id: created.id }))
  }

  return async (cname: string, contact?: ContactForm): Promise<Customer> => {
    if (unanswered?.cname !== cname) unanswered = undefined
    const found = unanswered && await find(unanswered)
    if (found) return found
    const cnumber = unanswered?.cnumber ?? await needed($api.postForm(getCNumber))
    const phone = contact?.phone ?? ''
    unanswered = { cname, cnumber }
    const answer = await $api.postForm(addCustomer, {
      cnumber, cname, valid: 1, phone, username: phone, emp: $user.id, password: $user.cuspass,
      contacts: json(phone ? [{ ...contact!, name: cname }] : []),
    })
    unanswered = undefined
    return needed(answer)
  }
}
