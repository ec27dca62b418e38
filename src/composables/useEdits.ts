import type { Ref } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { $api } from '@/common'
import { lastLoss } from '@/common/request'
import { withEdits } from '@/plain/edits'
import { stopChanged } from './expectSame'
import { useRecord, type Asked } from './useRecord'
import { needed } from './useSave'

/**
 * Loads a record into a form that sends it back whole. Pass `renew` to `useSave` as `prepare`: it reads the record again right
 * before each save. What the user has not changed follows the server then, so that no colleague's change is undone. If a colleague
 * has removed a row that the user has changed, the row stays away, and the save stops and says so.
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

/**
 * The same for a form that is filled in another way, such as one in a panel. Call `start` with the values of a stored record, and
 * without any for a new one. `read` returns the values that the record has now. It gets the form as it was last sent, and `isUnsure` if
 * that answer was lost: then the record may have another number or day since.
 */
export function useMerge<Form>(form: Ref<Form>, read: (sent: Form, isUnsure: boolean) => Promise<Form>) {
  /** What the record held when it was last read, as a copy, since the form's rows are edited in place. */
  let before: string | undefined
  /** The form as it was sent then. */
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
    const isUnsure = lastLoss.at >= readAt
    const last = JSON.parse(sent) as Form
    const now = await read(last, isUnsure)
    const gone: unknown[] = []
    form.value = withEdits(JSON.parse(before) as Form, form.value, now, { sent: isUnsure ? last : undefined, gone })
    keep(now)
    if (gone.length) stopChanged()
  }
  return { start, renew }
}

/**
 * The same for a panel that is filled from a row of a list, which may have been read long ago. `find` searches the row again. If a
 * colleague has moved it, such as to another day, or removed it, the user is told once. After that the server decides.
 */
export function useRowEdits<Row, Form>(
  form: Ref<Form>, formOf: (row: Row) => NoInfer<Form>, find: (row: Row, sent: NoInfer<Form>) => Promise<Row | undefined>,
) {
  let row: Row | undefined
  let isTold = false
  /** The row that the panel was last filled from, and the form as it was last sent from there. */
  let opened: Row | undefined
  let lastSent: string | undefined
  const { start, renew } = useMerge(form, async (sent, isUnsure) => {
    const now = await find(row!, lastSent ? JSON.parse(lastSent) as Form : sent)
    // After a lost answer, the user's own save may have moved it.
    const isNews = !now && !isTold && !isUnsure
    isTold = !now
    if (isNews) stopChanged()
    return formOf(row = now ?? row!)
  })
  return {
    async renew() {
      await renew()
      lastSent = row && JSON.stringify(form.value)
    },
    /** Call it without a row for a new record. */
    start(listed?: Row) {
      // The same row again: the list has not been read since, and the user's own save may have moved the record.
      if (listed !== opened) lastSent = undefined
      row = opened = listed
      isTold = false
      start(listed && formOf(listed))
    },
  }
}
