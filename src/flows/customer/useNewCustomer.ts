import { addCustomer, customerDetail, getCNumber, listCustomer } from '@/api/customer'
import { json } from '@/api/endpoint'
import type { ContactForm, Customer } from '@/api/records/customer'
import { $api, $user } from '@/common'
import { subjectOf } from '@/common/journal'
import { createDelivery } from '@/composables/deliver'
import { needed, to } from '@/composables/useSave'

interface Named { cname: string; cnumber: string }

/** How a customer whose creation got no answer is found again. */
export const lostCustomer = {
  async arrived({ cname, cnumber }: Named): Promise<Customer | undefined> {
    const namesakes = await needed($api.postForm(listCustomer, { cname, cnumber, page: 1, limit: -1 }))
    const created = namesakes.find((customer) => customer.cnumber === cnumber && customer.cname === cname)
    return created && needed($api.postForm(customerDetail, { id: created.id }))
  },
  known: ({ cname, cnumber }: Named) => `[${cnumber}]${cname}`,
}

/** Makes a customer of a typed name. Without a first password he gets no account. */
export function useNewCustomer() {
  const { make } = createDelivery()
  /** Until the server has answered, the next try goes under the same number. */
  let drawn: Named | undefined

  return async (cname: string, contact?: ContactForm): Promise<Customer> => {
    if (drawn?.cname !== cname) drawn = { cname, cnumber: await needed($api.postForm(getCNumber)) }
    const { cnumber } = drawn
    const phone = contact?.phone ?? ''
    const customer = await make(to(addCustomer, {
      cnumber, cname, valid: 1, phone, username: $user.cuspass && phone, emp: $user.id, password: $user.cuspass,
      contacts: json(phone ? [{ ...contact!, name: cname }] : []),
    }), lostCustomer, subjectOf(addCustomer, cname))
    drawn = undefined
    // Some servers answer with his id alone.
    return { ...customer, cname, cnumber }
  }
}
