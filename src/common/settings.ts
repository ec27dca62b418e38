declare global {
  /** Missing if `settings.js` was not loaded, or if the server answered with something else. */
  interface Window { settings?: Partial<typeof defaults> }
}

const defaults = {
  /** The ERP server's address, up to "/shoes". */
  server: '/shoes',
  /** The folder of the pictures that pages use. */
  pictures: 'static/picture/',
  /** The text file with the newest version of the app. If empty, it is on the ERP server. */
  versionFile: '',
  /** The installation package of the phone app. */
  appPackage: '',
  helpSite: '',
  /** The address in links and codes that other people open. If empty, this app's own address. */
  webApp: '',
  /** The text before "/code/" in label codes that open in a messaging app. */
  codeLink: '',
  /** The address of the map's pictures in gcj02 coordinates, such as `https://example.com/{z}/{x}/{y}.png`, and their source. */
  mapTiles: '',
  mapAttribution: '',
  /** The company that visitors can try. Its users choose the company at each sign-in. */
  demoCompany: '9371',
  /** Suggested password for accounts that employees create for others, if the company sets none. */
  newAccountPassword: '',
}

export const settings = { ...defaults, ...window.settings }

const absolute = (address: string) => new URL(address, document.baseURI).href.replace(/\/$/, '')
settings.server = absolute(settings.server)

const pictures = absolute(settings.pictures)
/** Returns the address of a picture of the app, or of the company's own folder. */
export const picture = (file: string) => `${pictures}/${file}`
