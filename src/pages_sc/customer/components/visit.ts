import type { Endpoint } from '@/api/endpoint'
import { addContactMap, addFollowUp, deleteAttach, editContactMap, getContactMapDetail, getContactMapList } from '@/api/followUp'
import type { CustomerAttachment, FollowUpForm, LandmarkForm } from '@/api/records/customer'
import { $api, $common } from '@/common'
import { subjectOf } from '@/common/journal'
import { make } from '@/composables/deliver'
import { agrees, isMine, type NewRecord } from '@/composables/findAgain'
import { needed, to, type Sending } from '@/composables/useSave'

/** What a seller writes about a visit. */
export interface Note { info: string; date: string; exdate: string; files: CustomerAttachment[] }

export const newNote = (): Note => ({ info: '', date: $common.formatTime(new Date()), exdate: '', files: [] })
export const isEmpty = ({ info, files }: Note) => !info && !files.length

export const sentNote = ({ files, ...note }: Note, cid: number | '', cmid: number): FollowUpForm =>
  ({ ...note, cid, cmid, attach: files.map(({ id }) => id).join(), audio: '' })

/** Changes the files of a note, and deletes those that were removed from the server. */
export function setFiles(note: Note, files: CustomerAttachment[]) {
  const removed = note.files.filter(({ id }) => !files.some((kept) => kept.id === id))
  note.files = files
  for (const { id } of removed) void $api.postUnshown(deleteAttach, { ids: id }).catch(() => undefined)
}

/** Compares coordinates to about ten metres, since databases round them. */
const isNear = (one: number | '', other: number | '') => Math.abs(Number(one) - Number(other)) < 1e-4
/** Finds a new landmark or note on the server if the answer was lost. */
export const newVisit: NewRecord<LandmarkForm | FollowUpForm, unknown, { id: number; name: string; date?: string }> & { adds: readonly Endpoint<LandmarkForm | FollowUpForm, unknown>[] } = {
  adds: [addContactMap, addFollowUp] as readonly Endpoint<never, unknown>[],
  async like(sent, read) {
    if ('cmid' in sent) {
      const { follow } = await read(getContactMapDetail, { id: sent.cmid })
      return follow.filter((note) => isMine(note.ename) && agrees(note, sent, 'date')).map(({ id, info, date }) => ({ id, name: `${info} ${date.slice(5, 16)}` }))
    }
    const { data } = await read(getContactMapList, { cids: sent.cid })
    return data.filter((landmark) => isNear(landmark.lat, sent.lat) && isNear(landmark.lng, sent.lng))
      .map(({ id, value, date }) => ({ id, name: value, date }))
  },
  name: ({ name }) => name,
  entered: ({ date }) => date,
}
/** Returns the id of the landmark that a note belongs to, or of the customer that a landmark belongs to. */
export const visited = (sent: LandmarkForm | FollowUpForm) => ('cmid' in sent ? sent.cmid : sent.cid)

/** Saves a landmark, and then its first note. If something fails, the next attempt uses the landmark that is already saved. */
export function useFirstVisit() {
  let id: number | undefined

  async function place(form: LandmarkForm): Promise<number> {
    if (id) {
      await needed($api.postForm(editContactMap, { ...form, id }))
      return id
    }
    return id = await make(to(addContactMap, form), { ...newVisit, made: ([landmark]) => landmark?.id }, subjectOf(addContactMap, form.cid))
  }

  return {
    async send(form: LandmarkForm, note: Note): Promise<Sending<LandmarkForm | FollowUpForm>> {
      if (!isEmpty(note)) return to(addFollowUp, sentNote(note, form.cid, await place(form)))
      return id ? to(editContactMap, { ...form, id }) : to(addContactMap, form)
    },
    /** Starts again with a new landmark. */
    begin: () => { id = undefined },
  }
}
