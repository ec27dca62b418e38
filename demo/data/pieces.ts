import type { PieceCode } from '../../src/api/records/process'
import { customers } from './customers'
import { processes } from './processes'
import { products } from './products'
import { numbered, seeded, timeAgo } from './seed'
import { employee, employees } from './staff'

/** A bundle on the shop floor; what its label and its row say of the goods is looked up. */
export type Bundle = Pick<
  PieceCode, 'id' | 'number' | 'code' | 'pid' | 'unit' | 'snumber' | 'cuid' | 'onumber' | 'date' | 'state' | 'remark'
> & { spid: number }

/** A step that somebody booked on a bundle. */
export interface Booking {
  id: number
  siid: number
  prid: number
  eid: number
  unit: number
  checkUnit: number
  price1: number
  price2: number
  cuid: number
  date: string
  confirm: 0 | 1
  calculated: 0 | 1
  display: 0 | 1
  needPrint: 0 | 1
  tprint: 0 | 1
  mid: number
}

const random = seeded(83)
const styles = products.filter(({ valid, specs }) => valid & 4 && specs.length)
const isFree = ({ scanfree }: { scanfree: 0 | 1 }) => scanfree === 1
const fixed = styles.filter((style) => !isFree(style))
const free = styles.filter(isFree)

function bundle(id: number, days: number, snumber: string, { id: pid, specs }: (typeof styles)[number], cuid: number): Bundle {
  return {
    id, number: numbered('J', id, 5), code: numbered('P', id, 5), pid, spid: random.pick(specs).id, unit: 12, snumber, cuid, onumber: '',
    date: timeAgo(days, 8, id % 60), state: 0, remark: '',
  }
}

/** How many steps of the way are booked. The first ones are there to be scanned; README.md names them. */
const ready: [steps: number, style: (typeof styles)[number]][] = [
  [2, fixed[0]!], [2, fixed[0]!], [2, fixed[1]!], [2, fixed[2]!], [0, fixed[3]!], [12, fixed[3]!], [14, fixed[4]!],
  [2, free[0]!], [13, fixed[5]!],
]
const steps = new Map<number, number>()
const today = ready.map(([done, style], index) => {
  steps.set(index + 1, done)
  return bundle(index + 1, 2, '250901', style, index % 2 ? 501 : 0)
})
/** Each instruction covers some bundles of one style; the older it is, the further they are. */
const earlier = Array.from({ length: 30 }, (_, plan) => {
  const style = random.pick(styles)
  const cuid = random.chance(0.6) ? random.pick(customers).id : 0
  const days = 1 + plan
  return Array.from({ length: random.whole(5, 11) }, () => {
    const one = bundle(steps.size + 1, days, String(250800 - plan), style, cuid)
    steps.set(one.id, Math.min(14, Math.max(0, Math.floor(days / 2) + random.whole(-1, 3))))
    return one
  })
}).flat()
export const bundles: Bundle[] = [...today, ...earlier]

const workers = new Map(processes.map(({ id, roles }) =>
  [id, employees.filter((one) => one.valid && one.roleIds.some((role) => roles.includes(role)))]))
let bookingId = 0
export const bookings: Booking[] = bundles.flatMap((one) => {
  const made = Math.round((Date.now() - new Date(one.date).getTime()) / 86_400_000)
  const { process } = products.find(({ id }) => id === one.pid)!
  return process.slice(0, steps.get(one.id)).map(({ prid, price1 = 0, price2 = 0 }, step) => {
    const worker = random.chance(0.3) && prid >= 3 && prid <= 5 ? employee('李秀英') : random.pick(workers.get(prid)!)
    const days = Math.max(0, made - Math.floor((step + 1) / 2))
    return {
      id: ++bookingId, siid: one.id, prid, eid: worker.id, unit: one.unit,
      checkUnit: prid === 13 ? one.unit - Number(random.chance(0.2)) : 0,
      price1, price2, cuid: one.cuid, date: timeAgo(days, Math.min(8 + step, new Date().getHours()), (one.id * 7) % 60),
      confirm: 1 as const,
      calculated: days > 20 ? 1 as const : 0 as const, display: 1 as const, needPrint: 0 as const, tprint: 0 as const, mid: 0,
    }
  })
}).sort((one, other) => (one.date < other.date ? 1 : -1))

/** The work of one step on a work bill; `by` is 0 until somebody books it. */
export const workBills = styles.slice(0, 12).map(({ id: pid, specs, process }, index) => ({
  id: index + 1, code: numbered('G', index + 1, 5), pid, spid: specs[0]!.id, prid: process[index % 5]!.prid,
  price: process[index % 5]!.price1 ?? 0,
  unit: 24, wbnumber: `GP${250900 + Math.floor(index / 4)}`,
}))
