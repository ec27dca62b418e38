/**
 * Wraps the browser's storage. If that is full or forbidden, values stay in memory until the app is closed, and `refused` is
 * called.
 */
function shelf(name: 'localStorage' | 'sessionStorage', refused = () => {}) {
  const unkept = new Map<string, string>()
  // Another tab has stored a newer value.
  addEventListener('storage', ({ key }) => { if (key) unkept.delete(key) })
  function read<Result>(look: (kept: Storage) => Result): Result | undefined {
    try {
      return look(window[name])
    } catch {
      return undefined
    }
  }
  function write(change: (kept: Storage) => void): boolean {
    try {
      change(window[name])
      return true
    } catch {
      refused()
      return false
    }
  }
  return {
    get: (key: string) => unkept.get(key) ?? read((kept) => kept.getItem(key)) ?? '',
    /** Returns whether the value survives a restart. */
    set(key: string, text: string): boolean {
      const isKept = write((kept) => kept.setItem(key, text))
      if (isKept) unkept.delete(key)
      else unkept.set(key, text)
      return isKept
    },
    remove(key: string) {
      unkept.delete(key)
      write((kept) => kept.removeItem(key))
    },
    keys: () => [...new Set([...unkept.keys(), ...read(Object.keys) ?? []])],
  }
}

/** Belongs to a single tab and survives its reloads. */
export const tabStorage = shelf('sessionStorage')
let onRefusal: (() => void) | undefined
const device = shelf('localStorage', () => {
  const tell = onRefusal
  onRefusal = undefined
  tell?.()
})

/**
 * Device storage. Reads are synchronous, since pages read while they render. Secrets are encrypted on the device with a key that
 * the browser never hands out. Their plain values are only in memory: each tab keeps its own until it calls `recall` for what
 * another tab has stored. Without such a key (plain http), secrets last until the app is closed.
 */
const prefix = 'app.'
const secretPrefix = 'app-secret.'
const secrets = new Map<string, string>()
let isSecret: (key: string) => boolean = () => false
/** Whether a secret belongs to this tab alone, also after a reload. The device's own value then stays as it is. */
let isOfTab: (key: string) => boolean = () => false
const shelfOf = (key: string) => (isOfTab(key) ? tabStorage : device)
/** Opened when the first secret needs it, so that a device without secrets starts without waiting. */
let cipher: Promise<CryptoKey | undefined> | undefined
const openCipher = () => (cipher ??= deviceKey())
/** How long to wait for the browser's database, in milliseconds: some browsers occasionally never open it. */
const patience = 5000
let lastWrite: Promise<unknown> = Promise.resolve()

export const storage = {
  /** Returns an empty text if nothing is stored. */
  get: (key: string) => (isSecret(key) ? secrets.get(key) ?? '' : device.get(prefix + key)),

  /** Reads a list or record that was stored as JSON. Returns `none` if there is none, or if it is damaged or of the other kind. */
  read<Value extends object>(key: string, none: Value): Value {
    try {
      const value: unknown = JSON.parse(storage.get(key))
      return typeof value === 'object' && value && Array.isArray(value) === Array.isArray(none) ? value as Value : none
    } catch {
      return none
    }
  },

  set(key: string, value: string | number) {
    const text = String(value)
    if (!isSecret(key)) return void device.set(prefix + key, text)
    secrets.set(key, text)
    const place = shelfOf(key)
    // Removes the old value if writing takes too long: the next start must not find another user's session.
    const giveUp = setTimeout(() => place.remove(secretPrefix + key), patience)
    inTurn(() => persist(key, text, place).finally(() => clearTimeout(giveUp)))
  },

  remove(key: string) {
    // Older versions may have stored a secret as it is.
    device.remove(prefix + key)
    if (!isSecret(key)) return
    secrets.delete(key)
    const place = shelfOf(key)
    place.remove(secretPrefix + key)
    inTurn(() => place.remove(secretPrefix + key))
  },

  /** Removes all keys except those for which `keep` returns true. */
  clear(keep: (key: string) => boolean = () => false) {
    for (const key of storage.keys()) if (!keep(key)) storage.remove(key)
  },

  keys: () => [
    ...secrets.keys(),
    ...device.keys().filter((key) => key.startsWith(prefix)).map((key) => key.slice(prefix.length)),
  ],

  /** Calls `changed` when another tab changes this key. Does not work for secrets. */
  follow(key: string, changed: () => void) {
    addEventListener('storage', ({ key: item }) => { if (item === prefix + key) changed() })
  },

  /** Resolves when the last secret is written, so that a reload or another tab finds it. Waits a second at most. */
  settled: () => Promise.race([lastWrite, new Promise((resolve) => { setTimeout(resolve, 1000) })]),

  /** Reads a secret from the device, where another tab may have changed it. */
  stored: (key: string) => read(key),

  /** Takes a secret over from the device into this tab. */
  async recall(key: string) {
    const text = await read(key)
    if (text) secrets.set(key, text)
    else secrets.delete(key)
  },
}

