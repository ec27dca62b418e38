import type { PlanForm } from '../../src/api/process'
import { bundles } from './pieces'
import { employee } from './staff'

export interface KnownPlan extends Pick<PlanForm, 'number' | 'date' | 'note'> {
  id: number
  cdate: string
  cid: number
  eid: number
  isParts: 0 | 1
  items: { pid: number; spid: number; unit: number }[]
}

/** One for each instruction on the shop floor, newest first; a pack more of everything than there are codes for. */
export const plans: KnownPlan[] = [...new Set(bundles.map(({ snumber }) => snumber))].map((number, index, numbers) => {
  const made = bundles.filter(({ snumber }) => snumber === number)
  const specs = [...new Set(made.map(({ spid }) => spid))]
  const { date, cuid } = made[0]!
  return {
    id: numbers.length - index, number, date: date.slice(0, 10), cdate: date, note: index % 5 ? '' : '先做大码', cid: cuid,
    eid: employee('周志强').id, isParts: 0,
    items: specs.map((spid) => {
      const covered = made.filter((one) => one.spid === spid)
      return { pid: covered[0]!.pid, spid, unit: (covered.length + Number(index < 5)) * 12 }
    }),
  }
})
