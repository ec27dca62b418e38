import type { CategoryNode } from '../src/api/records/product'

/** How to take back what was changed since an answer began; nothing outside of answers. */
let changes: (() => void)[] | undefined

/** Does all of it to the tables, or nothing when it is refused. */
export function wholly<Result>(act: () => Result): Result {
  const made: (() => void)[] = []
  changes = made
  try {
    return act()
  } catch (error) {
    changes = undefined
    for (const takeBack of made.reverse()) takeBack()
    throw error
  } finally {
    changes = undefined
  }
}

interface Index<Row> { key: (row: Row) => string | number; groups?: Map<string | number, Row[]> }

/** The records of one kind. They change through `add`, `edit` and `remove` only, which the indexes follow. */
export class Table<Row extends { id: number }> {
  /** In the order in which they were entered. */
  private entered: Row[]
  private byId: Map<number, Row>
  private indexes: Index<Row>[] = []
  private list?: Row[]

  /** `rows` stand as their list shows them. Numbers up to `lastId` are kept for records that are entered with theirs. */
  constructor(rows: Row[] = [], private lastId = 0) {
    this.entered = [...rows].reverse()
    this.byId = new Map(rows.map((row) => [row.id, row]))
    this.lastId = Math.max(lastId, ...rows.map(({ id }) => id))
  }

  /** What is new stands first. */
  get rows(): Row[] {
    return (this.list ??= [...this.entered].reverse())
  }

  find(id: number | string | undefined): Row | undefined {
    return this.byId.get(Number(id))
  }

  /** `row` may be a function that makes the record's number from its id. */
  add(row: Omit<Row, 'id'> | ((id: number) => Omit<Row, 'id'>), id = ++this.lastId): Row {
    const added = { ...(typeof row === 'function' ? row(id) : row), id } as Row
    this.entered.push(added)
    this.byId.set(added.id, added)
    this.list = undefined
    for (const index of this.indexes) if (index.groups) enter(index, added)
    changes?.push(() => this.remove(id))
    return added
  }

  edit(id: number | string | undefined, change: Partial<Row>) {
    const row = this.find(id)
    if (!row) return
    if (changes) {
      // A field that was not there goes again.
      const before = Object.fromEntries(Object.keys(change).map((name) => [name, row[name as keyof Row]])) as Partial<Row>
      changes.push(() => this.edit(row.id, before))
    }
    const keys = this.indexes.map(({ key }) => key(row))
    Object.assign(row, change)
    this.indexes.forEach((index, place) => { if (index.key(row) !== keys[place]) index.groups = undefined })
    return row
  }

  /** Takes one id, or several joined by ",". */
  remove(ids: string | number | undefined) {
    const gone = new Set(listed(String(ids ?? '')).map(Number))
    const before = this.entered
    changes?.push(() => this.restore(before))
    this.entered = before.filter(({ id }) => !gone.has(id))
    for (const id of gone) this.byId.delete(id)
    this.list = undefined
    for (const index of this.indexes) index.groups = undefined
  }

  /** Puts rows in place of those `before`: with its id a row changes the one that stands there, all others are new. */
  replace<New extends Partial<Row>>(before: readonly Row[], rows: readonly New[], add: (row: New) => void) {
    this.remove(before.filter(({ id }) => !rows.some((row) => row.id === id)).map(({ id }) => id).join())
    for (const row of rows) if (!this.edit(row.id, row)) add(row)
  }

  private restore(rows: Row[]) {
    this.entered = rows
    this.byId = new Map(rows.map((row) => [row.id, row]))
    this.list = undefined
    for (const index of this.indexes) index.groups = undefined
  }

  /** Makes a function that finds all rows with a value, as quick for many rows as for few; the oldest comes first. */
  index<Key extends string | number>(key: (row: Row) => Key): (value: Key) => Row[] {
    const index: Index<Row> = { key }
    this.indexes.push(index)
    return (value) => {
      if (!index.groups) {
        index.groups = new Map()
        for (const row of this.entered) enter(index, row)
      }
      return index.groups.get(value) ?? []
    }
  }
}
function enter<Row>({ key, groups }: Index<Row>, row: Row) {
  const value = key(row)
  const group = groups!.get(value)
  if (group) group.push(row)
  else groups!.set(value, [row])
}

export const flag = (value: unknown): 0 | 1 => (value ? 1 : 0)

/** The parts of a text that was joined by ",". */
export const listed = (text: string | undefined) => (text ? text.split(',').filter(Boolean) : [])

export const flat = (tree: CategoryNode[]): CategoryNode[] => tree.flatMap((node) => [node, ...flat(node.children)])
export const nodeOf = (tree: CategoryNode[], id: number) => flat(tree).find((node) => node.id === id)

/** The names from the top down to the node with this id. */
export function namesTo(tree: CategoryNode[], id: number | string | undefined): string[] {
  for (const node of tree) {
    if (node.id === Number(id)) return [node.label]
    const rest = namesTo(node.children, id)
    if (rest.length) return [node.label, ...rest]
  }
  return []
}
