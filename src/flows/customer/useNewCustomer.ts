import { addCustomer, customerDetail, getCNumber, listCustomer } from '@/api/customer'
import { json } from '@/api/endpoint'
import type { ContactForm, Customer, CustomerRow } from '@/api/records/customer'
import { $api, $user } from '@/common'
import { subjectOf } from '@/common/journal'
import { Refused } from '@/common/request'
import { make } from '@/composables/deliver'
import { alike, type NewRecord } from '@/composables/findAgain'
import { needed, to } from '@/composables/useSave'

interface Named { cname: string; cnumber: string }

/** How to find a new customer again if the answer was lost. */
export const lostCustomer: NewRecord<Named, Customer, CustomerRow> & { adds: typeof addCustomer } = {
  adds: addCustomer,
  like: (sent, read) => alike(read(listCustomer, { cnumber: sent.cnumber, page: 1, limit: -1 }), sent, 'cnumber'),
  name: ({ cname, cnumber, phone }) => `${cname} ${phone} ${cnumber}`,
  made: async ([created]) => created && needed($api.postForm(customerDetail, { id: created.id })),
}

/** Makes a customer from a typed name. The customer gets an account only if the company has set a first password. */
export function useNewCustomer() {
  /** The name and number of the last try. The next one uses the same number if the server has not answered. */
  let drawn: Named | undefined

  return async (cname: string, contact?: ContactForm): Promise<Customer> => {
    if (drawn?.cname !== cname) drawn = { cname, cnumber: await needed($api.postForm(getCNumber)) }
    const { cnumber } = drawn
    const phone = contact?.phone ?? ''
    const customer = await make(to(addCustomer, {
      cnumber, cname, valid: 1, phone, username: $user.cuspass && phone, emp: $user.id, password: $user.cuspass,
      contacts: json(phone ? [{ ...contact!, name: cname }] : []),
    }), lostCustomer, subjectOf(addCustomer, cname)).catch((error: unknown) => {
      // A colleague may have taken the number.
      if (error instanceof Refused) drawn = undefined
      throw error
    })
    drawn = undefined
    // Some servers return only the customer's id.
    return { ...customer, cname, cnumber: customer.cnumber || cnumber }
  }
}
