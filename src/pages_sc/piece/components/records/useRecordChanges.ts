/*
 * Offers the actions on booked records: confirming, correcting counts, asking for a label and
 * removing. Each is built with `useAction` and gets the page's `reload` as its reread. Corrections
 * first go through the shared edit panel, which yields the new count, and only then to the server.
 * Removal asks its own question, because that depends on work booked later.
 */
import { nextTick, ref, type Ref } from 'vue'
import {
  cancelQrCodeScanRecord, editQrCodeCheckUnit, editQrCodeScanRecord, setNeedTprint, setScanRecordConfirm,
} from '@/api/process'
import type { ProcessScanRecord } from '@/api/records/process'
import { $Show, t } from '@/common'
import { useAction } from '@/composables/useAction'
import { laterWork } from '@/flows/piece/laterWork'
import type PieceEditPanel from '@/flows/work/PieceEditPanel.vue'
import { namesOf } from '@/plain/records'

type Row = ProcessScanRecord
/** Names a record in the question before a change. */
const nameOf = ({ number, processName, ename }: Row) => `${number} ${processName} ${ename}`

/** Provides the changes to booked pieces. They also change wages and totals, so everything on the page is read again. */
export function useRecordChanges(panel: Readonly<Ref<InstanceType<typeof PieceEditPanel> | null>>, reload: () => void) {
  // Shared by both corrections, so `edit` sets it anew each time before the panel opens.
  const maxNumber = ref(0)
  async function edit(present: number, max: number, save: (count: number) => unknown) {
    maxNumber.value = max
    // Lets the page render first, so that the panel has the new maximum when it opens.
    await nextTick()
    const count = await panel.value?.open(present)
    // Undefined means that no count was given or no panel is mounted, and nothing is saved. A
    // count of 0 is saved.
    if (count !== undefined) await save(count)
  }

  const audit = (ask: 'info.check-pass' | 'info.check-cancel', confirm: 0 | 1) => useAction({
    ask, name: nameOf, endpoint: setScanRecordConfirm, fields: ({ id }: Row) => ({ id, confirm }),
    toast: 'info.handle-succ', delay: 1200, reread: reload,
  })
  const [pass, takeBack] = [audit('info.check-pass', 1), audit('info.check-cancel', 0)]
  const saveUnit = useAction({
    endpoint: editQrCodeScanRecord, fields: ([{ id }, unit]: [Row, number]) => ({ srIds: id, unit }),
    toast: 'info.edit-succ', delay: 1500, reread: reload,
  })
  // This endpoint takes the record as `srid` and the row's `siid` as `id`, unlike the one above,
  // which takes the record as `srIds`. Mixing them up would address the wrong data.
  const saveChecked = useAction({
    endpoint: editQrCodeCheckUnit, fields: ([{ id, siid }, checkUnit]: [Row, number]) => ({ srid: id, id: siid, checkUnit }),
    toast: 'info.edit-succ', delay: 1500, reread: reload,
  })

  // Sends all records in one request, with ids 4 and 9 as "4,9". It asks nothing itself, so it is
  // called only after the question in `remove`.
  const unbook = useAction({
    endpoint: cancelQrCodeScanRecord, fields: (rows: readonly Row[]) => ({ id: rows.map(({ id }) => id).join(), delAfter: 1 }),
    toast: 'info.del-succ', delay: 1200, reread: reload,
  })
  async function remove(rows: readonly Row[]) {
    // Looking up each of many codes would take too long.
    const later = rows.length === 1 ? await laterWork(rows[0]!.number, rows[0]!) : undefined
    // The general warning about later work stands in when several rows are chosen or the lookup
    // returned nothing.
    if (await $Show.ask(t('info.check-del'), `${namesOf(rows, nameOf)}\n\n${later ?? t('app.laterWorkToo')}`)) await unbook(rows)
  }

  return {
    setConfirm: (row: Row) => (row.confirm === 1 ? takeBack(row) : pass(row)),
    maxNumber,
    editUnit: (row: Row) => edit(row.unit, 0, (unit) => saveUnit([row, unit])),
    // The maximum is the sum of both counts: with `checkUnit` 8 and `failUnit` 2 the panel opens
    // at 8 and allows for 10.
    editChecked: (row: Row) => edit(row.checkUnit, row.checkUnit + row.failUnit, (unit) => saveChecked([row, unit])),
    /** Asks the office to print the bag label. */
    askOffice: useAction({
      endpoint: setNeedTprint, fields: ({ id }: Row) => ({ id }), toast: 'info.handle-succ', reread: reload,
    }),
    remove,
  }
}
