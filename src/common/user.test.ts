/*
 * Checks how `$user` takes over a company's settings, what it keeps when a new session begins, and
 * how `$common` words quantities from it. `$user` is one object for the whole module, so it is
 * initialised before each test; otherwise units or rights set by one case would reach the next.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { $common } from './common'
import { $user } from './user'

beforeEach(() => $user.init())

describe('company settings', () => {
  // Each pair holds the server's settings and what `$user` must make of them. `basicPack` counts
  // only together with `defaultPack`, a custom period needs both dates, and unreadable values fall
  // back to 0 or an empty list.
  it.each([
    [{ basicPack: '只' }, { unit: '双', pack: '件' }],
    [{ basicPack: '只', defaultPack: '箱' }, { unit: '只', pack: '箱' }],
    [{ digits: 0, phoneAsAccount: -1, orderListYear: 0 }, { digits: 2, phoneAsAccount: 2, orderListYear: undefined }],
    [{ orderListYear: -3, meterListYear: -5 }, { orderListYear: 3, meterListYear: 5 }],
    [{ meterListYear: -2, meterListYearCustom: ['2026-01-01', '2026-02-01'] }, { meterListYear: -2, meterListYearCustom: '2026-01-01~2026-02-01' }],
    [{ meterListYear: -2, meterListYearCustom: ['2026-01-01'] }, { meterListYear: -2, meterListYearCustom: '' }],
    [{ meterListYear: '' }, { meterListYear: undefined }],
    [{ ManufactureCodeLimit: 3, ManufactureCodeLimitValue: 'abc' }, { ManufactureCodeLimit: 3, ManufactureCodeLimitValue: 0 }],
    [{ selfStockInType: '["样品入库"]', selfStockOutType: 'broken' }, { selfStockInType: ['样品入库'], selfStockOutType: [] }],
    [{}, { defaultDate: new Date().getFullYear() }],
  ])('%j', (server, taken) => {
    $user.setSystem(server)
    expect($user).toMatchObject(taken)
  })

  it('give a customer the company\'s rights for customers, else the usual ones', () => {
    $user.userType = 1
    $user.limits = ['showProductPrice']
    $user.setSystem({ custPermission: 'order,custCart' })
    // The right that the user already had stays first, the company's follow, and two more are
    // added that `custPermission` doesn't name.
    expect($user.limits).toEqual(['showProductPrice', 'order', 'custCart', 'orderDetail', 'customerReport'])
  })
})

it('a new session inherits nothing but what is set on the device', () => {
  Object.assign($user, { rank: 2, limits: ['order'], useinstall: 1, buyType: 0, globalFs: 36 })
  $user.beginSession()
  expect($user).toMatchObject({ rank: 0, limits: [], useinstall: 0, buyType: 0, globalFs: 36 })
})

it('quantities use the product\'s words, else the company\'s', () => {
  $user.buyType = 0
  expect($common.changeNumberDesc(3, 5, 41)).toBe('3件5双,共41双')
  expect($common.changeNumberDNT(3, 0, 36, '箱', '个')).toBe('3箱')
  // Only the total and the pack size are given here: 41 = 3 × 12 + 5.
  expect($common.changeSendDesc(41, 12)).toBe('3件5双,共41双')
  $user.buyType = 7
  // With this `buyType` the first text is empty, and the second drops the 5 loose pairs and the
  // total.
  expect([$common.changeNumberDesc(3, 5, 41), $common.changeSendDesc(41, 12)]).toEqual(['', '3件'])
})
