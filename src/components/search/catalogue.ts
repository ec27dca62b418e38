/*
 * Holds the filters that list pages can offer, each under a flag, and hands them out through
 * `filterOf`. An entry's `make` builds a new item on each call, with titles in the language of
 * that moment. Where options come from the server, `fill` asks for them through the function it is
 * given and resolves with the properties that replace those of the made item. The small builders
 * at the top cover the recurring shapes, and the catalogue combines them with request fields,
 * titles and options.
 */
import { getApproveModelList } from '@/api/attendance'
import { getCustomerClassify, getCustomerRanksSetting } from '@/api/customer'
import type { Endpoint } from '@/api/endpoint'
import { materialListWare, mGetProdClassify } from '@/api/material'
import { getPaymentClassify } from '@/api/payment'
import { getLightProcessList, listMachine, listStockType } from '@/api/process'
import { getGeneralSetting, getProdClassify } from '@/api/product'
import type { CategoryNode } from '@/api/records/product'
import { listWarehouse } from '@/api/stock'
import { getCustomerState, getDataStorage, getEmployeeClassify, getRoles, listEmployee } from '@/api/system'
import { $user, t } from '@/common'
import { readColor } from '@/plain/colors'
import type { TextKey } from '@/locale'
import type { ValueKey } from '@/locale/valueKeys'
import { serverText } from '@/locale/values'
import { unfolded, type FilterItem, type FilterOption, type OptionGroup, type TreeGroup } from './filterItem'
import { readRecent } from './recent'

/** Asks the server. Resolves with its data, or with undefined after a refusal or a lost request. */
export type Ask = <Fields, Data>(endpoint: Endpoint<Fields, Data>, fields?: Fields) => Promise<Data | undefined>
/**
 * What `fill` may deliver: the options and, for a long list, how far it is folded. The request
 * field, the title and the user's typed texts stay with the made item.
 */
type Filled = Pick<OptionGroup, 'option' | 'filter' | 'hideIndex'> | Pick<TreeGroup, 'option'>
/** A filter that list pages can offer. `fill` loads the options that only the server knows. */
interface Filter { make: () => FilterItem; fill?: (ask: Ask) => Promise<Filled> }

/**
 * Pairs in an array keep the order in which they are written. An object with the ids as keys would
 * put "0" before "1", and "no" would come before "yes".
 */
type Texts = [id: string, text: TextKey][]
const everyRow = { page: 1, limit: -1 }

/**
 * `key` joins two request fields with "-", and `setDates` splits it there, so neither field name
 * may contain a hyphen. For example, "cstart-cend" fills `cstart` and `cend`.
 */
const dates = (key: string, title: TextKey): Filter => ({ make: () => ({ type: 1, key, name: t(title), showLabel: '' }) })

const tree = (key: string, title: TextKey, endpoint: Endpoint<object, CategoryNode[]>): Filter => ({
  make: () => ({ type: 2, key, name: t(title), showLabel: '', selectIds: '', option: [] }),
  // After a refused or lost request the tree is empty, so `option` is still a list.
  fill: async (ask) => ({ option: await ask(endpoint) ?? [] }),
})

/**
 * This group has no key of its own, since each bound carries its request field. An empty text
 * means that the bound is not set, while a typed 0 is kept as "0" and counts as in use.
 */
const numbers = (title: TextKey, from: string, to: string): Filter => ({
  make: () => ({ type: 6, name: t(title), option: [{ key: from, value: '' }, { key: to, value: '' }] }),
})

/**
 * `more` is spread last and can therefore add to or replace what stands before it. Without a
 * `type` in it the result is a plain group, the kind of option group that `applyPreset` accepts.
 */
const options = (key: string, title: TextKey, texts: Texts, more: Partial<OptionGroup> = {}): Filter => ({
  make: () => ({ key, name: t(title), option: texts.map(([id, text]) => ({ id, label: t(text) })), ...more }),
})
/**
 * Lets a tap toggle one option and leave the others. The chosen ids are sent in the order of the
 * options: with both options of `showIsChecked` chosen, the field holds "2,0".
 */
const several = { muti: true }
const yesNo = (key: string, title: TextKey) => options(key, title, [['1', 'system.yes'], ['0', 'system.no']])

