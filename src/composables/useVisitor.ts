import { onScopeDispose } from 'vue'
import { visitWith } from '@/common/request'
import { pages, usePage } from '@/shell/pages'

/**
 * For a page that a link opens for a visitor without an account, who proves their identity in another way. `visitWith(token)`
 * adds the token of that proof to every request until the page is closed. The device never stores it. `askAgain` is called when
 * the server no longer accepts the token; by default the page starts again.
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
