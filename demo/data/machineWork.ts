import { Table } from '../table'

/** The code of some units made at a machine. */
export interface MachineBundle {
  id: number
  number: string
  code: string
  pid: number
  spid: number
  unit: number
  snumber: string
  oid: number
  cuid: number
  date: string
}
/** Who works at a machine on a day's shift, by job. */
export interface Shift { id: number; mid: number; name: string; date: string; jobs: { job: string; eids: number[] }[] }
/** A step booked for everybody on the shift, who share the wage. */
export interface MachineWork { id: number; siid: number; prid: number; msid: number; eids: number[]; unit: number; price1: number; date: string }

export const machineCodes = new Table<MachineBundle>()
export const shifts = new Table<Shift>()
/** Corrected by the same path as piece records, so no two of them share an id. */
export const machineWork = new Table<MachineWork>([], 1_000_000)
