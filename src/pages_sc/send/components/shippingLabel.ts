import type { ContactForm } from '@/api/records/customer'
import type { PrintItem } from '@/api/records/label'
import type { Product } from '@/api/records/product'
import { $user, t } from '@/common'

/** Where goods go, as it stands on their label. */
export interface Receiver {
  area: string
  username: string
  telephone: string
  trans: string
  remark: string
}

/** The label has room for one carrier. */
export const receiverOf = (contact?: Partial<Pick<ContactForm, 'address' | 'name' | 'phone' | 'transport'>>): Omit<Receiver, 'remark'> => ({
  area: contact?.address ?? '', username: contact?.name ?? '', telephone: contact?.phone ?? '', trans: contact?.transport?.split(',')[0] ?? '',
})

/** `packs` stands on the label; printed are `copies`. */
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
