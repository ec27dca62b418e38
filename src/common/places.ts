import { getProvince } from '@/api/system'
import { t } from '@/locale/translate'
import { pickPlace, type NoPosition, type PickedPlace, type Position } from '@/shell/location'
import { $api } from './request'
import { settings } from './settings'
import { $Show } from './show'

/** Nothing where the company has no map. */
export const mapTiles = settings.mapTiles ? { url: settings.mapTiles, attribution: settings.mapAttribution } : undefined

/** Lets the user point at a place, on a map that opens at `start` or where the phone is. A failure is shown. */
export async function choosePlace(start?: Position): Promise<PickedPlace | undefined> {
  try {
    return await pickPlace(start, mapTiles && { tiles: mapTiles, sure: t('system.sure'), cancel: t('system.cancel') })
  } catch (failure) {
    $Show.error(t((failure as NoPosition).isForbidden ? 'info.error-tips067' : 'info.error-tips068'))
  }
}

/** What the server knows of a place: the names of its province, city and district joined by ",", and its address. */
export async function addressAt({ lat, lng }: Position): Promise<{ district: string; address: string } | undefined> {
  const answer = await $api.postForm(getProvince, { lat, lng })
  if (answer.code !== 1) return void $Show.error(answer.msg)
  const { address_component: { province, city, district }, formatted_addresses: { standard_address } } = answer.data.result
  return { district: [province, city, district].join(), address: standard_address }
}
