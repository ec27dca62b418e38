import { getProvince } from '@/api/system'
import { t } from '@/locale/translate'
import { currentPosition, pickPlace, type NoPosition, type Position } from '@/shell/location'
import { showMask } from '@/shell/overlay'
import { $api } from './request'
import { $Show } from './show'

export interface FoundAddress extends Position {
  /** Province, city and district, joined by ",". */
  district: string
  address: string
}

/** Where the phone is; a failure is shown. */
export async function locate(): Promise<Position | undefined> {
  const unmask = showMask(t('info.request'))
  try {
    return await currentPosition()
  } catch (failure) {
    $Show.error(t((failure as NoPosition).isForbidden ? 'info.error-tips067' : 'info.error-tips068'))
  } finally {
    unmask()
  }
}

/** Lets the user point at a place, beginning where the phone is, and asks the server for its address. */
export async function findAddress(start?: Position): Promise<FoundAddress | undefined> {
  const from = start ?? await locate()
  const place = from && await pickPlace(from)
  if (!place) return
  const { lat, lng } = place
  const answer = await $api.postForm(getProvince, { lat, lng })
  if (answer.code !== 1) return void $Show.error(answer.msg)
  const { address_component: { province, city, district }, formatted_addresses: { standard_address: address } } = answer.data.result
  return { lat, lng, district: [province, city, district].join(), address }
}
