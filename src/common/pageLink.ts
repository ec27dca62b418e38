import { settings } from './settings'

/** Where others open a page, such as the customer who gets a link to his order. */
export const pageLink = (address: string) => `${settings.webApp || location.href.split('#')[0]}#${address}`
