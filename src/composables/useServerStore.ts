import { json } from '@/api/endpoint'
import { getDataStorage, setDataStorage } from '@/api/system'
import { $api, $Show } from '@/common'

/** The result of reading a setting. `value` is undefined if nothing is stored. Without `ok` the setting could not be read. */
export type Stored<Value> = { ok: true; value: Value | undefined } | { ok: false }

/**
 * Reads and writes settings that the server keeps by key. `share`: 0 for the user's own, 1 for the company's. `masked`: the user
 * is waiting for them, so it shows a loading mask and any refusal.
 */
export function useServerStore(share: 0 | 1, { masked = false } = {}) {
  async function readAll<Values extends object>(keys: (keyof Values & string)[], mayGuess = share === 0): Promise<Partial<Values> | undefined> {
    const ask = masked ? $api.postForm : $api.postUnshown
    const answer = await ask(getDataStorage, { key: keys.join(','), share }).catch(() => undefined)
    // Some servers refuse to read a setting that was never stored. The user's own settings then count as not stored. For the
    // company's, and before a change, that guess is too risky: it could overwrite what is there. A setting that was never stored
    // is missing, or an empty text.
    if (answer && (answer.code === 1 || mayGuess)) {
      return Object.fromEntries(Object.entries(answer.data ?? {}).filter(([, value]) => (value ?? '') !== '')) as Partial<Values>
    }
    if (answer && masked) $Show.error(answer.msg)
  }

  async function read<Value>(key: string): Promise<Stored<Value>> {
    const values = await readAll<Record<string, Value>>([key])
    return values ? { ok: true, value: values[key] } : { ok: false }
  }

  /** Stores settings. Resolves with whether they are stored, and shows a refusal. */
  async function write(values: Record<string, unknown>): Promise<boolean> {
    const answer = await $api.postForm(setDataStorage, { data: json(values), share }).catch(() => undefined)
    if (answer && answer.code !== 1) $Show.error(answer.msg)
    return answer?.code === 1
  }

  /**
   * Changes a value that colleagues may change too: reads it again, lets the caller edit it, and writes it. If the value cannot
   * be read, nothing is written. Resolves with the new value, or with undefined if it is not stored.
   */
  async function change<Value>(key: string, edit: (value: Value | undefined) => Value): Promise<Value | undefined> {
    const stored = await readAll<Record<string, Value>>([key], false)
    if (!stored) return
    const value = edit(stored[key])
    return await write({ [key]: value }) ? value : undefined
  }

  return { read, readAll, write, change }
}
