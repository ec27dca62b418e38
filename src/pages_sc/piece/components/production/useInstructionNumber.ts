import { reactive, ref } from 'vue'
import { useServerStore } from '@/composables/useServerStore'

/** The company's counters, which all users share. */
interface Counters {
  /** 1 = numbers count up automatically. */
  manufactureCode_mix_initEnable: number
  /** 1 = one count for all products. */
  manufactureCode_mix_pop_state: number
  /** The next number of each product, by its id, and the one for all. */
  manufactureCode_mix_initNumber: Record<string, number | string>
  manufactureCode_mix_pop_initNumber: number | string
}
type Switch = 'manufactureCode_mix_initEnable' | 'manufactureCode_mix_pop_state'

/** Provides an instruction number that continues from the last one, if the company has switched that on. */
export function useInstructionNumber(productId: () => number | '') {
  const store = useServerStore(1, { masked: true })
  const number = ref('')
  /** The number that was filled in last. The user may have typed another. */
  let proposed = ''
  const switches = reactive<Record<Switch, 0 | 1>>({ manufactureCode_mix_initEnable: 0, manufactureCode_mix_pop_state: 0 })
  /** The switches that the user has changed. Only these are stored. */
  const tapped = new Set<Switch>()
  const read = readSwitches()

  async function readSwitches() {
    const names = Object.keys(switches) as Switch[]
    const stored = await store.readAll<Counters>(names)
    for (const name of names) if (!tapped.has(name)) switches[name] = Number(stored?.[name]) ? 1 : 0
  }

  /** Reads the next number of a product. Resolves with undefined if numbers don't count up, or if it cannot be read. */
  async function nextOf(id: number | '') {
    await read
    if (!id || !switches.manufactureCode_mix_initEnable) return
    const stored = await store.readAll<Counters>(['manufactureCode_mix_initNumber', 'manufactureCode_mix_pop_initNumber'])
    const next = switches.manufactureCode_mix_pop_state ? stored?.manufactureCode_mix_pop_initNumber : stored?.manufactureCode_mix_initNumber?.[id]
    return stored && (parseInt(String(next)) || 1)
  }
  /** Fills in the next number of the chosen product, but none below `least`. */
  async function fill(least = 1) {
    const id = productId()
    const next = await nextOf(id)
    if (next && id === productId()) number.value = proposed = String(Math.max(least, next))
  }
  /** Fills in the next number again before it is used: a colleague may have used it since. */
  const renew = () => (proposed && number.value === proposed ? fill(Number(proposed)) : undefined)

  function toggle(name: Switch) {
    switches[name] = switches[name] ? 0 : 1
    tapped.add(name)
    if (name === 'manufactureCode_mix_pop_state') void fill()
  }

  /** Counts up after a number was used: by default the one in the form. */
  async function countUp(id = productId(), used = number.value) {
    const changed: Partial<Counters> = Object.fromEntries([...tapped].map((name) => [name, switches[name]]))
    const next = Number(used) + 1
    const isCounted = switches.manufactureCode_mix_initEnable && /^\d+$/.test(used)
    if (isCounted && number.value === used) number.value = proposed = String(next)
    if (isCounted && switches.manufactureCode_mix_pop_state) changed.manufactureCode_mix_pop_initNumber = next
    else if (isCounted) {
      await store.change<Counters['manufactureCode_mix_initNumber']>('manufactureCode_mix_initNumber', (all) => ({ ...all, [id]: next }))
    }
    if (Object.keys(changed).length && await store.write({ ...changed })) tapped.clear()
  }
  /** Counts up after a plate whose answer was lost, unless others have been made since. */
  async function countLost(id: number, used: string) {
    if (await nextOf(id) === Number(used)) await countUp(id, used)
  }
  return { number, switches, fill, renew, toggle, countUp, countLost }
}