/** Values that the server keeps as Chinese texts. */
const values = (key: string, title: TextKey, keys: ValueKey[]): Filter => ({
  // The id goes into the request and so must be the server's text, whatever language the label is
  // shown in.
  make: () => ({ key, name: t(title), option: keys.map((value) => ({ id: serverText(value), label: t(value) })) }),
})

/**
 * The made item starts without options and gets them from `fill`. `read` has to resolve with a
 * list even after a refusal, which `named` and `texts` ensure through their default values.
 */
const fetched = (
  key: string, title: TextKey, read: (ask: Ask) => Promise<FilterOption[]>, more: Partial<OptionGroup> = {},
): Filter => ({ ...options(key, title, [], more), fill: async (ask) => ({ option: await read(ask) }) })

/** A list that may be too long to show at once. The options last chosen on this device come first. */
const long = (
  key: string, title: TextKey, read: (ask: Ask) => Promise<FilterOption[]>, recentKey: string, foldedFrom: number, muti = false,
): Filter => ({
  ...options(key, title, [], { type: 4, muti, recentKey, filterValue: '' }),
  // Puts the recent choices in front before folding, because a folded list shows just its first 11
  // options. With recent ids "9" and "3", the order becomes 9, 3, 1, 2, 4 and so on.
  fill: async (ask) => {
    const rows = await read(ask)
    // Stored ids are texts while the server's may be numbers, hence the `String`. Going through
    // the stored ids keeps their order, and an id that the server no longer lists finds no row and
    // drops out.
    const recent = readRecent(recentKey).flatMap((id) => rows.filter((row) => String(row.id) === id))
    // `includes` compares the row objects themselves, which works because `recent` holds the same
    // objects as `rows`. A list of exactly `foldedFrom` rows is already folded: with 12 processes,
    // 11 are shown and one waits behind "more".
    return unfolded([...recent, ...rows.filter((row) => !recent.includes(row))], rows.length >= foldedFrom)
  },
})

/**
 * The default value turns the undefined of a failed request into an empty list.
 */
const named = (rows: { id: number | string; name: string }[] = []) => rows.map(({ id, name }) => ({ id, label: name }))
/**
 * The text is also the id, so a repeated text would give two options that send the same value. The
 * set keeps the first of them.
 */
const texts = (list: string[] = []) => [...new Set(list)].map((text) => ({ id: text, label: text }))

/**
 * Both process filters use this list and the same storage key, so a choice in one also moves to
 * the front of the other.
 */
const processes = async (ask: Ask) => named(await ask(getLightProcessList, everyRow))
/**
 * Entries that differ as stored but give the same name become one option in `texts`. If the
 * request fails, the whole chain after `?.` is skipped and `texts` gets undefined, which it reads
 * as an empty list.
 */
const setting = (name: 'label' | 'color' | 'size') => async (ask: Ask) =>
  texts((await ask(getGeneralSetting))?.[name].map((text) => readColor(text).name))
const companyList = (name: 'customerhangye' | 'customerlaiyuan') => async (ask: Ask) => {
  // Asks for both lists under one combined key, whichever of them is wanted; `name` then picks one
  // from the answer.
  const stored = await ask(getDataStorage, { key: 'customerhangye,customerlaiyuan', share: 1 })
  // Splitting an empty text gives one empty entry, which would show as a blank option. The filter
  // removes it, as it does for doubled commas: "a,,b" gives a and b.
  return texts(String(stored?.[name] ?? '').split(',').filter(Boolean))
}

/**
 * Some entries write the same request field, such as `state`, `type` or `complete`. Two of these
 * on one page would compete for that field, so check the keys before combining flags.
 */
