/** Lets a mouse turn Vant's wheels, which by themselves only follow fingers. */
export function turnWheelsByMouse() {
  let wheel: Element | null = null
  let pressedAt = 0
  for (const name of ['pointerdown', 'pointermove', 'pointerup'] as const) {
    addEventListener(name, ({ pointerType, buttons, target, clientX, clientY }) => {
      if (pointerType !== 'mouse') return
      if (name === 'pointerdown') {
        wheel = (target as Element).closest('.van-picker-column')
        pressedAt = clientY
      }
      // Not by the event's name: the page may miss the release, such as when the browser's menu opens.
      const touch = name === 'pointerdown' ? 'touchstart' : buttons ? 'touchmove' : 'touchend'
      // Hands also move the mouse a little when they click a choice.
      if (touch === 'touchmove' && Math.abs(clientY - pressedAt) < 10) return
      wheel?.dispatchEvent(Object.assign(new Event(touch, { cancelable: true }), { touches: [{ clientX, clientY }] }))
      if (!buttons) wheel = null
    })
  }
}
