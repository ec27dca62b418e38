/*
 * Names of the app's two languages, themselves shown in the current language.
 */
import { texts } from './texts'

export default texts({
  en: ['英语', 'English'],
  chs: ['简体中文', 'Simplified Chinese'],
})
