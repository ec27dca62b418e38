/*
 * Compares print jobs with the exact commands in the three printer languages, so that a changed
 * space, order or line break fails. `printer` builds a label of 40 by 30 mm from a few elements,
 * and `sent` joins its segments into the text that goes out. `content` prints one record in each
 * language and cuts off the frame by a fixed number of lines, so it must change along with the
 * frames.
 */
import { expect, test } from 'vitest'
import type { LabelFamily, PrinterLanguage, PrintItem, PrintTemplate, TemplateElement } from '@/api/records/label'
import type { PrintSegment } from '@/plain/base64gb2312'
import { labelPrinter, type Printing } from './commands'

/**
 * The default height of 48 tenths of a millimetre becomes 38 dots, which is the bar height where a
 * test sets none.
 */
const element = (fields: Partial<TemplateElement>): TemplateElement =>
  ({ id: 0, type: 0, label: '', text: '', x: 0, y: 0, width: 48, height: 48, fontSize: 1, ...fields })
const printer = (elements: Partial<TemplateElement>[], options: Partial<Omit<Printing, 'template'>> & Partial<PrintTemplate> = {}) => {
  // What remains after these four are fields of the template, which replace the defaults below.
  const { language = 1, family = 2, own, codeLink, ...template } = options
  return labelPrinter({
    template: { name: '', width: 40, height: 30, fontValue: '', image: '', element: elements.map(element), ...template },
    family, language, codeLink, own: own ?? { ptime: '2026-03-05 09:04:07', company: '', printname: '', printnumber: '' },
  })
}
const sent = (segments: PrintSegment[]) => segments.map(({ str }) => str).join('')
/** What stands between the frames of a TSPL, a CPCL and a ZPL label. */
const content = (elements: Partial<TemplateElement>[], record: PrintItem, options: Parameters<typeof printer>[1] = {}) =>
  ([[1, 4, 1], [2, 2, 3], [3, 4, 2]] as const).map(([language, head, foot]) =>
    sent(printer(elements, { language, ...options }).printSetType(record, 1)).split('\r\n').slice(head, -1 - foot))

/**
 * Positions are in tenths of a millimetre and print as four fifths of that in dots: 100, 50
 * becomes 80, 40.
 */
const shoe = [{ code: 'pname', x: 100, y: 50 }, { type: 1, code: 'ids', x: 200, y: 50, fontSize: 3 }]
const record = { pname: 'ABC', ids: 'id-7' }

test.each<[string, PrinterLanguage, string[]]>([
  ['TSPL', 1, [
    'SIZE 40 mm,30 mm', 'GAP 2 mm,0', 'DIRECTION 0', 'CLS',
    'TEXT 80,40,"0",0,1,1,"ABC"', 'QRCODE 160,40,H,3,A,0,"id-7"', 'PRINT 1',
  ]],
  ['CPCL', 2, [
    '! 130 200 200 240 1', 'SETMAG 0 0', 'SETMAG 1 1', 'T 4 0 80 40 ABC',
    'B QR 160 40 M 2 U 3', 'MA,id-7', 'ENDQR', 'SETMAG 0 0', 'FORM', 'PRINT',
  ]],
  ['ZPL', 3, [
    '^XA', '^CI14', '^CW1,E:SIMSUN.TTF', '^PW320',
    '^FO80,40^A1N,20,20^FDABC^FS', '^FO160,40^BQ,2,3^FH^FD^FDM,id-7^FS', '^PQ1', '^XZ',
  ]],
])('a label in %s', (_name, language, lines) => {
  const segments = printer(shoe, { language }).printSetType(record, 1)
  expect(sent(segments)).toBe(lines.map((line) => `${line}\r\n`).join(''))
  // The data of a QR code travels in a segment of type 2, apart from the command around it, even
  // though the joined text does not show this.
  expect(segments.filter(({ type }) => type === 2)).toEqual([{ str: 'id-7', type: 2 }])
})

test('nothing in a template begins a command of its own', () => {
  // `Number` makes NaN of this text, which becomes 0, so the element falls back on its default
  // size. The cast is needed because the type allows only numbers.
  const size = '2\r\nPRINT 99' as unknown as number
  const job = sent(printer([{ code: 'pname', fontSize: size }, { type: 1, code: 'ids', fontSize: size }], { fontValue: '4\r\nPRINT 99' })
    .printSetType(record, 1))
  expect(job.split('\r\n').filter((line) => line.startsWith('PRINT'))).toEqual(['PRINT 1'])
})

