import type { Success } from '@/api/endpoint'
import type { Process } from '@/api/records/process'

/** Processes as their picker shows them, with as many of their roles as fit. */
export const processRows = ({ data }: Success<Process[]>, rows: (Process & { roleShow: string[] })[]) =>
  rows.push(...data.map((process) => {
    const { roleNames, price1, price2 } = process
    return { ...process, price1: price1 ?? 0, price2: price2 ?? 0, roleShow: roleNames.length > 3 ? [...roleNames.slice(0, 3), '...'] : roleNames }
  }))
