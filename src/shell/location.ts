import { h, render, watch } from 'vue'
import { showMask } from './overlay'
import { coverPage, topPage } from './pages'

/** A position in degrees of gcj02, the coordinate system of Chinese maps. */
export interface Position { lat: number; lng: number }

/** A place that the user has chosen. Name and address are empty if they are unknown. */
export interface PickedPlace extends Position { name: string; address: string }

/** The address of a map's tiles, with `{z}/{x}/{y}` in it, and the copyright notice that the map shows. */
export interface Tiles { url: string; attribution: string }
export interface PickerOptions { tiles: Tiles; sure: string; cancel: string }

/** Where a map opens if the phone's position is unknown. */
export const usualPlace: Position = { lat: 30.164909, lng: 121.372206 }

export class NoPosition extends Error {
  constructor(message: string, readonly isForbidden: boolean) {
    super(message)
  }
}

/** Returns the phone's position. Rejects with a `NoPosition` if the phone does not know it or the user forbids it. */
export function currentPosition(): Promise<Position> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(toChinaMaps({ lat: coords.latitude, lng: coords.longitude })),
      ({ message, code, PERMISSION_DENIED }) => reject(new NoPosition(message, code === PERMISSION_DENIED)),
      { enableHighAccuracy: true, timeout: 10_000, maximumAge: 30_000 },
    )
  })
}

/**
 * Lets the user choose a place on a map, which opens at `start` or where the phone is. Resolves with `undefined` if the user
 * cancels. Without `options` there is no map: it returns the phone's position, and rejects like `currentPosition`.
 */
export async function pickPlace(start?: Position, options?: PickerOptions): Promise<PickedPlace | undefined> {
  const unmask = showMask('')
  try {
    const place = (options && start) ?? await currentPosition().catch((failure) => {
      if (!options) throw failure
      return usualPlace
    })
    const chosen = options ? await pointAt(place, options, unmask) : place
    return chosen && { ...chosen, name: '', address: '' }
  } finally {
    unmask()
  }
}

async function pointAt(start: Position, options: PickerOptions, opened: () => void): Promise<Position | undefined> {
  const { default: MapPicker } = await import('./MapPicker.vue')
  opened()
  return new Promise((resolve) => {
    const host = document.body.appendChild(document.createElement('div'))
    const close = (place?: Position) => {
      stopWatching()
      uncover()
      render(null, host)
      host.remove()
      resolve(place)
    }
    const uncover = coverPage(() => close())
    const stopWatching = watch(topPage, () => close())
    render(h(MapPicker, { start, options, onDone: close }), host)
  })
}

const earthRadius = 6378245
const flattening = 0.00669342162296594323

/** Converts satellite coordinates (WGS 84) to those of Chinese maps, which are shifted by some hundred metres. */
export function toChinaMaps({ lat, lng }: Position): Position {
  const isInChina = lng > 72.004 && lng < 137.8347 && lat > 0.8293 && lat < 55.8271
  if (!isInChina) return { lat, lng }
  const x = lng - 105
  const y = lat - 35
  const wave = (size: number, angle: number) => size * Math.sin(angle * Math.PI)
  const shared = (wave(20, 6 * x) + wave(20, 2 * x)) * 2 / 3
  const north = -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * Math.sqrt(Math.abs(x)) + shared
    + (wave(20, y) + wave(40, y / 3) + wave(160, y / 12) + wave(320, y / 30)) * 2 / 3
  const east = 300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * Math.sqrt(Math.abs(x)) + shared
    + (wave(20, x) + wave(40, x / 3) + wave(150, x / 12) + wave(300, x / 30)) * 2 / 3
  const latitude = lat * Math.PI / 180
  const bend = 1 - flattening * Math.sin(latitude) ** 2
  return {
    lat: lat + north * 180 / (earthRadius * (1 - flattening) / bend ** 1.5 * Math.PI),
    lng: lng + east * 180 / (earthRadius / Math.sqrt(bend) * Math.cos(latitude) * Math.PI),
  }
}
