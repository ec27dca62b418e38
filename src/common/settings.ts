declare global {
  /** Missing when `settings.js` has not come, or was answered with something else. */
  interface Window { settings?: Partial<typeof defaults> }
}

const defaults = {
  /** The ERP server's address, up to "/shoes". */
  server: '/shoes',
  /** The folder of the pictures that pages name by file. */
  pictures: 'static/picture/',
  /** The text file that names the newest version of the app; beside the server's paths when empty. */
  versionFile: '',
  /** The installation package of the phone app. */
  appPackage: '',
  helpSite: '',
  /** Where links and codes lead that others open: this app's own address when empty. */
  webApp: '',
  /** What stands before "/code/" in the codes of labels that open in a messaging app. */
  codeLink: '',
  /** Map pictures in the coordinates of Chinese maps, such as `https://example.com/{z}/{x}/{y}.png`, and whose they are. */
  mapTiles: '',
  mapAttribution: '',
  /** The company that visitors may try: its users choose the company anew at each sign-in. */
  demoCompany: '9371',
  /** Proposed for the accounts that employees make for others, when the company sets none. */
  newAccountPassword: '',
}

export const settings = { ...defaults, ...window.settings }

const absolute = (address: string) => new URL(address, document.baseURI).href.replace(/\/$/, '')
settings.server = absolute(settings.server)

const pictures = absolute(settings.pictures)
/** The address of a picture that comes with the app, or from the company's own folder. */
export const picture = (file: string) => `${pictures}/${file}`