const catalogue = {
  showDateTime: dates('datestart-dateend', 'system.time'),
  showCheckTime: dates('passDateStart-passDateEnd', 'system.checkTime'),
  showCreateTime: dates('cstart-cend', 'system.createTime'),
  showTime: dates('start-end', 'system.time'),

  showPC: tree('category', 'product.cateDesc', getProdClassify),
  showPayCategory: tree('pacategory', 'payment.finType', getPaymentClassify),
  showCustomer: tree('customerType', 'customer.type', getCustomerClassify),
  showCategory: tree('cate', 'purchase.materialType', mGetProdClassify),
  showEmpCategory: tree('category', 'system.empType', getEmployeeClassify),

  showEmps: {
    // There is no `fill` here: the item carries its endpoint in `getUrl` instead of options. The
    // administrator check stands inside `make` so that it runs when the filter is built, not when
    // the module is loaded.
    make: () => ({
      type: 3, key: 'emp', name: t('system.user'), showLabel: '', selectIds: '', getUrl: listEmployee, searchKey: 'query',
      // Other users than administrators need this right to see all employees.
      limit: $user.isAdministrator() ? undefined : 'onlyAdmin',
    }),
  },
  showAddress: { make: () => ({ type: 7, key: 'address', name: t('system.district'), showLabel: '' }) },
  showConnectTimes: numbers('customer.ctimes', 'ctimesStart', 'ctimesEnd'),
  showFollowTimes: numbers('customer.ftimes', 'ftimesStart', 'ftimesEnd'),

  /** The page's entry sets the field and the title. */
  showBoolean: { make: () => ({ key: '', name: '', option: [{ id: '1', label: t('system.yes') }, { id: '0', label: t('system.no') }] }) },
  showNormal: yesNo('normal', 'product.isNormal'),
  haveRemark: yesNo('existRemark', 'filter.haveRemark'),
  showNear: yesNo('nearby', 'filter.nearBy'),
  showPrivate: yesNo('selfOnly', 'filter.selfOnly'),
  showOwn: yesNo('showown', 'filter.showOwn'),
  showIsParts: yesNo('isParts', 'plan.isParts'),
  showSendComplete: yesNo('sendComplete', 'filter.sendComplete'),
  showNoSend: options('send', 'store.notSend', [['-1', 'system.yes'], ['0', 'system.no']]),

  showPieceState: options('complete', 'system.isFinished', [
    ['-2', 'system.notStart'], ['0', 'system.incomplete'], ['1', 'system.finished'],
  ]),
  showApprove: options('business', 'attendance.approve', [
    ['0', 'attendance.officeApproval'], ['1', 'attendance.procurementApproval'],
  ]),
  showIsChecked: options('checked', 'payment.isChecked', [['2', 'payment.checked'], ['0', 'payment.unCheck']], several),
  showRecordState: options('checked', 'filter.reconciliationStatus', [['0', 'system.incomplete'], ['1', 'system.finished']]),
  showConfirm: options('confirm', 'system.state', [['0', 'orderInfo.check1'], ['1', 'system.passed']], { limit: 'scanRecordConfirm' }),
  showStockType: options('type', 'system.type', [['1', 'store.enter'], ['2', 'store.exit'], ['3', 'store.check']]),
  showGroup: options('group', 'system.combine', [
    ['0', 'filter.noCombine'], ['1', 'filter.combineNumber'], ['2', 'filter.combineProduct'],
  ]),
  showPlanState: options('complete', 'system.state', [
    ['0', 'system.planned'], ['1', 'system.producing'], ['2', 'system.finished'],
  ]),
  showComplete: options('complete', 'filter.completeState', [['0', 'system.incomplete'], ['1', 'system.finished']]),
  showPass: options('confirmed', 'filter.confirmedOrder', [['0', 'system.unpass'], ['1', 'system.pass']]),
  showCalculated: options('calculated', 'order.settlement', [['0', 'orderInfo.set-no'], ['1', 'orderInfo.set-yes']]),
  showPState: options('state', 'filter.pstate', [
    ['0', 'system.unpass'], ['1', 'purchase.state1'], ['2', 'purchase.state2'], ['3', 'purchase.statef1'],
    ['4', 'store.entered'], ['5', 'orderInfo.state5'],
  ]),
  showPStyle: options('type', 'system.type', [['1', 'purchase.editPick'], ['2', 'purchase.editReduce']]),
  showPaymentType: options('type', 'filter.paymentType', [['2', 'payment.income'], ['3', 'payment.expend']]),
  showAttState: options('state', 'filter.attState', [
    ['0', 'filter.as0'], ['1', 'filter.as1'], ['2', 'filter.as2'], ['3', 'system.unpass'], ['4', 'filter.as4'],
  ]),
  showAttType: options('ttype', 'filter.attType', [
    ['0', 'attendance.coefficient'], ['1', 'system.custom'], ['2', 'attendance.outwork'], ['3', 'attendance.annualLeave'],
  ]),
  showSendState: options('sendstate', 'filter.sendstate', [['1', 'store.notSend'], ['2', 'store.sended']]),
  showValidState: options('valid', 'filter.valid', [['1', 'system.invoke'], ['0', 'system.ban']]),
  showRankState: options('rank', 'emp.rank', [['1', 'emp.rankname1'], ['2', 'emp.rankname2'], ['3', 'emp.rankname3']]),
  showState: options('state', 'filter.pstate', [
    ['-1', 'orderInfo.state-1'], ['0', 'orderInfo.state0'], ['1', 'orderInfo.state1'], ['3', 'orderInfo.state3'],
    ['4', 'orderInfo.state4'], ['5', 'orderInfo.state5'],
  ], several),
  showShift: options('shift', 'filter.shift', [['1', 'date.dayShiftUp'], ['2', 'date.dayShiftDown'], ['3', 'date.nightShift']], several),
  showKuaiIn: options('toKuaiIn', 'filter.kuaiIn', [['1', 'store.entering'], ['2', 'store.entered']], { limit: 'kuaiIn' }),
  showStockState: options('state', 'filter.stockState', [['0', 'store.entering'], ['1', 'store.entered'], ['2', 'store.exited']]),
  showHolidayType: options('type', 'system.type', [['0', 'attendance.rest'], ['1', 'attendance.work']]),
  showHolidayFestival: options('festival', 'attendance.festival', [['0', 'system.have'], ['1', 'system.none']]),
  showSource: values('from', 'filter.orderSource', ['payment.orderPay', 'payment.customerPay']),
  showWStyle: values('oper', 'filter.wStyle', ['billboard.pickEnter', 'order.backExit', 'purchase.editExit', 'purchase.editEnter']),
  showPinYin: {
    // Letters are sent in lower case and shown in upper case: choosing C and then A sends "a,c".
    make: () => ({
      key: 'pinyin', name: t('filter.pinyin'), muti: true,
      option: [...'abcdefghijklmnopqrstuvwxyz'].map((letter) => ({ id: letter, label: letter.toUpperCase() })),
    }),
  },

  showStoreOper: fetched('oper', 'filter.wStyle', async (ask) =>
    (await ask(listStockType) ?? []).map(({ value, label }) => ({ id: value, label }))),
  showPStore: fetched('ware', 'billboard.selectStore', async (ask) => named((await ask(materialListWare))?.data)),
  showCustomerState: fetched('state', 'system.state', async (ask) =>
    texts((await ask(getCustomerState, everyRow))?.customer_state.map(({ label }) => label)), several),
  showTag: fetched('label', 'system.label', setting('label'), several),
  showMathine: fetched('mid', 'piece.mathine', async (ask) => named((await ask(listMachine))?.data)),
  showStore: fetched('wid', 'system.warehouse', async (ask) => named(await ask(listWarehouse))),
  showAttTemplate: fetched('type', 'system.template', async (ask) => named((await ask(getApproveModelList, everyRow))?.data), several),
  showCustomerRank: fetched('rank', 'customer.level', async (ask) => texts(await ask(getCustomerRanksSetting, everyRow))),
  showHangYe: fetched('hangye', 'customer.hangye', companyList('customerhangye')),
  showLaiYuan: fetched('laiyuan', 'customer.laiyuan', companyList('customerlaiyuan')),
  showColor: fetched('color', 'system.color', setting('color'), { type: 5, customValue: '' }),
  showSize: fetched('size', 'system.size', setting('size'), { type: 5, customValue: '' }),

  showProcess: long('prid', 'filter.selectProcess', processes, 'searchProcess', 12),
  showUnProcess: long('notCompletePrid', 'filter.unProcess', processes, 'searchProcess', 12, true),
  showRoles: long('role', 'system.roles', async (ask) => named(await ask(getRoles)), 'searchRoles', 13, true),
} satisfies Record<string, Filter>

/**
 * `satisfies` checks the entries without widening their names to any string, so a new entry
 * extends this type by itself and a misspelt flag does not compile.
 */
export type FilterFlag = keyof typeof catalogue
/**
 * The declared return type makes `fill` optional for callers, who can test for it on any flag.
 */
export const filterOf = (flag: FilterFlag): Filter => catalogue[flag]
