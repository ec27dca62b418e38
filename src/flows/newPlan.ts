import { addPlan, listPlan, type PlanForm } from '@/api/process'
import type { Plan } from '@/api/records/process'
import { $user } from '@/common'
import { alike, type NewRecord } from '@/composables/findAgain'

/** How to find a new production plan again if the answer was lost, on every page that makes one. */
export const newPlan: NewRecord<PlanForm, unknown, Plan> & { adds: typeof addPlan } = {
  adds: addPlan,
  like: (sent, read) => alike(read(listPlan, { number: sent.number, page: 1, limit: -1 }), sent, 'number'),
  name: ({ number, cname, totalUnit, note, ename }) => `${cname} ${totalUnit}${$user.unit} ${note} ${number} ${ename}`,
  entered: ({ cdate }) => cdate,
}
