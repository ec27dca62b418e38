/** What a product's code asks for: "id-" and its id, a bar code, or some text, "," and a bar code. Else nothing. */
export function readProductCode(code: string): { id: string } | { barCode: string } | undefined {
  const parts = code.split(',')
  const text = parts.at(-1)!
  // Half a code would ask for all products.
  if (parts.length > 2 || !text) return
  return parts.length === 1 && text.includes('id-') ? { id: text.replaceAll('id-', '') } : { barCode: text }
}
