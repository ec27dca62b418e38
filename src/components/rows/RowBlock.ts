import { defineComponent, h, type PropType, type Slot, type VNode } from 'vue'
import SingleRow from './SingleRow'

/**
 * A block of rows in a long list. Out of view it costs nothing: it is first drawn when it comes near the screen, later changes
 * wait for that too, and browsers that support it skip its layout.
 */
export default defineComponent({
  props: {
    rows: { type: Array as PropType<readonly unknown[]>, required: true },
    /** The index of the first row in the whole list. */
    first: { type: Number, required: true },
    isNear: Boolean,
    /** In pixels, measured or estimated. */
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
