import { computed, reactive, ref, watch } from 'vue'
import { json, type Endpoint } from '@/api/endpoint'
import type { SendForm } from '@/api/order'
import type { NotSendOrderDetail, SendLineForm } from '@/api/records/order'
import { $api, $common, $user, t } from '@/common'
import { RequestFailed } from '@/common/request'
import { tellChanged } from '@/composables/expectSame'
import { useRecord, type Asked } from '@/composables/useRecord'
import { needed, useSave, type Sending } from '@/composables/useSave'
import { wholeList } from '@/composables/wholeList'
import { sum } from '@/plain/money'
import { sameId } from '@/plain/records'
import { renewedPlaces, warehouseOf, type ShipLine } from './shipLines'
import { shipOptions, type ShipOptions } from './shipOptions'

interface Options<Fields> {
  endpoint: Endpoint<Fields, NotSendOrderDetail[]>
  /** The request fields, such as the customer. Returns undefined until that is chosen. */
  fields: () => Asked<NoInfer<Fields>> | undefined
  line: (detail: NotSendOrderDetail) => ShipLine
  /** Returns a line as the server takes it. A line without units is not sent. `withStock`: the goods leave the stock. */
  form: (line: ShipLine, withStock: boolean) => SendLineForm
  send: (form: SendForm) => Sending
  /** The id of the customer, if all lines have the same one. */
  cid?: number
  /** The options of the shipment, if the page keeps them for further lines. */
  options?: ShipOptions
  /**
   * Called if no line is left to ship: when the page opens, after a shipment, and once the user has read that a colleague was quicker.
   * Not after a refusal or a lost answer: "all shipped" would sound as if these goods had left.
   */
  ifDone?: () => void
}

/**
 * Loads order lines that wait to be shipped, for a customer, a product or a warehouse, and saves the shipment that the user makes
 * from them.
 */
export function useShipLines<Fields>({ endpoint, fields, line, form, send, cid, options = reactive(shipOptions()), ifDone }: Options<Fields>) {
  const lines = ref<ShipLine[]>([])
  const show = (details: readonly NotSendOrderDetail[]) => { lines.value = details.map(renewed) }
  const { isReady, isLost, load } = useRecord(endpoint, fields, {
    then(details) {
      show(details)
      if (!details.length && !isReady.value) ifDone?.()
    },
  })
  // Whoever adds goods has typed the quantities of the others.
  watch(fields, (asked) => { if (!asked) lines.value = [] })
  const list = { ...wholeList(lines, ({ detail }) => detail.odid), isEmpty: computed(() => isReady.value && !lines.value.length) }

  /**
   * Returns a line as the user has left it. If part of it was shipped in the meantime, only its warehouse stays: whoever chooses the
   * warehouses first would else ship from another one. If its warehouse has no goods left and is no longer offered, the line starts anew.
   */
  function renewed(detail: NotSendOrderDetail): ShipLine {
    const now = line(detail)
    const before = lines.value.find((one) => sameId(one.detail.odid, detail.odid))
    if (!before || (warehouseOf(before) && !warehouseOf({ ...before, detail }))) return now
    const isTyped = (before.count || before.num) && before.detail.notSendUnit === detail.notSendUnit
    if (isTyped) return { ...before, detail, places: before.places.length ? renewedPlaces(before.places, detail.posW) : [] }
    return before.wid ? { ...now, wid: before.wid, negative: before.negative } : now
  }

  /** Shows the lines as if the page had just been opened, and reads them again, after a shipment. */
  async function startAgain() {
    lines.value = lines.value.map(({ detail }) => line(detail))
    if (await load() && !lines.value.length) ifDone?.()
  }

  const need = computed(() => {
    const total = (name: 'notSendAmount' | 'notSendParts' | 'notSendUnit') => sum(lines.value.map(({ detail }) => detail[name]))
    return $common.changeNumberDesc(total('notSendAmount'), total('notSendParts'), total('notSendUnit'))
  })

  const chosen = () => lines.value.map((one, index) => ({ line: one, number: index + 1, form: form(one, options.stockInfo) }))
    .filter((one) => (one.line.count > 0 || one.line.num > 0) && one.form.sendUnit > 0)
  const forms = () => json(chosen().map((one) => one.form))

  /** Returns a message about the last line that ships more than is available, if the company forbids that. */
  function excess() {
    if ($user.PositiveAstkUnit !== 1) return
    const last = chosen().filter((one) => !one.line.places.length && one.form.sendUnit > one.line.detail.astkUnit).at(-1)
    return last && t('info.error-tips048a') + last.number + t('info.error-tips048c')
  }

  /**
   * Reads the lines again before they are shipped. If a colleague has shipped or taken some of the chosen goods since, the save ends. The
   * server may not notice: some companies ship more than was ordered.
   */
  async function expectUnshipped() {
    const wanted = forms()
    show(await needed($api.postForm(endpoint, fields()!)))
    if (forms() === wanted) return
    await tellChanged()
    if (!lines.value.length) ifDone?.()
    throw new RequestFailed()
  }

  const { save } = useSave({
    isReady: () => !isLost.value,
    checks: () => excess() ?? (!chosen().length && 'info.error-tips068'),
    send: () => send({
      contact: '', date: $common.formatTime(new Date()), remark: options.remark, stock: options.stockInfo ? 1 : 0, stockIn: options.stockIn ? 1 : 0,
      complete: options.completed ? 0 : 1, upStockDate: options.upStockDate ? 1 : 0, detail: forms(),
    }),
    lost: { show: load },
    about: () => cid,
    prepare: expectUnshipped,
    toast: 'info.send-succ',
    stays: true,
    then: startAgain,
  })
  return { lines, list, options, need, isReady, isLost, load, startAgain, save }
}
