import type { Answer, Endpoint } from '@/api/endpoint'
import { storage } from '@/shell/storage'
import { journalKey } from './accounts'
import { $api } from './request'
import { ownKey } from './session'

/** A request that changes something. */
export interface Sending<Fields = unknown, Data = unknown, Note = unknown> {
  endpoint: Endpoint<Fields, Data>
  fields: Fields
  /** What else is needed to find out later whether the request has arrived. */
  note?: Note
}

/** A request without an answer. It may or may not have reached the server. */
export interface Unanswered<Fields = unknown, Note = unknown> {
  /** The key under which the device keeps it. */
  key: string
  endpoint: string
  /** What the request changes, see `subjectOf`. */
  subject: string
  fields: Fields
  note: Note
  /** When it was sent, in milliseconds. */
  at: number
  /** The user has decided to go on in spite of it. */
  isSettled?: boolean
}

const week = 7 * 24 * 60 * 60_000
const isRecent = ({ at }: Unanswered) => Date.now() - at < week
const entryAt = (key: string) => storage.read(key, { at: 0 } as Unanswered)
/** What the keys of the signed-in user's entries begin with. Each entry has its own key, since other tabs write, too. */
const ownPlace = () => `${ownKey(journalKey)} `

/** Turns a form into the text that the device keeps, without passwords. */
export const notedText = (value: unknown) =>
  JSON.stringify(value, (name, one: unknown) => (typeof one === 'string' && /pass(word)?$/i.test(name) ? undefined : one))

/**
 * Describes what a request changes. Two requests with the same subject may be the same one, sent twice. A subject may have parts:
 * a search for "9" also finds "9/1" and "9/2".
 */
export const subjectOf = (endpoint: string, about: unknown = '') => `${endpoint} ${String(about)}`.trim()
const isAbout = (entry: Unanswered, subject: string) => entry.subject === subject || entry.subject.startsWith(`${subject}/`)

/** Entries whose answer was lost in this tab. They stay even if another tab removes them: a form here may still send the same again. */
const lostHere = new Map<string, Unanswered>()

/** Notes each request that changes something before it is sent, and removes the note when the server has answered. */
export const journal = {
  /** Returns the user's requests without an answer, the oldest first, also those from before a restart. */
  list(): Unanswered[] {
    const place = ownPlace()
    const keys = new Set([...lostHere.keys(), ...storage.keys()])
    return [...keys].filter((key) => key.startsWith(place)).map((key) => lostHere.get(key) ?? entryAt(key)).filter(isRecent)
      .sort((one, other) => one.at - other.at)
  },
  about: (subject: string) => journal.list().filter((entry) => isAbout(entry, subject)),
  /** Returns the last request about a subject that has no answer. */
  unanswered: (subject: string) => journal.about(subject).at(-1),

  /** Notes that the user has decided to go on in spite of a request. Its entry stays, since it may be sent again. */
  settle(entry: Unanswered) {
    entry.isSettled = true
    storage.set(entry.key, JSON.stringify(entry))
  },

  /** Removes an entry, once it is clear whether its request has arrived. */
  strike({ key }: Unanswered) {
    lostHere.delete(key)
    storage.remove(key)
  },

  /** Removes the entries of all users that are older than a week: some users never return to this device. */
  tidy() {
    for (const key of storage.keys()) if (key.startsWith(journalKey) && !isRecent(entryAt(key))) storage.remove(key)
  },

  async send<Fields, Data>({ endpoint, fields, note }: Sending<Fields, Data>, subject: string): Promise<Answer<Data>> {
    const noted = notedText({ key: ownPlace() + Math.random(), endpoint, subject, fields, note, at: Date.now() })
    const entry = JSON.parse(noted) as Unanswered
    storage.set(entry.key, noted)
    let isAnswered = false
    try {
      return await $api.postForm(endpoint, fields as never, () => {
        isAnswered = true
        journal.strike(entry)
      })
    } catch (error) {
      if (!isAnswered) lostHere.set(entry.key, entry)
      throw error
    }
  },
}
