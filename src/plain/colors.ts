/** A colour as it is stored: its name, or its name and a note with a mark between them. */
export const noteMark = '$c$'

/** Splits a stored colour. A text with several marks is a name as a whole, so that no part of it is lost. */
export function readColor(text: string): { name: string; note: string } {
  const [name = '', note = '', ...rest] = text.split(noteMark)
  return rest.length ? { name: text, note: '' } : { name, note }
}

export const colorText = ({ name, note }: { name: string; note: string }) => (note ? name + noteMark + note : name)
