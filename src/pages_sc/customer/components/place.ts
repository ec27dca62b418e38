import type { LandmarkForm } from '@/api/records/customer'
import { getProvince } from '@/api/system'
import { $api } from '@/common'
import { needed } from '@/composables/useSave'
import type { Position } from '@/shell/location'

type Address = Pick<LandmarkForm, 'province' | 'city' | 'county' | 'street'>

/** What is around a position: a short name, the parts of the address, and the address in one. Quiet: the user types meanwhile. */
export async function surroundings({ lat, lng }: Position, quiet = false) {
  const ask = quiet ? $api.postUnshown : $api.postForm
  const { address_component: { province, city, district, street }, formatted_addresses: names } =
    (await needed(ask(getProvince, { lat, lng }))).result
  return {
    name: names.rough, parts: { province, city, county: district, street }, district: [province, city, district].join(), address: names.standard_address,
  }
}

export const addressText = ({ province, city, county, street }: Address) => [province, city, county, street].join('')
