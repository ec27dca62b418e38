/**
 * column, mix (columns and lines on two axes), ring, radar, arcbar (one share of a whole), demotype (lines) and tcolumn
 * (columns with their figures).
 */
export type ChartKind = 'column' | 'mix' | 'ring' | 'radar' | 'arcbar' | 'demotype' | 'tcolumn'

export interface ChartSeries {
  name: string
  /** One figure for each category. */
  data: readonly number[]
  /** In a mix: a column unless it says otherwise. */
  type?: 'column' | 'line'
  /** In a mix: 1 = measured on the right. */
  index?: 1
}

/** As many slices as have a colour of their own. */
export const mostSlices = 27

/** The categories of a ring are its slices, and it has one series. */
export interface ChartData { categories: readonly string[]; series: readonly ChartSeries[] }

export interface ChartOptions {
  colors?: readonly string[]
  /** How many categories are in view at once; the others are reached by scrolling. */
  inView?: number
  /** Of a column at most, in pixels. */
  barWidth?: number
  /** Stands above the value axis. */
  unit?: string
  /** The two texts in the middle of an arc. */
  title?: string
  subtitle?: string
}
