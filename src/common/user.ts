import { reactive } from 'vue'
import { playSound } from '@/shell/sound'
import type { SavedLayout } from './move'
import { settings } from './settings'

/** A function, so that each session gets new lists and does not inherit the rights of the one before. */
const identity = () => ({
  /** 0 = no user is signed in. */
  id: 0,
  name: '',
  number: '',
  headPic: '',
  /** 0 employee, 1 customer, 3 supplier, -1 no user. */
  userType: -1,
  limits: [] as string[],
  roleIds: [] as number[],
  roleNames: '',
  company: '',
  versionName: '',
  /** 1 = warehouses use storage positions. */
  usePos: 0,
  /** 1 administrator of the platform, 2 of the company, 3 ordinary employee, 0 none. */
  rank: 0,
  /** How a customer's shipment detail groups its lines. */
  showSend: 0 as number | string,
  /** How the user has arranged the menu, see `$move`. */
  menuLayout: undefined as SavedLayout | undefined,
  /** The id of the user's binding to the messaging service, 0 = none. */
  bindMiniUser: 0,
  /** The message templates that are switched on. */
  templateList: [] as string[],
  debugMode: false,
})

const companySettings = () => ({
  unit: '双',
  pack: '件',
  useinstall: 0,
  autoPrintBagging: 0,
  defaultUnit: 20,
  tradePrice: 100,
  defaultDate: '' as string | number,
  categoryNeed: false,
  defaultSyncPrice: false,
  /** 1 = a new customer's phone number becomes its user name. */
  phoneAsAccount: 2,
  /** What shipping pages show first: 1 shipments that wait for stock-out, 2 completed ones. */
  waitStock: 0,
  autoChangeEmployee: 0,
  /** The warehouse that is preselected for a new product, if above 0. */
  warehouse: -1,
  order_auto_print: 0,
  /** 1 = a shipment line may not send more than the available stock. */
  PositiveAstkUnit: 0,
  selfStockInType: [] as string[],
  selfStockOutType: [] as string[],
  banMobileOtherOut: 0,
  /** Proposed quantity of a new piece code, if above 0. */
  meterCodeValue: 0,
  /** Proposed units of a bundle. */
  planValue: 0,
  manufactureCodeGeneratedMix: 0,
  tPrintRepeat: 0,
  /** A remainder of at most this many units joins the last bundle. */
  midNumber: 0,
  purchaseAddState: undefined as number | undefined,
  emppass: settings.newAccountPassword,
  cuspass: settings.newAccountPassword,
  /** Decimals of typed prices and amounts. */
  digits: 2,
  orderListYear: undefined as number | undefined,
  orderSendListYear: undefined as number | undefined,
  paymentListYear: undefined as number | undefined,
  needPaymentListYear: undefined as number | undefined,
  stockListYear: undefined as number | undefined,
  /** -2 = the range of `meterListYearCustom`. */
  meterListYear: undefined as number | undefined,
  /** Start day, "~", end day. */
  meterListYearCustom: '',
  manufactureCodePack: '扎',
  /** 1 = every catalogue entry becomes a cart line of its own. */
  fuheOrder: 0,
  hideManufactureImg: 0,
  materialOrderApprove: 0,
  /** By how much production scans may exceed the plan: 2 in units, 3 in percent. */
  ManufactureCodeLimit: 0,
  ManufactureCodeLimitValue: 0,
  /** 1 = shipments may exceed what the order has left to send. */
  outOfOrder: 0,
  /** 1 = quantities of codes are weights, with decimals. */
  UseStockWeight: 0,
  codeWithWxappLink: false,
  planProductSelectLimit: 0,
  custDefaultLimit: 0,
  custSendLimit: 0,
  changeScanPrice2Text: '',
})

const preferences = () => ({
  /** How quantities are entered and shown: 0 packs, loose units and total; 1 packs; 2 units. */
  buyType: 1,
  /** Sounds of stock scans: 1 spoken, 2 plain, 3 off. */
  openAudio: 1,
  /** Sounds of piece scans, in the same way. */
  openMeterAudio: 1,
  /** 1 = scans are booked without asking. */
  ignoreCheck: 0,
  /** The font size in design units, of which 750 make the width of the screen. */
  globalFs: 28,
  /** 2 = off. */
  continueScan: 1,
})

const remembered = () => ({
  /** The customer for whom this user ordered last. */
  tempcid: 0,
  cliVersion: '',
  serVersion: '',
})

type Raw = Record<string, unknown>
type CompanySettings = ReturnType<typeof companySettings>
type FieldsOf<Value> = { [Name in keyof CompanySettings]: CompanySettings[Name] extends Value ? Name : never }[keyof CompanySettings]

