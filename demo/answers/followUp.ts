/*
 * Answers the calls for customers' landmarks on the map, the follow-up notes made at them, the
 * attached files and a simple route. Landmarks refer to a customer and a contact, and notes to a
 * landmark and files, by id; `landmarkRow` and `noteRow` join these anew when a landmark is asked
 * for. Forms go the other way through `place` and `note`, which adding and editing share.
 */
import * as followUp from '../../src/api/followUp'
import type { FollowUpForm, Landmark, LandmarkForm } from '../../src/api/records/customer'
import { books } from '../books'
import { now } from '../clock'
import { followUpFiles, type KnownFollowUp, type KnownLandmark } from '../data/followUps'
import { search } from '../lists'
import { customerNames, employeeNames } from '../names'
import { answer, nested, refuse, type Received } from '../server'
import { listed } from '../table'

const notesAt = books.followUps.index(({ cmid }) => cmid)

/** Kilometres between two places; a town is flat enough for it. */
const distance = (one: { lat: number; lng: number }, other: { lat: number; lng: number }) =>
  Math.round(Math.hypot((one.lat - other.lat) * 111, (one.lng - other.lng) * 98) * 100) / 100

const noteRow = ({ files, audio, eid, ...note }: KnownFollowUp) => ({
  ...note, ...employeeNames(eid), fileList: files.flatMap((id) => followUpFiles.find(id) ?? []), audioList: audio.map((id) => ({ id })),
})
/**
 * Joins the landmark with its customer, contact and notes; an unknown customer or contact leaves
 * blanks. The notes are copied before they are turned round, because reverse works in place on the
 * array that `notesAt` gave.
 */
function landmarkRow(landmark: KnownLandmark): Landmark & { cnumber: string; state: string } {
  const customer = books.customers.find(landmark.cid)
  const contact = customer?.contact.find(({ id }) => id === landmark.ccid)
  return {
    ...landmark, ...customerNames(landmark.cid), cphone: customer?.phone ?? '', state: customer?.state ?? '', ccname: contact?.name ?? '',
    ccphone: contact?.phone ?? '',
    follow: [...notesAt(landmark.id)].reverse().map(noteRow),
  }
}

answer(followUp.getContactMapList, ({ cids, nearby, lat, lng, ...fields }) => {
  // Searches the joined rows, so customer fields can be sought too; an empty `cids` lets every
  // customer through.
  const rows = search(books.landmarks.rows.map(landmarkRow), fields).filter(({ cid }) => !cids || listed(cids).includes(String(cid)))
  if (nearby !== '1') return nested(rows, { limit: '-1' })
  const here = { lat: Number(lat), lng: Number(lng) }
  // Sorted nearest first before `nested` gets the request's fields. A landmark 0.01 degrees north
  // and 0.01 east lies hypot(1.11, 0.98) = 1.48 km away.
  return nested(rows.map((row) => ({ ...row, dis: distance(row, here) })).sort((one, other) => one.dis - other.dis), fields)
})
answer(followUp.getContactMapDetail, ({ id }) => landmarkRow(books.landmarks.find(id) ?? refuse('地标不存在')))
const place = ({ value = '', province = '', city = '', county = '', street = '', cid, ccid, lat, lng }: Received<LandmarkForm>) =>
  ({ value, province, city, county, street, cid: Number(cid) || 0, ccid: Number(ccid) || '' as const, lat: Number(lat) || 0, lng: Number(lng) || 0 })
answer(followUp.addContactMap, (fields) => books.landmarks.add({ ...place(fields), date: now() }).id)
answer(followUp.editContactMap, (fields) => void (books.landmarks.edit(fields.id, place(fields)) ?? refuse('地标不存在')))
answer(followUp.deleteContactMap, ({ ids }) => books.landmarks.remove(ids))

/**
 * Without `cid` the landmark's customer is used, or 0 if there is no such landmark. The author is
 * not set here, so an edit keeps whoever wrote the note.
 */
const note = ({ cid, cmid, info = '', date, exdate = '', attach, audio }: Received<FollowUpForm>) => ({
  cid: Number(cid) || books.landmarks.find(cmid)?.cid || 0, cmid: Number(cmid), info, date: date || now(), exdate, files: listed(attach).map(Number),
  audio: listed(audio).map(Number),
})
answer(followUp.addFollowUp, (fields, { account }) => void books.followUps.add({ ...note(fields), eid: account.id }))
answer(followUp.editFollowUp, (fields) => void books.followUps.edit(fields.id, note(fields)))
answer(followUp.deleteFollowUp, ({ ids }) => books.followUps.remove(ids))
answer(followUp.customerUpload, (_fields, { file }) => [followUpFiles.add({ path: file })])
answer(followUp.deleteAttach, ({ ids }) => {
  // The notes let go of the ids before the files themselves are removed.
  for (const { id, files } of books.followUps.rows) {
    if (files.length) books.followUps.edit(id, { files: files.filter((file) => !listed(ids).includes(String(file))) })
  }
  followUpFiles.remove(ids)
})

/** As the crow flies, in the map service's own form: the first point, then millionths of a degree from point to point. */
answer(followUp.getRoutePlan, ({ slat, slng, elat, elng, waypoints = '' }) => {
  // filter(Boolean) drops the empty string that splitting empty `waypoints` gives, which would
  // otherwise become a stop without a longitude.
  const stops = [`${slat},${slng}`, ...waypoints.split(';').filter(Boolean), `${elat},${elng}`].map((stop) => stop.split(',').map(Number) as [number, number])
  // From 28.01,120.6 to 28.02,120.59 this gives 28.01, 120.6, 10000, -10000.
  const polyline = stops.flatMap(([lat, lng], at) => {
    const before = stops[at - 1]
    return before ? [Math.round((lat - before[0]) * 1e6), Math.round((lng - before[1]) * 1e6)] : [lat, lng]
  })
  return { result: { routes: [{ polyline }] } }
})
