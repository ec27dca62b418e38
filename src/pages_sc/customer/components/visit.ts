import { addContactMap, addFollowUp, editContactMap, getContactMapDetail, getContactMapList } from '@/api/followUp'
import type { CustomerAttachment, FollowUpForm, LandmarkForm } from '@/api/records/customer'
import { $api, $common } from '@/common'
import { needed, to } from '@/composables/useSave'

/** What a seller writes about a visit. */
export interface Note { info: string; date: string; exdate: string; files: CustomerAttachment[] }

export const newNote = (): Note => ({ info: '', date: $common.formatTime(new Date()), exdate: '', files: [] })
export const isEmpty = ({ info, files }: Note) => !info && !files.length

export const sentNote = ({ files, ...note }: Note, cid: number | '', cmid: number): FollowUpForm =>
  ({ ...note, cid, cmid, attach: files.map(({ id }) => id).join(), audio: '' })

export const findNote = async ({ cmid, info, date }: FollowUpForm) =>
  (await needed($api.postForm(getContactMapDetail, { id: cmid }))).follow?.find((known) => known.info === info && known.date === date)

const findLandmark = async ({ cid, value }: LandmarkForm) =>
  (await needed($api.postForm(getContactMapList, { cids: cid }))).data.find((known) => known.value === value)?.id

/** Saves a landmark, and then the first note there. When the note fails, the next attempt knows the landmark. */
export function useFirstVisit() {
  let id: number | undefined
  let unanswered: LandmarkForm | undefined

  async function place(form: LandmarkForm): Promise<number> {
    id ??= unanswered && await findLandmark(unanswered)
    if (id) {
      await needed($api.postForm(editContactMap, { ...form, id }))
      return id
    }
    unanswered = form
    const answer = await $api.postForm(addContactMap, form)
    unanswered = undefined
    return id = await needed(answer)
  }

  return {
    send: async (form: LandmarkForm, note: Note) =>
      (isEmpty(note) ? to<LandmarkForm | FollowUpForm, unknown>(id ? editContactMap : addContactMap, id ? { ...form, id } : form)
        : to<LandmarkForm | FollowUpForm, unknown>(addFollowUp, sentNote(note, form.cid, await place(form)))),
    arrived: (sent: LandmarkForm | FollowUpForm): Promise<unknown> => ('cmid' in sent ? findNote(sent) : findLandmark(sent)),
    /** For the next landmark. */
    begin() {
      id = undefined
      unanswered = undefined
    },
  }
}
