import type { TextKey } from './index'
import { language, t } from './translate'

/** Several words as one text: Chinese ones stand together, English ones apart. */
export const joined = (...words: string[]) => words.map((word) => word.trim()).join(language.value === 'en' ? ' ' : '')
/** A caption may be one key or several. */
export const phrase = (...keys: (TextKey | readonly TextKey[])[]) => joined(...(keys.flat() as TextKey[]).map((key) => t(key)))
