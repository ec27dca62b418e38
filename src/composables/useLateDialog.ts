import { nextTick, shallowRef } from 'vue'
import { tellFailure } from '@/common/failure'

/** What a component exposes. Generic components are functions, others are classes. */
type Exposed<Dialog> = Dialog extends abstract new (...args: never) => infer Instance ? Instance
  : Dialog extends (props: never, context: never, expose: (exposed: infer Instance) => void, ...rest: never) => unknown ? Instance : never

/**
 * A dialog that is loaded when it is first opened, so that pages stay light: `<component :is="late.component.value"
 * v-if="late.component.value" :ref="late.dialog" />`. If it cannot be loaded, the user is told, and the next tap tries again.
 */
export function useLateDialog<Dialog extends object>(fetch: () => Promise<{ default: Dialog }>) {
  const component = shallowRef<Dialog>()
  const dialog = shallowRef<Exposed<Dialog>>()

  /** Resolves with the dialog once it is on the page, or with undefined if it could not be loaded. */
  async function get(): Promise<Exposed<Dialog> | undefined> {
    try {
      component.value ??= (await fetch()).default
    } catch (error) {
      tellFailure(error)
    }
    await nextTick()
    return dialog.value
  }
  return { component, dialog, get }
}
