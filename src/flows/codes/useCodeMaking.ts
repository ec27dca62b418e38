import { ref, shallowRef, watch, type Ref } from 'vue'
import { json, type Endpoint, type NestedList, type Paging } from '@/api/endpoint'
import type { OrderChoice } from '@/api/order'
import type { Goods } from '@/api/records/product'
import { $api, $Show, t } from '@/common'
import { isAsSent } from '@/composables/findAgain'
import { useRecord } from '@/composables/useRecord'
import { needed, useSave, type Sending } from '@/composables/useSave'
import { specName } from '@/plain/records'

/** The codes to make for one spec: how many units each stands for, and how many codes. */
export interface CodeLine {
  /** Identifies the line: several lines may have the same spec. */
  key: number
  pid: number
  spid: number | ''
  /** The order line, if the codes are made for one. */
  odid: number | ''
  name: string
  number: string
  spec: string
  price?: number
  unit: number | ''
  copies: number | ''
  /** The bundle's name. */
  pack?: string
  remark?: string
}
type NewLine = Omit<CodeLine, 'key'>

interface Options<Picked, Code, OrderLines> {
  panel: Ref<boolean>
  /** Makes a line for the picked goods. `former` is the line that it replaces. */
  toLine: (picked: Picked, former: CodeLine | undefined, lines: readonly CodeLine[]) => NewLine
  /** For codes that can also be made for an order's open lines. */
  order?: { endpoint: Endpoint<{ oid: number }, OrderLines>; toLines: (answer: OrderLines) => NewLine[] }
  /** Tells whether a line gives codes. The others are left out. */
  counts: (line: CodeLine) => boolean
  /** The endpoints that `send` may use. */
  makes: readonly Endpoint<unknown, Code[]>[]
  send: (lines: CodeLine[], order?: OrderChoice) => Sending<unknown, Code[]>
  /** The list of codes, the newest first. After a lost answer the new codes are looked for there. */
  list: Endpoint<Partial<Paging>, NestedList<Code>>
  /** Fields that every request for that list needs. */
  listed?: object
  /** Fields that limit that list to the product of a line. */
  ofProduct: (line: CodeLine) => object
  isOf: (code: Code, line: CodeLine) => boolean
  made: (codes: Code[]) => void
}

interface MadeCode { id: number; number: string; snumber?: string; date?: string; cdate?: string }

let lastKey = 0
const keyed = (line: NewLine): CodeLine => ({ key: ++lastKey, ...line })

