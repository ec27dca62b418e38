import type { CategoryNode } from '../src/api/records/product'
import { splitUnits } from '../src/plain/quantity'
import { customerCategories, productCategories } from './data/categories'
import { customers } from './data/customers'
import { products } from './data/products'
import { employees } from './data/staff'
import { flat, listed, nodeOf } from './table'

// Searching

type Value = string | number | undefined | null
type Rule<Row> = (row: Row, sought: string) => boolean
type Cells = Record<string, Value | Value[]>

/**
 * The rows that satisfy every field that was filled in, sorted as asked. A field without a rule here looks at the row's
 * value of the same name: a text contains what is sought, a number is among it; `start` and `end` bound the row's date.
 */
export function search<Row extends object, Fields extends object>(
  rows: readonly Row[], fields: Fields, rules: { [Name in keyof Fields]?: Rule<Row> } = {},
): Row[] {
  const isExact = (fields as { eq?: string }).eq === '1'
  const asked = Object.entries(fields as Record<string, string | undefined>).flatMap(([name, sought]) => {
    if (!sought) return []
    if (sought === '#empty#') return [(row: Row) => !(row as Cells)[name]]
    const rule = (rules as Record<string, Rule<Row> | undefined>)[name] ?? usualRule(rows, name, isExact)
    return rule ? [(row: Row) => rule(row, sought)] : []
  })
  return sorted(rows.filter((row) => asked.every((satisfies) => satisfies(row))), fields)
}

/**
 * The same for the rows that `rowOf` makes of a table's records. Records are searched by what they hold themselves before
 * rows are made of them, which takes longer.
 */
export function searchRows<Fact extends object, Row extends object, Fields extends object>(
  facts: readonly Fact[], rowOf: (fact: Fact) => Row, fields: Fields, rules: { [Name in keyof Fields]?: Rule<Row> } = {},
): Row[] {
  const own = Object.fromEntries(Object.entries(fields).filter(([name]) => !(name in rules) && name !== 'column'))
  return search(search(facts, own).map(rowOf), fields, rules)
}

const dateOf = (row: object) => {
  const { date, cdate, sdate } = row as { date?: string; cdate?: string; sdate?: string }
  return date ?? sdate ?? cdate ?? ''
}
function usualRule<Row extends object>(rows: readonly Row[], name: string, isExact: boolean): Rule<Row> | undefined {
  const cell = (row: Row) => (row as Cells)[name]
  const named = <Key extends string>(row: Row, key: Key) => Number((row as Cells)[key])
  switch (name) {
    case 'page': case 'limit': case 'column': case 'order': case 'cmp': return
    case 'start': return from(dateOf)
    case 'end': return until(dateOf)
    case 'category': case 'pcategory': case 'pcid':
      // That of the goods, or else of the customer.
      if (rows[0] && 'pid' in rows[0]) return below(() => productCategories, (row) => products.find(named(row, 'pid'))?.category)
      if (rows[0] && 'cid' in rows[0]) return below(() => customerCategories, (row) => customers.find(named(row, 'cid'))?.category)
      break
    case 'label':
      if (rows[0] && 'pid' in rows[0]) return has((row) => products.find(named(row, 'pid'))?.label)
      break
    case 'role':
      // Of everybody who did the work.
      if (rows[0] && 'eid' in rows[0]) return among((row) => [(row as Cells).eid].flat().flatMap((eid) => employees.find(Number(eid))?.roleIds ?? []))
      break
    case 'cucategory': case 'customerType': case 'cucids':
      return below(() => customerCategories, (row) => customers.find(named(row, 'cid'))?.category)
  }
  const example = rows.map(cell).find((value) => value !== undefined && value !== null && value !== '')
  if (example === undefined) return rows.some((row) => name in row) ? () => false : undefined
  const isText = [example].flat().some((value) => typeof value === 'string')
  return isText && !isExact ? has(cell) : among(cell)
}

