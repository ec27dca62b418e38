type Id = number | string | null | undefined

/** The server sends ids as numbers here and as texts there. */
export const sameId = (one: Id, other: Id) => String(one ?? '') === String(other ?? '')

/** "黑 41"; a product without specs has neither. */
export const specText = (spec: { color?: string | null; size?: string | number | null }) =>
  [spec.color, spec.size].filter((part) => part !== undefined && part !== null && part !== '').join(' ')
