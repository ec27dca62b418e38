/*
 * Works out how far production plans have come, and posts new or changed ones. planRow derives
 * progress at each call from the codes, purchases and material slips that refer to the plan, found
 * through the lookups at the top. Lines of the same spec are merged before they are compared with
 * codes. The posting functions run their checks before they write to the books, and changePlan
 * then carries its number over to the plan's codes.
 */
import type { Plan, PlanMaterial } from '../src/api/records/process'
import { books } from './books'
import { now, today } from './clock'
import type { KnownPlan } from './data/plans'
import { checkGoods, goodsOf } from './goods'
import { grouped, sumOf } from './lists'
import { materialStockOf, portionOf, purchaseLinesOf } from './materials'
import { checkCustomer } from './money'
import { customerNames, employeeNames } from './names'
import { bookedOn, bundlesFor, isComplete } from './pieces'
import { isMade, madeOn, plateBundlesFor } from './production'
import { refuse } from './server'
import { stateOfBox } from './stock'
import { flag } from './table'

const boxesFor = books.boxes.index(({ planId }) => planId)
const plansFor = books.plans.index(({ oid }) => oid)
const numberedPlan = books.plans.index(({ number }) => number)
/**
 * The key is text such as 12/3, product before spec; needsOf has to build it the same way to find
 * a bill.
 */
const billOf = books.bills.index(({ pid, spid }) => `${pid}/${spid}`)
const purchasesFor = books.purchases.index(({ planId }) => planId)
const slipsFor = books.materialSlips.index(({ planId }) => planId)
const units = ({ unit }: { unit: number }) => unit

/** What a plan makes of each spec, which may stand in several lines. */
const plannedIn = (items: KnownPlan['items']) => grouped(items, ({ pid, spid }) => `${pid}/${spid}`).map((rows) => ({ ...rows[0], unit: sumOf(rows, units) }))

/** The bundles of a plan with whether they are done, whichever kind of code they have. */
const finished = (planId: number) => [
  ...bundlesFor(planId).map((one) => ({ ...one, isDone: isComplete(one) })),
  ...plateBundlesFor(planId).map((one) => ({ ...one, isDone: isMade(one) })),
].filter(({ isDone }) => isDone)

/** Units that production finished for an order, or for one spec of it. */
export const finishedUnits = (oid: number, spid?: number) => (oid
  ? sumOf(plansFor(oid).flatMap(({ id }) => finished(id)).filter((one) => spid === undefined || one.spid === spid), units)
  : 0)

export function planRow(plan: KnownPlan): Plan {
  const { items, cid, eid, id } = plan
  const [codes, bundles, boxes] = [bundlesFor(id), plateBundlesFor(id), boxesFor(id)]
  const totalUnit = sumOf(items, units)
  // Finished units of both kinds of codes count together and are capped at the plan: with 100
  // planned and 120 finished this is 100, so notCompletedUnit ends at 0 and not at -20.
  const completedUnit = Math.min(totalUnit, sumOf(finished(id), units))
  // One booking on any bundle is enough, even if that bundle is far from done. It matters just
  // while the plan is unfinished, as complete is 2 after that whatever this says.
  const isBegun = codes.some((one) => bookedOn(one.id).length) || bundles.some((one) => madeOn(one.id).length)
  const goods = plannedIn(items).map(({ pid, spid, unit }) => ({ ...goodsOf(pid, spid), totalUnit: unit }))
  const values = (rows: readonly typeof goods[number][], name: 'color' | 'size') => [...new Set(rows.map((one) => one[name]))]
  return {
    ...plan, ...customerNames(cid), ...employeeNames(eid), complete: completedUnit >= totalUnit ? 2 : flag(isBegun),
    purchase: flag(purchasesFor(id).length), state: flag(slipsFor(id).length),
    totalUnit, stockUnit: sumOf(boxes, units), stockInUnit: sumOf(boxes.filter((box) => stateOfBox(box).state), units),
    generatedUnit: sumOf(codes, units), manufactureUnit: sumOf(bundles, units), completedUnit, notCompletedUnit: totalUnit - completedUnit,
    basePack: goods[0]?.basePack ?? '双',
    product: grouped(goods, ({ pid }) => pid).map((rows) =>
      ({ pname: rows[0].pname, pnumber: rows[0].pnumber, colors: values(rows, 'color'), sizes: values(rows, 'size') })),
    productInfo: goods.map(({ pnumber, color, size, totalUnit: unit }) => ({ pnumber, color, size, totalUnit: unit })),
  }
}

export function isFinished(id: number) {
  const plan = books.plans.find(id)
  return !!plan && planRow(plan).complete === 2
}

