/** Returns the code on a box label: the whole text, or what follows a serial number and ",". Other texts have no code. */
export function labelCode(text: string): string | undefined {
  const parts = text.split(',')
  return parts.length > 2 ? undefined : parts.at(-1)
}
