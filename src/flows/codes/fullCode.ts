import type { MachineCode } from '@/api/records/process'
import { specName } from '@/plain/records'

/** A code with what its card and its label say beside its own fields. */
export const fullCode = <Code extends Pick<MachineCode, 'unit' | 'basePack' | 'color' | 'size' | 'cnumber' | 'cname'>>(code: Code) => ({
  ...code, numdesc: `${code.unit}${code.basePack}`, spec: specName(code), customer: code.cname ? `[${code.cnumber}]${code.cname}` : '',
})
export type FullCode<Code> = Code & { numdesc: string; spec: string; customer: string }
