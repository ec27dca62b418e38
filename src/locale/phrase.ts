import type { TextKey } from './index'
import { language, t } from './translate'

/** Several words as one text: Chinese ones stand together, English ones apart. */
export const joined = (...words: string[]) => words.map((word) => word.trim()).join(language.value === 'en' ? ' ' : '')
/** A caption may be one key or several. */
export const phrase = (...keys: (TextKey | readonly TextKey[])[]) => joined(...(keys.flat() as TextKey[]).map((key) => t(key)))
/** Names such as "productNumber" and "Revenue&Expenditure" may end a line between their words, not within one. */
export const breakable = (text: string) => text.replace(/[a-z](?=[A-Z])|&/g, '$&\u200b')
