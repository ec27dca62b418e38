/** -1 all, 0 unread, 1 read. */
export type ReadState = -1 | 0 | 1

/** Returns the field for a list request, which is left out for all messages. */
export const readField = (state: ReadState) => (state === -1 ? undefined : state)
