type Named = Record<string, unknown>

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)
const isObject = (value: unknown): value is Named => typeof value === 'object' && !!value && !Array.isArray(value)
const identityOf = ({ key, id }: Named) => key ?? (id || undefined)
/** What tells a row without an id apart. Periods have a start instead of a name. */
const nameOf = (row: unknown) => (isObject(row) ? row.key ?? (row.name || row.start || row) : row)

/** The fields whose text holds several ids or names, such as "3,5". */
const joined = ['roles', 'roleNames', 'staff', 'staffNames', 'emps', 'empNames']
const partsOf = (text: unknown) => String(text ?? '').split(',').filter(Boolean)
/** Merges such a text as a list, so that a role that a colleague has taken away stays away. */
const textWithEdits = (before: unknown, typed: string, now: unknown) => withEdits(partsOf(before), partsOf(typed), partsOf(now)).join()

interface Notes {
  /** The last save got no answer, so the record may contain the form's new rows already. */
  isUnsure?: boolean
  /** Gets the rows that the user has changed and a colleague has removed. They stay removed. */
  gone?: unknown[]
}

/**
 * Returns the newest values of a record with a user's edits. `before` is what the form first held, `typed` what it holds now, and
 * `now` what the record holds at present. What the user has not changed follows the record, also single rows of a list and their
 * order. If the record has not changed, the form stays exactly as it is.
 */
export function withEdits<Value>(before: Value, typed: Value, now: Value, notes: Notes = {}): Value {
  if (isSame(now, before)) return typed
  if (isSame(typed, before)) return now
  if (isObject(before ?? {}) && isObject(typed) && isObject(now)) {
    const old = (before ?? {}) as Named
    // The user or a colleague has chosen another record, such as an account. The values of two records must not be mixed.
    if (identityOf(typed) !== identityOf(now)) return typed
    const values = Object.keys({ ...now, ...typed }).map((name) => {
      const own = typed[name]
      const isText = joined.includes(name) && typeof own === 'string'
      return [name, isText ? textWithEdits(old[name], own, now[name]) : withEdits(old[name], own, now[name], notes)]
    })
    return Object.fromEntries(values.filter(([, value]) => value !== undefined)) as Value
  }
  if (Array.isArray(before) && Array.isArray(typed) && Array.isArray(now)) return listWithEdits(before, typed, now, notes) as Value
  return typed
}

/**
 * Returns the values from which a user's edits count: what was last `sent`, if the record holds it. Otherwise a value that the user has
 * put back since would look unchanged, and the wrong one would stay.
 */
export const editedFrom = <Value>(before: Value, sent: Value, now: Value): Value =>
  (isSame(withEdits(before, sent, now, { isUnsure: true }), now) ? sent : before)

type Rows = Map<string, unknown>

function listWithEdits(before: unknown[], typed: unknown[], now: unknown[], notes: Notes): unknown[] {
  const old = rowsOf(before)
  const known = notes.isUnsure ? old : undefined
  const [own, newest] = [rowsOf(typed, known), rowsOf(now, known)]
  for (const [key, row] of own) if (old.has(key) && !newest.has(key) && !isSame(row, old.get(key))) notes.gone?.push(row)
  return mergedKeys(old, own, newest).map((key) => {
    const [mine, theirs] = [own.get(key), newest.get(key)]
    if (!own.has(key)) return theirs
    if (!newest.has(key)) return mine
    // If the form's row has no id yet, or both users have added it, the id of the stored one stays.
    const isNew = isObject(mine) && isObject(theirs) && (!old.has(key) || !identityOf(mine))
    return withEdits(old.get(key), isNew ? { ...mine, id: theirs.id } : mine, theirs, notes)
  })
}

/** Returns the rows that stay, in the user's order if the user has moved any, or else in that of the record. */
function mergedKeys(old: Rows, own: Rows, newest: Rows): string[] {
  const isKept = (key: string) => !old.has(key) || (own.has(key) && newest.has(key))
  const common = (rows: Rows, others: Rows) => [...rows.keys()].filter((key) => others.has(key)).join()
  const isMoved = common(old, own) !== common(own, old)
  const [first, second] = isMoved ? [own, newest] : [newest, own]
  const keys = [...first.keys()].filter(isKept)
  // The rows that only the other list has stay behind the row that they follow there.
  let place = 0
  for (const key of second.keys()) {
    const at = keys.indexOf(key)
    if (at >= 0) place = at + 1
    else if (isKept(key)) keys.splice(place++, 0, key)
  }
  return keys
}

/**
 * Returns the rows of a list by what tells them apart: a `key` or an `id`, or else their names or values. Equal ones are numbered. If
 * `known` has the old rows, new ones are told apart without their ids, since those of the form have none yet.
 */
function rowsOf(list: unknown[], known?: Rows): Rows {
  const rows: Rows = new Map()
  for (const row of list) {
    const identity = JSON.stringify((isObject(row) && identityOf(row)) || nameOf(row))
    const name = known && !known.has(identity) ? JSON.stringify(nameOf(row)) : identity
    let key = name
    for (let count = 2; rows.has(key); count++) key = `${name} ${count}`
    rows.set(key, row)
  }
  return rows
}
