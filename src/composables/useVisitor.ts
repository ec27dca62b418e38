import { onScopeDispose } from 'vue'
import { visitWith } from '@/common/request'
import { pages, usePage } from '@/shell/pages'

/**
 * For a page that a link opens to somebody without an account, who proves in another way who it is: `visitWith(token)` puts
 * the token of that proof into every request, until the page is left. The device never stores it. `askAgain` is called when the
 * server no longer knows it; unless given, the page starts again.
 */
export function useVisitor(askAgain?: () => void) {
  const { path, query } = usePage()
  function startAgain() {
    visitWith('')
    void pages.relaunch(path, query)
  }
  onScopeDispose(() => visitWith(''))
  return { visitWith: (token: string) => visitWith(token, askAgain ?? startAgain) }
}
