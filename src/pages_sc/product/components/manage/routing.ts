import type { ProcessTemplate, RoutingStep } from '@/api/records/process'
import type { DatePrice, ProductProcess, RolePrice } from '@/api/records/product'
import { $user, t } from '@/common'
import { sameId } from '@/plain/records'

/** One step of the processes that a product passes through, as it is edited. */
export interface Step {
  /** Process id. */
  id: number
  name: string
  price1: number
  price2: number
  /** 1 = may be skipped. */
  jump: 0 | 1
  remark: string
  /** The ids of the roles that may scan the step, and their names in the same order. */
  roles: number[]
  roleNames: string[]
  rolePrices: StepRole[]
  datePrices?: DatePrice[]
}
/** Saved only when it is ticked. The role is also its `key`: see `useEdits`. */
export interface StepRole extends Required<Omit<RolePrice, 'sort'>> { key: number; select: boolean }

/** Returns the captions of the two piece prices. Companies may have their own word for the second. */
export const priceNames = () => [`${t('system.price')}1`, $user.changeScanPrice2Text || `${t('system.price')}2`] as const

/** Returns a step for a chosen process, with the prices of the process. */
export const newStep = ({ id, name, price1 = 0, price2 = 0, roles, roleNames }: ProcessTemplate['process'][number]): Step =>
  ({ id, name, price1, price2, jump: 0, remark: '', roles, roleNames, rolePrices: [] })

/** Returns a stored step as a copy, so that the product changes only when the routing is saved. */
export const stepOf = ({ prid, jump, remark = '', rolePrices = [], datePrices, ...process }: ProductProcess): Step => ({
  ...newStep({ ...process, id: prid }),
  jump, remark,
  rolePrices: rolePrices.map(({ roleId, roleName = '', price1 = 0, price2 = 0 }) => ({ key: roleId, roleId, roleName, price1, price2, select: true })),
  datePrices: datePrices?.map((price) => ({ ...price })),
})

/** Returns prices for the roles that have none yet, for the user to tick. */
export const missingRoles = ({ roles, roleNames, rolePrices }: Step): StepRole[] =>
  roles.flatMap((roleId, index) => (rolePrices.some((price) => sameId(price.roleId, roleId)) ? []
    : { key: roleId, roleId, roleName: roleNames[index] ?? '', price1: 0, price2: 0, select: false }))

/** Whether periods follow one another. One may begin on the day on which the one before ends. */
export function areInOrder(periods: readonly { start: string; end: string }[]): boolean {
  let last = '0000-00-00'
  return periods.every(({ start, end }) => {
    const isNext = start >= last && start <= end
    last = end
    return isNext
  })
}

export const savedSteps = (steps: readonly Step[]): RoutingStep[] =>
  steps.map(({ id, price1, price2, jump, remark, datePrices, rolePrices }) => {
    const ticked = rolePrices.filter(({ select }) => select)
    return {
      id, price1, price2, jump, remark: remark || undefined, datePrices,
      rolePrices: ticked.length ? ticked.map((price, sort) => ({ roleId: price.roleId, price1: price.price1, price2: price.price2, sort })) : undefined,
    }
  })
