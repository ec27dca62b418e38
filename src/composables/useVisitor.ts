import { onScopeDispose } from 'vue'
import { visitWith } from '@/common/request'

/**
 * For a page that a link opens to somebody without an account, who proves in another way who it is: `visitWith(token)` puts
 * the token of that proof into every request, until the page is left. The device never stores it.
 */
export function useVisitor() {
  onScopeDispose(() => visitWith(''))
  return { visitWith }
}
