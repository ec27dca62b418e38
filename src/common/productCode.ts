/** What a product's code asks for: "id-" and its id, a bar code, or some text, "," and a bar code. Else nothing. */
export function readProductCode(code: string): { id: string } | { barCode: string } | undefined {
  const parts = code.split(',')
  if (parts.length > 2) return
  if (parts.length === 1 && code.includes('id-')) return { id: code.replaceAll('id-', '') }
  return { barCode: parts.at(-1)! }
}
