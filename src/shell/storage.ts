/**
 * The browser's own storage. What it refuses, since it is full or forbidden, lasts until the page is closed; `refused`
 * hears of that.
 */
function shelf(name: 'localStorage' | 'sessionStorage', refused = () => {}) {
  const unkept = new Map<string, string>()
  // Another tab has found room.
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
    /** Answers whether a restart will find it. */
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

/** For one tab, over its reloads. */
export const tabStorage = shelf('sessionStorage')
let onRefusal: (() => void) | undefined
const device = shelf('localStorage', () => {
  const tell = onRefusal
  onRefusal = undefined
  tell?.()
})

/**
 * Device storage. It answers at once, since pages read it while they build. Secret keys are encrypted at rest with a
 * key that the browser holds and never hands out; their plain values live in memory only, each tab's own until it recalls
 * what another has stored. Without such a key (plain http) secrets last for the visit.
 */
const prefix = 'app.'
const secretPrefix = 'app-secret.'
const secrets = new Map<string, string>()
let isSecret: (key: string) => boolean = () => false
/** Secrets that only this tab has, also after a reload. The device's own stay as they are. */
let isOfTab: (key: string) => boolean = () => false
const shelfOf = (key: string) => (isOfTab(key) ? tabStorage : device)
/** Asked for when the first secret needs it: a device without secrets starts without waiting. */
let cipher: Promise<CryptoKey | undefined> | undefined
const openCipher = () => (cipher ??= deviceKey())
/** Milliseconds that anybody waits for the browser's database: some browsers now and then never open it. */
const patience = 5000
let lastWrite: Promise<unknown> = Promise.resolve()

export const storage = {
  /** An empty text when nothing is stored. */
  get: (key: string) => (isSecret(key) ? secrets.get(key) ?? '' : device.get(prefix + key)),

  /** What was stored as JSON. Where that is damaged, or no list though `none` is one, it is as good as nothing stored. */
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
    // The next start must not find the value before, be it somebody else's session.
    const giveUp = setTimeout(() => place.remove(secretPrefix + key), patience)
    inTurn(() => persist(key, text, place).finally(() => clearTimeout(giveUp)))
  },

  remove(key: string) {
    if (!isSecret(key)) return device.remove(prefix + key)
    secrets.delete(key)
    const place = shelfOf(key)
    place.remove(secretPrefix + key)
    inTurn(() => place.remove(secretPrefix + key))
  },

  /** Empties the device but for the keys that the caller keeps. */
  clear(keep: (key: string) => boolean = () => false) {
    for (const key of storage.keys()) if (!keep(key)) storage.remove(key)
  },

  keys: () => [
    ...secrets.keys(),
    ...device.keys().filter((key) => key.startsWith(prefix)).map((key) => key.slice(prefix.length)),
  ],

  /** Hears when another tab changes a key that is no secret. */
  follow(key: string, changed: () => void) {
    addEventListener('storage', ({ key: item }) => { if (item === prefix + key) changed() })
  },

  /** Once the device holds what was stored last, which a reload or another tab would miss before. Waits a second at most. */
  settled: () => Promise.race([lastWrite, new Promise((resolve) => { setTimeout(resolve, 1000) })]),

  /** What the device holds for a secret key now, maybe from another tab. */
  stored: (key: string) => read(key),

  /** Takes it over. */
  async recall(key: string) {
    const text = await read(key)
    if (text) secrets.set(key, text)
    else secrets.delete(key)
  },
}

interface StorageOptions {
  isSecret: (key: string) => boolean
  /** Secrets that only this tab has at the moment. */
  isOfTab?: (key: string) => boolean
  /** Hears of secrets that another tab stores. */
  onForeignChange?: (key: string) => void
  /** Hears once that the browser keeps no more. */
  onUnkept?: () => void
}

/** Reads the secrets; to be awaited once, before the first page. */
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

/** Writes overtake each other while they encrypt; the last one must win. */
function inTurn(write: () => unknown) {
  lastWrite = lastWrite.then(write)
}

/** What can't be written takes the value before along. */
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
    return '' // written under a key that the browser has dropped since: as good as nothing stored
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
