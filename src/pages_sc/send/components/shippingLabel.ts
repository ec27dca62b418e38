import type { ContactForm } from '@/api/records/customer'
import type { PrintItem } from '@/api/records/label'
import type { Product } from '@/api/records/product'
import { $user, t } from '@/common'

/** The receiver of goods, as the label shows it. */
export interface Receiver {
  area: string
  username: string
  telephone: string
  trans: string
  remark: string
}

/** Returns the receiver for a contact. The label has room for one carrier only. */
export const receiverOf = (contact?: Partial<Pick<ContactForm, 'address' | 'name' | 'phone' | 'transport'>>): Omit<Receiver, 'remark'> => ({
  area: contact?.address ?? '', username: contact?.name ?? '', telephone: contact?.phone ?? '', trans: contact?.transport?.split(',')[0] ?? '',
})

/** Returns a label. `packs` is the number that it shows, `copies` how many are printed. */
export const shippingLabel = (receiver: Receiver, packs: number, copies: number, goods?: Pick<Product, 'name' | 'number'>): PrintItem => ({
  pname: goods?.name ?? '',
  pnumber: goods?.number ?? '',
  area: `${t('send.pos')}:${receiver.area}`,
  username: `${t('send.getPeople')}:${receiver.username}`,
  telephone: `${t('system.phone')}:${receiver.telephone}`,
  trans: `${t('order.method')}:${receiver.trans}`,
  packDesc: `${t('send.totalUnit')}:${packs}${$user.pack}`,
  remark: `${t('system.remark')}:${receiver.remark}`,
  unit: copies,
})
