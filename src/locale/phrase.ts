import type { TextKey } from './index'
import { language, t } from './translate'

/** Several texts as one: Chinese words stand together, English ones apart. */
export const phrase = (...keys: TextKey[]) => keys.map((key) => t(key).trim()).join(language.value === 'en' ? ' ' : '')
