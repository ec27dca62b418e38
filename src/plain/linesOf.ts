/** Breaks a text into lines that fit, between words where possible. Cuts it off after `most` lines. */
export function linesOf(name: string, fits: (text: string) => boolean, most = Infinity): string[] {
  const lines = ['']
  for (const part of (name.match(/[\w'.,]+-?|./gu) ?? []).flatMap((word) => (fits(word) ? word : [...word]))) {
    const longer = lines.at(-1) + part
    if (fits(longer)) lines[lines.length - 1] = longer
    else lines.push(part.trim())
  }
  return lines.length > most ? [...lines.slice(0, most - 1), `${lines[most - 1]!.slice(0, -1)}…`] : lines
}
