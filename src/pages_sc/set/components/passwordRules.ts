/** 0 empty, 1 weak, 2 medium, 3 strong: how many of digits, letters and other characters are in it. */
export const checkStrong = (password: string) =>
  [/[0-9]/, /[a-z]/i, /[^0-9a-z]/i].filter((kind) => kind.test(password)).length

export const isPassword = (text: string) => /^[0-9a-z]{6,30}$/i.test(text)
