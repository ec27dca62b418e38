import './shell/oldBrowsers'
import { createApp } from 'vue'
import App from './App.vue'
import { isOfTab, isSecretKey } from './common/accounts'
import { tellFailure } from './common/failure'
import { $Show } from './common/show'
import { setLanguage, t } from './locale/translate'
import { followOtherTab, startNavigation } from './navigation'
import { blockKeys, dialog, isBlocked } from './shell/overlay'
import { openStorage, storage } from './shell/storage'
import './style.css'

addEventListener('unhandledrejection', (event) => {
  event.preventDefault()
  tellFailure(event.reason)
})
// The browser's own remarks, such as on a box that was measured twice, come without an error.
addEventListener('error', ({ error }) => { if (error) tellFailure(error) })
// A scanner ends its code with Enter: that would press the button once more that was tapped last.
addEventListener('click', ({ target, detail }) => {
  if (detail > 0 && target instanceof Element) target.closest('button')?.blur()
}, { capture: true })

/** Its question closes with every page, and comes back until somebody has read it. */
async function tellUnkept() {
  while (isBlocked.value || dialog.value || !await $Show.tell(t('app.notKept'))) await new Promise((resolve) => { setTimeout(resolve, 500) })
}

async function start() {
  // Without its settings the app would talk to another server, without its styles stand bare. index.html offers another try.
  const hasStyles = getComputedStyle(document.documentElement).getPropertyValue('--accent')
  if (window.settings === null || !hasStyles) throw new Error('A file of the start is missing')
  await Promise.all([
    openStorage({ isSecret: isSecretKey, isOfTab, onForeignChange: followOtherTab, onUnkept: tellUnkept }),
    setLanguage(storage.get('language')),
  ])
  blockKeys()
  const app = createApp(App)
  app.config.errorHandler = (error) => tellFailure(error)
  await startNavigation()
  app.mount('#app')
}

void start()
