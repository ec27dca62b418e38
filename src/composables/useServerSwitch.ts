import { ref } from 'vue'
import { useServerStore } from './useServerStore'

/**
 * A switch that the server keeps for the user, as 0 or 1. It shows what is stored and nothing else: it moves when the
 * server has agreed. `<SwitchRow :on="isOn" @click="toggle" />`
 */
export function useServerSwitch(key: string) {
  const store = useServerStore(0)
  const isOn = ref(false)

  async function read() {
    const stored = await store.read<number | string>(key)
    if (stored.ok) isOn.value = Number(stored.value) === 1
    return stored.ok
  }
  let reading = read()

  /** What the user wants is the other position than the one in sight, which may be older than what is stored. */
  async function toggle() {
    const wanted = !isOn.value
    if (!await reading && !await (reading = read())) return
    if (isOn.value !== wanted && await store.write({ [key]: Number(wanted) })) isOn.value = wanted
  }
  /** `known` settles once `isOn` is what is stored, as far as the server told. */
  return { isOn, toggle, known: () => reading }
}
