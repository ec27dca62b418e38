/*
 * Checks the table of divisions and the functions that look up places in it. The real table is
 * loaded once before the tests, so the expected numbers depend on its contents.
 */
import { beforeAll, expect, test } from 'vitest'
import { districtText, findPlace, loadRegions, searchDistricts, settledPlace, type Province } from './regions'

let provinces: Province[]
beforeAll(async () => { provinces = (await loadRegions())! })

test('the table is whole', () => {
  const cities = provinces.flatMap(({ city }) => city)
  expect([provinces.length, cities.length, cities.flatMap(({ area }) => area).length]).toEqual([34, 375, 3399])
  // Lookups by name take the first match, so a name that stood twice in one list would make the
  // later entry unreachable.
  const lists = [provinces, ...provinces.map(({ city }) => city)].map((list) => list.map(({ name }) => name))
  for (const names of [...lists, ...cities.map(({ area }) => area)]) expect(new Set(names).size).toBe(names.length)
  expect(provinces[2]).toMatchObject({ name: '河北省', label: '130000' })
})

test.each([
  ['', 2, '北京市,市辖区,东城区'],
  ['广东省,广州市', 2, '广东省,广州市,市辖区'],
  ['河北省,广州市,越秀区', 2, '河北省,石家庄市,市辖区'],
  ['香港特别行政区,中西區', 2, '香港特别行政区,中西區'],
  ['吉林省,长春市,朝阳区', 2, '吉林省,长春市,朝阳区'],
  ['吉林省,长春市,朝阳区', 1, '吉林省,长春市'],
  ['吉林省,长春市,朝阳区', 0, '吉林省'],
])('opened with "%s" at level %i it answers %s', (preset, level, answer) => {
  expect(districtText(provinces, findPlace(provinces, preset), level)).toBe(answer)
})

test('a move keeps the other positions as far as the new lists reach', () => {
  // City 10 is beyond the list and becomes 0; position 20 is then checked against the districts of
  // that first city.
  expect(settledPlace(provinces, [0, 10, 20])).toEqual([0, 0, 0])
  expect(settledPlace(provinces, [2, 1, 3])).toEqual([2, 1, 3])
  expect(settledPlace(provinces, [2])).toEqual([2, 0, 0])
})

test('the search finds every district by a part of its text', () => {
  const found = searchDistricts(provinces, '朝阳')
  // A matching city name brings in all its districts: entries 1 to 8 belong to one city.
  expect(found).toHaveLength(10)
  expect([found[0], found[1], found[8], found[9]])
    .toEqual(['北京市,市辖区,朝阳区', '辽宁省,朝阳市,市辖区', '辽宁省,朝阳市,凌源市', '吉林省,长春市,朝阳区'])
  expect(searchDistricts(provinces, '香港')).toEqual([])
  expect(searchDistricts(provinces, '')).toEqual([])
})
