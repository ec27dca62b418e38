import type { Answer } from '@/api/endpoint'
import {
  machineListQrCodeScanRecord, scanCodeProcess, scanCodeProcessConfirm, scanEmpProductProcess, scanEmpProductProcessConfirm, scanProductProcess, scanProductProcessConfirm,
  searchProcessScanRecord,
} from '@/api/process'
import type { PieceScanAnswer } from '@/api/records/process'
import { $api, $user, t } from '@/common'
import { journal, type Sending, type Unanswered } from '@/common/journal'
import { lastLoss, Refused } from '@/common/request'
import { deliver } from '@/composables/deliver'
import { dataIn } from '@/composables/findAgain'
import { to } from '@/composables/useSave'
import type { PieceCheckResult } from './PieceCheckPanel.vue'
import type PieceCheckPanel from './PieceCheckPanel.vue'
import { arrivedRow, bookedRows, proxyRows, type BookedRow, type PieceRow } from './pieceRows'

type Panel = InstanceType<typeof PieceCheckPanel> | null
type Outcome<Row> = { done?: string; refused?: string; rows?: Row[] } | undefined

/**
 * Milliseconds in which another scan does not count as a wish for the next process: some workers only hear that the scan failed,
 * and scan again at once.
 */
const hastyTime = 10_000
/** Milliseconds after which a worker comes for the next process, and not because the last scan failed. */
const shiftTime = 8 * 60 * 60_000

/** What is already booked on a code. `row` is set if it is certainly the user's own booking. */
interface BookedBefore<Row> { processName: string; date: string; by: string; row?: Row }

interface Work<Booked, Row> {
  /** Identifies the worker or the shift that the work is booked for. */
  worker: string
  /** Reads all bookings of the code. */
  records: () => Promise<BookedBefore<Row>[]>
  look: () => Promise<Answer<PieceScanAnswer>>
  confirm: (settled: PieceCheckResult) => Sending<unknown, Booked>
  done: (booked: Booked, settled: PieceCheckResult) => { done: string; rows: Row[] }
}
/** What the device notes about a booking, in case its answer is lost. */
interface Lost { code: string; processes: string[]; ids: number[] }
/** Bookings of which the worker was told that they had arrived, by the keys of their notes: at which code and when that was last. */
const told = new Map<string, { code: string; at: number }>()

/** Books the piece work that the worker confirms in the dialog. Resolves with undefined if the worker cancelled. */
async function book<Booked, Row>(code: string, panel: Panel, work: Work<Booked, Row>): Promise<Outcome<Row>> {
  const { worker, look, confirm, done } = work
  const scannedAt = Date.now()
  const found = await look()
  const subject = `${worker}/${found.data?.siId}`
  // After a failed scan workers type the number that stands beside the code: it is the same bundle.
  const last = journal.about(worker).filter((entry) => entry.subject === subject || (entry.note as Lost).code === code).at(-1)
  if (last && isForNext(last, code, scannedAt)) {
    journal.strike(last)
  } else if (last) {
    // Asked each time: the worker may have deleted the booking since.
    const before = await bookedBefore(last.note as Lost, found, work)
    if (before) {
      const isOnPage = told.has(last.key)
      told.set(last.key, { code, at: Date.now() })
      return isOnPage ? { refused: before.refused } : before
    }
  }
  if (found.code !== 1) return { refused: found.msg }
  const settled = await panel?.openPanel(found.data)
  if (!settled || 'refused' in settled) return settled
  const note: Lost = { code, processes: settled.processes, ids: settled.processId.split(',').map(Number) }
  const outcome = await deliver({ ...confirm(settled), note }, 'again', subject)
  return 'record' in outcome ? done(outcome.record, settled) : outcome
}

