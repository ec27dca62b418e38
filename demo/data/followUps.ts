/*
 * Seeds a shop landmark for each of the first 45 customers and 90 follow-ups on them. A follow-up
 * takes its customer from its landmark and its employee from that customer, so the landmarks must
 * be built first and their customers must exist.
 */
import type { CustomerAttachment, FollowUp, Landmark } from '../../src/api/records/customer'
import { dayAgo, timeAgo } from '../clock'
import { Table } from '../table'
import { customers } from './customers'
import { seeded } from './seed'

export type KnownLandmark = Omit<Landmark, 'cname' | 'cphone' | 'ccname' | 'ccphone' | 'dis' | 'follow'>
export type KnownFollowUp = Omit<FollowUp, 'ename' | 'enumber' | 'fileList' | 'audioList'> & { eid: number; files: number[]; audio: number[] }

const random = seeded(151)
/** Around the shoe market, where the demo phone stands. */
export const landmarks = new Table<KnownLandmark>(customers.rows.slice(0, 45).map(({ id: cid, cname, contact }, index) => ({
  id: 45 - index, value: `${cname}门店`, cid, ccid: contact[0]?.id ?? '', province: '浙江省', city: '温州市', county: '鹿城区', street: `双屿街道${index + 1}号`,
  lat: 27.99 + random.whole(-400, 400) / 10_000, lng: 120.64 + random.whole(-400, 400) / 10_000, date: timeAgo(300 - index * 6, 10),
})))

const notes = ['看了新款，要两个样', '老板出差，下周再来', '反映尺码偏小，已记录', '答应月底付清货款', '对比了别家价格，再考虑', '续签了年度合同']
export const followUps = new Table<KnownFollowUp>(Array.from({ length: 90 }, (_, index) => {
  // Ninety follow-ups over 45 landmarks make two for each, at index n and n + 45.
  const landmark = landmarks.rows[index % landmarks.rows.length]!
  // Ids fall as dates go back three days a step, so id 90 is the latest. Indexes 0 to 5 are due in
  // 0, 0, 1, 1, 2 and 2 days.
  return {
    id: 90 - index, cid: landmark.cid, cmid: landmark.id, info: random.pick(notes), date: timeAgo(index * 3, 14, index % 60),
    // The latest ones are due today and in the days to come.
    exdate: index < 6 ? dayAgo(-Math.floor(index / 2)) : '', eid: customers.find(landmark.cid)!.emp, files: [], audio: [],
  }
}))
export const followUpFiles = new Table<CustomerAttachment>()
