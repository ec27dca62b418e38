/*
 * Runs the browser's radio on a stubbed `navigator.bluetooth` without `getDevices`, so an unknown
 * id can lead to a device only through `requestDevice`.
 */
import { expect, test, vi } from 'vitest'
import { addPrinterService, radio } from './bluetooth'

test('a printer that the browser has forgotten is asked for once, with the service that is stored for it', async () => {
  const gatt = { connect: vi.fn(), disconnect: vi.fn() }
  let asked = 0
  const requestDevice = vi.fn(async (_wanted: { optionalServices: string[] }) => ({ id: `new ${++asked}`, name: 'P50', gatt }))
  vi.stubGlobal('navigator', { bluetooth: { requestDevice } })
  // Only the first id has the full 36 characters. It is kept in lower case, the others are
  // dropped.
  for (const id of ['0000AE30-0000-1000-8000-00805F9B34FB', 'FFE0', '']) addPrinterService(id)
  for (const name of ['first label', 'next label']) {
    // The second round finds the device under "as stored", although its own id is "new 1".
    await (await radio().connect({ id: 'as stored', name })).close()
  }
  expect([asked, gatt.connect.mock.calls.length]).toEqual([1, 2])
  const { optionalServices } = requestDevice.mock.calls[0]![0]
  expect(optionalServices).toContain('0000ae30-0000-1000-8000-00805f9b34fb')
  expect(optionalServices.every((id) => id.length === 36)).toBe(true)
})
