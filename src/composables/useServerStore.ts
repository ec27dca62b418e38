import { json } from '@/api/endpoint'
import { getDataStorage, setDataStorage } from '@/api/system'
import { $api, $Show } from '@/common'

/** What was read: `value` is undefined when nothing is stored; without `ok` nobody knows what is. */
export type Stored<Value> = { ok: true; value: Value | undefined } | { ok: false }

/**
 * Settings that the server keeps by key: 0 the user's own, 1 the company's. `masked`: somebody waits for
 * them, and hears why they did not come. */
export function useServerStore(share: 0 | 1, { masked = false } = {}) {
  async function readAll<Values extends object>(keys: (keyof Values & string)[], mayGuess = share === 0): Promise<Partial<Values> | undefined> {
    const ask = masked ? $api.postForm : $api.postUnshown
    const answer = await ask(getDataStorage, { key: keys.join(','), share }).catch(() => undefined)
    // Some servers refuse a choice that was never made. For what everybody shares, or is written back, that would be too bold a guess.
    // What was never stored is missing, or an empty text.
    if (answer && (answer.code === 1 || mayGuess)) {
      return Object.fromEntries(Object.entries(answer.data ?? {}).filter(([, value]) => (value ?? '') !== '')) as Partial<Values>
    }
    if (answer && masked) $Show.error(answer.msg)
  }

  async function read<Value>(key: string): Promise<Stored<Value>> {
    const values = await readAll<Record<string, Value>>([key])
    return values ? { ok: true, value: values[key] } : { ok: false }
  }

  /** Settles with whether it is stored; a refusal is shown. */
  async function write(values: Record<string, unknown>): Promise<boolean> {
    const answer = await $api.postForm(setDataStorage, { data: json(values), share }).catch(() => undefined)
    if (answer && answer.code !== 1) $Show.error(answer.msg)
    return answer?.code === 1
  }

  /**
   * Changes a value that others change too: reads it again, changes only what the caller changes, and writes it. After
   * a lost or refused read nothing is written. Settles with the value that is now stored.
   */
  async function change<Value>(key: string, edit: (value: Value | undefined) => Value): Promise<Value | undefined> {
    const stored = await readAll<Record<string, Value>>([key], false)
    if (!stored) return
    const value = edit(stored[key])
    return await write({ [key]: value }) ? value : undefined
  }

  return { read, readAll, write, change }
}
