import { expect, test, vi } from 'vitest'
import { radio } from './bluetooth'

test('a printer that the browser has forgotten is asked for once', async () => {
  const gatt = { connect: vi.fn(), disconnect: vi.fn() }
  let asked = 0
  vi.stubGlobal('navigator', { bluetooth: { requestDevice: async () => ({ id: `new ${++asked}`, name: 'P50', gatt }) } })
  for (const name of ['first label', 'next label']) {
    await (await radio().connect({ id: 'as stored', name })).close()
  }
  expect([asked, gatt.connect.mock.calls.length]).toEqual([1, 2])
})
