import { defineComponent, type PropType, type Slot } from 'vue'

/** A row as a component of its own, so that a change redraws only this row. */
export default defineComponent({
  props: { row: null, index: { type: Number, required: true }, draw: { type: Function as PropType<Slot>, required: true } },
  setup: (props) => () => props.draw({ row: props.row, index: props.index }),
})
