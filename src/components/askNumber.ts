import { h, render } from 'vue'
import Calculate from './Calculate.vue'

interface NumberQuestion {
  /** What is typed, such as "黑色-43, 件". */
  name?: string
  /** The decimals that it keeps; without them only whole numbers are taken. */
  digits?: number
  /** The highest number, which gets a key of its own. */
  max?: number
  /** OK on an empty entry changes nothing. */
  keepsPresent?: boolean
}

/** Has a number typed on the keypad that all pages share. The present one is only a hint: OK on an empty entry gives 0, unless asked otherwise. */
export function askNumber(present: number | string | null | undefined, then: (typed: number) => void, { name, digits, max, keepsPresent }: NumberQuestion = {}) {
  keypad({ name, digits, keepsPresent, onUpdateNumber: then }).openDialog(present, digits !== undefined, max)
}

/** The same for several whole numbers at once, divided by commas. */
export function askNumbers(then: (typed: number[]) => void, name?: string) {
  keypad({ name, dMode: true, onUpdateNumber: then }).openDialog()
}

const place = document.createElement('div')
place.className = 'keypad'

/** It stands beside the app and not in it: the app moves up from behind it. Above all sheets, which ask for numbers, too. */
function keypad(props: InstanceType<typeof Calculate>['$props']) {
  if (!place.isConnected) document.body.append(place)
  const node = h(Calculate, props)
  render(node, place)
  return node.component!.exposed as Pick<InstanceType<typeof Calculate>, 'openDialog'>
}
