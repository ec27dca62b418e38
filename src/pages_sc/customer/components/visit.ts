import { addContactMap, addFollowUp, deleteAttach, editContactMap, getContactMapDetail, getContactMapList } from '@/api/followUp'
import type { CustomerAttachment, FollowUpForm, LandmarkForm } from '@/api/records/customer'
import { $api, $common } from '@/common'
import { agrees, findOut, isMine } from '@/composables/findAgain'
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

export const findNote = async (sent: FollowUpForm) =>
  (await needed($api.postForm(getContactMapDetail, { id: sent.cmid }))).follow.find((known) => isMine(known.ename) && agrees(known, sent, 'info', 'date'))

/** Some ten metres: databases round. */
const isNear = (one: number | '', other: number | '') => Math.abs(Number(one) - Number(other)) < 1e-4
/** Landmarks are named after their surroundings, so that a customer may have several of one name. */
const findLandmark = async (sent: LandmarkForm) =>
  (await needed($api.postForm(getContactMapList, { cids: sent.cid }))).data
    .find((known) => agrees(known, sent, 'value') && isNear(known.lat, sent.lat) && isNear(known.lng, sent.lng))?.id

/** Saves a landmark, and then the first note there. Whatever fails, the next attempt goes on with the landmark if it is there. */
export function useFirstVisit() {
  let id: number | undefined
  let unanswered: LandmarkForm | undefined

  async function place(form: LandmarkForm): Promise<number> {
    if (id) {
      await needed($api.postForm(editContactMap, { ...form, id }))
      return id
    }
    unanswered = { ...form }
    const answer = await $api.postForm(addContactMap, form)
    unanswered = undefined
    return id = await needed(answer)
  }

  return {
    async send(form: LandmarkForm, note: Note): Promise<Sending<LandmarkForm | FollowUpForm>> {
      id ??= unanswered && await findOut(() => findLandmark(unanswered!))
      if (!isEmpty(note)) return to(addFollowUp, sentNote(note, form.cid, await place(form)))
      if (id) return to(editContactMap, { ...form, id })
      unanswered = { ...form }
      return to(addContactMap, form)
    },
    /** A landmark is looked for by `send`, which then adds what has changed since. */
    arrived: async (sent: LandmarkForm | FollowUpForm): Promise<unknown> => ('cmid' in sent ? findNote(sent) : undefined),
    /** For the next landmark. */
    begin() {
      id = undefined
      unanswered = undefined
    },
  }
}
