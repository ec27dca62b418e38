import { fromJson, type Json } from '@/api/endpoint'
import { addOrderSend, addProductSend } from '@/api/order'
import { addOutboundRecord } from '@/api/product'
import type { SendLineForm } from '@/api/records/order'
import { $Show, $user, t } from '@/common'
import { journal, type Unanswered } from '@/common/journal'
import { momentText } from '@/plain/dates'
import { sum } from '@/plain/money'

/** A request for goods that leave in the quantities which the user has typed. */
interface ByHand {
  cid?: number
  /** 1 = a sale: the goods are also shipped. */
  generateSend?: 1
  detail?: Json<(SendLineForm & { amount?: number })[]>
}
const isShipment = ({ endpoint, fields }: Unanswered<ByHand>) =>
  endpoint === addOrderSend || endpoint === addProductSend || (endpoint === addOutboundRecord && !!fields.generateSend)

/**
 * Resolves with whether boxes may be shipped to a customer. If a shipment that was entered by hand got no answer, the user decides once:
 * they may have left with it. An empty `cid` stands for the customer that the server finds for a box.
 */
export async function mayShip(cid: number | ''): Promise<boolean> {
  for (const shipment of (journal.list() as Unanswered<ByHand>[]).filter(isShipment)) {
    const lines = fromJson(shipment.fields.detail!)
    // A shipment by product has a customer in each line.
    const buyers = shipment.fields.cid ? [shipment.fields.cid] : lines.map((line) => line.cid)
    if (shipment.isSettled || (cid && !buyers.some((buyer) => !buyer || buyer === cid))) continue
    const taken = lines.flatMap((line) => [line.amount ?? line.sendUnit, ...(line.otherPos ?? []).map(({ sendUnit }) => sendUnit)])
    if (!await $Show.ask(t('app.perhapsShipped', { time: momentText(shipment.at), count: `${sum(taken)}${$user.unit}` }))) return false
    journal.settle(shipment)
  }
  return true
}
