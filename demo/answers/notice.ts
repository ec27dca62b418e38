/*
 * Answers requests about notices, approval messages and feedback, and keeps what users do in
 * memory. Read marks and opinions are stored under a key of account and item that `mine` builds,
 * and are looked up again on each request. Approval messages have no store of their own:
 * `messages` derives them from the approval requests for whoever asks, so only their read marks
 * are kept.
 */
import * as system from '../../src/api/system'
import { approvalRow } from '../approvals'
import { books } from '../books'
import { noticeLabels, notices } from '../data/notices'
import { dayAgo, now } from '../clock'
import { answer, nested, page, refuse, type Caller } from '../server'
import { among, search } from '../lists'
import { flag, listed, Table } from '../table'

// Each user reads and judges notices alone. Only the latest are new to everybody.
const old = new Set(notices.slice(5).map(({ id }) => id))
const read = new Set<string>()
const isRead = (caller: Caller, id: number) => old.has(id) || read.has(mine(caller, id))
const opinions = new Map<string, 1 | 2>()
const mine = ({ account }: Caller, id: number) => `${account.id}/${id}`

answer(system.getNoticeLabels, () => noticeLabels)
answer(system.getNoticeList, (fields, caller) => page(search(notices, fields, {
  label: among((row) => row.label),
  read: (row, sought) => isRead(caller, row.id) === (sought === '1'),
}).map(({ id, title, type, cdate }) => ({ id, title, type, edate: cdate })), fields))
answer(system.setNoticeRead, (_fields, caller) => notices.forEach(({ id }) => read.add(mine(caller, id))))
answer(system.getNoticeDetail, ({ id }, caller) => {
  const notice = notices.find((one) => one.id === Number(id))
  if (!notice) return refuse('公告不存在')
  read.add(mine(caller, notice.id))
  // The slash in the suffix matters: for notice 1 the key "7/1" counts, while "7/11" does not.
  const count = (wanted: 1 | 2) => [...opinions].filter(([key, opinion]) => key.endsWith(`/${notice.id}`) && opinion === wanted).length
  const opinion = opinions.get(mine(caller, notice.id))
  const { title, create, cdate, content } = notice
  // Both counts start from a figure made from the id: notice 12 begins with 12 % 9 = 3 for `z` and
  // 12 % 2 = 0 for `c`, and the stored opinions are added.
  return { title, create, cdate, content, z: (notice.id % 9) + count(1), zd: opinion === 1, c: (notice.id % 2) + count(2), cd: opinion === 2 }
})
answer(system.clickNotice, ({ id, type }, caller) => {
  const key = mine(caller, Number(id))
  const opinion = Number(type) as 1 | 2
  // Repeating an opinion withdraws it and the other one replaces it, so an account holds at most
  // one per notice.
  if (opinions.get(key) === opinion) opinions.delete(key)
  else opinions.set(key, opinion)
})

// Messages about approvals: requests go to administrators, decisions to whoever asked.

const readMessages = new Set<string>()
const messages = (caller: Caller) => {
  // An account that is not found among the employees gets rank 3 and therefore the narrow view.
  const isAdministrator = (books.employees.find(caller.account.id)?.rank ?? 3) < 3
  return books.approvals.rows.flatMap((request) => {
    const { id, ename, typename, state, logInfo } = approvalRow(request)
    // Without administrator rank a request shows up only for its owner, and only once its log has
    // an entry.
    if (!isAdministrator && (request.eid !== caller.account.id || !logInfo.length)) return []
    const outcome = state === 3 ? '未通过' : state === 1 ? '审批中' : '已通过'
    // The last log entry dates the message; a request without one falls back to its own `cdate`.
    const date = logInfo.at(-1)?.date ?? request.cdate
    return [{
      id, appid: id, matter: `${ename}的${typename}`, date, receive: flag(date < dayAgo(4) || readMessages.has(mine(caller, id))),
      content: logInfo.length ? `${ename}的${typename}${outcome}` : `${ename}提交了${typename}，请审批`,
    }]
  })
}
// `read` is taken out so that `search` does not see it. The string '0' is truthy and asks for
// unread messages, while an empty value keeps both kinds.
answer(system.getApproveMessageList, ({ read, ...fields }, caller) =>
  nested(search(messages(caller), fields).filter(({ receive }) => !read || receive === Number(read)), fields))
answer(system.setApproveMessageRead, ({ ids }, caller) => listed(ids).forEach((id) => readMessages.add(mine(caller, Number(id)))))
answer(system.setAllApproveMessageRead, (_fields, caller) => messages(caller).forEach(({ id }) => readMessages.add(mine(caller, id))))

/**
 * `user` holds account type and id, so '0/1' and '1/1' are different writers.
 */
const feedback = new Table([
  { id: 1, user: '0/1', content: '扫码界面的数量希望大一点', reply: '已安排在下个版本调整，谢谢反馈', date: now(), img: [] },
])
const mineOnly = (fields: { page?: string; limit?: string }, { account }: Caller) =>
  nested(feedback.rows.filter(({ user }) => user === `${account.type}/${account.id}`), fields)
answer(system.feedback, ({ content = '' }, { account }) =>
  void feedback.add({ user: `${account.type}/${account.id}`, content, reply: '', date: now(), img: [] }))
for (const list of [system.getEmpFeedList, system.getCustFeedList, system.getSupplyFeedList]) answer(list, mineOnly)
answer(system.deleteFeed, ({ ids }) => feedback.remove(ids))
