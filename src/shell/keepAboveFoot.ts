/**
 * Makes a page or panel that scrolls to one of its elements keep it above the buttons at the foot: to a new row, or to a field that the
 * phone's "next" key leads to.
 */
export function keepAboveFoot(element: HTMLElement) {
  for (let box: HTMLElement | null = element; box; box = box.parentElement) {
    const foot = box.querySelector<HTMLElement>(':scope > .foot')
    if (foot) return void (box.style.scrollPaddingBottom = `${foot.offsetHeight}px`)
  }
}
