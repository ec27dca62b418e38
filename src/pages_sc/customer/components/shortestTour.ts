import type { Position } from '@/shell/location'

const earthRadius = 6378.137
const ants = 50
const rounds = 100

/** Returns the straight distance in kilometres, rounded to ten metres. */
function distance(one: Position, other: Position) {
  const [from, to, east] = [one.lat, other.lat, one.lng - other.lng].map((degrees) => degrees * Math.PI / 180) as [number, number, number]
  const half = Math.sin((from - to) / 2) ** 2 + Math.cos(from) * Math.cos(to) * Math.sin(east / 2) ** 2
  return Math.round(2 * Math.asin(Math.sqrt(half)) * earthRadius * 100) / 100
}

/**
 * Finds a short way from the first point through all others and back, and returns it as their indices. Thirty points have too
 * many orders to try them all. So simulated ants walk at random, but prefer near points and the ways of earlier short tours.
 */
export function shortestTour(points: readonly Position[]): number[] {
  const distances = points.map((one) => points.map((other) => distance(one, other)))
  const scents = points.map(() => points.map(() => 1))
  let best = { path: points.map((_point, at) => at), length: Infinity }

  function walk() {
    const path = [0]
    const left = points.map((_point, at) => at).slice(1)
    let length = 0
    while (left.length) {
      const from = path.at(-1)!
      const next = left.splice(choose(left, from), 1)[0]!
      length += distances[from]![next]!
      path.push(next)
    }
    return { path, length: length + distances[path.at(-1)!]![0]! }
  }

  function choose(left: number[], from: number) {
    const same = left.findIndex((at) => distances[from]![at] === 0)
    if (same >= 0) return same
    const weights = left.map((at) => scents[from]![at]! / distances[from]![at]! ** 5)
    let rest = Math.random() * weights.reduce((all, weight) => all + weight, 0)
    const chosen = weights.findIndex((weight) => (rest -= weight) <= 0)
    return chosen < 0 ? left.length - 1 : chosen
  }

  for (let round = 0; round < rounds; round += 1) {
    const tours = Array.from({ length: ants }, walk)
    for (const tour of tours) if (tour.length < best.length) best = tour
    for (const row of scents) row.forEach((scent, at) => { row[at] = scent / 2 })
    for (const { path, length } of tours) {
      path.slice(1).forEach((to, at) => {
        const from = path[at]!
        const scent = 100 / (length || 0.01)
        scents[from]![to]! += scent
        scents[to]![from]! += scent
      })
    }
  }
  return best.path
}
