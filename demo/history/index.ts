import { liveAt, today } from '../clock'
import { at, begin, happen, isFree, random } from './days'
import { countStock, makeForStock, packAndStore, planOrders, work } from './factory'
import { labelMaterial, makeSamples, printLabels, printWorkBills, replaceLabels, storeBoxes } from './labels'
import { workAtMachines } from './machines'
import { clockIn, findFault, judge, missClockIn, payAhead, payWages, request, smallMoney } from './office'
import { countMaterial, oddMaterial, planPurchases } from './purchasing'
import { customersOrder, forgetCustomer, lockDocuments, orderAhead, passOrders, payOldBills, shipOrders } from './sales'

/** The company's last thirteen months, lived through the same postings that its answers use. */
const days = 400
for (let ago = days; ago >= 0; ago--) {
  begin(ago)
  const isLately = ago < 4
  at(0, 20)
  if (ago === days) {
    countStock()
    countMaterial()
    payOldBills()
  }
  work(0, true)
  if (!ago) makeSamples()
  at(8)
  if (ago === 9) forgetCustomer()
  if (ago === 2) {
    printLabels()
    labelMaterial()
    makeForStock(true)
  }
  closeBooks(Number(today().slice(8)))
  if (isFree()) continue

  // The time clock is read at night.
  if (ago) clockIn(isLately)
  packAndStore()
  work(8)
  at(9, 30)
  happen()
  passOrders(isLately)
  planOrders()
  if (ago % 6 === 0) makeForStock()
  work(10)
  at(11)
  // The season before the holidays is a busy one.
  customersOrder(isLately ? 2 : ago < 30 ? 1 : 0)
  if (isLately || random.chance(0.3)) request(isLately)
  if (random.chance(0.3)) smallMoney()
  if (!ago) {
    replaceLabels(2)
    printWorkBills()
  }
  work(13)
  at(15)
  shipOrders(isLately)
  if (isLately) planPurchases()
  if (random.chance(0.15)) oddMaterial()
  if (random.chance(0.2)) findFault()
  if (!ago) {
    replaceLabels(1)
    storeBoxes()
  }
  work(16)
  at(17, 40)
  if (ago < 12) workAtMachines()
  work(22, true)
}
liveAt()
// The last weeks are others on each day. This is always there, since tests need it.
missClockIn()
request(true, [])
orderAhead()

function closeBooks(date: number) {
  if (date === 10) payWages()
  if (date === 15) payAhead()
  if (date === 5) {
    judge()
    lockDocuments()
  }
}