interface StorageOptions {
  isSecret: (key: string) => boolean
  /** Whether a secret belongs to this tab alone at the moment. */
  isOfTab?: (key: string) => boolean
  /** Called with the key of a secret that another tab has changed. */
  onForeignChange?: (key: string) => void
  /** Called the first time that the browser refuses to store a value. */
  onUnkept?: () => void
}

/** Reads the secrets into memory. Await it once, before the first page opens. */
export async function openStorage({ onForeignChange, onUnkept, ...keys }: StorageOptions) {
  isSecret = keys.isSecret
  isOfTab = keys.isOfTab ?? (() => false)
  onRefusal = onUnkept
  secrets.clear()
  const stored = [...device.keys(), ...tabStorage.keys()].filter((key) => key.startsWith(secretPrefix))
  await Promise.all(stored.map((key) => storage.recall(key.slice(secretPrefix.length))))
  addEventListener('storage', ({ key }) => {
    if (key?.startsWith(secretPrefix)) onForeignChange?.(key.slice(secretPrefix.length))
  })
}

/** Writes one value after the other: encrypting takes time, and the last write must win. */
function inTurn(write: () => unknown) {
  lastWrite = lastWrite.then(write)
}

/** Encrypts and writes a secret. If that fails, the old value is removed, too. */
async function persist(key: string, text: string, place: typeof device) {
  const sealed = await seal(text).catch(() => undefined)
  if (secrets.get(key) !== text) return
  if (!sealed || !place.set(secretPrefix + key, sealed)) place.remove(secretPrefix + key)
}

async function seal(text: string): Promise<string | undefined> {
  const cipher = await openCipher()
  if (!cipher) return
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const body = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, cipher, new TextEncoder().encode(text))
  return toBase64([...iv, ...new Uint8Array(body)])
}

async function read(key: string): Promise<string> {
  const stored = shelfOf(key).get(secretPrefix + key)
  const late = new Promise<undefined>((resolve) => { setTimeout(resolve, patience) })
  const cipher = stored ? await Promise.race([openCipher(), late]) : undefined
  if (!stored || !cipher) return ''
  try {
    const bytes = Uint8Array.from(atob(stored), (character) => character.charCodeAt(0))
    const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: bytes.subarray(0, 12) }, cipher, bytes.subarray(12))
    return new TextDecoder().decode(text)
  } catch {
    return '' // encrypted with a key that the browser has since dropped: the same as nothing stored
  }
}

const toBase64 = (bytes: number[]) => btoa(bytes.map((byte) => String.fromCharCode(byte)).join(''))

async function deviceKey(): Promise<CryptoKey | undefined> {
  if (!globalThis.crypto?.subtle || !globalThis.indexedDB) return
  try {
    const keys = await openKeys()
    const stored = await settled(keys.transaction('keys').objectStore('keys').get('device'))
    if (stored) return stored as CryptoKey
    const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
    await settled(keys.transaction('keys', 'readwrite').objectStore('keys').put(made, 'device'))
    return made
  } catch {
    return undefined // private windows of some browsers refuse
  }
}

function openKeys(): Promise<IDBDatabase> {
  const opening = indexedDB.open('device', 1)
  opening.onupgradeneeded = () => opening.result.createObjectStore('keys')
  return settled(opening)
}

function settled<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}
