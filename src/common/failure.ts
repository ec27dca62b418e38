import { t } from '@/locale/translate'
import { addEntry } from '@/shell/entries'
import { TransportError } from '@/shell/http'
import { NewVersion } from '@/shell/lateFiles'
import { RequestFailed } from './request'
import { $Show } from './show'

/**
 * Tells the user about an error that no page has handled. Says nothing of a failed request, since the user knows already.
 * `address`: the page that should open.
 */
export function tellFailure(error: unknown, address = location.hash) {
  if (error instanceof RequestFailed) return
  if (error instanceof NewVersion) return void offerNewVersion(address)
  console.error(error)
  $Show.error(t(error instanceof TransportError ? 'info.error-tips102' : 'app.unexpected'), false)
}

async function offerNewVersion(address: string) {
  if (!await $Show.ask(t('app.newVersion'))) return
  if (location.hash !== address) await addEntry(address)
  location.reload()
}
