import { addCustomer, getCNumber } from '@/api/customer'
import { json } from '@/api/endpoint'
import type { ContactForm, Customer } from '@/api/records/customer'
import { $api, $user } from '@/common'
import { needed } from '@/composables/useSave'

export const newContact = (): ContactForm => ({ name: '', phone: '', transport: '', transportId: '', address: '', main: 1, district: '' })

/** Creates customers on the way, from little more than a name. */
export function useNewCustomer() {
  /** Asked for again only after a refusal: after a lost answer the server knows by it that the customer is the same. */
  let cnumber = ''

  return async function create(cname: string, contact: ContactForm): Promise<Customer> {
    const phone = contact.phone ?? ''
    cnumber ||= await needed($api.postForm(getCNumber))
    const answer = await $api.postForm(addCustomer, {
      cnumber, cname, valid: 1, phone, username: phone, emp: $user.id, password: $user.cuspass,
      contacts: json(phone ? [{ ...contact, name: cname }] : []),
    })
    cnumber = ''
    return needed(answer)
  }
}
