import { books } from './books'
import { footers } from './data/store'
import { wholeOrder } from './orders'
import { document } from './server'
import { listed } from './table'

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

/** What the columns of a sales order are called and show; columns that are not here stay empty. */
const columns: Record<string, [head: string, cell: (line: ReturnType<typeof wholeOrder>['detail'][number], index: number) => unknown]> = {
  index: ['序号', (_line, index) => index + 1], pnumber: ['货号', (line) => line.pnumber], prod: ['品名', (line) => line.pname],
  color: ['颜色', (line) => line.color], size: ['尺码', (line) => line.size], punit: ['装箱数', (line) => line.punit],
  amount: ['数量', (line) => line.amount],
  parts: ['零头', (line) => line.parts], unit: ['总数', (line) => line.unit], price: ['单价', (line) => line.price],
  money: ['总金额', (line) => line.sumPrice],
  remark: ['备注', (line) => line.remark],
}

for (const path of ['/emp/print/printOrder', '/emp/print/printOrderGroup']) {
  document(path, ({ id, columns: wanted, template }) => {
    const found = books.orders.find(id)
    if (!found) return page('订单不存在', [], [])
    const order = wholeOrder(found)
    const chosen = listed(wanted).flatMap((name) => (columns[name] ? [columns[name]] : []))
    return page(`销售单 ${order.number} ${order.customer?.name ?? ''}`, chosen.map(([head]) => head),
      order.detail.map((line, index) => chosen.map(([, cell]) => cell(line, index))), template)
  })
}
for (const [path, title] of [
  ['printCustomerPayment', '客户对账单'], ['printOrderSend', '发货单'], ['printPlan', '生产计划单'], ['printStockDetail', '出库明细'],
  ['printStockReport', '出库汇总'],
]) document(`/emp/print/${path}`, ({ template }) => page(title!, ['演示公司暂无此单据内容'], [], template))
