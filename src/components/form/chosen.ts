/** The ids that a field holds. The server says "none" with an empty text, 0 or -1. */
export const chosenIds = (value: number | string) => String(value).split(',').filter((id) => id && !(Number(id) <= 0))
