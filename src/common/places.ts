import { getProvince } from '@/api/system'
import { t } from '@/locale/translate'
import { NoPosition, pickPlace, type PickedPlace, type Position } from '@/shell/location'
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
    // The map's own files may be lost, too.
    if (!(failure instanceof NoPosition)) throw failure
    $Show.error(t(failure.isForbidden ? 'info.error-tips067' : 'info.error-tips068'))
  }
}

/**
 * What is around a position: a short name, the parts of the address, and the address in one. Settles with nothing where the map
 * service knows none. `quiet`: the user types meanwhile, and has not asked for it.
 */
export async function surroundings({ lat, lng }: Position, quiet = false) {
  const answer = await (quiet ? $api.postUnshown : $api.postForm)(getProvince, { lat, lng })
  const found = answer.code === 1 ? answer.data.result : undefined
  if (!found) return quiet ? undefined : void $Show.error(answer.code === 1 ? t('info.error-tips068') : answer.msg)
  const { address_component: { province, city, district, street }, formatted_addresses: names } = found
  return {
    name: names?.rough ?? '', parts: { province, city, county: district, street }, district: [province, city, district].join(),
    address: names?.standard_address ?? '',
  }
}

/** An address may fill several lines of a form, but has none of its own: labels print it. */
export const withoutBreaks = (typed: string) => typed.replace(/\s*\n\s*/g, ' ')

/** The names of its province, city and district joined by ",", and its address. */
export async function addressAt(position: Position): Promise<{ district: string; address: string } | undefined> {
  const found = await surroundings(position)
  return found && { district: found.district, address: found.address }
}
