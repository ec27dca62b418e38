import { defineComponent, type PropType, type Slot } from 'vue'

/** A row of its own: what changes in one draws that one again and no other. */
export default defineComponent({
  props: { row: null, index: { type: Number, required: true }, draw: { type: Function as PropType<Slot>, required: true } },
  setup: (props) => () => props.draw({ row: props.row, index: props.index }),
})
