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

/** A request that the server has not answered: it may have arrived, or not. */
export interface Unanswered {
  subject: string
  fields: unknown
  note?: unknown
  /** When it was sent. */
  at: number
}

const week = 7 * 24 * 60 * 60_000
const isSame = (one: Unanswered, other: Unanswered) =>
  one.subject === other.subject && JSON.stringify(one.fields) === JSON.stringify(other.fields)

/** What is noted of a request: passwords stay off the device. */
export const notedText = (value: unknown) =>
  JSON.stringify(value, (name, one: unknown) => (typeof one === 'string' && /pass(word)?$/i.test(name) ? undefined : one))

/** The requests without an answer, on the device and each user's own: they outlive a restart. */
function entries(place = ownKey('unanswered')) {
  const read = () => storage.read<Unanswered[]>(place, []).filter(({ at }) => Date.now() - at < week)
  return {
    read,
    add: (entry: Unanswered) => storage.set(place, JSON.stringify([...read(), entry])),
    strike: (isOver: (entry: Unanswered) => boolean) => {
      const left = read().filter((entry) => !isOver(entry))
      if (left.length) storage.set(place, JSON.stringify(left))
      else storage.remove(place)
    },
  }
}

/**
 * What a request changes. Two with the same subject may be the same one, sent twice. It may have parts: whoever asks for "9" is
 * also told of "9/1" and "9/2".
 */
export const subjectOf = (endpoint: string, about: unknown = '') => `${endpoint} ${String(about)}`
const isAbout = (entry: Unanswered, subject: string) => entry.subject === subject || entry.subject.startsWith(`${subject}/`)

/** Notes each request that changes something before it is sent, and strikes it off when the server has answered. */
export const journal = {
  /** When the last answer was lost: what was read before may be outdated. */
  lostAt: 0,

  find: (isIt: (entry: Unanswered) => boolean) => entries().read().filter(isIt).at(-1),
  /** The last request about a subject that has no answer. */
  unanswered: (subject: string) => journal.find((entry) => isAbout(entry, subject)),

  /** It is known by now what became of them. */
  strike: (subject: string) => entries().strike((entry) => isAbout(entry, subject)),

  async send<Fields, Data>({ endpoint, fields, note }: Sending<Fields, Data>, subject: string): Promise<Answer<Data>> {
    const own = JSON.parse(notedText({ subject, fields, note, at: Date.now() })) as Unanswered
    // Another user may have signed in when the answer comes.
    const list = entries()
    const isRepeated = list.read().some((entry) => isSame(entry, own))
    if (!isRepeated) list.add(own)
    try {
      return await $api.postForm(endpoint, fields as never, (code) => {
        if (code === 1) list.strike((entry) => isAbout(entry, subject))
        // A refusal says nothing of an earlier try: that one may have arrived, and be the reason.
        else if (code !== undefined && !isRepeated) list.strike((entry) => isSame(entry, own))
      })
    } catch (error) {
      journal.lostAt = Date.now()
      throw error
    }
  },
}
