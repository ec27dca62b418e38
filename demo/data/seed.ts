/** Chances that fall the same way at every start, so that colleagues and tests meet the same company. */
export function seeded(seed: number) {
  let state = seed
  const next = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
  const whole = (from: number, to: number) => from + Math.floor(next() * (to - from + 1))
  return {
    whole,
    pick: <Value>(values: readonly Value[]) => values[whole(0, values.length - 1)]!,
    chance: (share: number) => next() < share,
  }
}

export const numbered = (prefix: string, count: number, digits = 4) => prefix + String(count).padStart(digits, '0')
