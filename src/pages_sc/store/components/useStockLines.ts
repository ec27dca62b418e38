import { computed, ref } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { productGetList } from '@/api/product'
import type { SpecStock, StockRecord, WarehouseChoice } from '@/api/records/stock'
import { getCollectionDetails, getSpecStock } from '@/api/stock'
import { $api, $common, $Show, $user, t } from '@/common'
import { countedLine, type PickedSpecLine } from '@/components/pickers/pickedSpec'
import { agrees, type NewRecord } from '@/composables/findAgain'
import { useSave, type Sending } from '@/composables/useSave'
import { useScan } from '@/composables/useScan'
import type { TextKey } from '@/locale'
import { shownValue } from '@/locale/values'
import { sum } from '@/plain/money'
import { wholeDays } from '@/plain/periods'
import { recount, type CountField } from '@/plain/quantity'
import { sameId } from '@/plain/records'
import { bookable, nextKey, ownWarehouse, stockLine, unitsOf, type StockLine } from './stockLines'

interface Options {
  /** The warehouse that all goods leave from. Without it, each line has its own. */
  source?: () => WarehouseChoice | undefined
  /** Goods leave the stock, so no more can be booked than there is. */
  isOut?: boolean
  checks?: () => string | undefined | false
  send: (lines: StockLine[]) => Sending<Booking>
  /** Sends what the server needs before that: see `useSave`. */
  first?: (lines: StockLine[], sent: Booking) => unknown
  /** The endpoint that `send` uses. */
  adds: Endpoint<Booking, unknown>
  toast: TextKey
  /** Called with the lines of each booking. */
  booked?: (lines: readonly StockLine[]) => void
}

/** The fields of all bookings by hand: their time, and usually their type. */
interface Booking { date: string; oper?: string }

/** How to find goods again that were booked by hand, if the answer was lost. `note` has their lines. */
export const lostBooking = (isLeaving: boolean): NewRecord<Booking, unknown, StockRecord, readonly Pick<StockLine, 'pid' | 'spid'>[]> => ({
  // By the day, since the server may note its own time for a sale.
  async like({ date, oper }, read, lines) {
    const day = date.slice(0, 10)
    const { list } = await read(getCollectionDetails, { ...wholeDays({ start: day, end: day }), eid: $user.id, page: 1, limit: -1 })
    // Goods that are taken out by hand may come from a box. A scan of a box usually has another type.
    const isByHand = (one: StockRecord) => !one.sinumber || (isLeaving && (!oper || one.oper === oper))
    return list.filter((one) => isByHand(one) && (one.in || one.out || one.srunit) < 0 === isLeaving && lines.some((line) => agrees(one, line, 'pid', 'spid')))
  },
  name: ({ oper, cname, pname, color, size, srunit }) => `${shownValue(oper)} ${cname} ${pname} ${color} ${size} ${Math.abs(srunit)}`,
  entered: ({ date }) => date,
  made: (records) => (records.length ? true : undefined),
})

type Search = [key: 'id' | 'barCode', value: string]

