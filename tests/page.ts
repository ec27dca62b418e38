import { flushPromises, mount } from '@vue/test-utils'
import { shallowRef } from 'vue'
import { vi } from 'vitest'
import { pageKey, topPage, type PageEntry } from '@/shell/pages'

/** A page on top, for components to stand on: `mount(List, { global: { provide: pageAt('/pages_sc/order/list') } })`. */
export function pageAt(path: string, query: Record<string, string> = {}) {
  const entry: PageEntry = { id: 1, depth: 0, path, query, component: {}, title: shallowRef(() => '') }
  topPage.value = entry
  return { [pageKey as symbol]: entry }
}

/** Runs a composable inside a page, as pages do. */
export function onPage<Result>(use: () => Result) {
  let result!: Result
  const wrapper = mount({
    setup() {
      result = use()
      return () => null
    },
  }, { global: { provide: pageAt('/test') } })
  return { ...wrapper, result, leave: () => wrapper.unmount() }
}

/** On the keypad, which all pages share. */
export async function typeNumber(keys: string) {
  const buttons = [...document.querySelectorAll('.keys button')]
  for (const key of keys) buttons.find((button) => button.textContent === key)!.dispatchEvent(new Event('pointerdown'))
  document.querySelector<HTMLElement>('.keys .ok')!.click()
  await flushPromises()
}

type Reply = { code: number; msg?: string; data?: unknown; count?: number }
export interface Sent { path: string; fields: Record<string, string>; headers: Record<string, string>; answer: (reply: Reply) => Promise<void>; lose: () => Promise<void> }

/** The server, played by hand: each request waits until the test answers or loses it. */
export function playServer() {
  const sent: Sent[] = []
  vi.stubGlobal('fetch', (url: string, { body, headers }: { body?: string; headers: Record<string, string> }) =>
    new Promise((resolve, reject) => {
      sent.push({
        path: new URL(url).pathname.replace('/shoes', ''),
        fields: Object.fromEntries(new URLSearchParams(body)),
        headers,
        answer: async (reply) => {
          resolve({ status: 200, text: () => Promise.resolve(JSON.stringify(reply)) })
          await flushPromises()
        },
        lose: async () => {
          reject(new TypeError('network'))
          await flushPromises()
        },
      })
    }))
  return sent
}
