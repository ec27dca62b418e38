import { addCustomer, customerDetail, getCNumber, listCustomer } from '@/api/customer'
import { json } from '@/api/endpoint'
import type { ContactForm, Customer } from '@/api/records/customer'
import { $api, $user } from '@/common'
import { findOut } from '@/composables/findAgain'
import { needed } from '@/composables/useSave'

interface Named { cname: string; cnumber: string }

/** A customer whose creation got no answer, if he is there all the same. */
export async function findCreated({ cname, cnumber }: Named): Promise<Customer | undefined> {
  const namesakes = await needed($api.postForm(listCustomer, { cname, cnumber, page: 1, limit: -1 }))
  const created = namesakes.find((customer) => customer.cnumber === cnumber && customer.cname === cname)
  return created && needed($api.postForm(customerDetail, { id: created.id }))
}

/** Makes a customer of a typed name. Without a first password he gets no account. */
export function useNewCustomer() {
  /** Sent, and nobody knows what became of it. */
  let unanswered: Named | undefined

  return async (cname: string, contact?: ContactForm): Promise<Customer> => {
    if (unanswered?.cname !== cname) unanswered = undefined
    const found = unanswered && await findOut(() => findCreated(unanswered!))
    if (found) return found
    const cnumber = unanswered?.cnumber ?? await needed($api.postForm(getCNumber))
    const phone = contact?.phone ?? ''
    unanswered = { cname, cnumber }
    const answer = await $api.postForm(addCustomer, {
      cnumber, cname, valid: 1, phone, username: $user.cuspass && phone, emp: $user.id, password: $user.cuspass,
      contacts: json(phone ? [{ ...contact!, name: cname }] : []),
    })
    unanswered = undefined
    // Some servers answer with his id alone.
    return { ...await needed(answer), cname, cnumber }
  }
}
