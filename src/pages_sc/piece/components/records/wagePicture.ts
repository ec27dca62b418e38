import type { OutputRow } from '@/api/records/chart'
import { $user } from '@/common'
import { picture } from '@/common/settings'
import type { DayRange } from '@/plain/periods'

export interface WageSummary {
  period: DayRange
  /** The names of the employees. */
  names: string
  sums: OutputRow
  rows: (OutputRow & { label: string })[]
  /** Whether the user may see the wages at the first and at the second price. */
  hasMoney: boolean
  hasSecond: boolean
}

const headHeight = 260
const rowHeight = 125
/** Higher pictures are drawn with half the resolution, since phones refuse too many megapixels. */
const sharpUpTo = 3000
/** How long to wait for an icon, in milliseconds. A late one is left out. */
const iconTime = 1500

/** Draws output and wages as a picture to share. Its words are Chinese, since its receivers have no app with a language setting. */
export async function drawWages(summary: WageSummary): Promise<Blob> {
  const width = summary.hasMoney && summary.hasSecond ? 560 : 375
  const height = headHeight + rowHeight * summary.rows.length
  const scale = height > sharpUpTo ? 1 : 2
  const canvas = document.createElement('canvas')
  canvas.width = width * scale
  canvas.height = height * scale
  const context = canvas.getContext('2d')!
  context.scale(scale, scale)
  const icons = await Promise.all([loadIcon('img/day.png'), loadIcon('my/user.png')])
  drawHead(context, summary, width, height, icons)
  summary.rows.forEach((row, index) => drawRow(context, row, columnsOf(summary), width, headHeight + rowHeight * index))
  return new Promise((resolve, reject) => canvas.toBlob((file) => (file ? resolve(file) : reject(new Error('no picture'))), 'image/png'))
}

/** Returns the columns of money: their captions, and the fields of their figures. */
function columnsOf({ hasMoney, hasSecond }: Pick<WageSummary, 'hasMoney' | 'hasSecond'>) {
  const own = $user.changeScanPrice2Text
  const first = {
    all: 'money', open: 'notCalMoney', settled: 'calMoney',
    head: '总薪资(元)', totals: ['总金额:', '未结金额:', '已结金额:'], caption: '金额', split: ['未结工资:￥', '已结工资:￥'],
  } as const
  const second = {
    all: 'money2', open: 'notCalMoney2', settled: 'calMoney2',
    head: own ? `总${own}(元)` : '总薪资2(元)', totals: own ? [`总${own}:`, `未结${own}:`, `已结${own}:`] : ['总金额2:', '未结金额2:', '已结金额2:'],
    caption: own || '金额2', split: own ? [`未结${own}:￥`, `已结${own}:￥`] : ['未结工资2:￥', '已结工资2:￥'],
  } as const
  return [...hasMoney ? [first] : [], ...hasSecond ? [second] : []]
}

function drawHead(context: CanvasRenderingContext2D, summary: WageSummary, width: number, height: number, icons: (HTMLImageElement | undefined)[]) {
  const { period, names, sums } = summary
  const columns = columnsOf(summary)
  const write = writer(context)
  fill(context, '#007aff', 0, 0, width, height)
  // Only the upper corners are round, since the lower ones lie below the picture.
  fill(context, '#fff', 0, 115, width, height, 10)

  write('总产量(双)', 15, 56, 10, '#fff')
  write(sums.unit, 15, 96, 24, '#fff')
  columns.forEach(({ head, all }, at) => {
    write(head, 195 + 180 * at, 56, 10, '#fff')
    write(sums[all], 195 + 180 * at, 96, 24, '#fff')
  })

  context.strokeStyle = '#f0f2f7'
  context.strokeRect(10, 130, 180, 27)
  context.strokeRect(200, 130, width - 210, 27)
  icons.forEach((icon, at) => { if (icon) context.drawImage(icon, [15, 205][at]!, 136, 15, 15) })
  write(`${period.start} ~ ${period.end}`, 35, 148, 10, '#333')
  write(names, 225, 148, 10, '#333', width - 240)

  fill(context, '#e5eeff', 10, 170, width - 20, 80, 4)
  write('合计', 25, 213, 10, '#000')
  fill(context, '#c9d9f1', 28, 220, 19, 4, 2)
  const groups = [{ totals: ['总数量:', '未结数量:', '已结数量:'], all: 'unit', open: 'notCalUnit', settled: 'calUnit' } as const, ...columns]
  groups.forEach(({ totals, all, open, settled }, at) => [all, open, settled].forEach((name, line) => {
    const left = 70 + 140 * at
    write(totals[line]!, left, 193 + 20 * line, 10, '#666')
    write(sums[name], left + context.measureText(totals[line]!).width + 2, 193 + 20 * line, 10, '#000')
  }))
}

function drawRow(context: CanvasRenderingContext2D, row: WageSummary['rows'][number], columns: ReturnType<typeof columnsOf>, width: number, top: number) {
  const write = writer(context)
  context.strokeStyle = '#ebebeb'
  outline(context, 10, top, width - 20, 114, 4)
  context.stroke()
  write(row.label, 20, top + 32, 12, '#000', 170)
  write(`总数量:${row.unit}`, 20, top + 57, 10, '#666')
  write(`未结数量:${row.notCalUnit}`, 20, top + 77, 10, '#666')
  write(`已结数量:${row.calUnit}`, 20, top + 97, 10, '#666')
  columns.forEach(({ caption, split, all, open, settled }, at) => {
    const left = 200 + 150 * at
    write(caption, left, top + 30, 10, '#000')
    write(`￥${row[all]}`, left, top + 55, 18, '#000')
    write(`${split[0]}${row[open]}`, left, top + 77, 10, '#666')
    write(`${split[1]}${row[settled]}`, left, top + 97, 10, '#666')
  })
}

const writer = (context: CanvasRenderingContext2D) =>
  (content: string | number, x: number, y: number, size: number, color: string, room?: number) => {
    context.font = `${size}px sans-serif`
    context.fillStyle = color
    context.fillText(String(content), x, y, room)
  }

function fill(context: CanvasRenderingContext2D, color: string, x: number, y: number, width: number, height: number, corner = 0) {
  context.fillStyle = color
  outline(context, x, y, width, height, corner)
  context.fill()
}

function outline(context: CanvasRenderingContext2D, x: number, y: number, width: number, height: number, corner: number) {
  const [right, bottom] = [x + width, y + height]
  context.beginPath()
  context.moveTo(x + corner, y)
  context.arcTo(right, y, right, bottom, corner)
  context.arcTo(right, bottom, x, bottom, corner)
  context.arcTo(x, bottom, x, y, corner)
  context.arcTo(x, y, right, y, corner)
  context.closePath()
}

/** Loads an icon. Leaves it out if its host forbids copying, since the whole canvas would become unreadable. */
async function loadIcon(file: string): Promise<HTMLImageElement | undefined> {
  const icon = new Image()
  icon.crossOrigin = 'anonymous'
  icon.src = picture(file)
  const late = new Promise<never>((_resolve, reject) => { setTimeout(reject, iconTime) })
  return Promise.race([icon.decode(), late]).then(() => icon, () => undefined)
}
