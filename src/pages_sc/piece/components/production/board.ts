import type { ManufactureScanAnswer, ScannedBundle, ScannedProcess } from '@/api/records/process'
import { $user } from '@/common'
import { moneyText, round, sum } from '@/plain/money'
import { specName } from '@/plain/records'

/** 0 books produced units, 1 scrapped ones. */
export type Mode = 0 | 1
/** 0 not begun, 1 begun, 2 all made, 3 more than that. */
type BundleState = 0 | 1 | 2 | 3

type ScannedStep = ScannedBundle['processes'][number]

/** A process of one bundle, and what the worker is about to book on it. */
export interface Step extends ScannedStep {
  siid: number
  isSelected: boolean
  count: number
}
export interface Bundle extends Omit<ScannedBundle, 'processes'> {
  spec: string
  count: number
  state: BundleState
  /** "62.50%" */
  progress: string
  steps: Step[]
}
/** A process of the whole code, with its units by size. */
export interface CodeProcess extends ScannedProcess { sizes: [size: string, units: number][] }

/** What is booked in one request: units of a process on one or more bundles. */
export interface Booking { process: number; data: { siid: number; unit: number }[]; unit: number }

export interface Board extends Pick<ManufactureScanAnswer, 'siid' | 'scanSiid' | 'number' | 'msnumber'> {
  name: string
  bundles: Bundle[]
  processes: CodeProcess[]
}

const done = ({ unit, failUnit }: ScannedProcess) => unit - failUnit
/** Returns the units that are still to be made, below 0 if too many were made. */
export const missing = (step: ScannedProcess) => step.maxUnit - done(step)
export const canScrap = (step: ScannedProcess) => done(step) > 0
const offered = (step: ScannedProcess, mode: Mode) => (mode ? done(step) : missing(step))

/** Returns how many units workers may make beyond the plan. */
function extra(maxUnit: number): number {
  const { ManufactureCodeLimit: kind, ManufactureCodeLimitValue: value } = $user
  return Math.max(0, kind === 2 ? Math.trunc(value) : kind === 3 ? round(maxUnit * value / 100, 0) : 0)
}
export const cap = (step: ScannedProcess, mode: Mode) => offered(step, mode) + (mode ? 0 : extra(step.maxUnit))

function stateOf(steps: ScannedStep[]): BundleState {
  const made = sum(steps.map(done))
  const total = sum(steps.map(({ maxUnit }) => maxUnit))
  const isOpen = steps.some((step) => missing(step) > 0)
  if (!isOpen && made >= total) return made > total ? 3 : 2
  return made > 0 ? 1 : 0
}

function progressOf(steps: ScannedStep[]): string {
  const total = sum(steps.map(({ maxUnit }) => maxUnit))
  return `${moneyText(total && 100 * sum(steps.map((step) => Math.min(done(step), step.maxUnit))) / total)}%`
}

/** Reads a bundle. Leaves out bundles without a process in use, since there is nothing to book. */
function readBundle({ processes, ...bundle }: ScannedBundle, mode: Mode): Bundle | [] {
  const used = processes.filter(({ enable }) => enable === 1)
  if (!used.length) return []
  return {
    ...bundle, spec: specName(bundle), count: processes[0]!.maxUnit, state: stateOf(used), progress: progressOf(used),
    steps: used.map((step) => ({ ...step, siid: bundle.siid, isSelected: false, count: offered(step, mode) })),
  }
}

function readProcess(process: ScannedProcess, bundles: Bundle[]): CodeProcess {
  const sizes = new Map<string, number>()
  for (const { size, steps } of bundles) for (const step of steps) {
    if (step.processName === process.processName) sizes.set(size, (sizes.get(size) ?? 0) + step.maxUnit)
  }
  return { ...process, sizes: [...sizes] }
}

/** Reads the bundles of a scanned code, with their processes and the units that can be booked. */
export function readBoard({ data, processes, siid, scanSiid, number, msnumber }: ManufactureScanAnswer, mode: Mode): Board {
  const bundles = data.flatMap((bundle) => readBundle(bundle, mode))
  const [first] = data
  return {
    siid, scanSiid, number, msnumber, bundles, processes: processes.map((process) => readProcess(process, bundles)),
    name: first ? `[${first.pnumber}]${first.pname}` : '',
  }
}

const stepsOf = (bundles: readonly Bundle[]) => bundles.flatMap(({ steps }) => steps)
export const selectedOf = ({ bundles }: Board) => stepsOf(bundles).filter(({ isSelected }) => isSelected)
export const ofProcess = ({ bundles }: Board, process: number) => stepsOf(bundles).filter((step) => step.process === process)

export function selectAll(bundles: readonly Bundle[], on: boolean, mode: Mode) {
  for (const step of stepsOf(bundles)) step.isSelected = on && (mode ? canScrap(step) : step.complete !== 1)
}

/** Clears what the user has chosen, since another mode counts other units. */
export function startMode(bundles: readonly Bundle[], mode: Mode) {
  for (const step of stepsOf(bundles)) Object.assign(step, { isSelected: false, count: offered(step, mode) })
}

export function setCount(step: Step, count: number, mode: Mode) {
  step.count = Math.min(Math.max(Math.trunc(count) || 0, 0), Math.max(cap(step, mode), 0))
}

/**
 * Keeps what the user has chosen and typed for each process without a new booking. The others offer the units that are left.
 * If `isUnsure`, they offer none: the new booking may be the one that the user is about to repeat.
 */
export function keepChoices(now: Board, before: Board, isUnsure: boolean) {
  const key = ({ siid, process, maxUnit, unit, failUnit }: Step) => [siid, process, maxUnit, unit, failUnit].join()
  const known = new Map(stepsOf(before.bundles).map((step) => [key(step), step]))
  for (const step of stepsOf(now.bundles)) {
    const { isSelected, count } = known.get(key(step)) ?? (isUnsure ? { isSelected: false, count: 0 } : step)
    Object.assign(step, { isSelected, count })
  }
}

/** Returns one booking for each process, without the steps that have nothing to book. */
export function bookingsOf(steps: readonly Step[]): Booking[] {
  const byProcess = new Map<number, Booking['data']>()
  for (const { process, siid, count } of steps) {
    if (count > 0) byProcess.set(process, [...byProcess.get(process) ?? [], { siid, unit: count }])
  }
  return [...byProcess].map(([process, data]) => ({ process, data, unit: sum(data.map(({ unit }) => unit)) }))
}
