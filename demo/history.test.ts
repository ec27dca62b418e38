import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => void vi.useRealTimers())

// A day on which a shipment took one of the boxes, and the first days after the long holidays.
test.each(['2027-01-27', '2027-02-24', '2027-10-08'])('on %s there is everything that README.md names', async (day) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T10:30`) })
  vi.resetModules()
  const { books } = await import('./books')
  await import('./history')
  const { stateOfBox } = await import('./stock')
  const states = Array.from({ length: 17 }, (_, index) => stateOfBox(books.boxes.find(index + 1)!).state)
  expect(states).toEqual([...Array(10).fill(0), ...Array(5).fill(1), 2, 2])
  expect(books.missedClocks.rows.some(({ state }) => !state)).toBe(true)
})
