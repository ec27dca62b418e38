import type { TextKey } from './index'
import { language, t } from './translate'

/** Joins several words to one text, in English with spaces between them. */
export const joined = (...words: string[]) => words.map((word) => word.trim()).join(language.value === 'en' ? ' ' : '')
/** Joins the texts of several keys. A caption may be a single key or a list. */
export const phrase = (...keys: (TextKey | readonly TextKey[])[]) => joined(...(keys.flat() as TextKey[]).map((key) => t(key)))
/** Lets names such as "productNumber" and "Revenue&Expenditure" break between their words. */
export const breakable = (text: string) => text.replace(/[a-z](?=[A-Z])|&/g, '$&\u200b')
