import { onScopeDispose } from 'vue'

/** Calls `handle` before any element gets the event, until the component is gone. */
export function useWindowEvent<Name extends keyof WindowEventMap>(name: Name, handle: (event: WindowEventMap[Name]) => void) {
  addEventListener(name, handle, { capture: true })
  onScopeDispose(() => removeEventListener(name, handle, { capture: true }))
}
