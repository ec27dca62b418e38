import type { RouteRecordRaw } from 'vue-router'
import { resumeSession } from './common/session'
import { $user } from './common/user'
import { t } from './locale/translate'
import { pageTable } from './pageTable'
import { createPages } from './shell/pages'
import { storage } from './shell/storage'

const files = import.meta.glob(['./pages*/**/*.vue', '!./**/components/**'])
const signIn = '/pages/index/index'

/** A page that does not exist yet says so. */
const routes = Object.keys(pageTable).map((path): RouteRecordRaw => ({
  path: `/${path}`,
  component: files[`./${path}.vue`] ?? (() => import('./components/UnopenedPage.vue')),
}))

/** Shows every shared component, to look at and to try; only while developing. */
if (import.meta.env.DEV) routes.push({ path: '/demo/gallery', component: () => import('../demo/gallery/GalleryPage.vue') })

const optionsOf = (path: string) => pageTable[path.slice(1)] ?? {}

export function startNavigation() {
  return createPages({
    routes: [...routes, { path: '/:unknown(.*)*', redirect: signIn }],
    tabs: Object.keys(pageTable).filter((path) => pageTable[path]!.tab).map((path) => `/${path}`),
    title: ({ path }) => t(optionsOf(path).title ?? 'system.softName1'),
    before: async (to) => (isOpen(to) || await hasSession() ? undefined : signIn),
  })
}

function isOpen({ path, query }: { path: string; query: object }): boolean {
  const { open } = optionsOf(path)
  return typeof open === 'string' ? open in query : !!open
}

/** A reload empties memory, so the session is built again before the asked page opens. */
async function hasSession(): Promise<boolean> {
  if (!storage.get('token2')) return false
  if ($user.id) return true
  // The sign-in page asks once more and shows why the server refuses.
  return resumeSession().then(({ ok }) => ok, () => false)
}
