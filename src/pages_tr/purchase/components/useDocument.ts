import { computed, ref, type Ref } from 'vue'
import type { Endpoint, NestedList, NoFields, Paging } from '@/api/endpoint'
import { $common, t } from '@/common'
import { alike } from '@/composables/findAgain'
import { useEdits } from '@/composables/useEdits'
import { useSave, type Draw, type Sending } from '@/composables/useSave'
import type { TextKey } from '@/locale'
import { usePage } from '@/shell/pages'
import { loadedLine, type Line, type StoredLine } from './documentLines'

/** The fields that all material documents have. */
export interface DocumentHead { number: string; date: string; remark: string; mwid: number }

interface Stored {
  number: string
  cdate: string
  remark: string
  /** The id of the warehouse has one of these two names. */
  wid?: number
  ware?: number
  /** Only some documents contain it. */
  wareName?: string
  detail: StoredLine[]
}

/** The fields that all kinds send. */
interface Sent { number: string; remark: string }

/** What the lists contain of a document. They differ in the names of its author and its date. */
interface Listed extends Partial<Record<'supplyName' | 'wareName' | 'ename' | 'empName' | 'date' | 'cdate', string>> { id: number; number: string; remark: string }

/** What differs between the kinds of documents. */
export interface DocumentKind<Record> {
  /** Adds a new document. */
  adds: Endpoint<Sent, unknown>
  /** The page's title for a new document, and for an edited one. */
  titles: readonly [TextKey, TextKey]
  stored: Endpoint<{ id: number | string }, Record>
  /** Returns the next number. */
  numbers: Endpoint<NoFields, string>
  /** Finds saved documents by their number. `listPage` is the page that lists them. */
  list: Endpoint<Paging & { number?: string }, NestedList<Listed>>
  listPage: string
}

interface Options<Record, Own> extends DocumentKind<Record> {
  /** 0 for a new document. */
  id: number
  /** The fields that only this kind of document has, and what they hold of a stored one. */
  own?: Ref<Own>
  ownOf?: (record: Record) => Own
  checks?: () => string | undefined | false
  /** Returns the form to send. `lines` are those with a material and a quantity. */
  send: (head: DocumentHead, lines: Line[]) => Sending<Sent>
}

/** Manages a purchase order, a return, an in-record or a requisition, new or stored. `DocumentForm` shows it. */
export function useDocument<Record extends Stored, Own = undefined>(
  { id, titles, stored, own, ownOf, numbers, list, listPage, adds, checks, send }: Options<Record, Own>,
) {
  usePage().setTitle(() => t(titles[id ? 1 : 0]))

  const head = ref({ number: '', date: $common.formatTime(new Date()), remark: '', mwid: '' as number | '', warehouse: '' })
  const lines = ref<Line[]>([])
  const form = computed({
    get: () => ({ head: head.value, lines: lines.value, own: own?.value }),
    set: (edited) => {
      head.value = edited.head
      lines.value = edited.lines
      if (own) own.value = edited.own!
    },
  })
  const { isReady, isLost, load, renew } = useEdits(stored, () => (id ? { id } : undefined), form, (record) => {
    const { number, cdate: date, remark, wid, ware, wareName: warehouse = '', detail } = record
    return { head: { number, date, remark, mwid: wid ?? ware ?? '' as const, warehouse }, lines: detail.map(loadedLine), own: ownOf?.(record) }
  })

  const filledLines = () => lines.value.filter(({ mid, amount }) => mid && amount > 0)

  const { save } = useSave({
    isReady: () => isReady.value,
    checks: () => checks?.() || (!head.value.mwid && 'info.error-tips057') || (!filledLines().length && 'info.error-tips068'),
    prepare: renew,
    async send(draw: Draw) {
      const { date, remark, mwid } = head.value
      const number = head.value.number || await draw(numbers)
      return send({ number, date, remark, mwid: Number(mwid) }, filledLines())
    },
    lost: {
      adds,
      like: (sent, read) => alike(read(list, { number: sent.number, page: 1, limit: -1 }), sent, 'number'),
      name: ({ supplyName = '', wareName = '', remark, number, ename, empName = ename ?? '', cdate = '', date = cdate }) =>
        `${supplyName} ${wareName} ${remark} ${number} ${empName} ${date.slice(5, 16)}`,
    },
    delay: 2000,
    then: id ? undefined : () => void $common.goToPage(listPage),
  })
  return { id, head, lines, isReady, isLost, load, save }
}
