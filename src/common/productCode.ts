/** Reads a product's code: "id-" and its id, a bar code, or some text, "," and a bar code. Returns `undefined` for other texts. */
export function readProductCode(code: string): { id: string } | { barCode: string } | undefined {
  const parts = code.split(',')
  const text = parts.at(-1)!
  // An empty bar code would find all products.
  if (parts.length > 2 || !text) return
  return parts.length === 1 && text.includes('id-') ? { id: text.replaceAll('id-', '') } : { barCode: text }
}
