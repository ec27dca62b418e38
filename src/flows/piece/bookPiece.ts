import {
  machineListQrCodeScanRecord, scanCodeProcess, scanCodeProcessConfirm, scanEmpProductProcess, scanEmpProductProcessConfirm, scanProductProcess, scanProductProcessConfirm,
  searchProcessScanRecord,
} from '@/api/process'
import type { PieceScanAnswer, ProcessScanRecord } from '@/api/records/process'
import type { Answer } from '@/api/endpoint'
import { $api, $user, t } from '@/common'
import { needed } from '@/composables/useSave'
import type { PieceCheckResult } from './PieceCheckPanel.vue'
import type PieceCheckPanel from './PieceCheckPanel.vue'
import { arrivedRow, bookedRows, proxyRows, type BookedRow, type PieceRow } from './pieceRows'

type Panel = InstanceType<typeof PieceCheckPanel> | null
type Outcome<Row> = { done: string; rows: Row[] } | { refused: string } | undefined

/** Bookings whose answer was lost, by worker and code: the names of their processes, joined by ",". A reload keeps them. */
const unanswered = new Map(JSON.parse(sessionStorage.getItem('unansweredpieces') ?? '[]') as [string, string][])
function note(key: string, processes?: string) {
  if (processes === undefined) unanswered.delete(key)
  else unanswered.set(key, processes)
  sessionStorage.setItem('unansweredpieces', JSON.stringify([...unanswered]))
}

interface Work<Booked, Row> {
  /** Whose work it is. */
  worker: string
  /** What was booked of these processes, asked after a lost answer. */
  arrived: (processes: string[]) => Promise<Row[]>
  look: () => Promise<Answer<PieceScanAnswer>>
  confirm: (settled: PieceCheckResult) => Promise<Answer<Booked>>
  done: (booked: Booked, settled: PieceCheckResult) => { done: string; rows: Row[] }
}

/** Books piece work as it is settled in the dialog. Nothing when the user gave up. */
async function book<Booked, Row>(code: string, panel: Panel, { worker, arrived, look, confirm, done }: Work<Booked, Row>): Promise<Outcome<Row>> {
  // Else the next process would be booked, and paid, for work that nobody has done.
  const key = `${worker}/${code}`
  const rows = unanswered.has(key) ? await arrived(unanswered.get(key)!.split(',')) : []
  note(key)
  if (rows.length) return { done: t('info.piece-succ'), rows }

  const found = await look()
  if (found.code !== 1) return { refused: found.msg }
  const settled = await panel?.openPanel(found.data)
  if (!settled || 'refused' in settled) return settled
  note(key, settled.processName)
  const answer = await confirm(settled)
  note(key)
  return answer.code === 1 ? done(answer.data, settled) : { refused: answer.msg }
}

const arrivedPieces = (code: string, isOwn: (record: ProcessScanRecord) => boolean) => async (processes: string[]) => {
  const found = await needed($api.postForm(searchProcessScanRecord, { code }))
  return (found?.data ?? [])
    .filter((record) => isOwn(record) && processes.includes(record.processName))
    .map((record) => arrivedRow(record, code))
}

/** A worker's own piece work. */
export const bookPiece = (code: string, panel: Panel): Promise<Outcome<PieceRow>> => book(code, panel, {
  worker: $user.number,
  arrived: arrivedPieces(code, ({ enumber }) => enumber === $user.number),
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
  arrived: arrivedPieces(code, ({ ename }) => ename === employee.name),
  look: () => $api.postForm(scanEmpProductProcess, { code, emp: employee.id }),
  confirm: ({ siId, processId, cuid, checkUnit }) =>
    $api.postForm(scanEmpProductProcessConfirm, { srId: siId, processId, emp: employee.id, cuid, checkUnit: checkUnit || undefined }),
  done: (booked, settled) => ({ done: t('info.piece-succ'), rows: proxyRows(booked, settled) }),
})

/** The work of everybody who is on a machine's shift, `msid`. */
export const bookMachineCode = (msid: number, code: string, panel: Panel): Promise<Outcome<unknown>> => book(code, panel, {
  worker: `shift ${msid}`,
  arrived: async (processes) =>
    (await needed($api.postForm(machineListQrCodeScanRecord, { code }))).data.filter(({ processName }) => processes.includes(processName)),
  look: () => $api.postForm(scanCodeProcess, { code }),
  confirm: ({ siId, jobs }) => $api.postForm(scanCodeProcessConfirm, { siId, job: jobs, msid }),
  done: () => ({ done: t('info.piece-succ'), rows: [] }),
})
