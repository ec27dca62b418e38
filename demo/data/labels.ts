/*
 * Turns short field lists into finished label templates: placed elements with sample texts, plus a
 * preview picture. A design says which fields stand beside the code and which below it. The
 * positions follow from the paper's height, and the preview is drawn from those same elements, so
 * layout and picture cannot drift apart. All of it is computed once at load, one paper size at a
 * time over the designs, and ends up in the two exported records.
 */
import type { PrintTemplate, TemplateElement } from '../../src/api/records/label'

/**
 * With `useLabel` the preview puts the label and a colon before the sample, as in 货号:RB6140. The
 * fields of wxSendList leave it out because their samples already carry the words.
 */
type Field = [id: number, code: string, label: string, sample: string, useLabel?: 1]
/**
 * A code leaves room for four fields beside it and two below. Without a code, `beside` has to be
 * empty and `below` must not be, since its length alone sets the line height.
 */
interface Design { qr?: [id: number, code: string]; beside: Field[]; below: Field[] }

const name: Field = [202, 'pname', '品名', '软底平底鞋']
const article: Field = [203, 'pnumber', '货号', 'RB6140', 1]
const spec: Field = [206, 'spec', '规格', '黑色-38']
const serial: Field = [201, 'number', '码序号', 'J17240', 1]
const count: Field = [212, 'numdesc', '数量', '12双', 1]
const instruction: Field = [208, 'snumber', '指令单号', '157157', 1]
const customer: Field = [207, 'cname', '客户名称', '杭州金履鞋城', 1]

/** By the key under which the company keeps a family's templates. */
const designs: Record<string, Design> = {
  wxPrintSetList: {
    qr: [2, 'qcode'], beside: [name, article, spec, serial],
    below: [[210, 'ename', '操作人', '李秀英', 1], [230, 'srdate', '生产日期', '2026-01-01', 1]],
  },
  wxPiecePrintList: { qr: [1, 'code'], beside: [name, article, spec, count], below: [instruction, serial] },
  wxProductList: { qr: [3, 'ids'], beside: [name, article], below: [[215, 'price', '批发价', '88元', 1], [217, 'unitDesc', '装箱数', '12双/件', 1]] },
  wxSendList: {
    beside: [],
    below: [
      [218, 'area', '到站', '到站：浙江省杭州市'], [219, 'username', '收件人', '收件人：刘美玲'], [220, 'telephone', '电话', '电话：13900000501'],
      [221, 'trans', '货运', '货运：德邦物流'], [222, 'packDesc', '总件数', '总件数：10件'],
    ],
  },
  wxProductionPrintList: {
    qr: [5, 'code'], beside: [name, article, spec, [237, 'pack', '扎数', '1扎']], below: [[240, 'snumber', '床号', '157157', 1], count],
  },
  wxStockPrintList: { qr: [5, 'code'], beside: [name, article, spec, count], below: [customer, serial] },
  wxMaterialPrintList: {
    qr: [5, 'code'],
    beside: [[242, 'mname', '材料名称', '头层黄牛皮'], [241, 'mnumber', '材料编号', 'M0001', 1], [243, 'spec1', '属性1', '黑色'], [244, 'spec2', '属性2', '1.2mm']],
    below: [[245, 'amount', '数量', '50', 1], serial],
  },
}

/** All in tenths of a millimetre: a code at the left, fields beside it, the others over the whole width below. */
function template(title: string, millimetres: { width: number; height: number }, { qr, beside, below }: Design): PrintTemplate {
  const lines = qr ? 6 : below.length
  // 30 tenths are kept back from the height. 60 × 40 mm with a code gives (400 - 30) / 6, rounded
  // down to 61 per line.
  const step = Math.floor((millimetres.height * 10 - 30) / lines)
  const fontSize = millimetres.width >= 80 ? 2 : 1
  const field = ([id, code, label, text, useLabel]: Field, x: number, line: number): TemplateElement => ({
    id, type: 0, code, label, text, hide: false, x, y: 20 + line * step, width: 24 * fontSize, height: 24 * fontSize, fontSize, exRange: 0,
    rotate: 0, vertical: 0, useLabel: useLabel ?? 0, select: false,
  })
  // Keeps the code at least 24 tenths above the fifth line, where the fields below begin. A step
  // of 61 gives size 5: the code reaches from y 20 to 220, and that line starts at 264.
  const size = Math.floor((4 * step - 24) / 40)
  const elements = [
    ...(qr ? [{
      id: qr[0], type: 1, code: qr[1], label: '二维码', text: '', hide: false, x: 20, y: 20, width: 40 * size, height: 40 * size,
      fontSize: size, exRange: 20, select: false,
    }] : []),
    ...beside.map((one, line) => field(one, 40 + 40 * size, line)),
    ...below.map((one, line) => field(one, 20, line + (qr ? 4 : 0))),
  ]
  return { name: title, ...millimetres, fontValue: '', exquisite: false, image: preview(millimetres, elements), element: elements }
}

function preview({ width, height }: { width: number; height: number }, elements: TemplateElement[]): string {
  // SVG places text by its baseline, hence `y + tall` where the element itself counts from its top
  // edge.
  const shapes = elements.map(({ type, x, y, width: side, height: tall, label, text, useLabel }) => (type === 1
    ? `<path d="M${x} ${y}h${side}v${side}h-${side}z" fill="none" stroke="#333" stroke-width="14" stroke-dasharray="14 8"/>`
      + `<rect x="${x + side / 4}" y="${y + side / 4}" width="${side / 2}" height="${side / 2}" fill="#333"/>`
    : `<text x="${x}" y="${y + tall}" font-size="${tall}" fill="#333">${useLabel ? `${label}:` : ''}${text}</text>`))
  // The viewBox is in tenths of a millimetre too, so element positions go in unscaled; it also
  // clips the oversized white background.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width * 10} ${height * 10}">`
    + `<path fill="#fff" d="M0 0h9999v9999H0z"/>${shapes.join('')}</svg>`
  // Without the encoding, the # of the first colour would end the data URL.
  return `data:image/svg+xml,${encodeURIComponent(picture)}`
}

const each = (title: string, size: { width: number; height: number }) =>
  Object.fromEntries(Object.entries(designs).map(([key, design]) => [key, [template(title, size, design)]]))

/**
 * The spread also brings a 60 × 40 wxSendList; the larger one must come after it to replace it.
 */
export const companyLabels = {
  ...each('标准标签', { width: 60, height: 40 }), wxSendList: [template('发货标签', { width: 100, height: 70 }, designs.wxSendList!)],
}
/** The ready-made ones that every company may take over. */
export const systemLabels: Record<string, PrintTemplate[]> = each('大标签', { width: 80, height: 50 })
