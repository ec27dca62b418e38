/*
 * Answers the calls on production plans: listing them with their progress, showing one in detail,
 * adding, changing and deleting. Calls that name a plan go through planOf, which refuses an
 * unknown id, so the code behind it works on an existing plan. Detail and material needs are
 * served under two API modules by the same code, which keeps their replies alike.
 */
import * as process from '../../src/api/process'
import * as supply from '../../src/api/supply'
import { books } from '../books'
import { goodsOf } from '../goods'
import { among, has, search, sums } from '../lists'
import { customerNames } from '../names'
import { addPlan, changePlan, hasCodes, needsOf, nextPlanNumber, planRow, uncodedItems } from '../plans'
import { answer, nested, parsed, refuse, type Received } from '../server'
import { flag } from '../table'

const planOf = (id: string | undefined) => books.plans.find(id) ?? refuse('生产计划不存在')

answer(process.listPlan, (fields) => {
  const found = search(books.plans.rows.map(planRow), fields, {
    pnumber: has((row) => row.product.map(({ pnumber }) => pnumber)),
    pname: has((row) => row.product.map(({ pname }) => pname)),
    onumber: has((row) => row.number),
    color: has((row) => row.product.flatMap(({ colors }) => colors)),
    size: among((row) => row.product.flatMap(({ sizes }) => sizes)),
  })
  return nested(found, fields, sums(found, {
    sumTotalUnit: 'totalUnit', sumCompletedUnit: 'completedUnit', sumNotCompletedUnit: 'notCompletedUnit',
    // The generated quantity is capped at the plan's total: 80 generated and 30 manufactured for a
    // plan of 100 add 100 to the sum, not 110.
    sumGeneratedUnit: ({ totalUnit, generatedUnit, manufactureUnit }) => Math.min(totalUnit, generatedUnit + manufactureUnit),
  }))
})

const detail = (id: string | undefined) => {
  const plan = planOf(id)
  const planItems = plan.items.map(({ pid, spid, unit }) => {
    const { img, ...goods } = goodsOf(pid, spid)
    return { ...goods, img: img[0] ?? '', unit }
  })
  return { ...plan, ...customerNames(plan.cid), planItems }
}
answer(process.planDetail, ({ id }) => detail(id))
answer(supply.planDetail, ({ planId }) => detail(planId))

answer(process.generatePlanNumber, nextPlanNumber)
/**
 * Shared by adding and editing. oid and eid are joined on only when adding, so an edit does not
 * pass them on.
 */
const typed = ({ number = '', date = '', note = '', cid, isParts, detail: lines }: Received<process.PlanForm>) => ({
  number, date, note, cid: Number(cid) || 0, isParts: flag(isParts === '1'),
  items: parsed(lines, []).map(({ pid, spid, unit }) => ({ pid, spid: Number(spid) || 0, unit })),
})
answer(process.addPlan, (fields, { account }) => void addPlan({ ...typed(fields), oid: Number(fields.oid) || 0, eid: account.id }))
answer(process.editPlan, (fields) => changePlan(planOf(fields.id), typed(fields)))
// Piece codes refer to their plan by planId, so a plan is removed only while it has no codes.
answer(process.deletePlan, ({ deleteId }) => (hasCodes(planOf(deleteId)) ? refuse('该计划已生成码，不能删除') : books.plans.remove(deleteId)))

answer(process.getNotGeneratedPlanItem, ({ id }) => uncodedItems(planOf(id), 'piece'))
answer(process.getNotGeneratedManufacturePlanItem, ({ id }) => uncodedItems(planOf(id), 'production'))
answer(process.getNotGeneratedStockPlanItem, ({ id }) => uncodedItems(planOf(id), 'stock'))
answer(process.getPlanMaterial, ({ planId }) => ({ data: needsOf(planOf(planId)) }))
answer(supply.getPlanMaterial, ({ planId }) => ({ data: needsOf(planOf(planId)) }))
