import { storage } from '@/shell/storage'

/** What was typed or chosen lately on this device, newest first. */
export function readRecent(key: string): string[] {
  try {
    const list: unknown = JSON.parse(storage.get(key) || '[]')
    return Array.isArray(list) ? list.map(String) : []
  } catch {
    return []
  }
}

export function addRecent(key: string, entry: string, limit: number): string[] {
  const list = [entry, ...readRecent(key).filter((other) => other !== entry)].slice(0, limit)
  storage.set(key, JSON.stringify(list))
  return list
}
