import type { PermissionModule, PermissionRight, Role, RoleCategory } from '@/api/records/system'

/** The rights that a role can have in one function of the app. */
export interface ShownFunction {
  name: string
  /** The ids of the rights to look, add, update and delete. 0 if the function has no such right. */
  defArr: number[]
  /** Further rights, which only this function has. */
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

/** Groups roles by category. Roles without a category come last. */
export function toGroups(entries: (RoleCategory | Role)[]): RoleGroup[] {
  const isCategory = (entry: RoleCategory | Role): entry is RoleCategory => 'cateId' in entry && entry.cateId > 0
  const roles = entries.filter((entry): entry is Role => !isCategory(entry))
  return [...entries.filter(isCategory), { cateId: 0, cateName: '未分类', sort: 9999, roles }]
}
