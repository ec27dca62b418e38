type Named = Record<string, unknown>

/** Forms have an empty text where the server has nothing. */
const isSame = (one: unknown, other: unknown) => JSON.stringify(one ?? '') === JSON.stringify(other ?? '')
const isObject = (value: unknown): value is Named => typeof value === 'object' && !!value && !Array.isArray(value)
const identityOf = ({ key, id }: Named) => key ?? (id || undefined)
/** The goods that a row is about, such as a shoe and its colour. Without a colour, that is 0 or an empty text. */
const goodsIn = (row: unknown) => ['pid', 'spid', 'mid', 'msid'].map((name) => (row as Named | undefined)?.[name] || '').join()

/**
 * The fields whose text holds several ids or names, such as "3,5". They merge as lists, so that a role that a colleague has taken
 * away stays away.
 */
const joined = ['roles', 'roleIds', 'roleNames', 'staff', 'staffNames', 'emps', 'empNames', 'sendEid']
const partsOf = (text: unknown) => String(text ?? '').split(',').filter(Boolean)

/**
 * Gives stored rows a `key`, for lists whose rows get new ids with each save. The key is what the user knows a row by, such as its
 * name. A row that is renamed in the form keeps its first key there. Pass the rows that `read` gets in `useMerge`, so that it still has
 * that key when the server has stored the new name.
 */
export const withKeys = <Row extends object>(rows: readonly Row[], keyOf: (row: Row) => string, sent: readonly (Row & { key?: string })[] = []) =>
  rows.map((row) => ({ ...row, key: sent.find((one) => keyOf(one) === keyOf(row))?.key ?? keyOf(row) }))

interface Notes {
  /** The form as it was last sent, if that answer was lost. The server may have stored it, and given its new rows ids. */
  sent?: unknown
  /** Gets the rows that the user has changed, and that a colleague has removed or given other goods. The colleague's change stays. */
  gone?: unknown[]
}

/**
 * Returns the newest values of a record with a user's edits. `before` is what the form first held, `typed` what it holds now, and
 * `now` what the record holds at present. What the user has not changed follows the record, also single rows of a list and their
 * order. If the record has not changed, the form stays exactly as it is.
 */
export const withEdits = <Value>(before: Value, typed: Value, now: Value, notes: Notes = {}): Value =>
  merged([before, notes.sent ?? before, typed, now], notes) as Value

type Versions<Value = unknown> = [before: Value, sent: Value, typed: Value, now: Value]

/** `isField`: the user or a colleague may have chosen another record there, such as an account. The values of two must not be mixed. */
function merged(versions: Versions, notes: Notes, isField = false): unknown {
  const [before, sent, typed, now] = versions
  if (isSame(now, before)) return typed
  // What the user has put back after sending it otherwise is a change, too.
  if (isSame(typed, before) && isSame(sent, before)) return now
  if (isObject(before ?? {}) && isObject(typed) && isObject(now)) {
    if (isField) {
      if (identityOf(typed) !== identityOf(now)) return typed
    } else if ([before, sent, typed].every((version) => goodsIn(version) !== goodsIn(now))) {
      // A colleague has put other goods there. What the user has typed was meant for the former ones, such as their price.
      notes.gone?.push(typed)
      return now
    }
    const values = Object.keys({ ...now, ...typed }).map((name) => {
      const own = versions.map((version) => (isObject(version) ? version[name] : undefined)) as Versions
      const isText = joined.includes(name) && typeof typed[name] === 'string'
      return [name, isText ? String(merged(own.map(partsOf) as Versions, notes)) : merged(own, notes, true)]
    })
    return Object.fromEntries(values.filter(([, value]) => value !== undefined))
  }
  if (Array.isArray(typed) && Array.isArray(now)) return mergedRows(versions.map((rows) => rows ?? []) as Versions<unknown[]>, notes)
  return typed
}

type Rows = Map<string, unknown>

function mergedRows(lists: Versions<unknown[]>, notes: Notes): unknown[] {
  const known = notes.sent ? rowsOf(lists[0]) : undefined
  const versions = lists.map((list) => rowsOf(list, known)) as Versions<Rows>
  const [before, sent, typed, now] = versions
  const isRemovedByUser = (key: string) => !typed.has(key) && (before.has(key) || sent.has(key))
  const isRemovedByColleague = (key: string) => !now.has(key) && before.has(key) && sent.has(key)
  for (const [key, row] of typed) if (isRemovedByColleague(key) && !isSame(row, sent.get(key))) notes.gone?.push(row)
  return inOrder(versions).filter((key) => !isRemovedByUser(key) && !isRemovedByColleague(key)).map((key) => {
    if (!typed.has(key)) return now.get(key)
    if (!now.has(key)) return typed.get(key)
    return merged(versions.map((rows) => rows.get(key)) as Versions, notes)
  })
}

/** Returns the keys of all rows, in the user's order if the user has moved any, or else in that of the record. */
function inOrder([before, sent, typed, now]: Versions<Rows>): string[] {
  const common = (rows: Rows, others: Rows) => [...rows.keys()].filter((key) => others.has(key)).join()
  const isMoved = [before, sent].some((rows) => common(rows, typed) !== common(typed, rows))
  const [first, second] = isMoved ? [typed, now] : [now, typed]
  const keys = [...first.keys()]
  // The rows that only the other list has stay behind the row that they follow there.
  let place = 0
  for (const key of second.keys()) {
    const at = keys.indexOf(key)
    if (at >= 0) place = at + 1
    else keys.splice(place++, 0, key)
  }
  return keys
}

/**
 * Returns the rows of a list by what tells them apart: a `key` or an `id`, or else their name, start or value. Equal ones are
 * numbered. If `known` has the old rows, new ones are told apart without their ids, since those of the form have none yet.
 */
function rowsOf(list: unknown[], known?: Rows): Rows {
  const rows: Rows = new Map()
  for (const row of list) {
    const { key: given, id, name, start, value } = isObject(row) ? row : {} as Named
    const isOld = !known || known.has(JSON.stringify(id))
    const identity = JSON.stringify(given ?? ((isOld && id) || name || start || value || row))
    let key = identity
    for (let count = 2; rows.has(key); count++) key = `${identity} ${count}`
    rows.set(key, row)
  }
  return rows
}
