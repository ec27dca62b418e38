/*
 * Mounts the user page with one stored account and a played server, switches to that account, and
 * checks which company the device ends up with.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { storeAccounts } from '@/common/accounts'
import { dialog } from '@/shell/overlay'
import { pages } from '@/shell/pages'
import { storage } from '@/shell/storage'
import { pageAt, playServer } from '../../../tests/page'
import User from './user.vue'

enableAutoUnmount(afterEach)

// Lists of older versions lack the company's id.
it.each(['7', undefined])('signs a person with two companies in to the one on the card, whose id is %s', async (cmp) => {
  vi.spyOn(pages, 'relaunch').mockResolvedValue(undefined)
  const sent = playServer()
  // The device starts in company 1. The request falls back to this id if the account has none, and
  // the final "7" proves that the sign-in replaced it.
  storage.set('cmp2', 1)
  storeAccounts([{ token: 'T', userType: 0, id: 4, name: '赵敏', company: '分公司', cmp }])
  const page = mount(User, { global: { provide: pageAt('/pages_sc/set/user') } })
  await page.findAll('.actions button')[1]!.trigger('click')
  dialog.value!.answer(true)
  await flushPromises()
  expect(sent[0]!.fields.cmp).toBe(cmp ?? '1')
  const companies = [{ id: 1, name: '总公司' }, { id: 7, name: '分公司' }]
  // Without an id, the wanted company comes second in the answer, so taking the first would store
  // 1. Only the name then links the account to company 7.
  await sent[0]!.answer({ code: 1, data: { type: 0, id: 4, company: cmp ? companies.reverse() : companies } })
  expect(storage.get('cmp2')).toBe('7')
})
