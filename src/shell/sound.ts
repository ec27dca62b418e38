const player = new Audio()

/** A new sound cuts off the one still playing. */
export function playSound(source: string) {
  player.src = new URL(source, document.baseURI).href
  // A browser refuses sounds before the first tap; nothing is lost.
  void player.play().catch(() => {})
}
