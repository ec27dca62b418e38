import { computed } from 'vue'
import type { Endpoint, Ids, NestedList, Paging } from '@/api/endpoint'
import { $api, $Show, t } from '@/common'
import { useAction } from '@/composables/useAction'
import type { PagedList } from '@/composables/usePagedList'
import { needed } from '@/composables/useSave'
import { joined } from '@/locale/phrase'
import { chooseOption } from '@/shell/overlay'
import { usePage } from '@/shell/pages'

/** What the server changes at once. */
const most = 1000

/** Both kinds of booked work take these, beside conditions of their own. */
interface Fields extends Partial<Paging> { srid?: Ids; displayAll?: unknown }

interface Options {
  /** The list in sight. */
  list: () => Pick<PagedList<{ id: number }>, 'rows' | 'total' | 'found' | 'isOutdated'>
  listAt: Endpoint<Fields, NestedList<{ id: number }>>
  /** Where records are hidden and settled; false without the right to it. */
  hideAt: Endpoint<Fields, unknown> | false
  settleAt: Endpoint<Fields, unknown> | false
  /** Only what was ticked is deleted. */
  remove?: (() => void) | false
  then: () => void
}

/**
 * Shows, hides, settles and unsettles booked work: the records with these ids, joined by ",", or without any all that were
 * found. `canAct(ids)` says whether there is anything to choose.
 */
export function useWorkActions({ list, listAt, hideAt, settleAt, remove, then }: Options) {
  const page = usePage()
  const send = useAction({
    endpoint: ({ to }: Change) => to, fields: ({ fields }: Change) => fields, toast: 'info.handle-succ', delay: 1000, then,
  })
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
  /** Nobody changes records that he has not seen: the rows of a scanned code are all that there is. */
  function all() {
    const { found, rows } = list()
    return 'code' in found.value ? { srid: rows.value.map(({ id }) => id).join() } : { ...found.value, page: 1, limit: most }
  }
  /** All ids are read first: once some records are settled, the next page of those that are not would skip as many. */
  async function changeMany(found: object, { to, fields }: Change) {
    const { data: records } = await needed($api.postForm(listAt, { ...found, displayAll: 1, limit: -1 }))
    for (let done = 0; done < records.length; done += most) {
      const srid = records.slice(done, done + most).map(({ id }) => id).join()
      const answer = await $api.postForm(to, { srid, ...fields, displayAll: 1 }).catch(() => undefined)
      if (answer?.code === 1) continue
      then()
      return $Show.tell(`${answer?.msg ?? ''}\n${t('app.changedSoFar', { done, total: records.length })}`.trim())
    }
    $Show.success(t('info.handle-succ'))
    page.after(1000, then)
  }
  const hasAll = computed(() => list().rows.value.length > 0 && !list().isOutdated.value)

  async function act(ids: string) {
    const chosen = ids ? { srid: ids } : all()
    const total = list().total.value
    if (!ids && !await $Show.ask(t('info.check-actAll'), `${t('piece.scanCount')}: ${total}`)) return
    const labels = changes.map(({ label }) => label)
    const at = await chooseOption(ids && remove ? [...labels, t('system.del')] : labels, t('system.cancel'))
    if (at === undefined) return
    const change = changes[at]
    if (change && !('srid' in chosen) && total > most) await changeMany(chosen, change)
    else if (change) await send({ to: change.to, fields: { ...chosen, ...change.fields, displayAll: 1 } })
    else if (remove) remove()
  }
  return { act, canAct: (ids: string) => (ids ? changes.length > 0 || !!remove : changes.length > 0 && hasAll.value) }
}
interface Change { to: Endpoint<Fields, unknown>; fields: object }
