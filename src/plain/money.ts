/** Money is compared and summed in whole steps of its last decimal, so that 0.7 + 0.1 is 0.8. */
type Amount = number | string | null | undefined

/** Rounds to the given decimals. Exact halves are rounded away from 0. */
export function round(amount: Amount, decimals = 2): number {
  const value = Number(amount) || 0
  // The shortest text of a number is what the user types and reads: 1.005, not 1.00499999999999989.
  const shifted = Math.round(Number(`${toPlain(Math.abs(value))}e${decimals}`))
  return (Math.sign(value) * Number(`${toPlain(shifted)}e-${decimals}`)) || 0
}

export const sum = (amounts: readonly Amount[], decimals = 2) =>
  amounts.reduce<number>((all, amount) => round(all + round(amount, decimals), decimals), 0)

/** "12.50" */
export const moneyText = (amount: Amount, decimals = 2) => round(amount, decimals).toFixed(decimals)

/** "12.50", or "9.125": companies may set prices with more decimals, and a rounded one would not give the sum beside it. */
export const priceText = (price: Amount) => moneyText(price, 6).replace(/(\.\d\d\d*?)0+$/, '$1')

/** Writes a number without an exponent, since `round` adds one. */
function toPlain(value: number): string {
  const text = String(value)
  return text.includes('e') ? value.toFixed(12) : text
}
