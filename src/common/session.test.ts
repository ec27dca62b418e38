import { expect, it } from 'vitest'
import { playServer } from '../../tests/page'
import { RequestFailed } from './request'
import { buildSession } from './session'
import { $user } from './user'

it('signs nobody in until the whole session has come', async () => {
  const sent = playServer()
  const building = buildSession({ type: 3, id: 7, cmp: 1, cpname: '瑞步', name: '宏达', number: 'S7', phone: '' })
  await sent[0]!.answer({ code: 1, data: {} })
  expect($user).toMatchObject({ id: 0, name: '宏达' })
  await Promise.all([expect(building).rejects.toThrow(RequestFailed), sent[1]!.lose()])
  expect($user.id).toBe(0)
})
