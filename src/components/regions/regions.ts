import { tellFailure } from '@/common/failure'

/** A province with its six-digit division code, and its cities. */
export interface Province { name: string; label: string; city: City[] }
/** A city and the names of its districts. */
export interface City { name: string; label: string; area: string[] }
/** The indexes of a province, a city and a district in their lists. */
export type Place = [province: number, city: number, area: number]

let table: Promise<Province[]> | undefined

/** Loads the divisions of China, once, when a picker first opens. If that fails, the user is told. */
export async function loadRegions(): Promise<Province[] | undefined> {
  try {
    table ??= import('./regions.txt?raw').then(({ default: text }) => readRegions(text))
    return await table
  } catch (error) {
    table = undefined
    tellFailure(error)
  }
}

/** Reads the table: a line for each province, followed by one for each of its cities: code, name, districts. */
function readRegions(text: string): Province[] {
  const provinces: Province[] = []
  for (const line of text.split('\n')) {
    const [label = '', name = '', ...area] = line.trim().split(' ')
    if (label.endsWith('0000')) provinces.push({ name, label, city: [] })
    else if (/^\d/.test(label)) provinces.at(-1)?.city.push({ name, label, area })
  }
  return provinces
}

/** Finds the place of a district text. From the first unknown name on, it uses the first entry of each list. */
export function findPlace(provinces: Province[], district: string): Place {
  const [province, city, area] = district.split(',')
  const first = provinces.findIndex(({ name }) => name === province)
  const second = provinces[first]?.city.findIndex(({ name }) => name === city) ?? -1
  const third = provinces[first]?.city[second]?.area.indexOf(area ?? '') ?? -1
  return [Math.max(first, 0), Math.max(second, 0), Math.max(third, 0)]
}

/**
 * Returns the place after the user has turned a wheel. If a new list is shorter than the old position, it uses its first entry.
 */
export function settledPlace(provinces: Province[], [province = 0, city = 0, area = 0]: number[]): Place {
  const cities = provinces[province]!.city
  const second = city < cities.length ? city : 0
  return [province, second, area < cities[second]!.area.length ? area : 0]
}

/** Returns the names to choose from at a place: all provinces, the cities of the province, the districts of the city. */
export function namesAt(provinces: Province[], [province, city]: Place): [string[], string[], string[]] {
  const cities = provinces[province]?.city ?? []
  return [provinces.map(({ name }) => name), cities.map(({ name }) => name), cities[city]?.area ?? []]
}

/** Returns the text of a place down to a level: 0 province, 1 city, 2 district. A few cities have no districts. */
export function districtText(provinces: Province[], place: Place, level: number): string {
  return namesAt(provinces, place).slice(0, level + 1).map((names, index) => names[place[index]!]).filter(Boolean).join(',')
}

/** Returns all districts whose text contains what the user typed, in the order of the table. */
export function searchDistricts(provinces: Province[], wanted: string): string[] {
  if (!wanted) return []
  return provinces
    .flatMap(({ name, city }) => city.flatMap((second) => second.area.map((area) => `${name},${second.name},${area}`)))
    .filter((district) => district.includes(wanted))
}
