import type { CategoryNode } from '../src/api/records/product'

/** The records of one kind, in the order of its list. */
export class Table<Row extends { id: number }> {
  private lastId: number

  constructor(public rows: Row[]) {
    this.lastId = Math.max(0, ...rows.map(({ id }) => id))
  }

  find(id: number | string | undefined): Row | undefined {
    return this.rows.find((row) => row.id === Number(id))
  }

  /** What is new stands first. */
  add(row: Omit<Row, 'id'>): Row {
    const added = { ...row, id: ++this.lastId } as Row
    this.rows.unshift(added)
    return added
  }

  edit(id: number | string | undefined, change: Partial<Row>) {
    const row = this.find(id)
    return row && Object.assign(row, change)
  }

  remove(ids: string | undefined) {
    const gone = listed(ids)
    this.rows = this.rows.filter(({ id }) => !gone.includes(String(id)))
  }
}

export const flag = (value: unknown): 0 | 1 => (value ? 1 : 0)

/** The parts of a text that was joined by ",". */
export const listed = (text: string | undefined) => (text ? text.split(',').filter(Boolean) : [])

type Value = string | number | undefined | null
type Rule<Row> = (row: Row, sought: string) => boolean

/** Keeps the rows that satisfy the rule of every field that was filled in. */
export function search<Row, Fields extends object>(
  rows: Row[], fields: Fields, rules: { [Name in keyof Fields]?: Rule<Row> },
): Row[] {
  const asked = Object.entries(rules).flatMap(([name, rule]) => {
    const sought = fields[name as keyof Fields] as string | undefined
    return sought ? [(row: Row) => (rule as Rule<Row>)(row, sought)] : []
  })
  return rows.filter((row) => asked.every((satisfies) => satisfies(row)))
}

/** The sought text stands in one of the values. */
export const has = <Row>(...values: ((row: Row) => Value)[]): Rule<Row> => (row, sought) =>
  values.some((value) => String(value(row) ?? '').toLowerCase().includes(sought.trim().toLowerCase()))

/** One of the row's values is among the sought ones, which are joined by ",". */
export const among = <Row>(value: (row: Row) => Value | Value[]): Rule<Row> => (row, sought) => {
  const wanted = listed(sought)
  return [value(row)].flat().some((one) => wanted.includes(String(one)))
}
export const from = <Row>(date: (row: Row) => string): Rule<Row> => (row, sought) => date(row) >= sought
export const until = <Row>(date: (row: Row) => string): Rule<Row> => (row, sought) => date(row).slice(0, sought.length) <= sought
export const atLeast = <Row>(count: (row: Row) => number): Rule<Row> => (row, sought) => count(row) >= Number(sought)
export const atMost = <Row>(count: (row: Row) => number): Rule<Row> => (row, sought) => count(row) <= Number(sought)

/** The category is one of the sought ones or lies below it. */
export const below = <Row>(tree: () => CategoryNode[], category: (row: Row) => Value): Rule<Row> => (row, sought) => {
  const wanted = listed(sought).flatMap((id) => {
    const node = nodeOf(tree(), Number(id))
    return node ? flat([node]).map((one) => one.id) : []
  })
  return wanted.includes(Number(category(row)))
}

export function sorted<Row extends object>(rows: Row[], fields: object): Row[] {
  const { column, order }: { column?: string; order?: string } = fields
  if (!column) return rows
  const value = (row: Row) => (row as Record<string, Value>)[column] ?? ''
  const compare = (one: Value, other: Value) => typeof one === 'number' && typeof other === 'number'
    ? one - other
    : String(one).localeCompare(String(other), 'zh')
  const direction = order === 'asc' ? 1 : -1
  return [...rows].sort((one, other) => direction * compare(value(one), value(other)))
}

export const sumOf = <Row>(rows: Row[], value: (row: Row) => number) =>
  Number(rows.reduce((sum, row) => sum + value(row), 0).toFixed(2))

export const flat = (tree: CategoryNode[]): CategoryNode[] => tree.flatMap((node) => [node, ...flat(node.children)])
export const nodeOf = (tree: CategoryNode[], id: number) => flat(tree).find((node) => node.id === id)

/** The nodes from the top down to the one with this id. */
export function pathTo(tree: CategoryNode[], id: number): CategoryNode[] {
  for (const node of tree) {
    if (node.id === id) return [node]
    const rest = pathTo(node.children, id)
    if (rest.length) return [node, ...rest]
  }
  return []
}
