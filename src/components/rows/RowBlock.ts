import { defineComponent, h, type PropType, type Slot, type VNode } from 'vue'
import SingleRow from './SingleRow'

/**
 * Some rows of a long list. Out of sight they cost nothing: they are first drawn when they come near, later changes wait
 * for that too, and browsers that can skip their layout.
 */
export default defineComponent({
  props: {
    rows: { type: Array as PropType<readonly unknown[]>, required: true },
    /** The place of the first one in the whole list. */
    first: { type: Number, required: true },
    isNear: Boolean,
    /** In pixels: measured, or a guess. */
    height: { type: Number, required: true },
    keyOf: { type: Function as PropType<(row: unknown, index: number) => number | string>, required: true },
    draw: { type: Function as PropType<Slot>, required: true },
  },
  setup(props) {
    let drawn: VNode[] | undefined
    return () => {
      if (props.isNear) {
        drawn = props.rows.map((row, at) => {
          const index = props.first + at
          return h(SingleRow, { key: props.keyOf(row, index), row, index, draw: props.draw })
        })
      }
      const height = `${props.height}px`
      return h('div', { class: 'block', style: drawn ? { containIntrinsicSize: height } : { height } }, drawn)
    }
  },
})
