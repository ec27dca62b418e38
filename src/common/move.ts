import { reactive } from 'vue'
import { setTableCols } from '@/api/system'
import { json } from '@/api/endpoint'
import { functionGroups, usualByDefault, type FunctionGroup, type FunctionItem } from './functions'
import { $api } from './request'
import { $user, screenWidth } from './user'

export interface MenuCol extends Omit<FunctionItem, 'limits'> {
  /** The number of its group, from 1. */
  keyRank: number
  /** Its place in the whole menu: tiles are ordered by this, never by their place in the list. */
  totalIndex: number
  /** Shown on the home tab. */
  isUsual: boolean
}
export type SavedLayout = Record<string, Pick<MenuCol, 'totalIndex' | 'isUsual'>>

/** Functions that the saved menu does not know come last. */
const last = 99999

class FunctionCatalogue {
  scaleRate = 85
  scaleRateY = 80
  changeValue = 42
  changeValueY = 40
  itemboxWidth = 340
  readonly columnNumber = 4
  /** The home tab builds its tiles anew at its next show. */
  homeNeedInit = true
  /** The function menu sorts its tiles anew at its next show. */
  actionNeedInit = false
  cols: MenuCol[] = []

  constructor() {
    this.initData()
  }

  initData() {
    const width = screenWidth()
    this.scaleRate = Math.round((width * 170) / 750)
    this.scaleRateY = Math.round((width * 160) / 750)
    this.changeValue = Math.floor(this.scaleRate / 2)
    this.changeValueY = Math.floor(this.scaleRateY / 2)
    this.itemboxWidth = this.scaleRate * this.columnNumber
  }

  /** Whether the user holds any one of the rights joined by ",". */
  hasLimit(limits?: string): boolean {
    return !limits || limits.split(',').some($user.checkLimits)
  }

  /** Builds the menu from what the user may do and how it was arranged. */
  initCols(saved?: SavedLayout) {
    const allowed = functionGroups.flatMap((group, index) =>
      group.item.filter(({ limits }) => this.hasLimit(limits)).map((item) => ({ item, keyRank: index + 1 })))
    const cols = allowed.map(({ item: { id, label, spId, path }, keyRank }, index): MenuCol => ({
      id, label, spId, path, keyRank,
      ...(saved ? saved[id] ?? { totalIndex: last, isUsual: true } : { totalIndex: index, isUsual: usualByDefault.has(id) }),
    }))
    cols.sort((one, other) => one.totalIndex - other.totalIndex)
    cols.forEach((col, index) => { col.totalIndex = index })
    this.cols = cols
    this.homeNeedInit = true
  }

  getDetail(): FunctionGroup[] {
    return functionGroups.map((group) => ({ ...group, item: group.item.map((item) => ({ ...item })) }))
  }

  async saveData(callback?: () => void) {
    const layout: SavedLayout = Object.fromEntries(
      this.cols.map(({ id, totalIndex, isUsual }) => [id, { totalIndex, isUsual }]))
    const answer = await $api.postForm(setTableCols, { tableName: 'com_table_h5', data: json([layout]) })
    if (answer.code === 1) callback?.()
  }
}

export const $move = reactive(new FunctionCatalogue())
