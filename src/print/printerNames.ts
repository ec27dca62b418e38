import type { PrinterLanguage } from '@/api/records/label'

/** The command languages by parts of the printers' names. The first part that fits counts. */
const names: [part: string, language: PrinterLanguage][] = [
  ['iT4', 3], ['P50', 3], ['N41', 1], ['N31-', 1], ['N31C', 1], ['N31R', 1], ['A3', 2], ['N31BT', 2],
]

export const languageOf = (printer: string): PrinterLanguage => names.find(([part]) => printer.includes(part))?.[1] ?? 0
