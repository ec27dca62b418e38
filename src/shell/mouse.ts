/** What only follows fingers by itself. */
const controls = '.van-picker-column, .van-image-preview__swipe-item'

/** Lets a mouse turn Vant's wheels, leaf through pictures and close them. */
export function dragByMouse() {
  let held: Element | null = null
  let start = { x: 0, y: 0 }
  let isDragged = false
  for (const name of ['pointerdown', 'pointermove', 'pointerup'] as const) {
    addEventListener(name, ({ pointerType, buttons, target, clientX, clientY }) => {
      if (pointerType !== 'mouse') return
      if (name === 'pointerdown') {
        // The mouse's other buttons open a menu, such as to save the picture.
        held = buttons > 1 ? null : (target as Element).closest(controls)
        start = { x: clientX, y: clientY }
        isDragged = false
      }
      // Not by the event's name: the page may miss the release, such as when the browser's menu opens.
      const touch = name === 'pointerdown' ? 'touchstart' : buttons ? 'touchmove' : 'touchend'
      // Hands also move the mouse a little when they click a choice.
      isDragged ||= Math.hypot(clientX - start.x, clientY - start.y) >= 10
      if (touch === 'touchmove' && !isDragged) return
      const send = (type: string) =>
        held?.dispatchEvent(Object.assign(new Event(type, { bubbles: true, cancelable: true }), { touches: type === 'touchend' ? [] : [{ clientX, clientY }] }))
      // A finger that rests on a picture does not close it, but a slow click should.
      if (name === 'pointerup' && !isDragged) send('touchstart')
      send(touch)
      if (!buttons) held = null
    })
  }
  // The browser would drag the picture itself.
  addEventListener('dragstart', (event) => { if (held) event.preventDefault() })
}
