import { dayText, timeText } from '@/plain/dates'
import { quantityText, splitUnits, type Quantity } from '@/plain/quantity'
import { t } from '@/locale/translate'
import { http } from '@/shell/http'
import { pages, type Query } from '@/shell/pages'
import { version } from '../../package.json'
import { settings } from './settings'
import { $user } from './user'

type Count = number | string

function describe(quantity: Quantity, mode: number, withTotal: boolean, packWord?: string, unitWord?: string) {
  const words = { pack: packWord || $user.pack, unit: unitWord || $user.unit, sumTo: t('system.sumTo') }
  return quantityText(quantity, mode, words, withTotal)
}
const triple = (packs: Count, loose: Count, total: Count): Quantity =>
  ({ packs: Number(packs) || 0, loose: Number(loose) || 0, total: Number(total) || 0 })
/** The unit mode for totals. Unknown modes show packs, so that a total is never empty. */
const totalMode = () => ($user.buyType === 0 || $user.buyType === 2 ? $user.buyType : 1)

export const $common = {
  /** Opens a page above this one. The query may contain any characters. */
  changeActionPage(address: string, query?: Query) {
    // Companies that order in groups have their own catalogue. A search or a scanned product opens the usual one.
    const isCatalogue = address === '/pages_sc/product/list' && !query
    return pages.push(isCatalogue && $user.fuheOrder === 1 ? '/pages_sc/product/flist' : address, query)
  },
  /** Opens a page above this one. Resolves when it is closed, with its result (`page.answer`) or with `undefined`. */
  askPage: <Result>(address: string, query?: Query) => pages.ask(address, query) as Promise<Result | undefined>,
  /** Opens a page with only the home tab below it, so that "back" leads home. */
  openFromHome: (address: string, query?: Query) => pages.pushOnTab('/pages/home/home', address, query),
  /** Opens a page in place of this one. */
  goToPage: (address: string, query?: Query) => pages.replace(address, query),
  goBack: (count?: number) => pages.back(count || 1),
  /** Closes every page above the tabs. */
  switchTab: (address: string) => pages.switchTab(address),
  relaunch: (address: string, query?: Query) => pages.relaunch(address, query),

  /** "3件5双,共41双" */
  changeNumberDesc: (packs: Count, loose: Count, total: Count, packWord?: string, unitWord?: string) =>
    describe(triple(packs, loose, total), $user.buyType, true, packWord, unitWord),
  /** "3件5双" */
  changeNumberDNT: (packs: Count, loose: Count, total: Count, packWord?: string, unitWord?: string) =>
    describe(triple(packs, loose, total), $user.buyType, false, packWord, unitWord),
  /** "3件5双,共41双" for a total, which is split into packs. */
  changeSendDesc: (total: Count, perPack?: Count | null, packWord?: string, unitWord?: string) =>
    describe(splitUnits(Number(total) || 0, perPack), totalMode(), true, packWord, unitWord),
  changeSendDNT: (total: Count, perPack?: Count | null, packWord?: string, unitWord?: string) =>
    describe(splitUnits(Number(total) || 0, perPack), totalMode(), false, packWord, unitWord),

  formatTime: timeText,
  formartDayTime: dayText,

  checkPhone: (text: string) => /^\d{6,}$/.test(text),

  /** Returns the address of a record's first picture, or an empty text if it has none. */
  checkPicHttp(pictures?: readonly string[] | null): string {
    const first = pictures?.[0]
    return !first || first.includes('http') ? first ?? '' : settings.server + first
  },

  /** Calls back with the server's version and the running one, or with nothing if the server's version could not be read. */
  async checkVersion(callback: (serverVersion?: string, runningVersion?: string) => void) {
    const address = settings.versionFile || `${settings.server}/app/version.txt`
    const answer = await http(address).catch(() => undefined)
    const newest = answer?.text.trim() ?? ''
    // Some servers answer a missing file with an HTML page, which is no version to update to.
    if (answer?.status === 200 && /^\d[\w.-]*$/.test(newest)) callback(newest, version)
    else callback()
  },
}
