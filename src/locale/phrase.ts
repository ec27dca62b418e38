import type { TextKey } from './index'
import { language, t } from './translate'

/** Several words as one text: Chinese ones stand together, English ones apart. */
export const joined = (...words: string[]) => words.map((word) => word.trim()).join(language.value === 'en' ? ' ' : '')
export const phrase = (...keys: TextKey[]) => joined(...keys.map((key) => t(key)))
