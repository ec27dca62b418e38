import { h, render } from 'vue'
import Calculate from './Calculate.vue'

interface NumberQuestion {
  /** The caption, such as "黑色-43, 件". */
  name?: string
  /** The decimals of the number. Without it only whole numbers can be typed. */
  digits?: number
  /** The highest number. It gets a key of its own. */
  max?: number
  /** "OK" on an empty entry changes nothing. */
  keepsPresent?: boolean
}

/**
 * Asks for a number on the keypad that all pages share. The present number is only a hint: "OK" on an empty entry gives 0, unless
 * `keepsPresent` is set.
 */
export function askNumber(present: number | string | null | undefined, then: (typed: number) => void, { name, digits, max, keepsPresent }: NumberQuestion = {}) {
  keypad({ name, digits, keepsPresent, onUpdateNumber: then }).openDialog(present, digits !== undefined, max)
}

/** Asks for several whole numbers at once, separated by commas. */
export function askNumbers(then: (typed: number[]) => void, name?: string) {
  keypad({ name, dMode: true, onUpdateNumber: then }).openDialog()
}

const place = document.createElement('div')
place.className = 'keypad'

/**
 * Builds the keypad beside the app, not in it, since the app moves up from behind it. It lies above all sheets, which also ask
 * for numbers.
 */
function keypad(props: InstanceType<typeof Calculate>['$props']) {
  if (!place.isConnected) document.body.append(place)
  const node = h(Calculate, props)
  render(node, place)
  return node.component!.exposed as Pick<InstanceType<typeof Calculate>, 'openDialog'>
}
