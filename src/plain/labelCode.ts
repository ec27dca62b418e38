/** Labels of boxes hold the code alone, or behind a serial number and ",". Any other text has no code. */
export function labelCode(text: string): string | undefined {
  const parts = text.split(',')
  return parts.length > 2 ? undefined : parts.at(-1)
}
