/**
 * Both languages of a text, side by side. If the English text is null, the Chinese one shows in English, too.
 */
export type Text = readonly [chinese: string, english: string | null]

/** One namespace of texts. Each key needs both languages to compile. */
/* @__NO_SIDE_EFFECTS__ */
export function texts<const Names extends string>(namespace: Record<Names, Text>): Record<Names, Text> {
  return namespace
}
