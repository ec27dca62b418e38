import type { PrintFormLayout, PrintLayoutEntry, PrintLayoutField } from '@/api/records/printing'

/** One row of the order form. The first module contains the fields that are not on the form. */
export interface LayoutModule { columns: number; fields: PrintLayoutField[] }

export function readLayout({ row, colClass, fields, data }: PrintFormLayout): LayoutModule[] {
  const named = (field: PrintLayoutField): PrintLayoutField => ({ ...field, rename: field.rename || field.name })
  return [
    { columns: 0, fields: fields.map(named) },
    ...(row ?? []).map((number, at) => ({
      columns: parseInt(String(colClass[at])) || 4, fields: data.filter((field) => Number(field.row) === Number(number)).map(named),
    })),
  ]
}

export const layoutEntries = (modules: readonly LayoutModule[]): PrintLayoutEntry[] =>
  modules.slice(1).flatMap(({ columns, fields }, at) =>
    fields.map(({ id, fieldId, rename }) => ({ fieldId, width: 300, rename, colClass: columns, row: at + 1, id })))

/** Removes a module. Its fields join those that are not on the form. */
export const withoutModule = (modules: readonly LayoutModule[], gone: number): LayoutModule[] =>
  modules.map((one, at) => (at ? one : { ...one, fields: [...one.fields, ...modules[gone]!.fields] })).filter((_one, at) => at !== gone)
