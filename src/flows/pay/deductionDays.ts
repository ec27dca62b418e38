/*
 * Groups salary items into deductions, allowances and commissions, and gives the caption key of an
 * item and, for four deductions, the request that lists their days.
 */
import { newGetEarlyCalendar, newGetLateCalendar, newGetLeakCalendar, newGetLeaveCalendar } from '@/api/attendance'
import type { SalaryItem } from '@/api/records/attendance'

/** The deductions for which the server can list the days. */
export const dayLists = {
  lateamount: newGetLateCalendar, earlyamount: newGetEarlyCalendar, leave: newGetLeaveCalendar, leak: newGetLeakCalendar,
}
export type DayItem = keyof typeof dayLists
/**
 * Narrows the item's type, so that `dayLists[item]` compiles after the check.
 */
export const hasDays = (item: SalaryItem): item is DayItem => item in dayLists

/**
 * `satisfies` rejects a name that is no `SalaryItem`, while `as const` keeps the literal names in
 * the type.
 */
export const deductions = [
  'lateamount', 'earlyamount', 'leave', 'leak', 'absenteeism', 'water', 'electricity', 'rent', 'otherDeduction',
] as const satisfies SalaryItem[]
export const allowances = [
  'subsidy', 'dinner', 'overhourVal', 'overdurationVal', 'houseSubsidy', 'trafficSubsidy', 'newsletterSubsidy', 'mealSubsidy', 'travelExpenses',
  'other', 'otherBonus',
] as const satisfies SalaryItem[]
export const commissions = ['salesCommission', 'developCommission', 'renewCommission', 'documentaryCommission'] as const satisfies SalaryItem[]

/**
 * `monthLastAmount` is the one exception; `leave`, for example, gives `fund.leave`.
 */
export const labelOf = (item: SalaryItem) => (item === 'monthLastAmount' ? 'fund.workTimeAmount' : `fund.${item}` as const)
