import type { Success } from '@/api/endpoint'
import type { Process } from '@/api/records/process'

/** Makes rows for the picker of processes, each with its first three roles. */
export const processRows = ({ data }: Success<Process[]>, rows: (Process & { roleShow: string[] })[]) =>
  rows.push(...data.map((process) => {
    const { roleNames, price1, price2 } = process
    return { ...process, price1: price1 ?? 0, price2: price2 ?? 0, roleShow: roleNames.length > 3 ? [...roleNames.slice(0, 3), '...'] : roleNames }
  }))