/** Manages goods that are scanned or picked, counted, and then booked together. Lines that could not be booked stay on the form. */
export function useStockLines({ source, isOut = false, checks, send, first, adds, toast, booked }: Options) {
  const lines = ref<StockLine[]>([])
  const mode = $user.buyType
  /** The product picker. It also opens after a scan if the product has several specs. */
  const picker = ref<{ openDialog: (...search: Partial<Search>) => void }>()

  function warehouseOf(line: StockLine): SpecStock | undefined {
    if (!source) return ownWarehouse(line)
    const from = source()
    return from && { ...from, stock: line.stocks.find(({ id }) => sameId(id, from.id))?.stock ?? 0 }
  }

  /** Reads the stock for some lines, and resolves with whether all of it could be read. */
  async function readStock(wanted: readonly StockLine[] = lines.value): Promise<boolean> {
    const answers = await $api.postAll(getSpecStock, wanted.map(({ pid, spid }) => ({ pid, spid })))
    const refused = answers.find((answer) => answer?.code !== 1)
    answers.forEach((answer, index) => {
      if (answer?.code !== 1) return
      const line = wanted[index]!
      // The warehouse in sight stays, even if the server now lists another one first.
      line.wid = ownWarehouse(line)?.id ?? line.wid
      line.stocks = answer.data
    })
    if (answers.includes(undefined)) $Show.error(t('info.error-tips102'))
    else if (refused) $Show.error(refused.msg)
    return answers.every((answer) => answer?.code === 1)
  }

  function add(picked: readonly PickedSpecLine[]) {
    const before = lines.value.length
    lines.value.push(...picked.map((spec) => stockLine(spec, mode)))
    return readStock(lines.value.slice(before))
  }

  const scan = useScan({ handle: find, once: true, repeats: () => true })
  async function find(text: string) {
    const search: Search = text.includes('id-') ? ['id', text.split('-')[1]!] : ['barCode', text]
    const answer = await $api.postForm(productGetList, { [search[0]]: search[1] })
    if (answer.code !== 1) return { refused: answer.msg }
    const [product, another] = answer.data
    if (!product || another) return { refused: t('info.error-tips068') }
    const [spec, ...others] = product.specs
    if (!spec || others.length) return picker.value?.openDialog(...search)
    const known = lines.value.filter((line) => sameId(line.pid, product.id) && sameId(line.spid, spec.id))
    for (const line of known) setCount(line, mode === 2 ? 'num' : 'count', (mode === 2 ? line.num : line.count) + 1)
    if (!known.length) await add([{ ...countedLine(product, spec, 1), img: product.img }])
    return { done: `${product.name} +1` }
  }

  function setCount(line: StockLine, field: CountField, value: number) {
    Object.assign(line, recount(line, field, value, mode, { perPack: line.goods.punit, isFree: true }))
  }
  const copy = (line: StockLine) => void lines.value.push({ ...line, key: nextKey() })
  const remove = (line: StockLine) => { lines.value = lines.value.filter((one) => one !== line) }

  const totals = computed(() => {
    const all = (amount: (line: StockLine) => number) => sum(lines.value.map(amount), 4)
    return {
      money: all((line) => unitsOf(line) * line.price),
      quantity: lines.value.length ? $common.changeNumberDesc(all(({ count }) => count), all(({ num }) => num), all(unitsOf)) : 0,
    }
  })

  let sent: StockLine[] = []
  const { save } = useSave({
    checks() {
      const wrong = checks?.()
      if (wrong) return wrong
      sent = bookable(lines.value, warehouseOf, isOut)
      if (sent.length) return
      if (!lines.value.some(unitsOf)) return 'info.error-tips079'
      void readStock()
      return 'app.notBooked'
    },
    send: () => ({ ...send(sent), note: sent }),
    first: (fields) => first?.(sent, fields),
    lost: { adds, ...lostBooking(isOut) },
    toast,
    delay: 0,
    stays: true,
    // A colleague may have taken some of the goods.
    reread: readStock,
    // Lines that were changed since are still to be booked. Keys start again after a restart, so the goods must match, too.
    wasSaved(_sent, _record, before) {
      lines.value = lines.value.filter((line) => !before.some((one) =>
        one.key === line.key && sameId(one.pid, line.pid) && sameId(one.spid, line.spid) && unitsOf(one) === unitsOf(line)))
      booked?.(before)
    },
    then() {
      booked?.(sent)
      return clear()
    },
  })

  /** Removes the booked lines. The others stay for the user to correct. */
  async function clear() {
    lines.value = lines.value.filter((line) => unitsOf(line) && !sent.includes(line))
    if (!lines.value.length) return
    await readStock()
    void $Show.tell(t('app.notBooked'))
  }

  return { lines, picker, scan, add, setCount, copy, remove, warehouseOf, totals, save, hasSource: !!source }
}
export type StockForm = ReturnType<typeof useStockLines>
