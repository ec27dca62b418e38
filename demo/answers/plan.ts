import * as process from '../../src/api/process'
import type { Plan, PlanMaterial } from '../../src/api/records/process'
import * as supply from '../../src/api/supply'
import { books } from '../books'
import type { KnownPlan } from '../data/plans'
import { now } from '../data/seed'
import { goodsOf } from '../goods'
import { customerOf, openSteps } from '../pieces'
import { answer, nested, parsed, refuse, type Received } from '../server'
import { among, flag, from, has, search, sumOf, until } from '../table'

const codesOf = ({ number }: KnownPlan) => books.pieceCodes.rows.filter(({ snumber }) => snumber === number)

function planRow(plan: KnownPlan): Plan {
  const goods = plan.items.map(({ pid, spid, unit }) => ({ ...goodsOf(pid, spid), totalUnit: unit }))
  const codes = codesOf(plan)
  const boxes = books.boxes.rows.filter(({ snumber }) => snumber === plan.number)
  const units = (rows: { unit: number }[]) => sumOf(rows, ({ unit }) => unit)
  const totalUnit = units(plan.items)
  const completedUnit = units(codes.filter((code) => !openSteps(code).length))
  const { name: ename, number: enumber } = books.employees.find(plan.eid) ?? { name: '', number: '' }
  const values = (pnumber: string, name: 'color' | 'size') => [...new Set(goods.filter((one) => one.pnumber === pnumber).map((one) => one[name]))]
  return {
    ...plan, ...customerOf(plan.cid), enumber, ename, complete: completedUnit >= totalUnit ? 2 : flag(codes.length), totalUnit,
    stockUnit: units(boxes), stockInUnit: units(boxes.filter(({ state }) => state === 1)), generatedUnit: units(codes), completedUnit,
    notCompletedUnit: totalUnit - completedUnit, manufactureUnit: 0, basePack: goods[0]?.basePack ?? '双',
    product: [...new Map(goods.map((one) => [one.pnumber, one])).values()]
      .map(({ pname, pnumber }) => ({ pname, pnumber, colors: values(pnumber, 'color'), sizes: values(pnumber, 'size') })),
    productInfo: goods.map(({ pnumber, color, size, totalUnit: unit }) => ({ pnumber, color, size, totalUnit: unit })),
  }
}

answer(process.listPlan, (fields) => {
  const found = search(books.plans.rows.map(planRow), fields, {
    number: has((row) => row.number),
    pnumber: has((row) => row.product.map(({ pnumber }) => pnumber).join()),
    pname: has((row) => row.product.map(({ pname }) => pname).join()),
    color: among((row) => row.product.flatMap(({ colors }) => colors)),
    size: among((row) => row.product.flatMap(({ sizes }) => sizes)),
    complete: among((row) => row.complete),
    isParts: among((row) => row.isParts),
    start: from((row) => row.date),
    end: until((row) => row.date),
  })
  return nested(found, fields, {
    sumTotalUnit: sumOf(found, (row) => row.totalUnit), sumGeneratedUnit: sumOf(found, (row) => row.generatedUnit),
    sumCompletedUnit: sumOf(found, (row) => row.completedUnit), sumNotCompletedUnit: sumOf(found, (row) => row.notCompletedUnit),
  })
})

const detail = (id: string | undefined) => {
  const plan = books.plans.find(id)
  if (!plan) return refuse('生产计划不存在')
  const planItems = plan.items.map(({ pid, spid, unit }) => {
    const { img, ...goods } = goodsOf(pid, spid)
    return { ...goods, img: img[0] ?? '', unit }
  })
  return { ...plan, ...customerOf(plan.cid), planItems }
}
answer(process.planDetail, ({ id }) => detail(id))
answer(supply.planDetail, ({ planId }) => detail(planId))

answer(process.generatePlanNumber, () => String(Math.max(...books.plans.rows.map(({ number }) => Number(number) || 0)) + 1))
const plan = ({ number = '', date = '', note = '', cid, isParts, detail: lines }: Received<process.PlanForm>) => ({
  number, date, note, cid: Number(cid) || 0, isParts: flag(isParts === '1'),
  items: parsed(lines, []).map((line) => ({ ...line, spid: Number(line.spid) || 0 })),
})
const isTaken = (number: string | undefined, id?: string) => books.plans.rows.some((row) => row.number === number && row.id !== Number(id))
answer(process.addPlan, (fields, { account }) =>
  (isTaken(fields.number) ? refuse(`计划单号${fields.number}已存在`) : void books.plans.add({ ...plan(fields), cdate: now(), eid: account.id })))
answer(process.editPlan, (fields) =>
  (isTaken(fields.number, fields.id) ? refuse(`计划单号${fields.number}已存在`) : void books.plans.edit(fields.id, plan(fields))))
answer(process.deletePlan, ({ deleteId }) => {
  const found = books.plans.find(deleteId)
  return found && codesOf(found).length ? refuse('该计划已生成计件码，不能删除') : books.plans.remove(deleteId)
})
answer(process.getNotGeneratedPlanItem, ({ id }) => {
  const found = books.plans.find(id)
  if (!found) return refuse('生产计划不存在')
  const covered = (spid: number) => sumOf(codesOf(found).filter((code) => code.spid === spid), ({ unit }) => unit)
  return found.items.map((item) => ({ ...goodsOf(item.pid, item.spid), notGeneratedUnit: item.unit - covered(item.spid), cancelUnit: 0 }))
    .filter(({ notGeneratedUnit }) => notGeneratedUnit > 0)
})

/** What a pair takes: feet of leather, a sole and a box. */
const bill: [material: string, amount: number][] = [['头层黄牛皮', 2.2], ['橡胶大底', 1], ['男鞋盒', 1]]
function needs(planId: string | undefined): { data: PlanMaterial[] } {
  const units = sumOf(books.plans.find(planId)?.items ?? [], ({ unit }) => unit)
  return {
    data: !units ? [] : bill.map(([name, amount]) => {
      const { id, number, specs, supply: sid, inter } = books.materials.rows.find((one) => one.name === name)!
      const supplier = books.suppliers.find(sid)!
      const { id: msid, spec1, spec2, price } = specs[0]!
      return {
        mid: id, msid, mnumber: number, mname: name, spec1, spec2, spid: 0, spnumber: supplier.number, spname: supplier.name, price,
        totalAmount: Number((units * amount).toFixed(4)), stockAmount: 0, planMo: 0, planOut: 0, inter,
      }
    }),
  }
}
answer(process.getPlanMaterial, ({ planId }) => needs(planId))
answer(supply.getPlanMaterial, ({ planId }) => needs(planId))
