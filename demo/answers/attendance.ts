import * as attendance from '../../src/api/attendance'
import { approvalTemplates } from '../data/approvals'
import { answer, nested, page } from '../server'

answer(attendance.getApproveModelList, ({ business, ...fields }) =>
  nested(approvalTemplates.filter((template) => !business || template.business === Number(business)), fields))
answer(attendance.getEmpContract, (fields) => page([], fields))
