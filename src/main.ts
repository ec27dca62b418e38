import './shell/oldBrowsers'
import { createApp } from 'vue'
import App from './App.vue'
import { isOfTab, isSecretKey } from './common/accounts'
import { tellFailure } from './common/failure'
import { journal } from './common/journal'
import { $Show } from './common/show'
import { setLanguage, t } from './locale/translate'
import { followOtherTab, startNavigation } from './navigation'
import { dragByMouse } from './shell/mouse'
import { blockKeys, dialog, isBlocked } from './shell/overlay'
import { openStorage, storage } from './shell/storage'
import './style.css'

addEventListener('unhandledrejection', (event) => {
  event.preventDefault()
  tellFailure(event.reason)
})
// Events without an error are only warnings of the browser, such as the one about a `ResizeObserver` loop.
addEventListener('error', ({ error }) => { if (error) tellFailure(error) })
// Takes the focus from a tapped button. Scanners end each code with Enter, which would press the button again.
addEventListener('click', ({ target, detail }) => {
  if (detail > 0 && target instanceof Element) target.closest('button')?.blur()
}, { capture: true })

/** Tells the user that nothing can be stored. The message closes when the page changes, and returns until the user confirms it. */
async function tellUnkept() {
  while (isBlocked.value || dialog.value || !await $Show.tell(t('app.notKept'))) await new Promise((resolve) => { setTimeout(resolve, 500) })
}

async function start() {
  // Without its settings the app would use the wrong server, and without its styles it is unusable. index.html offers another try.
  const hasStyles = getComputedStyle(document.documentElement).getPropertyValue('--accent')
  if (!window.settings || !hasStyles) throw new Error('A file of the start is missing')
  await Promise.all([
    openStorage({ isSecret: isSecretKey, isOfTab, onForeignChange: followOtherTab, onUnkept: tellUnkept }),
    setLanguage(storage.get('language')),
  ])
  journal.tidy()
  blockKeys()
  dragByMouse()
  const app = createApp(App)
  app.config.errorHandler = (error) => tellFailure(error)
  await startNavigation()
  app.mount('#app')
}

// Tells index.html that this file has arrived whole.
document.body.dataset.began = 'true'
void start()
