import {
  machineListQrCodeScanRecord, scanCodeProcess, scanCodeProcessConfirm, scanEmpProductProcess, scanEmpProductProcessConfirm, scanProductProcess, scanProductProcessConfirm,
  searchProcessScanRecord,
} from '@/api/process'
import type { PieceScanAnswer } from '@/api/records/process'
import type { Answer } from '@/api/endpoint'
import { $api, $user, t } from '@/common'
import { needed } from '@/composables/useSave'
import { lostBookings } from '../lostBookings'
import type { PieceCheckResult } from './PieceCheckPanel.vue'
import type PieceCheckPanel from './PieceCheckPanel.vue'
import { arrivedRow, bookedRows, proxyRows, type BookedRow, type PieceRow } from './pieceRows'

type Panel = InstanceType<typeof PieceCheckPanel> | null
type Outcome<Row> = { done?: string; refused?: string; rows?: Row[] } | undefined

/** Who scans a bundle again so long after he was told that it is booked wants its next process. Some only hear that it failed, and scan again at once. */
const toldTime = 10_000

/** What somebody has booked on a code; `row` if it is certainly the user's own. */
interface BookedBefore<Row> { processName: string; date: string; by: string; row?: Row }

interface Work<Booked, Row> {
  /** Whose work it is. */
  worker: string
  /** All that is booked on the code. */
  records: () => Promise<BookedBefore<Row>[]>
  look: () => Promise<Answer<PieceScanAnswer>>
  confirm: (settled: PieceCheckResult) => Promise<Answer<Booked>>
  done: (booked: Booked, settled: PieceCheckResult) => { done: string; rows: Row[] }
}

/** Books piece work as it is settled in the dialog. Nothing when the user gave up. */
async function book<Booked, Row>(code: string, panel: Panel, work: Work<Booked, Row>): Promise<Outcome<Row>> {
  const { worker, records, look, confirm, done } = work
  const key = `${worker}/${code}`
  // Else the next process would be booked, and paid, for work that nobody has done.
  const told = await lostBookings.settle(key, async (lost) => {
    // The network may be away again for longer than this note holds, and the next scan has to ask once more.
    if (lost.isTold) lostBookings.note(key, lost)
    const before = (await records()).filter(({ processName }) => lost.steps.includes(processName))
    if (!before.length) return
    // Whoever it was: the record says so, and nothing sounds as if it were booked now.
    const said = before.map(({ processName, by, date }) => `${processName} ${by} ${date.slice(5, 16)}`).join(', ')
    lostBookings.note(key, { ...lost, isTold: true }, toldTime)
    return { refused: t('app.bookedBefore', { work: said }), ...!lost.isTold && { rows: before.flatMap(({ row }) => row ?? []) } }
  }, code)
  if (told) return told

  const found = await look()
  if (found.code !== 1) return { refused: found.msg }
  const bundle = `${worker}/${found.data.siId}`
  const noted = lostBookings.codeOf(bundle)
  if (noted && noted !== key) {
    // After a failed scan people type the number beside the code: the same bundle, which would get its next process.
    lostBookings.note(key, lostBookings.get(noted))
    lostBookings.forget(noted)
    return book(code, panel, work)
  }
  const settled = await panel?.openPanel(found.data)
  if (!settled || 'refused' in settled) return settled
  lostBookings.note(key, { steps: settled.processes, bundle })
  const answer = await confirm(settled)
  lostBookings.forget(key)
  return answer.code === 1 ? done(answer.data, settled) : { refused: answer.msg }
}

async function pieceRecords(code: string) {
  const found = await needed($api.postForm(searchProcessScanRecord, { code }))
  return found.data.map((record) => ({ ...record, by: `[${record.enumber}]${record.ename}` }))
}

/** A worker's own piece work. */
export const bookPiece = (code: string, panel: Panel): Promise<Outcome<PieceRow>> => book(code, panel, {
  worker: $user.number,
  records: async () => (await pieceRecords(code)).map((record) =>
    ({ ...record, row: record.enumber === $user.number ? arrivedRow(record, code) : undefined })),
  look: () => $api.postForm(scanProductProcess, { code }),
  confirm: ({ siId, processId, cuid, checkUnit, tprint, outUnit }) => $api.postForm(scanProductProcessConfirm, {
    srId: siId, processId, cuid, checkUnit: checkUnit || undefined, tprint: tprint || undefined, outUnit: outUnit || undefined,
  }),
  done: (booked, { processName }) =>
    ({ done: t(booked?.planComplete === 1 ? 'info.plan-complete' : 'info.piece-succ'), rows: bookedRows(booked, processName) }),
})

/** The piece work of another employee. */
export const bookPieceFor = (employee: { id: number; name: string }, code: string, panel: Panel): Promise<Outcome<BookedRow>> => book(code, panel, {
  worker: `id ${employee.id}`,
  records: () => pieceRecords(code),
  look: () => $api.postForm(scanEmpProductProcess, { code, emp: employee.id }),
  confirm: ({ siId, processId, cuid, checkUnit }) =>
    $api.postForm(scanEmpProductProcessConfirm, { srId: siId, processId, emp: employee.id, cuid, checkUnit: checkUnit || undefined }),
  done: (booked, settled) => ({ done: t('info.piece-succ'), rows: proxyRows(booked, settled, code) }),
})

/** The work of everybody who is on a machine's shift, `msid`. */
export const bookMachineCode = (msid: number, code: string, panel: Panel): Promise<Outcome<unknown>> => book(code, panel, {
  worker: `shift ${msid}`,
  records: async () => (await needed($api.postForm(machineListQrCodeScanRecord, { code }))).data.map((record) =>
    ({ ...record, by: `${record.mname}(${record.emps.map(({ ename }) => ename).join()})` })),
  look: () => $api.postForm(scanCodeProcess, { code }),
  confirm: ({ siId, jobs }) => $api.postForm(scanCodeProcessConfirm, { siId, job: jobs, msid }),
  done: () => ({ done: t('info.piece-succ'), rows: [] }),
})