/** Tells whether a worker scans a bundle for its next process, and not again because the last booking got no answer. */
function isForNext(last: Unanswered, code: string, scannedAt: number) {
  const before = told.get(last.key)
  // A time in the future is from before the phone's clock was set back.
  const isHasty = (at: number) => Math.abs(scannedAt - at) <= hastyTime
  return scannedAt - last.at > shiftTime || (before?.code === code && !isHasty(before.at) && !isHasty(lastLoss.at))
}

/**
 * Returns the message and the rows of a booking that arrived although its answer was lost. It has arrived if its process is no
 * longer offered. Without this check the next process would be booked, and paid, for work that was not done.
 */
async function bookedBefore<Row>({ processes, ids }: Lost, found: Answer<PieceScanAnswer>, { records }: Pick<Work<never, Row>, 'records'>) {
  const offered = found.data && [found.data.processId, ...found.data.notScanProcess.map(({ prId }) => prId)]
  if (offered && ids.every((id) => offered.includes(id))) return
  const all = await records().catch((error: unknown) => {
    if (error instanceof Refused) return []
    throw error
  })
  const before = all.filter(({ processName }) => processes.includes(processName))
  if (!offered && !before.length) return
  // The message names the worker and the time, so that it does not sound like a new booking.
  const said = before.map(({ processName, by, date }) => `${processName} ${by} ${date.slice(5, 16)}`).join(', ') || processes.join()
  return { refused: t('app.bookedBefore', { work: said }), rows: before.flatMap(({ row }) => row ?? []) }
}

async function pieceRecords(code: string) {
  const found = dataIn(await $api.postForm(searchProcessScanRecord, { code }))
  return found.data.map((record) => ({ ...record, by: `[${record.enumber}]${record.ename}` }))
}

/** Books the user's own piece work. */
export const bookPiece = (code: string, panel: Panel): Promise<Outcome<PieceRow>> => book(code, panel, {
  worker: 'self',
  records: async () => (await pieceRecords(code)).map((record) =>
    ({ ...record, row: record.enumber === $user.number ? arrivedRow(record, code) : undefined })),
  look: () => $api.postForm(scanProductProcess, { code }),
  confirm: ({ siId, processId, cuid, checkUnit, tprint, outUnit }) => to(scanProductProcessConfirm, {
    srId: siId, processId, cuid, checkUnit: checkUnit || undefined, tprint: tprint || undefined, outUnit: outUnit || undefined,
  }),
  done: (booked, { processName }) =>
    ({ done: t(booked?.planComplete === 1 ? 'info.plan-complete' : 'info.piece-succ'), rows: bookedRows(booked, processName) }),
})

/** Books the piece work of another employee. */
export const bookPieceFor = (employee: { id: number; name: string }, code: string, panel: Panel): Promise<Outcome<BookedRow>> => book(code, panel, {
  worker: `id ${employee.id}`,
  records: () => pieceRecords(code),
  look: () => $api.postForm(scanEmpProductProcess, { code, emp: employee.id }),
  confirm: ({ siId, processId, cuid, checkUnit }) =>
    to(scanEmpProductProcessConfirm, { srId: siId, processId, emp: employee.id, cuid, checkUnit: checkUnit || undefined }),
  done: (booked, settled) => ({ done: t('info.piece-succ'), rows: proxyRows(booked, settled, code) }),
})

/** Books work for all employees on a machine's shift, `msid`. */
export const bookMachineCode = (msid: number, code: string, panel: Panel): Promise<Outcome<unknown>> => book(code, panel, {
  worker: `shift ${msid}`,
  records: async () => dataIn(await $api.postForm(machineListQrCodeScanRecord, { code })).data.map((record) =>
    ({ ...record, by: `${record.mname}(${record.emps.map(({ ename }) => ename).join()})` })),
  look: () => $api.postForm(scanCodeProcess, { code }),
  confirm: ({ siId, jobs }) => to(scanCodeProcessConfirm, { siId, job: jobs, msid }),
  done: () => ({ done: t('info.piece-succ'), rows: [] }),
})
