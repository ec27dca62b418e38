/** -1 all, 0 unread, 1 read. */
export type ReadState = -1 | 0 | 1

/** As lists are asked for it: all of them need no word. */
export const readField = (state: ReadState) => (state === -1 ? undefined : state)