/** Makes codes for products that the user picks one by one, or for an order's lines. `CodePanel` shows the form. */
export function useCodeMaking<Picked, Code extends MadeCode, OrderLines = never>(options: Options<Picked, Code, OrderLines>) {
  const lines = ref<CodeLine[]>([])
  const order = shallowRef<OrderChoice>()
  // Clears the lines at once: until the new order's lines have loaded, no codes may be made for the former order.
  watch(() => order.value?.id, () => { lines.value = [] }, { flush: 'sync' })
  const ordered = options.order && useRecord(options.order.endpoint, () => order.value && { oid: order.value.id }, {
    then: (answer) => { lines.value = options.order!.toLines(answer).map(keyed) },
  })
  const readOrder = () => needed($api.postForm(options.order!.endpoint, { oid: order.value!.id }))
  // The user may have scrapped codes of the order since the panel was closed. Otherwise the lines stay as they were typed.
  watch(options.panel, async (isShown) => {
    const seen = ordered?.record.value
    if (isShown && seen && json(await readOrder()) !== json(seen)) void ordered.load()
  })
  /** What the order still lacks of the goods in the form. */
  const lacking = (answer: OrderLines) => options.order!.toLines(answer)
    .filter(({ odid }) => lines.value.some((line) => line.odid === odid)).map(({ odid, unit, copies }) => [odid, unit, copies])

  function choose(picked: Picked, former?: CodeLine) {
    const line = options.toLine(picked, former, lines.value)
    if (former) Object.assign(former, line)
    else lines.value.push(keyed(line))
  }
  const remove = ({ key }: CodeLine) => { lines.value = lines.value.filter((line) => line.key !== key) }

  const { take, ownIds } = useMadeCodes(options.made)
  const { save } = useSave({
    panel: options.panel,
    checks: () => !lines.value.some(options.counts) && t('system.noData'),
    send: () => {
      const counted = lines.value.filter(options.counts)
      const sending = options.send(counted, order.value)
      const [first] = counted
      const isOneProduct = counted.every(({ number }) => number === first!.number)
      return { ...sending, note: {
        // One line for each code, and the filter that keeps older codes out of the list.
        wanted: counted.flatMap((line) => Array<CodeLine>(Number(line.copies)).fill({ ...line })),
        among: order.value ? { onumber: order.value.onumber } : isOneProduct ? options.ofProduct(first!) : {},
        earlier: ownIds(),
      } }
    },
    // A colleague may have made the same codes since the order was chosen.
    first: () => order.value && ordered?.expectUnchanged(lacking),
    lost: {
      adds: options.makes,
      like: async (fields, read, { wanted, among, earlier }) => {
        const snumber = (fields as { snumber?: string }).snumber?.trim()
        const { data } = await read(options.list, { ...options.listed, ...among, page: 1, limit: wanted.length + 200 })
        return data.filter((code) => !earlier.includes(code.id) && (!snumber || !code.snumber || code.snumber === snumber)
          && wanted.some((line) => options.isOf(code, line)))
      },
      // The user has never seen the numbers of these codes.
      name: (code, _fields, { wanted }) => {
        const { name, spec, unit } = wanted.find((line) => options.isOf(code, line))!
        return `${name} ${spec} ×${unit}`
      },
      entered: ({ date, cdate = date }) => cdate,
      made: (codes, _fields, { wanted }) => (codes.length ? printable(codes, wanted.length) : undefined),
    },
    // The panel still has its lines when it is opened again.
    wasSaved: (_sent, codes, { wanted }) => {
      lines.value = lines.value.filter((line) => !wanted.some((one) => json(one) === json(line)))
      return take(codes)
    },
    toast: 'info.create-succ',
    delay: 1200,
    // The server may have made the codes although the answer was lost.
    reread: () => options.made([]),
    then: (codes, isFound) => {
      order.value = undefined
      lines.value = []
      const hint = take(codes)
      if (isFound && hint) void $Show.tell(t(hint))
    },
  })
  return { lines, order, ordered: ordered && { isLost: ordered.isLost, load: ordered.load }, choose, remove, save }
}
export type CodeMaking<Picked> = ReturnType<typeof useCodeMaking<Picked, MadeCode>>

/**
 * Remembers the codes that were made on this visit: after a lost answer, only others like them may be the lost ones. `take` has new
 * codes printed. It may get none after a lost answer, if nobody knows for certain which they are. Then it returns what to tell the user.
 */
export function useMadeCodes<Code extends { id: number }>(print: (codes: Code[]) => void) {
  const own = new Set<number>()
  function take(codes: Code[]) {
    for (const { id } of codes) own.add(id)
    print(codes)
    return codes.length ? undefined : 'app.printFromList'
  }
  return { take, ownIds: () => [...own] }
}

/**
 * Returns the codes whose labels are printed after a lost answer, in the order in which they were made. There are none if others like
 * them are in the list, since a colleague may have made some: then the user chooses in the list.
 */
export const printable = <Code>(codes: readonly Code[], made: number) => (codes.length === made ? [...codes].reverse() : [])

/** Tells whether a code stands for the goods and the quantity of a line. */
export const isCodeOf = (code: Goods & { unit: number }, { number, spec, unit }: CodeLine) =>
  code.pnumber === number && specName(code) === spec && isAsSent(code.unit, unit)
