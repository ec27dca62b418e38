import { storage } from '@/shell/storage'

/** Returns what was last typed or chosen on this device, newest first. */
export const readRecent = (key: string) => storage.read<unknown[]>(key, []).map(String)

export function addRecent(key: string, entry: string, limit: number): string[] {
  const list = [entry, ...readRecent(key).filter((other) => other !== entry)].slice(0, limit)
  storage.set(key, JSON.stringify(list))
  return list
}
