import { reactive, watch } from 'vue'
import { setTableCols } from '@/api/system'
import { json } from '@/api/endpoint'
import { functionGroups, usualByDefault, type FunctionGroup, type FunctionItem } from './functions'
import { $api } from './request'
import { $Show } from './show'
import { $user, screenWidth } from './user'

export interface MenuCol extends Omit<FunctionItem, 'limits'> {
  /** The number of its group, from 1. */
  keyRank: number
  /** Its place in the whole menu. Tiles are ordered by this, not by their place in the list. */
  totalIndex: number
  /** Shown on the home tab. */
  isUsual: boolean
}
export type SavedLayout = Record<string, Pick<MenuCol, 'totalIndex' | 'isUsual'>>

/** Functions that are missing in the saved menu come last. */
const last = 99999

class FunctionCatalogue {
  /** A tile's cell in the grid, in px. */
  scaleRate = 85
  scaleRateY = 80
  /** How far a tile must be dragged to take the next cell, in px. */
  changeValue = 42
  changeValueY = 40
  itemboxWidth = 340
  readonly columnNumber = 4
  /** Makes the home tab rebuild its tiles when it shows next. */
  homeNeedInit = true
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

  /** Returns whether the user has at least one of these rights, which are joined by ",". */
  hasLimit(limits?: string): boolean {
    return !limits || limits.split(',').some($user.checkLimits)
  }

  /** Builds the menu from the functions that the user may open, in the saved arrangement. */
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

  /** Puts a group's tiles into the given order. Together they keep the places in the menu that they had. */
  arrange(tiles: MenuCol[]) {
    const places = tiles.map(({ totalIndex }) => totalIndex).sort((one, other) => one - other)
    tiles.forEach((tile, slot) => { tile.totalIndex = places[slot]! })
    this.homeNeedInit = true
  }

  /** Returns where a slot lies in its grid, in px. */
  cornerOf(slot: number) {
    return { x: (slot % this.columnNumber) * this.scaleRate, y: Math.floor(slot / this.columnNumber) * this.scaleRateY }
  }

  /** Returns the slot that a tile reaches when it is dragged this far from its own, at most the last one. */
  slotAfter(slot: number, dx: number, dy: number, count: number): number {
    const columns = cellsPassed(dx, this.scaleRate, this.changeValue)
    const rows = cellsPassed(dy, this.scaleRateY, this.changeValueY)
    return Math.min(slot + columns + rows * this.columnNumber, count - 1)
  }

  getDetail(): FunctionGroup[] {
    return functionGroups.map((group) => ({ ...group, item: group.item.map((item) => ({ ...item })) }))
  }

  async saveData(callback?: () => void) {
    const layout: SavedLayout = Object.fromEntries(
      this.cols.map(({ id, totalIndex, isUsual }) => [id, { totalIndex, isUsual }]))
    const answer = await $api.postForm(setTableCols, { tableName: 'com_table_h5', data: json([layout]) })
    if (answer.code === 1) callback?.()
    else $Show.error(answer.msg)
  }
}

/** Counts the cells that a tile has passed. A cell counts once the tile has passed more than half of it. */
const cellsPassed = (distance: number, cell: number, half: number) =>
  Math.sign(distance) * Math.max(0, Math.ceil((Math.abs(distance) - half) / cell))

export const $move = reactive(new FunctionCatalogue())
// Synchronous, since the home tab may open at the same moment.
watch(() => $user.id, () => $move.initCols($user.menuLayout), { immediate: true, flush: 'sync' })
// The user has turned the phone.
addEventListener('resize', () => $move.initData())
