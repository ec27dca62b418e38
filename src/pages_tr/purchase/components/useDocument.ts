import { reactive, ref } from 'vue'
import { fromJson, type Endpoint, type Json, type NestedList, type NoFields, type Paging } from '@/api/endpoint'
import type { LineForm } from '@/api/material'
import { $api, $common, t } from '@/common'
import { expectSame } from '@/composables/expectSame'
import { agrees, isMine } from '@/composables/findAgain'
import { useRecord } from '@/composables/useRecord'
import { needed, useSave, type Draw, type Sending } from '@/composables/useSave'
import type { TextKey } from '@/locale'
import { usePage } from '@/shell/pages'
import { loadedLine, type Line, type StoredLine } from './documentLines'

/** What all documents of materials say of themselves. */
export interface DocumentHead { number: string; date: string; remark: string; mwid: number }

interface Stored {
  number: string
  cdate: string
  remark: string
  /** The warehouse, under either name. */
  wid?: number
  ware?: number
  /** Only some name it. */
  wareName?: string
  /** Of purchase orders and returns. */
  state?: number
  pays?: { id: number; money: number }[]
  detail: StoredLine[]
}

/** What all kinds send; some name their lines `data`. */
interface Sent { number: string; remark: string; detail?: Json<LineForm[]>; data?: Json<LineForm[]> }

/** What every list says of a document; only some name who wrote it. */
interface Listed { id: number; number: string; remark: string; ename?: string }

/** What tells one kind of document from another. */
export interface DocumentKind<Record> {
  /** Where a new one is sent. */
  adds: Endpoint<Sent, unknown>
  /** Of a new document, and of one that is edited. */
  titles: readonly [TextKey, TextKey]
  stored: Endpoint<{ id: number | string }, Record>
  /** Gives the next number. */
  numbers: Endpoint<NoFields, string>
  /** Where saved documents are found by their number, and the page that lists them. */
  list: Endpoint<Paging & { number?: string }, NestedList<Listed>>
  listPage: string
}

interface Options<Record> extends DocumentKind<Record> {
  /** 0 for a new document. */
  id: number
  /** Fills in what only this kind of document has. */
  fill?: (record: Record) => void
  checks?: () => string | undefined | false
  /** The form as the server takes it, of the lines that have a material and a quantity. */
  send: (head: DocumentHead, lines: Line[]) => Sending<Sent>
}

const specsIn = (lines: readonly Pick<LineForm, 'msid'>[]) => lines.map(({ msid }) => Number(msid)).sort().join()

/** What a save sends back of a document, and what colleagues book on it. */
const changeable = ({ number, cdate, remark, wid, ware, state, pays = [], detail }: Stored) => [
  number, cdate, remark, wid, ware, state, pays.map(({ id, money }) => [id, money]),
  detail.map(({ id, msid, amount, price, remark: note, complete }) => [id, msid, amount, price, note, complete]),
]

/** A purchase order, a return, an in-record or a requisition: new, or a stored one. `DocumentForm` shows it. */
export function useDocument<Record extends Stored>({ id, titles, stored, fill, numbers, list, listPage, adds, checks, send }: Options<Record>) {
  usePage().setTitle(() => t(titles[id ? 1 : 0]))

  const head = reactive({ number: '', date: $common.formatTime(new Date()), remark: '', mwid: '' as number | '' })
  const warehouse = ref('')
  const lines = ref<Line[]>([])
  const { record: seen, isReady, isLost, load } = useRecord(stored, () => (id ? { id } : undefined), {
    then: (record) => {
      const { number, cdate: date, remark, wid, ware, wareName = '', detail } = record
      Object.assign(head, { number, date, remark, mwid: wid ?? ware ?? '' })
      warehouse.value = wareName
      lines.value = detail.map(loadedLine)
      fill?.(record)
    },
  })

  const filledLines = () => lines.value.filter(({ mid, amount }) => mid && amount > 0)

  const { save } = useSave({
    isReady: () => isReady.value,
    checks: () => checks?.() || (!head.mwid && 'info.error-tips057') || (!filledLines().length && 'info.error-tips068'),
    async send(draw: Draw) {
      if (seen.value) expectSame(changeable(seen.value), changeable(await needed($api.postForm(stored, { id }))), load)
      const number = head.number || await draw(numbers)
      return send({ ...head, number, mwid: Number(head.mwid) }, filledLines())
    },
    lost: {
      adds,
      // Two people may have drawn the same number: the materials tell as well.
      like: async (sent, read) => {
        const { data } = await read(list, { number: sent.number, page: 1, limit: -1 })
        const found = data.filter((one) => isMine(one.ename) && agrees(one, sent, 'number', 'remark'))
        const records = await Promise.all(found.map((one) => read(stored, { id: one.id })))
        return found.filter((_one, at) => specsIn(records[at]!.detail) === specsIn(fromJson((sent.detail ?? sent.data)!)))
      },
      name: ({ number, remark, ename = '' }) => `${number} ${remark} ${ename}`,
    },
    delay: 2000,
    then: id ? undefined : () => void $common.goToPage(listPage),
  })
  return { id, head, warehouse, lines, isReady, isLost, load, save }
}