test('two labels in a row', () => {
  // Three copies fill two rows, the last label being printed twice. Both rows are equal, so they
  // go out once with a count of 2. The right label is shifted by 8 * (40 + 2) = 336 dots, from 80
  // to 416.
  const three = printer(shoe, { language: 3 }).printLabels([{ record, copies: 3 }], true)
  expect(sent(three).split('\r\n')).toEqual([
    '^XA', '^CI14', '^CW1,E:SIMSUN.TTF', '^PW656',
    '^FO80,40^A1N,20,20^FDABC^FS', '^FO160,40^BQ,2,3^FH^FD^FDM,id-7^FS',
    '^FO416,40^A1N,20,20^FDABC^FS', '^FO496,40^BQ,2,3^FH^FD^FDM,id-7^FS', '^PQ2', '^XZ', '',
  ])
})

test.each([
  ['A2 B3', ['AA1', 'BB2']],
  ['A3 B1', ['AA1', 'AB1']],
  ['A5', ['AA3']],
  ['', []],
])('%s in two columns', (wanted, rows) => {
  // Each entry is taken apart by character, a name and a count, so counts have one digit.
  const labels = wanted.split(' ').filter(Boolean).map(([pname, copies]) => ({ record: { pname }, copies: Number(copies) }))
  const job = sent(printer([{ code: 'pname' }]).printLabels(labels, true))
  // Reduces each job to the first letters of its left and right label and the number of its
  // copies, such as "AB1".
  const found = job.split('^XZ').slice(0, -1).map((label) => [...label.matchAll(/\^FD(.)|\^PQ(\d+)/g)].map(([, a, b]) => a ?? b).join(''))
  expect(found).toEqual(rows)
})

test('every kind of element', () => {
  const elements = [
    { type: 2, code: 'pcode', x: 15, y: 105, height: 100, fontSize: 2 },
    { type: 3, width: 396, height: 299, fontSize: 0 },
    { type: 4, text: '小心', x: 10, y: 20, fontSize: 2, rotate: 1, vertical: 1 },
    { code: 'size', x: 5, y: 6, vertical: 1 },
    { code: 'allProcesses', x: 5, y: 6, fontSize: 2, vertical: 1, useLabel: 1, label: '工序' },
    { code: 'SPColorNote', label: '颜色', useLabel: 1 },
    { code: 'ptime', useLabel: 1 },
    { code: 'remark', useLabel: 1, label: '备注' },
    { code: 'color', hide: true },
  ] as const
  // The remark of 0 counts as empty and prints nothing, not even its caption. The empty colour
  // note gives way to the colour.
  const item = { pcode: 690, size: '42', allProcesses: '裁断,针车', color: '黑', colorNote: '', remark: 0 }
  expect(content([...elements], item)).toEqual([
    [
      'BARCODE 12,84,"128",80,2,0,1,1,"690"',
      'BOX 0,0,316,239,1',
      'TEXT 8,16,"0",90,2,2,"小心"',
      'TEXT 4,4,"0",0,1,1,"4"', 'TEXT 4,28,"0",0,1,1,"2"',
      'TEXT 4,4,"0",0,2,2,"裁断"', 'TEXT 4,52,"0",0,2,2,"针车"',
      'TEXT 0,0,"0",0,1,1,"颜色:黑"',
      'TEXT 0,0,"0",0,1,1,"2026-03-05 09:04:07"',
    ],
    [
      'SETMAG 1 1', 'BARCODE-TEXT 7 0 1', 'BARCODE 128 1 1 80 12 84 690', 'BARCODE-TEXT OFF',
      'BOX 0 0 316 239 1',
      'SETMAG 2 2', 'T90 4 0 8 16 小心',
      'SETMAG 1 1', 'T 4 0 4 4 4', 'SETMAG 1 1', 'T 4 0 4 28 2',
      'SETMAG 2 2', 'T 4 0 4 4 裁断', 'SETMAG 2 2', 'T 4 0 4 52 针车',
      'SETMAG 1 1', 'T 4 0 0 0 颜色:黑',
      'SETMAG 1 1', 'T 4 0 0 0 2026-03-05 09:04:07',
    ],
    [
      '^FO12,84^BY2^BCN,80,Y,N,N^FD690^FS',
      '^FO0,0^GB316,239,1^FS',
      '^FO8,16^A1R,40,40^FD小心^FS',
      '^FO4,4^A1N,20,20^FD4^FS', '^FO4,28^A1N,20,20^FD2^FS',
      '^FO4,4^A1N,40,40^FD裁断^FS', '^FO4,52^A1N,40,40^FD针车^FS',
      '^FO0,0^A1N,20,20^FD颜色:黑^FS',
      '^FO0,0^A1N,20,20^FD2026-03-05 09:04:07^FS',
    ],
  ])
})

