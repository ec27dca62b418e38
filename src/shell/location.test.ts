/*
 * Compares `toChinaMaps` with known shifted positions, and with one that stays unchanged because
 * longitude 9.19 is below 72.004.
 */
import { expect, it } from 'vitest'
import { toChinaMaps } from './location'

it.each([
  ['Shanghai', [31.1774276, 121.5272106], [31.175304, 121.531542]],
  ['Shenzhen', [22.543847, 113.912316], [22.540796, 113.917176]],
  ['Beijing', [39.911954, 116.377817], [39.913345, 116.384047]],
  ['Milan, outside', [45.4642, 9.19], [45.4642, 9.19]],
] as const)('puts a position in %s where Chinese maps have it', (_city, [lat, lng], [mapLat, mapLng]) => {
  const position = toChinaMaps({ lat, lng })
  // Five digits allow an error below 0.000005 degrees, about half a metre.
  expect(position.lat).toBeCloseTo(mapLat, 5)
  expect(position.lng).toBeCloseTo(mapLng, 5)
})
