import type { SpecModule } from '@/api/records/product'
import { colorText, readColor } from '@/plain/colors'
import { resultOf, type SpecRow } from './specs'

/** One colour or size that a module offers. `select`: specs are made of it. */
export interface SpecChip {
  name: string
  /** Only colours have one. */
  note: string
  select: boolean
}
export type ChipKind = 'color' | 'size'
export interface ModuleDraft extends Record<ChipKind, SpecChip[]> { name: string }

export const openChips = ({ color, size }: Pick<SpecModule, ChipKind>): Record<ChipKind, SpecChip[]> => ({
  color: color.map((text) => ({ ...readColor(text), select: true })),
  size: size.map((name) => ({ name, note: '', select: true })),
})
export const openModule = (module: SpecModule): ModuleDraft => ({ name: module.name, ...openChips(module) })

export const savedModule = ({ name, color, size }: ModuleDraft): SpecModule =>
  ({ name, color: color.map(colorText), size: size.map((chip) => chip.name) })

/** Returns the name, with a number behind it if it is taken: "红", "红1". */
export function freeName(name: string, chips: readonly SpecChip[]): string {
  const isTaken = (text: string) => chips.some((chip) => chip.name === text)
  let free = name
  for (let number = 1; isTaken(free); number++) free = `${name}${number}`
  return free
}

/** Returns a row for each chosen colour in each chosen size, unless there is one already. The last one comes first. */
export function newSpecs(module: ModuleDraft, rows: readonly SpecRow[]): SpecRow[] {
  const known = new Set(rows.map(resultOf))
  const [colors, sizes] = [module.color, module.size].map((chips) => chips.filter(({ name, select }) => select && name))
  const made = colors!.flatMap((color) => sizes!.map((size): SpecRow =>
    ({ key: resultOf({ color: color.name, size: size.name }), id: '', color: color.name, colorNote: color.note, size: size.name, img: [], spVal: {} })))
  return made.filter((row) => !known.has(resultOf(row)) && known.add(resultOf(row))).reverse()
}
