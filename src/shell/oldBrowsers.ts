/** Adds functions that old browsers on handhelds (Chrome 87, Safari 14) lack. Must be imported first. */
function at<Item>(this: ArrayLike<Item>, position: number): Item | undefined {
  return this[position < 0 ? this.length + position : position]
}
for (const { prototype } of [Array, String, Uint8Array]) {
  if (!('at' in prototype)) Object.defineProperty(prototype, 'at', { value: at, writable: true, configurable: true })
}
Object.hasOwn ??= (object, name) => Object.prototype.hasOwnProperty.call(object, name)

export {}
