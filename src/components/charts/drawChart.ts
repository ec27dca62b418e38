import {
  ArcElement, BarController, BarElement, CategoryScale, Chart, DoughnutController, Filler, Legend, LinearScale, LineController, LineElement,
  PointElement, RadarController, RadialLinearScale, Tooltip, type ChartConfiguration, type ChartDataset,
} from 'chart.js'
import figures from 'chartjs-plugin-datalabels'
import { linesOf } from '@/plain/linesOf'
import { mostSlices, type ChartData, type ChartKind, type ChartOptions, type ChartSeries } from './chartData'

Chart.register(
  ArcElement, BarController, BarElement, CategoryScale, DoughnutController, Filler, Legend, LinearScale, LineController, LineElement,
  PointElement, RadarController, RadialLinearScale, Tooltip, figures,
)
// No animation, since several charts are redrawn at once when the user chooses a period.
Object.assign(Chart.defaults, { animation: false, maintainAspectRatio: false })

const palette = ['#1890ff', '#91cb74', '#fac858', '#ee6666', '#73c0de', '#3ca272', '#fc8452', '#9a60b4', '#ea7ccc']
const types = { column: 'bar', tcolumn: 'bar', mix: 'bar', demotype: 'line', ring: 'doughnut', arcbar: 'doughnut', radar: 'radar' } as const
const isRound = (kind: ChartKind) => kind === 'ring' || kind === 'arcbar'

/** Adds paler versions of the colours, for charts that need more. */
const manyOf = (colors: readonly string[]) => ['', 'a0', '58'].flatMap((opacity) => colors.map((color) => color + opacity))

function datasetOf(series: ChartSeries, at: number, kind: ChartKind, colors: readonly string[], barWidth: number): ChartDataset {
  const color = colors[at % colors.length]!
  const shared = { label: series.name, data: [...series.data] }
  if (kind === 'arcbar') return { ...shared, data: [shared.data[0]!, Math.max(0, 1 - shared.data[0]!)], backgroundColor: [color, '#e9e9e9'], borderWidth: 0 }
  // If there are many slices, some may be narrower than a border.
  if (kind === 'ring') return { ...shared, backgroundColor: manyOf(colors), borderWidth: shared.data.length < mostSlices ? 3 : 0, hoverOffset: 10 }
  if (kind === 'radar') return { ...shared, borderColor: color, backgroundColor: `${color}33`, fill: true }
  if (kind === 'demotype' || series.type === 'line') {
    return { ...shared, type: 'line', borderColor: color, backgroundColor: color, borderWidth: 2, cubicInterpolationMode: 'monotone', yAxisID: series.index ? 'right' : 'y', order: -1 }
  }
  return { ...shared, backgroundColor: color, maxBarThickness: barWidth, yAxisID: series.index ? 'right' : 'y' }
}

