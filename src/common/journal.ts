import type { Answer, Endpoint } from '@/api/endpoint'
import { storage } from '@/shell/storage'
import { $api } from './request'
import { ownKey } from './session'

/** A request that changes something. */
export interface Sending<Fields = unknown, Data = unknown> {
  endpoint: Endpoint<Fields, Data>
  fields: Fields
  /** What else it takes to find out later whether it has arrived. */
  note?: unknown
}

type Id = number | string

/** A request that the server has not answered: it may have arrived, or not. */
export interface Unanswered<Fields = unknown, Note = unknown> {
  /** Tells entries apart. */
  key: number
  /** What it changes: `subjectOf` makes it. */
  subject: string
  fields: Fields
  note: Note
  /** When it was sent. */
  at: number
  /** The records like the new one that were there before it was sent, if that is known. */
  before?: Id[]
}

const week = 7 * 24 * 60 * 60_000

/** A form as the device keeps it: without passwords. */
export const notedText = (value: unknown) =>
  JSON.stringify(value, (name, one: unknown) => (typeof one === 'string' && /pass(word)?$/i.test(name) ? undefined : one))

/**
 * Two requests with the same subject may be the same one, sent twice. A subject may have parts: whoever asks for "9" is also told
 * of "9/1" and "9/2".
 */
export const subjectOf = (endpoint: string, about: unknown = '') => `${endpoint} ${String(about)}`.trim()
const isAbout = (entry: Unanswered, subject: string) => entry.subject === subject || entry.subject.startsWith(`${subject}/`)

/** Entries whose answer was lost in this tab. Another tab may strike them off, while a form here still holds what was sent. */
const lostHere = new Map<number, Unanswered & { place: string }>()

/** The signed-in user's list on the device. It outlives a restart. */
function openList(place = ownKey('unanswered')) {
  const stored = () => storage.read<Unanswered[]>(place, []).filter(({ at }) => Date.now() - at < week)
  const write = (entries: Unanswered[]) => (entries.length ? storage.set(place, JSON.stringify(entries)) : storage.remove(place))
  const without = (entry: Unanswered) => stored().filter(({ key }) => key !== entry.key)
  return {
    read() {
      const entries = stored()
      const struck = [...lostHere.values()].filter((entry) => entry.place === place && !entries.some(({ key }) => key === entry.key))
      return [...struck, ...entries]
    },
    strike(entry: Unanswered) {
      lostHere.delete(entry.key)
      write(without(entry))
    },
    /** Adds an entry, or replaces it. */
    put: (entry: Unanswered) => write([...without(entry), entry]),
    lose: (entry: Unanswered) => lostHere.set(entry.key, { ...entry, place }),
  }
}

/** Notes each request that changes something before it is sent, and strikes it off when the server has answered. */
export const journal = {
  /** All requests without an answer, the oldest first. */
  list: () => openList().read(),
  about: (subject: string) => journal.list().filter((entry) => isAbout(entry, subject)),
  /** The last request about a subject that has no answer. */
  unanswered: (subject: string) => journal.about(subject).at(-1),

  /** For an entry of which the user, or the next request, knows what became of it. */
  strike: (entry: Unanswered) => openList().strike(entry),

  /** `before` settles with the records that are like the new one already. The request doesn't wait for them. */
  async send<Fields, Data>({ endpoint, fields, note }: Sending<Fields, Data>, subject: string, before?: Promise<Id[] | undefined>): Promise<Answer<Data>> {
    const entry = JSON.parse(notedText({ key: Math.random(), subject, fields, note, at: Date.now() })) as Unanswered
    // Another user may have signed in when the answer comes.
    const list = openList()
    let isAnswered = false
    const keep = () => { if (!isAnswered) list.put(entry) }
    keep()
    void before?.then((ids) => {
      entry.before = ids
      keep()
    })
    try {
      return await $api.postForm(endpoint, fields as never, () => {
        isAnswered = true
        list.strike(entry)
      })
    } catch (error) {
      if (!isAnswered) list.lose(entry)
      throw error
    }
  },
}
