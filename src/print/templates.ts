import type { LabelFamily, PrintTemplate, TemplateElement } from '@/api/records/label'
import { useServerStore } from '@/composables/useServerStore'
import type { TextKey } from '@/locale'

// What labels of a family can show stands in fields.ts: `initTempList`.

export interface Family {
  id: LabelFamily
  label: TextKey
  /** Where the company keeps the family's templates, and each user the position of the own default. */
  list: string
  index: string
  /** Shows the family on the template list. */
  right: string
}

/** By their number. */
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

/** Height of an element's text on screen, in design units (10 a millimetre); callers drop the fraction. */
export function textHeight({ fontSize, exRange = 0 }: Pick<TemplateElement, 'fontSize' | 'exRange'>, exquisite = false) {
  if (!exquisite) return 24 * fontSize
  return exRange >= 10 && exRange <= 1500 ? 1.2 * exRange : 12 * fontSize
}

const company = useServerStore(1, { masked: true })
const own = useServerStore(0, { masked: true })

/** The templates of each family asked for, in their order; undefined when they could not be read. */
export async function readTemplates(asked: readonly Family[]): Promise<PrintTemplate[][] | undefined> {
  const stored = await company.readAll<Record<string, PrintTemplate[]>>(asked.map(({ list }) => list))
  return stored && asked.map(({ list }) => stored[list] ?? [])
}

/** Positions of the user's default templates, as stored: they may point behind the end of a list. */
export async function readDefaults(asked: readonly Family[]): Promise<number[] | undefined> {
  const stored = await own.readAll<Record<string, number | string>>(asked.map(({ index }) => index))
  return stored && asked.map(({ index }) => Math.trunc(Number(stored[index])) || 0)
}

/**
 * Every user of the company writes the same list. It is read again at the last moment, and `edit` changes no more than
 * the own template in it; answering nothing leaves the list as it is. Settles with the list that is now stored, or with
 * nothing when it was not written.
 */
export async function changeTemplates(
  { list }: Family, edit: (templates: PrintTemplate[]) => PrintTemplate[] | undefined,
): Promise<PrintTemplate[] | undefined> {
  const stored = await company.read<PrintTemplate[]>(list)
  const templates = stored.ok ? edit(stored.value ?? []) : undefined
  return templates && await company.write({ [list]: templates }) ? templates : undefined
}

/** Settles with whether it is stored. */
export const saveDefault = ({ index }: Family, position: number) => own.write({ [index]: position })
