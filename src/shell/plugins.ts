import type { Radio } from './bluetooth'

/**
 * What a native app around these pages may provide. It sets `window.appHost` before they load. A plugin's function takes its
 * options, if it has any, and a callback, which it calls once: with `true`, or with an error text.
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

/** `reason`: the app has no such plugin, the plugin refused, or it did not answer in time. */
export class PluginFailure extends Error {
  constructor(readonly reason: 'missing' | 'refused' | 'timeout', message = '') {
    super(message)
  }
}

/** Resolves when the plugin reports success. Throws if the plugin is missing, refuses, or does not answer within `ms`. */
export async function runPlugin(plugin: string, name: string, options: object, ms = 30_000): Promise<void> {
  const answer = await inTime(ms, askPlugin(plugin, name, options), new PluginFailure('timeout'))
  if (answer !== true) throw new PluginFailure('refused', typeof answer === 'string' ? answer : '')
}

/** Resolves with the value that the plugin passes to its callback. */
export function askPlugin(plugin: string, name: string, ...given: unknown[]): Promise<unknown> {
  return new Promise((resolve, reject) => {
    if (!callPlugin(plugin, name, ...given, resolve)) reject(new PluginFailure('missing'))
  })
}

/** Calls a function that does not answer. Returns whether the plugin has that function. */
export function callPlugin(plugin: string, name: string, ...given: unknown[]): boolean {
  const native = window.appHost?.plugins?.[plugin]
  native?.[name]?.(...given)
  return !!native?.[name]
}

/** Rejects with `failure` if the result takes longer than `ms`: devices are switched off or carried away. */
export function inTime<Result>(ms: number, result: Promise<Result>, failure: Error): Promise<Result> {
  let timer: ReturnType<typeof setTimeout>
  const late = new Promise<never>((_, reject) => { timer = setTimeout(() => reject(failure), ms) })
  return Promise.race([result, late]).finally(() => clearTimeout(timer))
}

/**
 * Prepares to print a page whose address is known only later. Call it in the tap handler itself: without the phone's print
 * service the page is shown in a new window, and browsers open windows only on a tap.
 */
export function pagePrinter() {
  const isNative = !!window.appHost?.plugins?.['XM-SysPrinter']
  const opened = isNative ? null : window.open('', '_blank')
  return {
    /** Resolves with true if the page is printed, or with false if it shows in the new window, where the user prints it. */
    async print(htmlUrl: string): Promise<boolean> {
      if (isNative) await runPlugin('XM-SysPrinter', 'printHTML', { htmlUrl }, 600_000)
      else if (opened) Object.assign(opened, { opener: null }).location.replace(htmlUrl)
      else throw new PluginFailure('missing')
      return isNative
    },
    giveUp: () => opened?.close(),
  }
}
