import { addContactMap, addFollowUp, deleteAttach, editContactMap, getContactMapDetail, getContactMapList } from '@/api/followUp'
import type { CustomerAttachment, FollowUpForm, LandmarkForm } from '@/api/records/customer'
import { $api, $common } from '@/common'
import { subjectOf } from '@/common/journal'
import { createDelivery } from '@/composables/deliver'
import { agrees, isMine } from '@/composables/findAgain'
import { needed, to, type Sending } from '@/composables/useSave'

/** What a seller writes about a visit. */
export interface Note { info: string; date: string; exdate: string; files: CustomerAttachment[] }

export const newNote = (): Note => ({ info: '', date: $common.formatTime(new Date()), exdate: '', files: [] })
export const isEmpty = ({ info, files }: Note) => !info && !files.length

export const sentNote = ({ files, ...note }: Note, cid: number | '', cmid: number): FollowUpForm =>
  ({ ...note, cid, cmid, attach: files.map(({ id }) => id).join(), audio: '' })

/** What is taken out again need not stay on the server. */
export function setFiles(note: Note, files: CustomerAttachment[]) {
  const removed = note.files.filter(({ id }) => !files.some((kept) => kept.id === id))
  note.files = files
  for (const { id } of removed) void $api.postUnshown(deleteAttach, { ids: id }).catch(() => undefined)
}

const findNote = async (sent: FollowUpForm) =>
  (await needed($api.postForm(getContactMapDetail, { id: sent.cmid }))).follow.find((known) => isMine(known.ename) && agrees(known, sent, 'info', 'date'))

/** Some ten metres: databases round. */
const isNear = (one: number | '', other: number | '') => Math.abs(Number(one) - Number(other)) < 1e-4
/** Landmarks are named after their surroundings, so that a customer may have several of one name. */
const findLandmark = async (sent: LandmarkForm) =>
  (await needed($api.postForm(getContactMapList, { cids: sent.cid }))).data
    .find((known) => agrees(known, sent, 'value') && isNear(known.lat, sent.lat) && isNear(known.lng, sent.lng))?.id

/** How a landmark or a note whose answer was lost is found again. */
export const newVisit = {
  arrived: async (sent: LandmarkForm | FollowUpForm): Promise<unknown> => ('cmid' in sent ? findNote(sent) : findLandmark(sent)),
  known: (sent: LandmarkForm | FollowUpForm) => ('cmid' in sent ? sent.info : sent.value),
}
/** What it belongs to: the landmark, or the customer. */
export const visited = (sent: LandmarkForm | FollowUpForm) => ('cmid' in sent ? sent.cmid : sent.cid)

/** Saves a landmark, and then the first note there. Whatever fails, the next attempt goes on with the landmark if it is there. */
export function useFirstVisit() {
  const { make } = createDelivery()
  let id: number | undefined

  async function place(form: LandmarkForm): Promise<number> {
    if (id) {
      await needed($api.postForm(editContactMap, { ...form, id }))
      return id
    }
    return id = await make(to(addContactMap, form), { arrived: findLandmark }, subjectOf(addContactMap, form.cid))
  }

  return {
    async send(form: LandmarkForm, note: Note): Promise<Sending<LandmarkForm | FollowUpForm>> {
      if (!isEmpty(note)) return to(addFollowUp, sentNote(note, form.cid, await place(form)))
      return id ? to(editContactMap, { ...form, id }) : to(addContactMap, form)
    },
    /** For the next landmark. */
    begin: () => { id = undefined },
  }
}
