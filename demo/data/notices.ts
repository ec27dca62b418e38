/*
 * Fills the notice board with 26 entries by going round a short list of texts, newest first.
 */
import type { NoticeDetail } from '../../src/api/records/system'
import { timeAgo } from '../clock'

/**
 * 系统 also decides the type and the author of a notice further down, so it cannot be renamed here
 * alone.
 */
export const noticeLabels = ['生产', '安全', '人事', '系统']

export interface KnownNotice extends Omit<NoticeDetail, 'z' | 'zd' | 'c' | 'cd'> {
  id: number
  /** 1 = from the system. */
  type: 1 | 2
  label: string
}

const list = (...lines: string[]) => `<ol>${lines.map((line) => `<li>${line}</li>`).join('')}</ol>`
const texts: [label: string, title: string, content: string][] = [
  ['生产', '本周生产任务安排', `<p>各车间请优先完成<strong>外贸订单</strong>，周五前入库。</p>${list('针车：马丁靴 1200 双', '成型：乐福鞋 800 双', '包装：妈妈鞋 600 双')}`],
  ['安全', '烘线检修通知', `<h3>停机时段</h3><p>11:30 至 14:00 成型车间烘线检修，请班组长安排轮休。</p>${list('检修期间不要靠近烘箱', '复机后先试烘十双')}`],
  ['人事', '员工体检安排', '<p>体检当天 <span style="color:#c0392b">空腹</span>，按班组到一楼会议室集合，照常计工时。</p>'],
  ['系统', '系统升级公告', '<p>今晚 23:00 至 24:00 系统升级，期间不能扫码。请提前完成当日计件。</p>'],
  ['生产', '新款开发样品评审', '<p>周三下午两点在开发部评审下一季新款，请业务员带上客户意见。</p>'],
  ['安全', '消防演练通知', '<p>本周五下午三点消防演练，听到警报后按疏散路线到停车场集合。</p>'],
  ['人事', '上月工资已核对', '<p>上月计件工资已核对，有疑问请在三天内联系会计苏静。</p>'],
  ['生产', '面料色差提醒', '<p>本批棕色03号皮有轻微色差，裁断时<em>同一双鞋必须同一张皮</em>。</p>'],
]

/**
 * Ids fall from 100 to 75 while the entries get older, four days apart.
 */
export const notices: KnownNotice[] = Array.from({ length: 26 }, (_, index) => {
  const [label, title, content] = texts[index % texts.length]!
  // From the second round on, the title gets an issue number to tell repeats apart: index 8 takes
  // the first text again, marked 第2期.
  const round = Math.floor(index / texts.length)
  return {
    id: 100 - index, title: round ? `${title}（第${round + 1}期）` : title, content, label, type: label === '系统' ? 1 : 2,
    create: label === '系统' ? '系统' : '陈晓东', cdate: timeAgo(index * 4, 9, 30),
  }
})
