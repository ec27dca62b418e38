const player = new Audio()
// Safari plays sounds only shortly after a tap, unless a tap has loaded the player. The server may answer later than that.
addEventListener('click', () => player.load(), { once: true, capture: true })

/** Plays a sound, and stops the one that is still playing. */
export function playSound(source: string) {
  player.src = new URL(source, document.baseURI).href
  // Browsers refuse sounds before the first tap, which does no harm.
  void player.play().catch(() => {})
}
