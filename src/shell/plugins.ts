import type { Radio } from './bluetooth'

/**
 * What a native app around these pages may bring along, set before they load. A plugin's function takes its options,
 * where it has any, and a callback: it calls back once, with `true` or with the text of what went wrong.
 */
export interface AppHost {
  platform?: 'android' | 'ios'
  /** Asks the user and installs the app's new package. */
  installPackage?: (file: Blob, name: string) => void
  bluetooth?: Radio
  plugins?: Partial<Record<string, NativePlugin>>
}
export type NativePlugin = Partial<Record<string, (...given: unknown[]) => void>>

declare global {
  interface Window { appHost?: AppHost }
}

/** `reason`: this app has no such plugin, it said no, or it said nothing. */
export class PluginFailure extends Error {
  constructor(readonly reason: 'missing' | 'refused' | 'timeout', message = '') {
    super(message)
  }
}

/** Settles when the plugin reports success. Silence is a failure, and so is a plugin that isn't there. */
export async function runPlugin(plugin: string, name: string, options: object, ms = 30_000): Promise<void> {
  const answer = await inTime(ms, askPlugin(plugin, name, options), new PluginFailure('timeout'))
  if (answer !== true) throw new PluginFailure('refused', typeof answer === 'string' ? answer : '')
}

/** Settles with whatever the plugin calls back with. */
export function askPlugin(plugin: string, name: string, ...given: unknown[]): Promise<unknown> {
  return new Promise((resolve, reject) => {
    if (!callPlugin(plugin, name, ...given, resolve)) reject(new PluginFailure('missing'))
  })
}

/** For functions that don't answer. Tells whether there is one. */
export function callPlugin(plugin: string, name: string, ...given: unknown[]): boolean {
  const native = window.appHost?.plugins?.[plugin]
  native?.[name]?.(...given)
  return !!native?.[name]
}

/** Devices fall silent: they are switched off, or carried away. */
export function inTime<Result>(ms: number, result: Promise<Result>, failure: Error): Promise<Result> {
  let timer: ReturnType<typeof setTimeout>
  const late = new Promise<never>((_, reject) => { timer = setTimeout(() => reject(failure), ms) })
  return Promise.race([result, late]).finally(() => clearTimeout(timer))
}

/**
 * Whoever prints a page takes this at the tap itself and has the page's address later: a browser without the phone's
 * print service shows the page in a window of its own, which it opens for nothing but a tap.
 */
export function pagePrinter() {
  const isNative = !!window.appHost?.plugins?.['XM-SysPrinter']
  const opened = isNative ? null : window.open('', '_blank')
  return {
    /** Settles with whether it is printed; from a window of its own, the user prints it there. */
    async print(htmlUrl: string): Promise<boolean> {
      if (isNative) await runPlugin('XM-SysPrinter', 'printHTML', { htmlUrl }, 600_000)
      else if (opened) Object.assign(opened, { opener: null }).location.replace(htmlUrl)
      else throw new PluginFailure('missing')
      return isNative
    },
    giveUp: () => opened?.close(),
  }
}