/** The goods of a plan that lack codes of one kind. */
export const uncodedItems = ({ id, items }: KnownPlan, kind: 'piece' | 'production' | 'stock') => plannedIn(items).map(({ pid, spid, unit }) => {
  const codes = { piece: bundlesFor, production: plateBundlesFor, stock: boxesFor }[kind](id).filter((one) => one.pid === pid && one.spid === spid)
  // Scrapped units are reported beside the gap and don't widen it: 100 planned, codes for 60 and 5
  // scrapped give notGeneratedUnit 40 and cancelUnit 5.
  const scrapped = kind === 'production' ? codes.flatMap((one) => madeOn(one.id)) : []
  return { ...goodsOf(pid, spid), notGeneratedUnit: unit - sumOf<{ unit: number }>(codes, units), cancelUnit: sumOf(scrapped, ({ failUnit }) => failUnit) }
}).filter(({ notGeneratedUnit }) => notGeneratedUnit > 0)

/** What a plan needs of each material, by the bills of its products. */
export function needsOf({ id, items }: Pick<KnownPlan, 'id' | 'items'>): PlanMaterial[] {
  // Bill amounts are per unit made: 0.5 of a material for 200 units adds 100. A spec without a
  // bill adds nothing.
  const lines = items.flatMap(({ pid, spid, unit }) => billOf(`${pid}/${spid}`).map((line) => ({ ...line, total: line.amount * unit })))
  const ordered = purchasesFor(id).flatMap((one) => purchaseLinesOf(one.id))
  const requested = slipsFor(id).flatMap((slip) => slip.lines)
  return grouped(lines, ({ msid }) => msid).map((rows) => {
    const { mid, msid } = rows[0]
    // A bill line must name a material that exists, as the destructuring throws otherwise. A
    // missing material spec is tolerated and gives blanks and a price of 0; a missing supplier
    // gives blanks.
    const { number, name, specs, supply, inter } = books.materials.find(mid)!
    const { spec1 = '', spec2 = '', price = 0 } = specs.find((spec) => spec.id === msid) ?? {}
    const supplier = books.suppliers.find(supply)
    return {
      mid, msid, mnumber: number, mname: name, spec1, spec2, spid: rows[0].spid, spnumber: supplier?.number ?? '', spname: supplier?.name ?? '',
      price,
      totalAmount: portionOf(mid, sumOf(rows, ({ total }) => total)), stockAmount: materialStockOf(msid),
      planMo: sumOf(ordered.filter((one) => one.msid === msid), ({ amount }) => amount),
      planOut: sumOf(requested.filter((one) => one.msid === msid), ({ amount }) => amount), inter,
    }
  })
}

// Postings

function checkItems(items: KnownPlan['items']) {
  if (!items.length) refuse('计划没有商品')
  items.forEach(checkGoods)
}
/** A plan made from an order takes the order's number. */
export function addPlan(plan: Partial<KnownPlan> & Pick<KnownPlan, 'items' | 'eid'>): KnownPlan {
  // With || an empty number falls through to the next source. Once a plan has taken the order's
  // number, a second plan for that order needs a number of its own, or the check below refuses it.
  const number = plan.number || books.orders.find(plan.oid)?.number || nextPlanNumber()
  if (numberedPlan(number).length) refuse(`计划单号${number}已存在`)
  checkItems(plan.items)
  checkCustomer(plan.cid)
  // Defaults stand before the given fields and lose to them; number stands last so that an empty
  // one in plan can't replace the one chosen above.
  return books.plans.add({ date: today(), cdate: now(), note: '', isParts: 0, cid: 0, oid: 0, ...plan, number }, plan.id)
}
/**
 * Looks at the first 60 plans and takes a number that isn't numeric as 0: a highest of 250107
 * gives 250108, and no plans at all give 250101.
 */
export const nextPlanNumber = () => String(Math.max(250100, ...books.plans.rows.slice(0, 60).map(({ number }) => Number(number) || 0)) + 1)

/** The plan that codes belong to: the one they are made for, else the one whose number was typed. */
export const planFor = ({ planId, snumber = '' }: { planId?: string; snumber?: string }) => Number(planId) || (numberedPlan(snumber)[0]?.id ?? 0)
export const hasCodes = ({ id }: KnownPlan) => [bundlesFor, plateBundlesFor, boxesFor].some((codesFor) => codesFor(id).length)

/** Changes a plan. Its codes carry its number, so they get a new one with it. */
export function changePlan({ id, number: before, cid }: KnownPlan, change: Partial<KnownPlan> & Pick<KnownPlan, 'items'>) {
  const number = change.number || before
  // The plan itself is left out, so saving it with its number unchanged passes.
  if (numberedPlan(number).some((plan) => plan.id !== id)) refuse(`计划单号${number}已存在`)
  checkItems(change.items)
  if (change.cid !== cid) checkCustomer(change.cid)
  books.plans.edit(id, { ...change, number })
  for (const table of [books.pieceCodes, books.plateBundles, books.plates, books.boxes]) {
    // A code whose number differs from the plan's old one keeps it, even if it belongs to this
    // plan.
    for (const code of table.rows) if (code.planId === id && code.snumber === before) table.edit(code.id, { snumber: number })
  }
}
