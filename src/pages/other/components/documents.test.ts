/*
 * Checks the addresses of the printed documents, the columns and switches kept on this device, and
 * the columns hidden from some users. Tokens, columns and switches come from `storage` and the
 * limits from `$user`, so each test sets what it relies on before it asks.
 */
import { expect, it } from 'vitest'
import { $user } from '@/common'
import { storage } from '@/shell/storage'
import { documentAddress, documentName, hiddenColumns, keepColumns, readColumns, readSwitches } from './documents'

it('builds the address that the server\'s print page understands', () => {
  // The "&" in the token shows that values are encoded, since it would otherwise begin a new
  // parameter.
  storage.set('token2', 't&1')
  storage.set('cmp2', 1001)
  const columns = [{ label: '品名', col: 'prod', check: true, key: '' as const }, { label: '颜色', col: 'color', check: false, key: '' as const }]
  // The color is not checked and so never appears in an address. Of the switches, `hideT` is sent
  // with the plain order, while `showBox` is left out because it is 0.
  const address = (type: string, search: Record<string, unknown> = {}, isGrouped = false) =>
    documentAddress('/shoes', documentName(type, isGrouped)!, {
      id: '7', search, columns: [...columns, { ...columns[0]!, col: 'unit' }], switches: { hideT: 1, showBox: 0 }, template: 3,
    }).replace('/shoes/emp/print/', '')
  expect(address('1')).toBe('printOrder?id=7&agent=1&columns=prod%2Cunit&hideT=1&template=3')
  expect(address('1', {}, true)).toBe('printOrderGroup?id=7&agent=1&columns=prod%2Cunit&template=3')
  // For this document the id is sent as `cid`, after the search fields.
  expect(address('2', { start: '2026-01-01 00:00', onumber: 'A&b=1' }))
    .toBe('printCustomerPayment?start=2026-01-01%2000%3A00&onumber=A%26b%3D1&cid=7&agent=1&columns=prod%2Cunit&template=3')
  expect(address('3', { groupByProd: 1 })).toBe('printOrderSend?groupByProd=1&id=7&agent=1&token=t%261&columns=prod%2Cunit&template=3')
  expect(address('4')).toBe('printPlan?id=7&token=t%261&showDetail=0&template=3')
  expect(address('5', { ids: '1,2' })).toBe('printStockDetail?ids=1%2C2&showDetail=0&token=t%261&columns=prod%2Cunit&cmp=1001&template=3')
  expect(documentName('9')).toBeUndefined()
})

it('prints the columns that this device has kept, and the built-in ones when it kept none', () => {
  const builtIn = readColumns('printOrder')
  expect(builtIn.filter(({ check }) => !check).map(({ label }) => label)).toEqual(['图片', '修改日期'])
  // Keeps two columns in reverse, to show that the stored order counts and that columns left out
  // do not come back.
  keepColumns('printOrder', builtIn.slice(0, 2).reverse())
  expect(readColumns('printOrder').map(({ col }) => col)).toEqual(['label', 'index'])
  // Text that cannot be parsed counts as nothing kept.
  storage.set('h5_printOrder', '[{"lab')
  expect(readColumns('printOrder')).toEqual(builtIn)
  // A list that is too short is filled up with 0 to all nine switches.
  storage.set('app_printOrder_set', '[0,1]')
  expect(Object.values(readSwitches())).toEqual([0, 1, 0, 0, 0, 0, 0, 0, 0])
})

it('leaves out prices for users who must not see them', () => {
  const withPrices = (userType: number, ...limits: string[]) => {
    Object.assign($user, { userType, limits })
    // Lists the documents that hide no column from this user. For type 0 each of the two limits
    // opens one document, while `showProductPrice` opens all three for type 1.
    return (['printOrder', 'printOrderSend', 'printStockDetail'] as const).filter((name) => !hiddenColumns(name).length)
  }
  expect(withPrices(0)).toEqual([])
  expect(withPrices(0, 'showProductPrice')).toEqual(['printOrder'])
  expect(withPrices(0, 'showSendPrice')).toEqual(['printOrderSend'])
  expect(withPrices(1, 'showProductPrice')).toEqual(['printOrder', 'printOrderSend', 'printStockDetail'])
})
