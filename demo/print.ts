/*
 * Registers the pages that can be printed, which happens as the module loads. Each document call
 * ties a path to a function that gets the request's fields as text, looks up rows in the books and
 * hands them to table, directly or through sold. There the requested column names are narrowed to
 * those in heads, and page turns the result into HTML. A path registered again would replace the
 * earlier entry silently.
 */
import { books } from './books'
import { footers, printing } from './data/store'
import { goodsOf } from './goods'
import { search } from './lists'
import { soldTo } from './money'
import { customerNames, employeeName, warehouseName } from './names'
import { wholeOrder } from './orders'
import { document } from './server'
import { keptLine, linesIn, sendLineRow } from './shipping'
import { listed } from './table'

/**
 * One pass replaces all four signs, so the ampersand of a new entity isn't escaped again. Null and
 * undefined give empty text.
 */
const escaped = (text: unknown) => String(text ?? '').replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)
const row = (cells: unknown[], tag: 'td' | 'th' = 'td') => `<tr>${cells.map((cell) => `<${tag}>${escaped(cell)}</${tag}>`).join('')}</tr>`

const page = (title: string, heads: string[], rows: unknown[][], template?: string) => `<!doctype html>
<meta charset="utf-8"><title>${escaped(title)}</title>
<style>
body { font: 14px sans-serif; margin: 24px }
h1 { font-size: 20px; text-align: center }
table { width: 100%; border-collapse: collapse }
td, th { border: 1px solid #999; padding: 4px }
</style>
<h1>${escaped(title)}</h1><table>${row(heads, 'th')}${rows.map((cells) => row(cells)).join('')}</table>
${(footers.find(({ id }) => id === Number(template))?.detail.footers ?? []).map((line) => `<p>${escaped(line)}</p>`).join('')}`

/** What columns are called; one that a document's rows don't know stays empty. */
const heads: Partial<Record<string, string>> = {
  index: '序号', sdate: '开单时间', completeDate: '发货时间', date: '日期', pnumber: '货号', prod: '品名', pname: '品名', color: '颜色', size: '尺码', spec: '辅助属性',
  punit: '装箱数', amount: '数量', parts: '零头', unit: '总数', cancelUnit: '退货', price: '单价', money: '总金额', remark: '备注', oremark: '订单备注', wname: '仓库',
  cname: '客户', ename: '操作人员', oper: '业务类型', inAmount: '入库数量', outAmount: '出库数量',
}
type Line = { pname: string; color: string; size: string; sumPrice?: number }
const table = (title: string, lines: Line[], wanted = '', template?: string) => {
  // Columns come out in the order asked for, and names missing from heads drop out: index,foo,unit
  // leaves index and unit. The assertion on heads further down rests on this filter.
  const chosen = listed(wanted).filter((name) => heads[name])
  const rows = lines.map((line, index) => {
    // The line is spread first, so index counts from 1 whatever the line holds under that name.
    // spec reads like red-38 and stays blank without a color.
    const cells: Record<string, unknown> = { ...line, index: index + 1, prod: line.pname, money: line.sumPrice, spec: line.color && `${line.color}-${line.size}` }
    return chosen.map((name) => cells[name])
  })
  return page(title, chosen.map((name) => heads[name]!), rows, template)
}

/** What was sold, less what came back unless that has a column. */
const sold = (title: string, lines: (Line & Parameters<typeof keptLine>[0])[], wanted = '', template?: string) =>
  table(title, listed(wanted).includes('cancelUnit') ? lines : lines.map(keptLine), wanted, template)

for (const path of ['/emp/print/printOrder', '/emp/print/printOrderGroup']) {
  document(path, ({ id, columns, template }) => {
    const found = books.orders.find(id)
    // An unknown id still prints, as a page with this title and an empty table.
    if (!found) return page('订单不存在', [], [])
    const order = wholeOrder(found)
    return sold(`${printing.orderTitle} ${order.number} ${order.customer?.name ?? ''}`, order.detail, columns, template)
  })
}
document('/emp/print/printCustomerPayment', ({ cid, columns, template, ...filter }) =>
  sold(`客户对账单 ${customerNames(Number(cid)).cname}`, soldTo(Number(cid), filter), columns, template))
document('/emp/print/printOrderSend', ({ id, columns, template }) => {
  const { number = '', cid = 0 } = books.shipments.find(id) ?? {}
  return sold(`发货单 ${number} ${customerNames(cid).cname}`, linesIn(Number(id)).map(sendLineRow), columns, template)
})
document('/emp/print/printPlan', ({ id, template }) => {
  const { number, items } = books.plans.find(id) ?? { number: '', items: [] }
  // The columns are fixed here whatever the request asks for, and item goes last so that its
  // fields win over those of the goods.
  return table(`生产计划单 ${number}`, items.map((item) => ({ ...goodsOf(item.pid, item.spid), ...item })), 'index,pnumber,prod,color,size,unit', template)
})
for (const [path, title] of [['printStockDetail', '出库明细'], ['printStockReport', '出库汇总']] as const) {
  // Both paths print the same rows under different titles, at most 200. The sign of unit picks the
  // column: -12 gives inAmount 0 and outAmount 12, while 30 gives 30 and 0.
  document(`/emp/print/${path}`, ({ ids, start, end, columns, template }) => table(title, search(books.movements.rows, { id: ids, start, end }).slice(0, 200).map((move) => ({
    ...goodsOf(move.pid, move.spid), ...customerNames(move.cid), ename: employeeName(move.eid), wname: warehouseName(move.wid), date: move.date, oper: move.oper,
    inAmount: Math.max(0, move.unit), outAmount: Math.max(0, -move.unit),
  })), columns, template))
}
