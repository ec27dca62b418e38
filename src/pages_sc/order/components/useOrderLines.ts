import { computed, shallowRef, type Ref } from 'vue'
import { editOrderDetail, setOrderDetailValid } from '@/api/order'
import { productDetail } from '@/api/product'
import type { Order, OrderDetail } from '@/api/records/order'
import type { Product } from '@/api/records/product'
import { $api, $Show, $user, t } from '@/common'
import { subjectOf } from '@/common/journal'
import { RequestFailed, SessionEnded } from '@/common/request'
import type { PickedSpecLine } from '@/components/pickers/pickedSpec'
import { deliver, showRefusal } from '@/composables/deliver'
import { expectSame, stopChanged } from '@/composables/expectSame'
import { to, type Sending } from '@/composables/useSave'
import { packSize } from '@/plain/quantity'
import { sameId } from '@/plain/records'
import { isOrdered } from '@/flows/orders/orderTotals'

/**
 * Manages the lines of an order. Changes to saved lines are sent at once. New lines wait here, with ids below 0, until the order
 * is saved, even if it is read again meanwhile. `renew` reads the order before a line is changed, `reload` after a lost answer.
 */
export function useOrderLines(order: Ref<Order | undefined>, renew: () => Promise<Order>, reload: () => Promise<unknown>) {
  const added = shallowRef<OrderDetail[]>([])
  const lines = computed(() => [...added.value, ...(order.value?.detail ?? []).filter(isOrdered)])
  let lastId = 0
  /** When a line was last removed. */
  let removedAt = -Infinity

  /** Returns a line as the server takes it. Some servers leave `valid` out, but remove a line that comes back without it. */
  const sentFields = ({ id, pid, spid = 0, unit, price, valid, remark }: OrderDetail) =>
    ({ id, pid, spid, unit, price, valid: isOrdered({ valid }) ? 1 : 0, remark } as const)

  /**
   * Changes a saved line, unless a colleague has changed it: the server replaces the whole line, and would undo that. The order is
   * read before, and not again afterwards: each request holds up the next tap on +.
   */
  async function send(line: OrderDetail, edit: Partial<OrderDetail>) {
    const { detail } = await renew()
    const now = detail.find(({ id }) => id === line.id)
    expectSame(sentFields(line), now && sentFields(now))
    const fields = sentFields({ ...line, ...edit })
    // What a colleague has shipped since must stay on the order, or nobody pays it.
    if (now!.sended > line.sended && now!.sended > (fields.valid ? fields.unit : 0)) stopChanged()
    const form: Sending = fields.valid ? to(editOrderDetail, fields) : to(setOrderDetailValid, { ids: line.id, valid: 0 })
    try {
      const outcome = await deliver(form, 'again', subjectOf(form.endpoint, JSON.stringify(form.fields)))
      if ('refused' in outcome) showRefusal(outcome)
      else order.value = { ...order.value!, detail: detail.map((one) => (one === now ? { ...now, ...edit } : one)) }
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error
      await reload()
    }
  }

  async function change(line: OrderDetail, edit: Partial<Pick<OrderDetail, 'unit' | 'price'>>) {
    if (line.id > 0) await send(line, edit)
    else added.value = added.value.map((one) => (one.id === line.id ? { ...one, ...edit } : one))
  }

  async function remove(line: OrderDetail) {
    if (line.id > 0) await send(line, { valid: 0 })
    else added.value = added.value.filter(({ id }) => id !== line.id)
    removedAt = performance.now()
  }

  async function askRemove(line: OrderDetail) {
    if (line.id < 0 || await $Show.ask(t('info.order-del'), `${line.pname} ${line.color} ${line.size}`)) await remove(line)
  }

  /** Sets the units of a line, never to fewer than were shipped. A line with 0 units is removed. */
  async function setUnits(line: OrderDetail, units: number) {
    if (units < line.sended || units === line.unit) return
    // The user taps "-1" until the line is gone. The last tap was not meant for the next line, which has just moved there.
    if (performance.now() - removedAt < 500) return
    await (units > 0 ? change(line, { unit: units }) : remove(line))
  }

  /** Adds lines at today's prices, for the specs that the user has picked of one product. */
  async function add(picked: readonly PickedSpecLine[]) {
    const id = picked[0]?.id
    if (!id) return
    const isThere = lines.value.some(({ pid, spid = 0 }) => sameId(pid, id) && picked.some((one) => sameId(one.spid || 0, spid)))
    if (isThere && !await $Show.ask(t('info.check-repetition'), picked[0]!.name)) return
    const product = await readProduct(id)
    if (!product) return
    const fresh = picked.flatMap(({ spid, count }): OrderDetail[] => {
      const spec = product.specs.find((one) => sameId(one.id, spid))
      if (!spec) return []
      const punit = packSize(spec.unit)
      return [{
        id: --lastId, pid: product.id, spid: spid || 0, img: product.img, pname: product.name, pnumber: product.number, pspec: product.spec,
        color: spec.color, size: spec.size, price: spec.price, retail: spec.retail, punit, packing: product.packing, basePack: product.basePack,
        unit: $user.buyType === 2 ? count : count * punit, amount: 0, parts: 0, valid: 1, sended: 0, sendedAmount: 0, sendedParts: 0, remark: '',
      }]
    })
    added.value = [...fresh.reverse(), ...added.value]
  }

  /** Reads a product. After a failure the user can try again, and so keep what was counted. */
  async function readProduct(id: number): Promise<Product | undefined> {
    const answer = await $api.postForm(productDetail, { id }).catch((error: unknown) => { if (error instanceof SessionEnded) throw error })
    if (answer?.code === 1) return answer.data
    return await $Show.ask(answer?.msg || t('app.notRead'), t('app.readAgain')) ? readProduct(id) : undefined
  }

  return { added, lines, change, askRemove, setUnits, add }
}
