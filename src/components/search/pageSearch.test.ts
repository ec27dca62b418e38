/*
 * Mounts each page that has a search bar and checks that the bar sends only fields its endpoint's
 * type declares. The permitted names come from the TypeScript types, the pages from the raw text
 * of the Vue files. A stubbed `fetch` sits between the two: it notes the names a type lacks and
 * answers without a server.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { endpointsIn, readTables } from '@/api/plugin'
import { $user } from '@/common'
import { pageFiles } from '@/pageFiles'
import { pageTable } from '@/pageTable'
import { pageAt } from '../../../tests/page'
import SearchPanel from '../SearchPanel.vue'
import { clearGroup } from './filterItem'
import { loadGroups } from './pageSearch'

const tables = readTables()
const checker = tables.getTypeChecker()
/** What each endpoint takes, as its type says. */
const taken = new Map(tables.getSourceFiles().flatMap(endpointsIn).map(({ path, types: [fields] }) => {
  // A union type lists only the properties that all its members share, so each member is read
  // separately and the names are merged.
  const type = fields && checker.getTypeFromTypeNode(fields)
  return [path.text, (type?.isUnion() ? type.types : [type]).flatMap((one) => one?.getProperties().map(({ name }) => name))]
}))

const sources = import.meta.glob<string>('/src/**/*.vue', { query: '?raw', import: 'default', eager: true })
/** The search bar, and the shared components that hold it. */
const bars = Object.keys(sources).flatMap((file) => (sources[file]!.includes('<SearchPanel') && /\b[A-Z]\w+(?=\.vue$)/.exec(file)) || [])
const hasBar = new RegExp(`<(SearchPanel|${bars.join('|')})\\b`)

it.each(Object.keys(pageTable).filter((path) => hasBar.test(sources[`/src/${path}.vue`]!)))('%s searches only for what its list takes', async (path) => {
  const unknown: string[] = []
  vi.stubGlobal('fetch', (url: string, { body }: { body: string }) => {
    // The keys of `taken` have no "/shoes". A path without an entry gives undefined, so all its
    // names except `cmp` are reported.
    const known = taken.get(new URL(url).pathname.replace('/shoes', ''))
    unknown.push(...[...new URLSearchParams(body).keys()].filter((name) => name !== 'cmp' && !known?.includes(name)))
    return Promise.resolve({ status: 200, text: () => Promise.resolve('{"code":1,"data":null}') })
  })
  Object.assign($user, { rank: 1, checkLimits: () => true })
  const { default: component } = await pageFiles[`./${path}.vue`]!()
  // Some search only for the record that they are opened with, others then have no search bar.
  for (const query of [{}, { id: '1' }] as Record<string, string>[]) {
    const page = mount(component, { global: { provide: pageAt(`/${path}`, query) } })
    for (const panel of page.findAllComponents(SearchPanel)) {
      const { searchList = [], filterList = [] } = panel.props()
      const filters = (await loadGroups(filterList)).map(clearGroup)
      const names = [...searchList.map(({ key }) => key), ...filters.flatMap(Object.keys)]
      // All names are filled at once, so one search per panel is enough to show them in the
      // request body.
      panel.vm.$emit('search', Object.fromEntries(names.map((name) => [name, '1'])))
      // The request must go out before the page is unmounted.
      await flushPromises()
    }
    page.unmount()
  }
  expect(unknown).toEqual([])
})
