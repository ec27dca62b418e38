import { getProvince } from '@/api/system'
import { t } from '@/locale/translate'
import { NoPosition, pickPlace, type PickedPlace, type Position } from '@/shell/location'
import { $api } from './request'
import { settings } from './settings'
import { $Show } from './show'

/** `undefined` if the company has set up no map. */
export const mapTiles = settings.mapTiles ? { url: settings.mapTiles, attribution: settings.mapAttribution } : undefined

/** Lets the user choose a place on a map, which opens at `start` or where the phone is. Says so if the position is unknown. */
export async function choosePlace(start?: Position): Promise<PickedPlace | undefined> {
  try {
    return await pickPlace(start, mapTiles && { tiles: mapTiles, sure: t('system.sure'), cancel: t('system.cancel') })
  } catch (failure) {
    // The map's files may have failed to load.
    if (!(failure instanceof NoPosition)) throw failure
    $Show.error(t(failure.isForbidden ? 'info.error-tips067' : 'info.error-tips068'))
  }
}

/**
 * Looks up the address of a position: a short name, its parts, and the whole address. Resolves with `undefined` if the map service
 * knows none. `quiet`: shows no mask and no refusal, since the user is typing and has not asked for the address.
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

/** Joins the lines of a typed address: a form may wrap it, but labels print it without line breaks. */
export const withoutBreaks = (typed: string) => typed.replace(/\s*\n\s*/g, ' ')

/** Looks up the province, city and district of a position, joined by ",", and its address. */
export async function addressAt(position: Position): Promise<{ district: string; address: string } | undefined> {
  const found = await surroundings(position)
  return found && { district: found.district, address: found.address }
}
