import { ref } from 'vue'
import { useServerStore } from './useServerStore'

/**
 * A switch that the server keeps for the user, as 0 or 1. It always shows the stored value, so it moves only after the server has
 * accepted the change. `<SwitchRow :on="isOn" @click="toggle" />`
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

  /** Switches to the opposite of what the user sees, which may be older than the stored value. */
  async function toggle() {
    const wanted = !isOn.value
    if (!await reading && !await (reading = read())) return
    if (isOn.value !== wanted && await store.write({ [key]: Number(wanted) })) isOn.value = wanted
  }
  /** `known` resolves once the setting has been read, with whether `isOn` shows the stored value. */
  return { isOn, toggle, known: () => reading }
}
