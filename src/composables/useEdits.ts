import type { Ref } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { $api, $Show, t } from '@/common'
import { lastLoss, RequestFailed } from '@/common/request'
import { withEdits } from '@/plain/edits'
import { stopChanged } from './expectSame'
import { useRecord, type Asked } from './useRecord'
import { needed } from './useSave'

/**
 * Loads a record into a form that sends it back whole. Pass `renew` to `useSave` as `prepare`: it reads the record again right
 * before each save. What the user has not changed follows the server then, so that no colleague's change is undone. If a colleague
 * has removed a row that the user has changed, or given it other goods, the colleague's change stays, and the save stops and says so.
 *
 * Rows of lists are told apart by their `id`. Where the server gives them none, or new ones with each save, `formOf` gives them a
 * `key` instead: see `withKeys`. If a text joins several ids, such as "3,5", add its field to `joined`. Both are in
 * `src/plain/edits.ts`.
 */
export function useEdits<Fields, Data, Form>(
  endpoint: Endpoint<Fields, Data>, fields: () => Asked<NoInfer<Fields>> | undefined, form: Ref<Form>, formOf: (record: NoInfer<Data>, sent?: NoInfer<Form>) => NoInfer<Form>,
  /** `then` is called when the record has loaded, but not when it is merged. */
  { then }: { then?: (record: NoInfer<Data>) => void } = {},
) {
  const loaded = useRecord(endpoint, fields, {
    then(record) {
      start(formOf(record))
      then?.(record)
    },
  })
  const { start, renew } = useMerge(form, async (sent) => {
    const record = await needed($api.postForm(endpoint, fields()!))
    loaded.record.value = record
    return formOf(record, sent)
  })
  return { ...loaded, renew }
}

/** Leaves out the `key` of each row, since `withKeys` gives it. A `key` elsewhere, such as that of a print field, is a value. */
const withoutKeys = (form: unknown) => JSON.stringify(form, (_name, value: unknown) => (Array.isArray(value)
  ? value.map((row: unknown) => (typeof row === 'object' ? { ...row, key: undefined } : row)) : value))

/**
 * The same for a form that is filled in another way, such as one in a panel. Call `start` with the values of a stored record, and
 * without any for a new one. `read` returns the values that the record has now. It gets those that it had before, or the form as it was
 * last `sent` if that answer was lost.
 */
export function useMerge<Form>(form: Ref<Form>, read: (sent: Form) => Promise<Form>) {
  /** What the record held when it was last read, and the form as it was sent then. They are copies: the form's rows are edited in place. */
  let before: string | undefined
  let sent = ''
  let readAt = 0

  function keep(values?: Form) {
    before = values && JSON.stringify(values)
    sent = JSON.stringify(form.value)
    readAt = Date.now()
  }
  function start(values?: Form) {
    if (values) form.value = values
    keep(values)
  }
  async function renew() {
    if (!before) return
    const known = JSON.parse(before) as Form
    // If the last save got no answer, the server may have stored it.
    const last = lastLoss.at >= readAt ? JSON.parse(sent) as Form : undefined
    const found = await read(last ?? known)
    // If the record is as it was, the server has not stored the last save, and the rows still have their former keys.
    const now = last && withoutKeys(found) === withoutKeys(known) ? known : found
    const gone: unknown[] = []
    form.value = withEdits(known, form.value, now, { sent: last, gone })
    keep(now)
    if (gone.length) stopChanged()
  }
  return { start, renew }
}

/**
 * The same for a panel that is filled from a row of a list, which may have been read long ago. `find` searches the row again. If it is
 * no longer there, somebody has deleted or moved it, such as to another day: the user decides whether to save it as the panel shows it.
 */
export function useRowEdits<Row, Form>(
  form: Ref<Form>, formOf: (row: Row) => NoInfer<Form>, find: (row: NoInfer<Row>) => Promise<NoInfer<Row> | undefined>,
) {
  /** The row as it was last read. */
  let row: Row | undefined
  const { start, renew } = useMerge(form, async () => {
    const now = await find(row!)
    if (!now && !await $Show.ask(t('app.notFoundAgain'))) throw new RequestFailed()
    return formOf(row = now ?? row!)
  })
  return {
    renew,
    /** Call it without a row for a new record. */
    start(listed?: Row) {
      row = listed
      start(listed && formOf(listed))
    },
  }
}
