/*
 * Answers the two requests of `checkRed` by hand and compares the badge on the tab. `unread` keeps
 * its counts between calls, so the order of the expectations matters.
 */
import { expect, it } from 'vitest'
import { $user } from '@/common'
import { tabBadges } from '@/shell/tabBar'
import { playServer } from '../../../tests/page'
import { checkRed, unread } from './unread'

it('counts messages and notices on the tab, and keeps a count that is refused', async () => {
  const sent = playServer()
  const count = async (messages: number | null, notices: number) => {
    const counted = checkRed()
    // The notices are requested after the messages are answered, so the last entry is a different
    // request each time.
    await sent.at(-1)!.answer(messages === null ? { code: 0, data: null } : { code: 1, data: { total: messages } })
    await sent.at(-1)!.answer({ code: 1, count: notices, data: [] })
    await counted
    return tabBadges[3]
  }
  $user.limits = ['notice']
  expect(await count(60, 40)).toBe('99+')
  expect(await count(59, 40)).toBe('99')
  // The refused messages stay at 59 from the call before, and the notices drop to 0.
  expect(await count(null, 0)).toBe('59')
  expect(unread).toEqual({ messages: 59, notices: 0 })
  expect(await count(0, 0)).toBe('')

  // Sets a badge first, so that its removal can be seen.
  await count(1, 0)
  $user.limits = []
  await checkRed()
  expect(tabBadges[3]).toBeUndefined()
})
