import type { PermissionModule, PermissionRight, Role, RoleCategory } from '@/api/records/system'

/** What roles may do in one function of the app. */
export interface ShownFunction {
  name: string
  /** The rights to look, add, update and delete; 0 where the function has no such right. */
  defArr: number[]
  /** Rights of the function's own. */
  list: PermissionRight[]
}
export interface ShownModule { label: string; list: ShownFunction[] }

export const toModules = (tree: PermissionModule[]): ShownModule[] => tree.map(({ label, permissions }) => ({
  label,
  list: permissions.map(({ name, permissions: rights }) => ({
    name,
    defArr: [1, 2, 3, 4].map((type) => rights.filter((right) => right.type === type).at(-1)?.id ?? 0),
    list: rights.filter(({ type }) => ![1, 2, 3, 4].includes(type)),
  })),
}))

export const idsOf = (functions: ShownFunction[]) =>
  functions.flatMap(({ defArr, list }) => [...defArr.filter((id) => id > 0), ...list.map(({ id }) => id)])

export interface RoleGroup { cateId: number; cateName: string; sort: number | null; roles: Role[] }

/** The categories, and behind them the roles that have none. */
export function toGroups(entries: (RoleCategory | Role)[]): RoleGroup[] {
  const isCategory = (entry: RoleCategory | Role): entry is RoleCategory => 'cateId' in entry && entry.cateId > 0
  const roles = entries.filter((entry): entry is Role => !isCategory(entry))
  return [...entries.filter(isCategory), { cateId: 0, cateName: '未分类', sort: 9999, roles }]
}
