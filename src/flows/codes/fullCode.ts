import type { MachineCode, ManufactureCode } from '@/api/records/process'
import { specName } from '@/plain/records'

type Labelled = Pick<MachineCode, 'unit' | 'basePack' | 'color' | 'size' | 'cnumber' | 'cname'>

/** A code with what its card and its label say beside its own fields. */
export const fullCode = <Code extends Labelled>(code: Code) => ({
  ...code, numdesc: [code.unit, code.basePack].join(''), spec: specName(code), customer: code.cname ? `[${code.cnumber}]${code.cname}` : '',
})
export type FullCode<Code> = Code & { numdesc: string; spec: string; customer: string }

/** A production code with all that its card and its label say. Only new ones bring their processes one by one. */
export const productionCode = <Code extends Labelled & Partial<Pick<ManufactureCode, 'pdprocess' | 'allProcesses'>>>(code: Code) =>
  ({ ...fullCode(code), allProcesses: code.pdprocess?.map(({ name }) => name).join() ?? code.allProcesses ?? '' })
