/**
 * Returns a mobile number as the server stores it. Copied ones come as "+86 138 0013 8000" or "(0086)138-0013-8000", and iPhones add
 * marks that nobody sees. All other texts stay as they are.
 */
export const plainPhone = (text = '') => /^(?:(?:\+|00)?86)?(1\d{10})$/.exec(text.replace(/[\s\p{P}\p{Cf}]/gu, ''))?.[1] ?? text
