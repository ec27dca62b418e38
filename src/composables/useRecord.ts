import { onActivated, onDeactivated, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { $api, $Show } from '@/common'
import { lastLoss } from '@/common/request'

/** The company may be named, as on pages that links open. */
export type Asked<Fields> = Fields & { cmp?: number | string }

interface Options<Data> {
  /** Fills a form with what has come. A record without a form is read again on return after a lost answer. */
  then?: (record: Data) => void
  /**
   * For a record that may not exist yet, which servers also tell by a refusal: its form then opens with what this puts
   * in. Only a lost request holds it back.
   */
  ifNone?: () => void
  /** One of many figures that load in the background: no mask, and no word about a refusal. */
  quiet?: boolean
  /** The pages that open above this one may change the record. */
  reloadOnReturn?: boolean
}

/**
 * What a page shows when it is no list. `<ReadAgain v-if="isLost" @click="load" />` stands where it could not be read.
 *
 * Fields that change, such as a month, are given by a function. With them the record is emptied and asked for anew, so
 * that no figure ever stands under the name of another month. A function that gives nothing asks for nothing: the form
 * of a new record. `isReady` says that a form may be filled in and saved.
 *
 * A record that could not be read again stays as it was, for what was typed beside it. Whoever lets it be changed shows
 * `ReadAgain` in its place: the next change would bring back what was there before.
 */
export function useRecord<Fields, Data>(
  endpoint: Endpoint<Fields, Data> | (() => Endpoint<Fields, Data>),
  fields?: Asked<NoInfer<Fields>> | (() => Asked<NoInfer<Fields>> | undefined),
  { then, ifNone, quiet, reloadOnReturn }: Options<NoInfer<Data>> = {},
) {
  const wanted = () => (typeof fields === 'function' ? (fields as () => Asked<Fields> | undefined)() : fields ?? {} as Asked<Fields>)
  const path = () => (typeof endpoint === 'function' ? endpoint() : endpoint)
  const record = shallowRef<Data>()
  const isReady = ref(false)
  const isLost = ref(false)
  let newest = 0
  let readAt = 0

  async function load() {
    const own = ++newest
    readAt = Date.now()
    const asked = wanted()
    const send = quiet ? $api.postUnshown : $api.postForm
    const answer = asked && await send(path(), asked).catch(() => undefined)
    if (own !== newest) return
    const hasCome = answer?.code === 1 && answer.data !== null
    const isNone = !!answer && !hasCome && !!ifNone
    isLost.value = !!asked && !hasCome && !isNone
    if (hasCome) {
      record.value = answer.data
      then?.(answer.data)
    } else if (isNone) {
      record.value = undefined
      ifNone()
    } else if (answer && !quiet) {
      $Show.error(answer.code === 1 ? '' : answer.msg)
    }
    // Last: a form that could not be filled in would be saved empty.
    isReady.value ||= !isLost.value
  }

  // Compared as text: the function makes its fields anew all the time.
  watch([() => JSON.stringify(wanted()), path], ([asked]) => {
    record.value = undefined
    isReady.value = asked === undefined
    isLost.value = false
    void load()
  }, { immediate: true })
  // What was lost is asked for again, such as when the session had ended and the user has signed in.
  let wasAway = false
  onDeactivated(() => { wasAway = true })
  onActivated(() => {
    const isOutdated = !then && !ifNone && lastLoss.at > readAt
    if (wasAway && (reloadOnReturn || isLost.value || isOutdated)) void load()
  })
  onScopeDispose(() => { newest++ })
  return { record, isReady, isLost, load }
}

/** For a picker beside a record: another choice asks for another record, the present one reads it again. */
export const chooseOrReload = <Value>(chosen: Ref<Value>, load: () => unknown) => (next: Value) => {
  if (next === chosen.value) void load()
  else chosen.value = next
}
