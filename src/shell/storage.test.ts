/*
 * Runs the storage module against a stubbed key database, with real encryption and fake timers.
 * Each call of start loads the module anew, which empties its memory but leaves localStorage and
 * sessionStorage as they are, so a second start acts as a reload. Secrets are written in the
 * background, so the tests wait for them or advance the clock before they look at the browser's
 * storage.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'

/**
 * Shared by every start: what one start encrypts, the next can decrypt.
 */
const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
const isSecret = (name: string) => name.startsWith('token')

/** The storage of a fresh start, in a browser whose database holds the device's key, or never opens. */
async function start(opens: boolean, onUnkept?: () => void, isOfTab?: () => boolean) {
  const request = (result: unknown) => {
    const asked = { result, onsuccess: () => {} }
    // Fires only after the caller has set onsuccess. Without it the request stays pending for
    // good.
    if (opens) setTimeout(() => asked.onsuccess())
    return asked
  }
  vi.stubGlobal('indexedDB', { open: () => request({ transaction: () => ({ objectStore: () => ({ get: () => request(key) }) }) }) })
  vi.resetModules()
  const { openStorage, storage } = await import('./storage')
  const opening = openStorage({ isSecret, isOfTab, onUnkept })
  // Answers the database requests, and also runs out the 5000 ms that reading a secret waits for
  // the key.
  await vi.advanceTimersByTimeAsync(5000)
  await opening
  return storage
}
beforeEach(() => { vi.useFakeTimers() })
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

it('keeps secrets unreadable, and goes on after one that could not be written', async () => {
  const storage = await start(true)
  // Only the first write fails, which is that of token1. The next one goes through.
  const write = vi.spyOn(Storage.prototype, 'setItem').mockImplementationOnce(() => { throw new Error('full') })
  storage.set('token1', 'lost')
  storage.set('token2', 'a secret')
  await vi.waitFor(() => expect(write).toHaveBeenCalledTimes(2))
  expect(JSON.stringify(localStorage)).not.toContain('a secret')
  const later = await start(true)
  expect([later.get('token1'), later.get('token2')]).toEqual(['', 'a secret'])
})

it('keeps what a tab has to itself apart from what the phone holds, also over a reload', async () => {
  let isApart = false
  const restart = () => start(true, undefined, () => isApart)
  const isKept = (kept: Storage) => vi.waitFor(() => expect(kept.getItem('app-secret.token2')).toBeTruthy())
  const storage = await restart()
  storage.set('token2', 'phone')
  // persist skips a value that is no longer the current one, so setting "link" too early could
  // keep "phone" from being written.
  await isKept(localStorage)
  isApart = true
  storage.set('token2', 'link')
  await isKept(sessionStorage)
  const reloaded = await restart()
  expect(reloaded.get('token2')).toBe('link')
  // isApart is still true, so this removes the secret from sessionStorage and leaves the one in
  // localStorage.
  reloaded.remove('token2')
  isApart = false
  expect((await restart()).get('token2')).toBe('phone')
})

it('starts without a database that never opens, and brings no old session back afterwards', async () => {
  localStorage.setItem('app-secret.token2', 'AAAA')
  const storage = await start(false)
  storage.set('token2', 'T2')
  expect(storage.get('token2')).toBe('T2')
  // The write still waits for the key, so the timer in set removes the old value after 5000 ms.
  await vi.advanceTimersByTimeAsync(5000)
  expect(localStorage.getItem('app-secret.token2')).toBeNull()
})

it('reads what is damaged, or of another kind, as nothing stored', async () => {
  const storage = await start(true)
  // Asks for a record, then for a list: "[1]" gives {} and [1], and "null" gives the fallback both
  // times.
  const read = (text: string) => {
    storage.set('notes', text)
    return [storage.read('notes', {}), storage.read('notes', [])]
  }
  expect(['{"a":1}', '[1]', '{"a":', '', 'null', '7'].map(read)).toEqual([[{ a: 1 }, []], [{}, [1]], [{}, []], [{}, []], [{}, []], [{}, []]])
})

it.each([
  ['full', () => vi.spyOn(Storage.prototype, 'setItem')],
  ['forbidden', () => vi.spyOn(window, 'localStorage', 'get')],
])('goes on in memory where the browser\'s storage is %s, and says so once', async (_name, spy) => {
  localStorage.setItem('app.cart', 'before')
  // Replaced only now, since the line that stores "before" needs a working storage.
  spy().mockImplementation(() => { throw new Error('refused') })
  const onUnkept = vi.fn()
  const storage = await start(true, onUnkept)
  // Failed reads are not reported, only failed writes.
  expect(onUnkept).not.toHaveBeenCalled()
  for (const key of ['cart', 'token1', 'other']) storage.set(key, 'now')
  // Lets the queued write of token1 be refused as well, before the calls are counted.
  await vi.advanceTimersByTimeAsync(5000)
  expect(['cart', 'token1', 'other'].map(storage.get)).toEqual(['now', 'now', 'now'])
  expect(onUnkept).toHaveBeenCalledOnce()
  storage.remove('other')
  // A full storage still holds the old cart beside the one in memory, yet the key is listed once.
  expect([storage.get('other'), storage.keys().sort()]).toEqual(['', ['cart', 'token1']])
})
