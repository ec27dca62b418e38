import './shell/oldBrowsers'
import { createApp } from 'vue'
import App from './App.vue'
import { isSecretKey } from './common/accounts'
import { RequestFailed } from './common/request'
import { setLanguage } from './locale/translate'
import { followOtherTab, startNavigation } from './navigation'
import { blockKeys } from './shell/overlay'
import { openStorage, storage } from './shell/storage'
import './style.css'

// A request without an answer has told the user so; a page that waited for it has nothing to add.
addEventListener('unhandledrejection', (event) => { if (event.reason instanceof RequestFailed) event.preventDefault() })
// A scanner ends its code with Enter: that would press the button once more that was tapped last.
addEventListener('click', ({ target, detail }) => {
  if (detail > 0 && target instanceof Element) target.closest('button')?.blur()
}, { capture: true })

async function start() {
  await Promise.all([openStorage(isSecretKey, followOtherTab), setLanguage(storage.get('language'))])
  blockKeys()
  const app = createApp(App)
  app.config.errorHandler = (error) => { if (!(error instanceof RequestFailed)) console.error(error) }
  await startNavigation()
  app.mount('#app')
}

void start()
