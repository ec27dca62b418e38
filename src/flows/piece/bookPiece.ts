import type { Answer } from '@/api/endpoint'
import {
  machineListQrCodeScanRecord, scanCodeProcess, scanCodeProcessConfirm, scanEmpProductProcess, scanEmpProductProcessConfirm, scanProductProcess, scanProductProcessConfirm,
  searchProcessScanRecord,
} from '@/api/process'
import type { PieceScanAnswer } from '@/api/records/process'
import { $api, $user, t } from '@/common'
import { journal, subjectOf, type Sending } from '@/common/journal'
import { Refused } from '@/common/request'
import { deliver } from '@/composables/deliver'
import { dataIn } from '@/composables/findAgain'
import { to } from '@/composables/useSave'
import type { PieceCheckResult } from './PieceCheckPanel.vue'
import type PieceCheckPanel from './PieceCheckPanel.vue'
import { arrivedRow, bookedRows, proxyRows, type BookedRow, type PieceRow } from './pieceRows'

type Panel = InstanceType<typeof PieceCheckPanel> | null
type Outcome<Row> = { done?: string; refused?: string; rows?: Row[] } | undefined

/** Some only hear that it failed, and scan again at once: they don't want the next process. */
const toldTime = 10_000
const toldAt = new Map<string, number>()

/** What somebody has booked on a code; `row` if it is certainly the user's own. */
interface BookedBefore<Row> { processName: string; date: string; by: string; row?: Row }

interface Work<Booked, Row> {
  /** Whose work it is. */
  worker: string
  /** All that is booked on the code. */
  records: () => Promise<BookedBefore<Row>[]>
  look: () => Promise<Answer<PieceScanAnswer>>
  confirm: (settled: PieceCheckResult) => Sending<unknown, Booked>
  done: (booked: Booked, settled: PieceCheckResult) => { done: string; rows: Row[] }
}
/** What is kept of a booking without an answer. */
interface Lost { code: string; processes: string[]; ids: number[] }

/** Books piece work as it is settled in the dialog. Nothing when the user gave up. */
async function book<Booked, Row>(code: string, panel: Panel, work: Work<Booked, Row>): Promise<Outcome<Row>> {
  const { worker, look, confirm, done } = work
  const key = `${worker}/${code}`
  const told = toldAt.get(key)
  const wantsNext = told !== undefined && Date.now() - told > toldTime
  // However long this takes: the time begins again when the user is told again.
  if (told !== undefined) toldAt.set(key, Infinity)
  const found = await look()
  const subject = subjectOf(worker, found.data?.siId)
  // After a failed scan people type the number beside the code: the same bundle.
  const last = journal.list().filter((entry) => entry.subject === subject || (entry.subject.startsWith(`${worker} `) && (entry.note as Lost).code === code)).at(-1)
  if (!last || wantsNext) toldAt.delete(key)
  if (last && wantsNext) {
    journal.strike(last)
  } else if (last) {
    const before = await bookedBefore(last.note as Lost, found, work)
    if (before) {
      toldAt.set(key, Date.now())
      // Its row stands on the page already.
      return told === undefined ? before : { refused: before.refused }
    }
  }
  if (found.code !== 1) return { refused: found.msg }
  const settled = await panel?.openPanel(found.data)
  if (!settled || 'refused' in settled) return settled
  const note: Lost = { code, processes: settled.processes, ids: settled.processId.split(',').map(Number) }
  const outcome = await deliver({ ...confirm(settled), note }, 'again', subject)
  if ('record' in outcome) return done(outcome.record, settled)
  return { refused: outcome.state === 'refused' ? outcome.reason : '' }
}

/** A lost booking has arrived if its process is no longer offered: the next one would be booked, and paid, for work that nobody has done. */
async function bookedBefore<Row>({ processes, ids }: Lost, found: Answer<PieceScanAnswer>, { records }: Pick<Work<never, Row>, 'records'>) {
  const offered = found.data && [found.data.processId, ...found.data.notScanProcess.map(({ prId }) => prId)]
  if (offered && ids.every((id) => offered.includes(id))) return
  const all = await records().catch((error: unknown) => {
    if (error instanceof Refused) return []
    throw error
  })
  const before = all.filter(({ processName }) => processes.includes(processName))
  if (!offered && !before.length) return
  // The record says who it was, and nothing sounds as if it were booked now.
  const said = before.map(({ processName, by, date }) => `${processName} ${by} ${date.slice(5, 16)}`).join(', ') || processes.join()
  return { refused: t('app.bookedBefore', { work: said }), rows: before.flatMap(({ row }) => row ?? []) }
}

async function pieceRecords(code: string) {
  const found = dataIn(await $api.postForm(searchProcessScanRecord, { code }))
  return found.data.map((record) => ({ ...record, by: `[${record.enumber}]${record.ename}` }))
}

/** A worker's own piece work. */
export const bookPiece = (code: string, panel: Panel): Promise<Outcome<PieceRow>> => book(code, panel, {
  worker: $user.number,
  records: async () => (await pieceRecords(code)).map((record) =>
    ({ ...record, row: record.enumber === $user.number ? arrivedRow(record, code) : undefined })),
  look: () => $api.postForm(scanProductProcess, { code }),
  confirm: ({ siId, processId, cuid, checkUnit, tprint, outUnit }) => to(scanProductProcessConfirm, {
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
    to(scanEmpProductProcessConfirm, { srId: siId, processId, emp: employee.id, cuid, checkUnit: checkUnit || undefined }),
  done: (booked, settled) => ({ done: t('info.piece-succ'), rows: proxyRows(booked, settled, code) }),
})

/** The work of everybody who is on a machine's shift, `msid`. */
export const bookMachineCode = (msid: number, code: string, panel: Panel): Promise<Outcome<unknown>> => book(code, panel, {
  worker: `shift ${msid}`,
  records: async () => dataIn(await $api.postForm(machineListQrCodeScanRecord, { code })).data.map((record) =>
    ({ ...record, by: `${record.mname}(${record.emps.map(({ ename }) => ename).join()})` })),
  look: () => $api.postForm(scanCodeProcess, { code }),
  confirm: ({ siId, jobs }) => to(scanCodeProcessConfirm, { siId, job: jobs, msid }),
  done: () => ({ done: t('info.piece-succ'), rows: [] }),
})
