import { flushPromises, mount } from '@vue/test-utils'
import { shallowRef } from 'vue'
import { vi } from 'vitest'
import type { RouteLocationNormalizedLoaded } from 'vue-router'
import { pageKey, topPage, type PageEntry } from '@/shell/pages'

/** Runs a composable inside a page that is on top, as pages do. */
export function onPage<Result>(use: () => Result, query: Record<string, string> = {}) {
  let result!: Result
  const entry: PageEntry = {
    id: 1, depth: 0, title: shallowRef(() => ''), route: { path: '/test', query } as unknown as RouteLocationNormalizedLoaded,
  }
  topPage.value = entry
  const wrapper = mount({
    setup() {
      result = use()
      return () => null
    },
  }, { global: { provide: { [pageKey as symbol]: entry } } })
  return { ...wrapper, result, leave: () => wrapper.unmount() }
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
