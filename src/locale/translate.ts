import { computed, shallowRef } from 'vue'
import type { TextKey } from './index'

export const languages = ['zh-Hans', 'en'] as const
export type Language = (typeof languages)[number]

const load: Record<Language, () => Promise<{ default: Record<string, string> }>> = {
  'zh-Hans': () => import('virtual:texts/zh-Hans'),
  en: () => import('virtual:texts/en'),
}

const current = shallowRef<{ language: Language; table: Record<string, string> }>({ language: 'zh-Hans', table: {} })
export const language = computed(() => current.value.language)

/** Changes the language of all texts on screen. Unknown languages give Chinese. */
export async function setLanguage(wanted: string) {
  const next = languages.find((known) => known === wanted) ?? 'zh-Hans'
  current.value = { language: next, table: (await load[next]()).default }
  document.documentElement.lang = next
}

/** Returns the text of a key. `{name}` in it is replaced by the value of that name. */
export function t(key: TextKey, values: Record<string, string | number> = {}): string {
  const text = current.value.table[key] ?? key
  return text.replace(/\{(\w+)\}/g, (placeholder, name: string) => String(values[name] ?? placeholder))
}
