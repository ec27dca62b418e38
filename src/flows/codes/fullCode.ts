import type { MachineCode, ManufactureCode } from '@/api/records/process'
import { specName } from '@/plain/records'

type Labelled = Pick<MachineCode, 'unit' | 'basePack' | 'color' | 'size' | 'cnumber' | 'cname'>

/** Adds to a code the texts that its card and its label show. */
export const fullCode = <Code extends Labelled>(code: Code) => ({
  ...code, numdesc: [code.unit, code.basePack].join(''), spec: specName(code), customer: code.cname ? `[${code.cnumber}]${code.cname}` : '',
})
export type FullCode<Code> = Code & { numdesc: string; spec: string; customer: string }

/** Adds to a production code the texts that its card and its label show. Only new codes come with a list of their processes. */
export const productionCode = <Code extends Labelled & Partial<Pick<ManufactureCode, 'pdprocess' | 'allProcesses'>>>(code: Code) =>
  ({ ...fullCode(code), allProcesses: code.pdprocess?.map(({ name }) => name).join() ?? code.allProcesses ?? '' })
