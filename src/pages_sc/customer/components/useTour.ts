import { computed, ref, shallowRef } from 'vue'
import { getRoutePlan } from '@/api/followUp'
import type { Landmark } from '@/api/records/customer'
import { $api, $Show, t } from '@/common'
import type { Position } from '@/shell/location'
import { shortestTour } from './shortestTour'

/** Decodes a route, latitudes and longitudes in turn. Each is given as the change since the last one, in millionths of a degree. */
export function readLine(line: readonly number[]): Position[] {
  const degrees: number[] = []
  line.forEach((part, at) => degrees.push(at < 2 ? part : degrees[at - 2]! + part / 1e6))
  return degrees.flatMap((lat, at) => (at % 2 ? [] : { lat, lng: degrees[at + 1]! }))
}

/** Manages the landmarks that a seller will visit. The seller picks them, gets a short order, and removes them one by one. */
export function useTour(start: () => Promise<Position>) {
  const stops = ref<Landmark[]>([])
  const isOrdered = ref(false)
  const line = shallowRef<Position[]>([])
  const has = ({ id }: Landmark) => stops.value.some((stop) => stop.id === id)

  function clear() {
    stops.value = []
    isOrdered.value = false
    line.value = []
  }
  function remove({ id }: Landmark) {
    stops.value = stops.value.filter((stop) => stop.id !== id)
    if (!stops.value.length) clear()
  }
  function toggle(landmark: Landmark) {
    if (has(landmark)) remove(landmark)
    else stops.value.push(landmark)
  }

  async function plan() {
    const { length } = stops.value
    if (length < 2 || length > 30) return $Show.error(t('info.error-tips030'))
    const from = await start()
    const picked = stops.value
    stops.value = shortestTour([from, ...picked]).slice(1).map((at) => picked[at - 1]!)
    isOrdered.value = true
    const { lat, lng } = stops.value.at(-1)!
    const answer = await $api.postForm(getRoutePlan, {
      slat: from.lat, slng: from.lng, elat: lat, elng: lng, waypoints: stops.value.slice(0, -1).map((stop) => `${stop.lat},${stop.lng}`).join(';'),
    })
    if (answer.code !== 1) return $Show.error(answer.msg)
    if (isOrdered.value) line.value = readLine(answer.data.result?.routes[0]?.polyline ?? [])
  }

  return { stops, isOrdered, line, count: computed(() => stops.value.length), has, toggle, remove, clear, plan }
}
export type Tour = ReturnType<typeof useTour>