/** The sought text, or one of several joined by ",", stands in one of the values. */
export const has = <Row>(...values: ((row: Row) => Value | Value[])[]): Rule<Row> => (row, sought) => {
  const wanted = listed(sought.toLowerCase()).map((text) => text.trim())
  return values.flatMap((value) => value(row)).some((one) => {
    const text = String(one ?? '').toLowerCase()
    return wanted.some((part) => text.includes(part))
  })
}
/** One of the row's values is among the sought ones, which are joined by ",". */
export const among = <Row>(value: (row: Row) => Value | Value[]): Rule<Row> => (row, sought) => {
  const wanted = listed(sought)
  return [value(row)].flat().some((one) => wanted.includes(String(one)))
}
export const from = <Row>(date: (row: Row) => string): Rule<Row> => (row, sought) => date(row) >= sought.slice(0, date(row).length)
export const until = <Row>(date: (row: Row) => string): Rule<Row> => (row, sought) => date(row).slice(0, sought.length) <= sought
export const atLeast = <Row>(count: (row: Row) => number): Rule<Row> => (row, sought) => count(row) >= Number(sought)
export const atMost = <Row>(count: (row: Row) => number): Rule<Row> => (row, sought) => count(row) <= Number(sought)

/** The category is one of the sought ones or lies below it. */
export const below = <Row>(tree: () => CategoryNode[], category: (row: Row) => Value): Rule<Row> => (row, sought) => {
  const own = Number(category(row))
  return listed(sought).some((id) => {
    const node = nodeOf(tree(), Number(id))
    return !!node && flat([node]).some((one) => one.id === own)
  })
}

export function sorted<Row extends object>(rows: Row[], fields: object): Row[] {
  const { column, order }: { column?: string; order?: string } = fields
  if (!column || !rows[0] || !(column in rows[0])) return rows
  const value = (row: Row) => (row as Record<string, Value>)[column] ?? ''
  const compare = (one: Value, other: Value) => typeof one === 'number' && typeof other === 'number'
    ? one - other
    : collator.compare(String(one), String(other))
  const direction = order === 'asc' ? 1 : -1
  return [...rows].sort((one, other) => direction * compare(value(one), value(other)))
}
export const collator = new Intl.Collator('zh', { numeric: true })

/** The same fields for rows that call columns otherwise than the app does: `sortedBy(fields, { p_number: 'pnumber' })`. */
export const sortedBy = <Fields extends { column?: string }>(fields: Fields, names: Partial<Record<string, string>>): Fields =>
  ({ ...fields, column: names[fields.column ?? ''] ?? fields.column })

// Summing up

export function sumOf<Row>(rows: readonly Row[], value: (row: Row) => number) {
  let sum = 0
  for (const row of rows) sum += value(row)
  return Math.round(sum * 10_000) / 10_000
}

type Counted<Row> = { [Name in keyof Row]-?: Row[Name] extends number | undefined ? Name : never }[keyof Row]
/** Sums under the names that an answer gives them: `sums(found, { sumUnit: 'unit', sumPrice: ({ unit, price }) => unit * price })`. */
export const sums = <Row, Name extends string>(rows: readonly Row[], wanted: Record<Name, Counted<Row> | ((row: Row) => number)>) =>
  Object.fromEntries(Object.entries<Counted<Row> | ((row: Row) => number)>(wanted).map(([name, value]) =>
    [name, sumOf(rows, typeof value === 'function' ? value : (row) => Number(row[value as keyof Row]) || 0)])) as Record<Name, number>

/** Rows with the same key together, in the order in which the keys first come. */
export function grouped<Row>(rows: readonly Row[], key: (row: Row) => string | number): [Row, ...Row[]][] {
  const groups = new Map<string | number, [Row, ...Row[]]>()
  for (const row of rows) {
    const group = groups.get(key(row))
    if (group) group.push(row)
    else groups.set(key(row), [row])
  }
  return [...groups.values()]
}

/** A quantity the way answers tell it: `inPacks('send', 30, 12)` is `{ sendAmount: 2, sendParts: 6, sendUnit: 30 }`. */
export function inPacks<Name extends string>(name: Name, units: number, punit: number) {
  const { packs, loose } = splitUnits(units, punit)
  return { [`${name}Amount`]: packs, [`${name}Parts`]: loose, [`${name}Unit`]: units } as Record<`${Name}${'Amount' | 'Parts' | 'Unit'}`, number>
}
/** The same as `amount`, `parts` and `unit`. */
export function packed(unit: number, punit: number) {
  const { packs, loose } = splitUnits(unit, punit)
  return { amount: packs, parts: loose, unit }
}
/** What lists say under their rows about all lines found. */
export const quantitySums = (rows: readonly { amount: number; parts: number; unit: number; sumPrice?: number }[]) =>
  sums(rows, { sumAmount: 'amount', sumParts: 'parts', sumUnit: 'unit', sumPrice: 'sumPrice' })
