import { books } from '../books'
import { today } from '../clock'
import { bookAtMachine, makeMachineCodes, openMachineSteps } from '../machines'
import { random, staff } from './days'

const styles = books.products.rows.filter(({ valid, specs }) => valid & 4 && specs.length)

/** A day at the machines: a crew at each of two, and some codes, of which the last is left for tomorrow. */
export function workAtMachines() {
  const [cutters, sewers] = [staff('裁断工'), staff('车工')].map((people) => people.map(({ id }) => id)) as [number[], number[]]
  const crews = [
    { mid: 1, name: '白班', jobs: [{ job: '车缝', eids: sewers.slice(0, 2) }, { job: '剪线', eids: sewers.slice(2, 3) }] },
    { mid: 3, name: '白班', jobs: [{ job: '冲裁', eids: cutters.slice(0, 2) }] },
  ]
  const shifts = crews.map((crew) => books.shifts.add({ ...crew, date: today() }))
  const { id: pid, specs } = random.pick(styles)
  const [first, ...others] = makeMachineCodes([{ pid, spid: random.pick(specs).id, unit: 24, copies: 4 }])
  for (const bundle of [...others.slice(0, 2), first!]) {
    openMachineSteps(bundle).slice(0, random.whole(1, 3)).forEach(() => bookAtMachine(bundle.id, random.pick(shifts).id))
  }
}