/** Draws a chart. `onLegend` is called with the height of the legend whenever that may have changed. */
export function drawChart(
  canvas: HTMLCanvasElement, kind: ChartKind, { categories, series }: ChartData, options: ChartOptions, onLegend: (height: number) => void,
) {
  const { fontFamily, fontSize, color } = getComputedStyle(canvas)
  const size = parseFloat(fontSize)
  // Axes and tooltips take their font only from here.
  Object.assign(Chart.defaults.font, { family: fontFamily, size })
  const pen = canvas.getContext('2d')!
  const inLines = (name: string, width: number, most = 3) => {
    pen.font = `${size}px ${fontFamily}`
    return linesOf(name, (text) => pen.measureText(text).width <= width, most)
  }
  const colors = options.colors ?? palette
  const barWidth = options.barWidth ?? (kind === 'tcolumn' ? 30 : 20)
  const hasFigures = kind === 'demotype' || kind === 'tcolumn' || kind === 'ring'
  /** Small figures without thousands separators: an axis gets a quarter of the width at most, and would cut off larger ones. */
  const ticks = { maxTicksLimit: 6, font: { size: 12 }, format: { useGrouping: false } }
  /**
   * Covers all values, also those out of view, so that the axis does not change while the user scrolls. Without those of series
   * that the user has hidden: pairs would be too low to see on an axis for their prices.
   */
  const scaleOf = (side?: 1) => {
    // The library also takes functions here, which its types do not say.
    const limit = (furthest: typeof Math.max) => (({ chart }: { chart: Chart }) => furthest(0, ...series
      .filter(({ index }, at) => index === side && chart.isDatasetVisible(at))
      .flatMap(({ data }) => data.map(Number)).filter(Number.isFinite))) as unknown as number
    return { suggestedMin: limit(Math.min), suggestedMax: limit(Math.max), border: { display: false }, ticks }
  }
  const isNamed = series.some(({ name }) => name)
  /** The width for names under the axis. It only shrinks during a layout: if it could grow again, the layout would never end. */
  let nameRoom = Infinity
  const config: ChartConfiguration = {
    type: types[kind],
    data: { labels: kind === 'ring' ? categories.map((name) => inLines(name, canvas.clientWidth / 2 - size * 1.5 - 16)) : [...categories], datasets: series.map((one, at) => datasetOf(one, at, kind, colors, barWidth)) },
    options: {
      color, layout: { padding: { top: hasFigures && !isRound(kind) ? size * 2 : 0 } },
      interaction: { mode: isRound(kind) ? 'nearest' : 'index', intersect: isRound(kind) },
      ...(isRound(kind) && { cutout: kind === 'ring' ? '50%' : '84%' }),
      ...(kind === 'arcbar' && { rotation: -135, circumference: 270, events: [] }),
      scales: isRound(kind) ? {} : kind === 'radar' ? {
        r: { display: !!categories.length, beginAtZero: true, ticks: { maxTicksLimit: 4 }, pointLabels: { font: { size }, callback: (name) => inLines(name, canvas.clientWidth / 4) } },
      } : {
        x: {
          offset: true, grid: { display: false },
          // Every column keeps its name. Dates go without their year, and long names are cut, to leave room for the chart.
          ticks: { autoSkip: false, maxRotation: 0, callback(value) {
            nameRoom = Math.min(nameRoom, this.width / this.ticks.length - 4)
            return inLines(this.getLabelForValue(Number(value)).replace(/^\d{4}-(?=\d\d-)/, ''), nameRoom)
          } },
        },
        y: { ...scaleOf(), title: { display: !!options.unit, text: options.unit } },
        ...(series.some(({ index }) => index) && { right: { ...scaleOf(1), position: 'right', grid: { display: false } } }),
      },
      plugins: {
        legend: { display: kind !== 'arcbar' && (kind === 'ring' || isNamed), position: 'bottom', ...(kind === 'ring' && { maxHeight: 9999 }), labels: { boxWidth: size, sort: (one, other) => one.datasetIndex! - other.datasetIndex! } },
        tooltip: { callbacks: { title: ([item]) => (item ? inLines(categories[item.dataIndex]!, canvas.clientWidth * 0.7, 9) : '') } },
        datalabels: {
          // Only the categories in view: the figure of the next one would reach into the chart.
          display: ({ chart: { scales: { x } }, dataIndex }) => hasFigures && (!x || (dataIndex >= x.min && dataIndex <= x.max)) && 'auto',
          offset: 0, color, font: { size: size * 0.85 },
          ...(isRound(kind) ? { anchor: 'center', align: 'center', formatter: (figure: number) => figure || null } : { anchor: 'end', align: 'top' }),
        },
      },
    },
    plugins: [{ id: 'layout', beforeUpdate: () => { nameRoom = Infinity }, afterUpdate: ({ legend }) => onLegend(legend?.height ?? 0) }],
  }
  return new Chart(canvas, config)
}
