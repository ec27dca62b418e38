const player = new Audio()
// In Safari it sounds only soon after a tap, unless it was loaded by one: a server may take its time.
addEventListener('click', () => player.load(), { once: true, capture: true })

/** A new sound cuts off the one still playing. */
export function playSound(source: string) {
  player.src = new URL(source, document.baseURI).href
  // A browser refuses sounds before the first tap; nothing is lost.
  void player.play().catch(() => {})
}
