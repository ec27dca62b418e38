import { computed } from 'vue'
import type { Endpoint, Ids, NestedList, Paging, Sorting } from '@/api/endpoint'
import { $api, $Show, t } from '@/common'
import type { PagedList } from '@/composables/usePagedList'
import { needed } from '@/composables/useSave'
import { joined } from '@/locale/phrase'
import { chooseOption } from '@/shell/overlay'
import { usePage } from '@/shell/pages'

/** How many records the server returns or changes in one request. */
const most = 1000

/** The fields that both kinds of booked work share. */
interface Fields extends Partial<Paging>, Sorting { srid?: Ids; displayAll?: unknown }

interface Options {
  /** The list in sight. */
  list: () => Pick<PagedList<{ id: number }>, 'rows' | 'found' | 'searches' | 'isOutdated'>
  /** The endpoint that lists all records of the search; false if the rows in sight are all there are. */
  listAt: () => Endpoint<Fields, NestedList<{ id: number }>> | false
  /** The endpoints that hide and settle records; false if the user has no right to it. */
  hideAt: Endpoint<Fields, unknown> | false
  settleAt: Endpoint<Fields, unknown> | false
  /** Deletes the ticked records. Not offered for all records of a search. */
  remove?: (() => void) | false
  then: () => void
}

/**
 * Shows, hides, settles or reopens booked work. `act` takes the ids of the records, joined by ",". Without ids, it changes all
 * records of the search, hidden ones too. `canAct(ids)` tells whether the user has anything to choose.
 */
export function useWorkActions({ list, listAt, hideAt, settleAt, remove, then }: Options) {
  const page = usePage()
  const changes = [
    ...hideAt ? [
      { label: t('system.show'), to: hideAt, fields: { hide: 0 } },
      { label: t('system.hide'), to: hideAt, fields: { hide: 1 } },
    ] : [],
    ...settleAt ? [
      { label: joined(t('system.cancel'), t('system.balance')), to: settleAt, fields: { calculate: 0 } },
      { label: t('system.balance'), to: settleAt, fields: { calculate: 1 } },
    ] : [],
  ]
  /**
   * Reads the ids of all records of the search. Changing them by search conditions would skip some: settled records drop out of
   * the search, and the next batch would start too far down.
   */
  async function readAll() {
    const { found, rows } = list()
    const from = listAt()
    if (!from) return rows.value.map(({ id }) => id)
    const ids = new Set<number>()
    let at = 0
    let total = 0
    do {
      // Newest first: a new booking pushes others to the next page, where the set keeps them from counting twice.
      const read = await needed($api.postForm(from, { ...found.value, column: undefined, order: 'desc', displayAll: 1, page: ++at, limit: most }))
      if (read.total < total) {
        // A deleted record has moved others to a page that was already read, so reading starts again.
        ids.clear()
        at = 0
      } else {
        for (const { id } of read.data) ids.add(id)
      }
      total = read.total
    } while (at * most < total && page.isOnTop())
    return [...ids]
  }
  async function send(ids: (number | string)[], { to, fields }: Change) {
    for (let done = 0; done < ids.length; done += most) {
      const srid = ids.slice(done, done + most).join()
      const answer = await $api.postForm(to, { srid, ...fields, displayAll: 1 }).catch(() => undefined)
      if (answer?.code === 1) continue
      if (!done) return answer && $Show.error(answer.msg)
      then()
      return $Show.tell(`${answer?.msg ?? ''}\n${t('app.changedSoFar', { done, total: ids.length })}`.trim())
    }
    $Show.success(t('info.handle-succ'))
    page.after(1000, then)
  }
  /** True even if no row is in sight, since all records may be hidden. */
  const hasAll = computed(() => list().searches.value > 0 && !list().isOutdated.value)

  async function act(ids: string) {
    const chosen = ids ? ids.split(',') : await readAll()
    if (!page.isOnTop()) return
    if (!chosen.length) {
      // An earlier try whose answer was lost may have changed the rows in sight.
      then()
      return $Show.error(t('info.error-tips068'))
    }
    if (!ids && !await $Show.ask(t('info.check-actAll'), `${t('piece.scanCount')}: ${chosen.length}`)) return
    const labels = changes.map(({ label }) => label)
    const at = await chooseOption(ids && remove ? [...labels, t('system.del')] : labels, t('system.cancel'))
    if (at === undefined) return
    const change = changes[at]
    if (change) await send(chosen, change)
    else if (remove) remove()
  }
  return { act, canAct: (ids: string) => (ids ? changes.length > 0 || !!remove : changes.length > 0 && hasAll.value) }
}
interface Change { to: Endpoint<Fields, unknown>; fields: object }
