import { useTemplateRef } from 'vue'

/** A number that something on the page wants typed: the present one, who takes the new one, and whether it is money. */
export type Ask<Typed = number> = [hint: number, then: (typed: Typed) => void, isMoney?: boolean]

/**
 * One keypad for all the numbers of a page: `<Calculate ref="keypad" @update-number="take" />`, and `@ask="ask"` on
 * what has numbers to type. With `d-mode` they come as lists.
 */
export function useKeypad<Typed = number>() {
  const keypad = useTemplateRef<{ openDialog: (hint: number, isMoney?: boolean) => void }>('keypad')
  let asked: Ask<Typed>[1] | undefined

  function ask(...[hint, then, isMoney]: Ask<Typed>) {
    asked = then
    keypad.value?.openDialog(hint, isMoney)
  }
  return { ask, take: (typed: Typed) => asked?.(typed) }
}