test('what a family and a template change', () => {
  const head = (language: PrinterLanguage, options: Parameters<typeof printer>[1]) =>
    sent(printer([], { language, ...options }).printSetType({}, 1)).split('\r\n')[0]
  // The first number drops by 4 for each millimetre of width and stops at 0 instead of turning
  // negative.
  expect([30, 72, 73].map((width) => head(2, { width }))).toEqual(
    ['! 170 200 200 240 1', '! 2 200 200 240 1', '! 0 200 200 240 1'])
  const captioned = [{ code: 'pname', label: '品名', useLabel: 1 as const }]
  // Family 3 prints no captions, and its CPCL font is 0 where the others get 4.
  expect(content(captioned, record, { family: 3 })[1]).toEqual(['SETMAG 1 1', 'T 0 0 0 0 ABC'])
  expect(content(captioned, record, { fontValue: 'TSS24' })[0]).toEqual(['TEXT 0,0,"TSS24",0,1,1,"品名:ABC"'])

  const code = (family: LabelFamily) =>
    content([{ type: 1, code: 'code' }], { code: 'x1' }, { family, codeLink: 'https://erp/code/' })[0]![0]
  // The link is put in front of the code only for these families, although all seven are given
  // one.
  expect([0, 1, 2, 3, 4, 5, 6].filter((family) => code(family as LabelFamily)!.endsWith('"https://erp/code/x1"'))).toEqual([1, 4, 5])

  const height = (exRange: number, exquisite: boolean) =>
    content([{ code: 'pname', fontSize: 2, exRange }], record, { exquisite })[2]![0]!.match(/N,(\d+)/)![1]
  // From 10 to 1499 `exRange` is the height itself, in either mode. Outside that range the font
  // size of 2 counts, times 10 in fine mode and times 20 otherwise.
  expect([9, 10, 1499, 1500].map((exRange) => height(exRange, true))).toEqual(['20', '10', '1499', '20'])
  expect([9, 10, 1499, 1500].map((exRange) => height(exRange, false))).toEqual(['40', '10', '1499', '40'])
  expect(printer(shoe, { language: 0 }).printSetType(record, 1)).toEqual([])
})

test('a text stays a text, whatever it holds', () => {
  // Takes the last line, since CPCL sets the size in a line before the text.
  const name = (pname: string) => content([{ code: 'pname' }], { pname }).map((lines) => lines.at(-1))
  // ZPL writes ^ and ~ as hex codes after an underscore, which `^FH` switches on. From then on a
  // plain underscore must be written as _5F too.
  expect(name('5" ^XZ ~JR a_b')).toEqual([
    'TEXT 0,0,"0",0,1,1,"5\\["] ^XZ ~JR a_b"', 'T 4 0 0 0 5" ^XZ ~JR a_b', '^FO0,0^A1N,20,20^FH^FD5" _5EXZ _7EJR a_5Fb^FS',
  ])
  // Without such signs there is no `^FH`, and the underscore stays as it is.
  expect(name('a_b')[2]).toBe('^FO0,0^A1N,20,20^FDa_b^FS')
  expect(name('A\r\nPRINT 99')).toEqual(
    ['TEXT 0,0,"0",0,1,1,"A PRINT 99"', 'T 4 0 0 0 A PRINT 99', '^FO0,0^A1N,20,20^FDA PRINT 99^FS'])
  // 總 would go out as "~=" and 喆 would swallow the sign behind it.
  expect(name('總喆😀中¥')[2]).toBe('^FO0,0^A1N,20,20^FD???中￥^FS')

  const codes = content([{ type: 1, code: 'code' }, { type: 2, code: 'code' }], { code: 'a_"^>\n' })
  expect(codes[0]).toEqual(['QRCODE 0,0,H,1,A,0,"a_\\["]^> "', 'BARCODE 0,0,"128",38,2,0,1,1,"a_\\["]^> "'])
  // The QR code keeps the line break as _0A, while the bar code gets a space for it.
  expect(codes[2]).toEqual(['^FO0,0^BQ,2,1^FH^FD^FDM,a_5F"_5E>_0A^FS', '^FO0,0^BY1^BCN,38,Y,N,N^FH^FDa_5F"_5E>0 ^FS'])
})
