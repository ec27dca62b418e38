/*
 * Checks which requests the journal still counts as unanswered after a reply, a refusal, a lost
 * connection, a change of user or a week. The played server gathers the requests in `sent`, and
 * the tests settle them by hand, in the order that each case needs.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { post } from '@/api/endpoint'
import { $api } from '@/common'
import { pages } from '@/shell/pages'
import { storage } from '@/shell/storage'
import { pageAt, playServer } from '../../tests/page'
import { journal, subjectOf } from './journal'

const addShoe = post<{ name: string; password?: string }>('/shoe/add')
const subject = subjectOf(addShoe)
const send = (name = 'boot') => void journal.send({ endpoint: addShoe, fields: { name, password: 'secret' } }, subject).catch(() => {})

// Of the sign-in page, to which an ended session leads.
beforeEach(() => void vi.spyOn(pages, 'push').mockResolvedValue(undefined))

it('keeps a request until the server itself has answered, without passwords, and for its user alone', async () => {
  pageAt('/test')
  const sent = playServer()
  storage.set('owner', '0/1/1 token')
  // The lost request, with the code `undefined`, has to come last: the entry it leaves behind is
  // what the checks for the password and for the other user work on.
  for (const [code, isLost] of [[1, false], [0, false], [301, false], [undefined, true]] as const) {
    send()
    expect(journal.unanswered(subject)).toMatchObject({ fields: { name: 'boot' } })
    await (code === undefined ? sent.at(-1)!.lose() : sent.at(-1)!.answer({ code }))
    expect(!!journal.unanswered(subject)).toBe(isLost)
  }
  expect(Object.values(localStorage).join()).not.toContain('secret')
  storage.set('owner', '0/2/1 token')
  expect(journal.unanswered(subject)).toBeUndefined()
})

it('forgets after a week, also what users who never return have left', () => {
  // Eight days lie beyond the week and six within it, so only the second place may remain.
  const places = [8, 6].map((days) => {
    const place = `app.unanswered.0/3/1 ${days}`
    localStorage.setItem(place, JSON.stringify({ key: days, subject, at: Date.now() - days * 86_400_000 }))
    return place
  })
  journal.tidy()
  expect(places.map((place) => place in localStorage)).toEqual([false, true])
})

it('strikes off what was refused with its session, though another request was the first to hear of that', async () => {
  pageAt('/test')
  const sent = playServer()
  send()
  void $api.postSilently(addShoe, { name: '' }).catch(() => {})
  // The later request hears of the ended session first; the earlier one stays open until its own
  // answer.
  await sent[1]!.answer({ code: 301 })
  expect(journal.unanswered(subject)).toBeDefined()
  await sent[0]!.answer({ code: 301 })
  expect(journal.unanswered(subject)).toBeUndefined()
})

it('keeps what this tab has lost, though another tab struck it off', async () => {
  const sent = playServer()
  send()
  // Plays the other tab, so the loss below must bring the entry back.
  journal.about(subject).forEach(journal.strike)
  await sent[0]!.lose()
  expect(journal.unanswered(subject)).toMatchObject({ fields: { name: 'boot' } })
})
