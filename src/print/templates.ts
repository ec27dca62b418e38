import type { LabelFamily, PrintTemplate, TemplateElement } from '@/api/records/label'
import { useServerStore } from '@/composables/useServerStore'
import type { TextKey } from '@/locale'

// The fields that labels of a family can show are in fields.ts: see `initTempList`.

export interface Family {
  id: LabelFamily
  label: TextKey
  /** The key of the company's templates. `index` is the key of the user's default one, which is stored as its position. */
  list: string
  index: string
  /** The right to see the family on the template list. */
  right: string
}

/** The families, in the order of their ids. */
export const families: readonly Family[] = [
  { id: 0, label: 'print.model00', list: 'wxPrintSetList', index: 'wxPrintSetIndex', right: 'meterListTPrint' },
  { id: 1, label: 'print.model01', list: 'wxPiecePrintList', index: 'wxPiecePrintIndex', right: 'meterCodePrint' },
  { id: 2, label: 'print.model02', list: 'wxProductList', index: 'wxProductIndex', right: 'product' },
  { id: 3, label: 'print.model03', list: 'wxSendList', index: 'wxSendIndex', right: 'printSendTag' },
  {
    id: 4, label: 'print.model04', list: 'wxProductionPrintList', index: 'wxProductionPrintIndex',
    right: 'manufactureCodePrint',
  },
  { id: 5, label: 'print.model05', list: 'wxStockPrintList', index: 'wxStockPrintIndex', right: 'qrCodePrint' },
  { id: 6, label: 'print.model06', list: 'wxMaterialPrintList', index: 'wxMaterialPrintIndex', right: 'materialCodePrint' },
]

/** Returns the height of an element's text on screen, in design units (10 to a millimetre). Callers drop the fraction. */
export function textHeight({ fontSize, exRange = 0 }: Pick<TemplateElement, 'fontSize' | 'exRange'>, exquisite = false) {
  if (!exquisite) return 24 * fontSize
  return exRange >= 10 && exRange <= 1500 ? 1.2 * exRange : 12 * fontSize
}

const company = useServerStore(1, { masked: true })
const own = useServerStore(0, { masked: true })

/**
 * Reads the templates of each given family, in that order. Resolves with `undefined` if they could not be read. With `mayGuess` a
 * refusal means that there are none.
 */
export async function readTemplates(asked: readonly Family[], mayGuess = false): Promise<PrintTemplate[][] | undefined> {
  const stored = await company.readAll<Record<string, PrintTemplate[]>>(asked.map(({ list }) => list), mayGuess)
  return stored && asked.map(({ list }) => stored[list] ?? [])
}

/** Reads the positions of the user's default templates. They may lie behind the end of a list from which templates were deleted. */
export async function readDefaults(asked: readonly Family[]): Promise<number[] | undefined> {
  const stored = await own.readAll<Record<string, number | string>>(asked.map(({ index }) => index))
  return stored && asked.map(({ index }) => Math.trunc(Number(stored[index])) || 0)
}

/**
 * Changes the list of templates, which all users of the company share. It is read again right before, and `edit` must change
 * only the user's own template in it, or return nothing to leave the list as it is. Resolves with the stored list, or with
 * `undefined` if nothing was written.
 */
export async function changeTemplates(
  { list }: Family, edit: (templates: PrintTemplate[]) => PrintTemplate[] | undefined,
): Promise<PrintTemplate[] | undefined> {
  const stored = await company.read<PrintTemplate[]>(list)
  const templates = stored.ok ? edit(stored.value ?? []) : undefined
  return templates && await company.write({ [list]: templates }) ? templates : undefined
}

/** Stores the position of the user's default. Resolves with whether that has worked. */
export const saveDefault = ({ index }: Family, position: number) => own.write({ [index]: position })