/** Settings that are taken over unless the server sends 0 or nothing. */
const whenSet = [
  'useinstall', 'autoPrintBagging', 'defaultUnit', 'tradePrice', 'autoChangeEmployee', 'warehouse', 'order_auto_print',
  'PositiveAstkUnit', 'banMobileOtherOut', 'manufactureCodeGeneratedMix', 'digits', 'fuheOrder', 'hideManufactureImg',
] as const
const whenPositive = [
  'phoneAsAccount', 'waitStock', 'planValue', 'midNumber', 'purchaseAddState', 'ManufactureCodeLimit',
  'planProductSelectLimit', 'custSendLimit',
] as const
const whenOne = ['tPrintRepeat', 'materialOrderApprove', 'outOfOrder', 'UseStockWeight'] as const
const switches = ['categoryNeed', 'defaultSyncPrice', 'codeWithWxappLink'] as const satisfies FieldsOf<boolean>[]
const periods = ['orderListYear', 'orderSendListYear', 'paymentListYear', 'needPaymentListYear', 'stockListYear'] as const
const textsFrom = {
  emppass: 'custPassword', cuspass: 'customerPass',
  manufactureCodePack: 'manufactureCodePack', changeScanPrice2Text: 'changeScanPrice2Text',
} as const
const lists = ['selfStockInType', 'selfStockOutType'] as const

const customerRights = [
  'addOrder', 'orderDetail', 'customerReport', 'order', 'orderSendInfo', 'stockReport', 'custScanAddOrder', 'custCart',
]

/** The signed-in user with all rights, the company's settings and those of the device. */
export const $user = reactive({
  ...identity(), ...companySettings(), ...preferences(), ...remembered(),

  init() {
    Object.assign($user, identity(), companySettings(), preferences(), remembered())
  },

  /** Resets the user and the company's settings. The device's settings stay. */
  beginSession() {
    Object.assign($user, identity(), companySettings())
  },

  /** Takes over the company's settings. A setting that the server leaves out keeps its default. */
  setSystem(server: Raw) {
    if (server.basicPack && server.defaultPack) {
      $user.unit = String(server.basicPack)
      $user.pack = String(server.defaultPack)
    }
    for (const name of whenSet) if (Number(server[name])) $user[name] = Number(server[name])
    for (const name of whenPositive) if (Number(server[name]) > 0) $user[name] = Number(server[name])
    for (const name of whenOne) if (Number(server[name]) === 1) $user[name] = 1
    for (const name of switches) $user[name] = Number(server[name]) === 1
    for (const name of periods) if (Number(server[name])) $user[name] = Math.abs(Number(server[name]))
    for (const [name, key] of Object.entries(textsFrom)) {
      if (server[key]) $user[name as keyof typeof textsFrom] = String(server[key])
    }
    for (const name of lists) $user[name] = readList(server[name]) ?? $user[name]
    $user.defaultDate = (server.date as string | number) || new Date().getFullYear()
    if (Number(server.meterCodeKey) === 1) $user.meterCodeValue = Number(server.meterCodeValue) || 0
    if (Number(server.custDefaultLimit)) $user.custDefaultLimit = 1
    if ($user.ManufactureCodeLimit) $user.ManufactureCodeLimitValue = parseFloat(String(server.ManufactureCodeLimitValue)) || 0
    if (typeof server.meterListYear === 'number') {
      const year = server.meterListYear
      $user.meterListYear = year === -2 || year === -12 ? year : Math.abs(year)
      const range = server.meterListYearCustom
      $user.meterListYearCustom = year === -2 && Array.isArray(range) && range.length === 2 ? range.join('~') : ''
    }
    if ($user.userType === 1) {
      const own = server.custPermission ? String(server.custPermission).split(',') : undefined
      $user.limits.push(...(own ? [...own, 'orderDetail', 'customerReport'] : customerRights))
    }
  },

  checkLimits: (right: string): boolean => $user.limits.includes(right),
  /** Whether the user administers the platform or the company, and so sees and sets what concerns all employees. */
  isAdministrator: (): boolean => $user.rank === 1 || $user.rank === 2,

  /** Returns the font size as CSS text. No page uses it: `App.vue` sets the size for all. */
  changeFontUnit: () => `${($user.globalFs * screenWidth()) / 750}px`,

  /** Plays the sound of a scan: 1 stock-in, 2 stock-out, 3 piece scan, 4 production booking. */
  playAudio(ok: boolean, kind: 1 | 2 | 3 | 4) {
    const setting = kind <= 2 ? $user.openAudio : $user.openMeterAudio
    const file = sounds[setting]?.[kind][ok ? 0 : 1]
    if (file) $user.playVoice(`static/audio/${file}`)
  },

  playVoice: (source: string) => playSound(source),
})

/** By setting and kind of scan: the sounds of success and failure. */
const sounds: Partial<Record<number, Record<1 | 2 | 3 | 4, [string, string]>>> = {
  1: {
    1: ['enter_succ.mp3', 'enter_fail.mp3'],
    2: ['exit_succ.mp3', 'exit_fail.mp3'],
    3: ['scan_succ.mp3', 'scan_fail.mp3'],
    4: ['Enrolled.mp3', 'Enrolled.mp3'],
  },
  2: {
    1: ['scansucc.aac', 'warning.mp3'],
    2: ['scansucc.aac', 'warning.mp3'],
    3: ['scansucc.aac', 'scanfailed.aac'],
    4: ['scansucc.aac', 'scansucc.aac'],
  },
}

/** Returns the width of the page, which is never wider than a large phone. */
export const screenWidth = () => Math.min(window.innerWidth, 430)

function readList(value: unknown): string[] | undefined {
  if (Array.isArray(value)) return value.map(String)
  if (typeof value !== 'string' || !value) return
  try {
    const list: unknown = JSON.parse(value)
    return Array.isArray(list) ? list.map(String) : undefined
  } catch {
    return undefined
  }
}
