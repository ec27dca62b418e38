/** Returns 0 empty, 1 weak, 2 medium or 3 strong: one point each for digits, letters and other characters. */
export const checkStrong = (password: string) =>
  [/[0-9]/, /[a-z]/i, /[^0-9a-z]/i].filter((kind) => kind.test(password)).length

export const isPassword = (text: string) => /^[0-9a-z]{6,30}$/i.test(text)
