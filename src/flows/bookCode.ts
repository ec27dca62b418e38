import type { Endpoint } from '@/api/endpoint'
import { addOrderSend, addProductSend, type SendForm } from '@/api/order'
import { addOutboundRecord } from '@/api/product'
import type { SendLineForm } from '@/api/records/order'
import { $Show, $user, t } from '@/common'
import { journal, subjectOf } from '@/common/journal'
import { RequestFailed } from '@/common/request'
import { deliver, type Refusal } from '@/composables/deliver'
import { to } from '@/composables/useSave'
import { momentText } from '@/plain/dates'
import { sum } from '@/plain/money'

/**
 * Books a scanned code. Resolves with what was booked, or with the refusal for `useScan`.
 *
 * After a lost answer the code is sent again, since the server takes a box only once. `isPart` is for codes that it takes several
 * times, such as for a part of a box: then the next scan first tells the user which code got no answer.
 */
export async function bookCode<Fields, Data>(
  endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>, code: number | string, isPart = false,
): Promise<{ data: Data } | Refusal> {
  const note = { code, time: momentText(Date.now()) }
  const subject = subjectOf(endpoint, isPart ? 'part' : code)
  const last = isPart && journal.unanswered(subject)
  if (last && !await $Show.ask(t('app.partUnsure', last.note as typeof note))) {
    // The user is told only once.
    journal.strike(last)
    throw new RequestFailed()
  }
  const outcome = await deliver(to(endpoint, fields, note), 'again', subject)
  return 'record' in outcome ? { data: outcome.record } : outcome
}

const linesOf = (fields: unknown) => JSON.parse((fields as SendForm).detail) as (SendLineForm & { amount?: number })[]

/**
 * Resolves with whether a box may be shipped to a customer. If a shipment that was entered by hand got no answer, the user decides once:
 * the box may have left with it. An empty `cid` stands for the customer that the server finds for the box.
 */
export async function mayShip(cid: number | ''): Promise<boolean> {
  const shipment = journal.list().find(({ isSettled, subject, fields }) => {
    const { cid: buyer, generateSend } = fields as { cid?: number; generateSend?: 1 }
    const isShipped = [addOrderSend, addProductSend].some((endpoint) => subject.startsWith(endpoint)) && 'detail' in (fields as object)
    const isSold = subject.startsWith(addOutboundRecord) && generateSend
    if (isSettled || !(isShipped || isSold)) return false
    // A shipment by product has a customer in each line.
    const buyers = buyer ? [buyer] : linesOf(fields).map((line) => line.cid)
    return !cid || buyers.some((one) => !one || one === cid)
  })
  if (!shipment) return true
  const taken = linesOf(shipment.fields).flatMap((line) => [line.amount ?? line.sendUnit, ...(line.otherPos ?? []).map(({ sendUnit }) => sendUnit)])
  const count = `${sum(taken)}${$user.unit}`
  const isSure = await $Show.ask(t('app.perhapsShipped', { time: momentText(shipment.at), count }))
  if (isSure) journal.settle(shipment)
  return isSure
}
