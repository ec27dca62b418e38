import { computed } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { $Show, t } from '@/common'
import { useAction } from '@/composables/useAction'
import type { PagedList } from '@/composables/usePagedList'
import { joined } from '@/locale/phrase'
import { chooseOption } from '@/shell/overlay'

/** What the server changes at once when no record is ticked. */
const most = 1000

interface Options {
  /** The list in sight. */
  list: () => Pick<PagedList<{ id: number }>, 'rows' | 'total' | 'found' | 'isOutdated'>
  /** Where records are hidden and settled; false without the right to it. */
  hideAt: Endpoint<object, unknown> | false
  settleAt: Endpoint<object, unknown> | false
  /** Only what was ticked is deleted. */
  remove?: (() => void) | false
  then: () => void
}

/**
 * Shows, hides, settles and unsettles booked work: the records with these ids, joined by ",", or without any all that were
 * found. `canAct(ids)` says whether there is anything to choose.
 */
export function useWorkActions({ list, hideAt, settleAt, remove, then }: Options) {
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
  const hasAll = computed(() => list().rows.value.length > 0 && !list().isOutdated.value)

  async function act(ids: string) {
    const chosen = ids ? { srid: ids } : all()
    const count = Math.min(list().total.value, most)
    if (!ids && !await $Show.ask(t('info.check-actAll'), `${t('piece.scanCount')}: ${count}`)) return
    const labels = changes.map(({ label }) => label)
    const at = await chooseOption(ids && remove ? [...labels, t('system.del')] : labels, t('system.cancel'))
    if (at === undefined) return
    const change = changes[at]
    if (change) await send({ to: change.to, fields: { ...chosen, ...change.fields, displayAll: 1 } })
    else if (remove) remove()
  }
  return { act, canAct: (ids: string) => (ids ? changes.length > 0 || !!remove : changes.length > 0 && hasAll.value) }
}
interface Change { to: Endpoint<object, unknown>; fields: object }
