import { ref } from 'vue'
import type { Answer, Endpoint, Exactly } from '@/api/endpoint'
import { $api, $common, $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'
import type { TextKey } from '@/locale'
import { usePage } from '@/shell/pages'

interface Options<Fields, Data, Sent> {
  /** false while the record that is edited has not arrived: saving then would wipe it. */
  isReady?: () => boolean
  /** The first thing that is wrong with the form, as a key or a text. */
  checks?: () => string | undefined | false | null
  endpoint: () => Endpoint<Fields, Data>
  fields: () => Exactly<Sent, Fields> | Promise<Exactly<Sent, Fields>>
  toast?: TextKey
  /** Whether the record is there all the same: asked before it is sent again after a lost answer. */
  arrived?: () => Promise<boolean>
  /** What must not wait for the toast: the user may leave meanwhile. */
  saved?: () => void
  /** Milliseconds between the toast and what follows. */
  delay?: number
  /** What follows a success; going back one page when left out. */
  then?: () => void
}

/** Saves a form once: from the tap until the page or panel is gone, a second tap only hears that the first is at work. */
export function useSave<Fields, Data, const Sent extends Fields>(options: Options<Fields, Data, Sent>) {
  const page = usePage()
  const isBusy = ref(false)
  /** Sent, and nobody knows what became of it. */
  let isInDoubt = false

  async function save() {
    if (isBusy.value) return $Show.error(t('info.error-tips086'))
    if (options.isReady?.() === false) return
    const wrong = options.checks?.()
    if (wrong) return $Show.error(t(wrong as TextKey))
    isBusy.value = true
    try {
      if (!isInDoubt || !await options.arrived?.()) {
        const fields = await options.fields() as Fields & { cmp?: number }
        isInDoubt = true
        const answer = await $api.postForm(options.endpoint(), fields)
        isInDoubt = false
        if (answer.code !== 1) {
          isBusy.value = false
          return $Show.error(answer.msg)
        }
      }
      isInDoubt = false
      options.saved?.()
      $Show.success(t(options.toast ?? 'info.handle-succ'))
      page.after(options.delay ?? 1000, () => {
        if (!options.then) return $common.goBack()
        isBusy.value = false
        options.then()
      })
    } catch {
      isBusy.value = false
    }
  }
  return { save, isBusy }
}

/** What `fields` need from the server first, such as the next free number. A refusal is shown and ends the save. */
export async function needed<Data>(asked: Answer<Data> | Promise<Answer<Data>>): Promise<Data> {
  const answer = await asked
  if (answer.code === 1) return answer.data
  $Show.error(answer.msg)
  throw new RequestFailed()
}
