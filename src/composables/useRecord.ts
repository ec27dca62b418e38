import { onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { $api, $Show } from '@/common'
import { lastLoss } from '@/common/request'
import { onReturn } from '@/shell/pages'
import { expectSame } from './expectSame'
import { needed } from './useSave'

/** The fields of a request. Pages that open from a link also name the company. */
export type Asked<Fields> = Fields & { cmp?: number | string }

interface Options<Data> {
  /** Fills a form with the record. Only a record without a form is read again when the user returns after a lost answer. */
  then?: (record: Data) => void
  /**
   * For a record that may not exist yet, which some servers answer with a refusal: fills the form with its first values. The form
   * then opens unless the request was lost.
   */
  ifNone?: () => void
  /** For one of many figures that load in the background: shows no loading mask and no refusals. */
  quiet?: boolean
  /** Reads the record again when the user returns from a page that may have changed it. */
  reloadOnReturn?: boolean
}

/**
 * Loads a record, or other data that is not a list. Show `<ReadAgain v-if="isLost" @click="load" />` where it could not be read.
 *
 * Pass `fields` as a function if they change, such as a month. Each change clears the record and loads the new one, so that no
 * figure stands under the name of another month. If the function returns undefined, nothing is loaded: the form is for a new
 * record. `isReady` says that the form can be filled in and saved.
 *
 * If a record cannot be read again, the old one stays, together with what the user has typed beside it. A page where the user can
 * change the record shows `ReadAgain` in its place: a change to the old record would undo newer ones.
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

  /** Resolves with whether it has read the record. */
  async function load(): Promise<boolean> {
    const own = ++newest
    readAt = Date.now()
    const asked = wanted()
    const send = quiet ? $api.postUnshown : $api.postForm
    const answer = asked && await send(path(), asked).catch(() => undefined)
    if (own !== newest) return false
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
    // This comes last: if filling in the form fails, the user must not save it empty.
    isReady.value ||= !isLost.value
    return !isLost.value
  }

  /** For `prepare` or `first` in `useSave`: ends the save if `part` of the record has changed since it was read. */
  async function expectUnchanged(part: (data: Data) => unknown = (data) => data) {
    expectSame(part(record.value!), part(await needed($api.postForm(path(), wanted()!))), load)
  }

  // Compares the fields as text, since the function returns a new object each time.
  watch([() => JSON.stringify(wanted()), path], ([asked]) => {
    record.value = undefined
    isReady.value = asked === undefined
    isLost.value = false
    void load()
  }, { immediate: true })
  // Repeats a request that failed, such as when the session had ended and the user has signed in again.
  onReturn(() => {
    const isOutdated = !then && !ifNone && lastLoss.at > readAt
    if (reloadOnReturn || isLost.value || isOutdated) void load()
  })
  onScopeDispose(() => { newest++ })
  return { record, isReady, isLost, load, expectUnchanged }
}

/**
 * Handles the choice in a picker beside a record: a new value loads another record, the present value reads the same record
 * again.
 */
export const chooseOrReload = <Value>(chosen: Ref<Value>, load: () => unknown) => (next: Value) => {
  // A period is a new object each time.
  if (JSON.stringify(next) === JSON.stringify(chosen.value)) void load()
  else chosen.value = next
}
