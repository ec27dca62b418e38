import { fromJson } from '@/api/endpoint'
import { addPlan, listPlan, type PlanForm } from '@/api/process'
import type { Plan } from '@/api/records/process'
import { $user } from '@/common'
import { agrees, isMine, type NewRecord } from '@/composables/findAgain'
import { sum } from '@/plain/money'

/** How to find a new production plan again if the answer was lost, on every page that makes one. */
export const newPlan: NewRecord<PlanForm, unknown, Plan> & { adds: typeof addPlan } = {
  adds: addPlan,
  like: async (sent, read) => {
    const totalUnit = sum(fromJson(sent.detail).map(({ unit }) => unit))
    const { data } = await read(listPlan, { number: sent.number, page: 1, limit: -1 })
    return data.filter((plan) => isMine(plan.ename) && agrees(plan, { ...sent, totalUnit }, 'totalUnit', 'number', 'date', 'cid'))
  },
  name: ({ number, totalUnit, cdate, ename }) => `${number} ${totalUnit}${$user.unit} ${cdate} ${ename}`,
}
