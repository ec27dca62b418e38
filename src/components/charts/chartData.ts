/**
 * column, mix (columns and lines on two axes), ring, radar, arcbar (one share of a whole), demotype (lines) and tcolumn
 * (columns with their figures).
 */
export type ChartKind = 'column' | 'mix' | 'ring' | 'radar' | 'arcbar' | 'demotype' | 'tcolumn'

export interface ChartSeries {
  name: string
  /** One figure for each category. */
  data: readonly number[]
  /** For `mix`: a column by default. */
  type?: 'column' | 'line'
  /** For `mix`: 1 = measured on the right axis. */
  index?: 1
}

/** The highest number of slices. More would have no colour of their own. */
export const mostSlices = 27

/** The figures of a chart. A ring has one series, and its categories are its slices. */
export interface ChartData { categories: readonly string[]; series: readonly ChartSeries[] }

export interface ChartOptions {
  colors?: readonly string[]
  /** How many categories are in view at once. The user scrolls to the others. */
  inView?: number
  /** The greatest width of a column, in pixels. */
  barWidth?: number
  /** The title of the value axis. */
  unit?: string
  /** The two texts in the middle of an `arcbar`. */
  title?: string
  subtitle?: string
}
