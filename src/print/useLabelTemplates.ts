import { computed, ref, watch } from 'vue'
import { $api } from '@/common'
import { json } from '@/api/endpoint'
import type { LabelFamily, PrintTemplate } from '@/api/records/label'
import { setDataStorage } from '@/api/system'
import { families, readDefaults, readTemplates } from '@/print/templates'

/** Provides the templates of a label family, and the one that the user prints with. */
export function useLabelTemplates(mode: () => LabelFamily) {
  const templates = ref<PrintTemplate[]>([])
  const chosenAt = ref(0)
  const template = computed(() => templates.value[chosenAt.value])
  /** The position of the user's default template. */
  let usual = 0
  /** The request for the templates was lost. */
  const isLost = ref(false)

  let loading = Promise.resolve()
  watch(mode, () => { loading = load() }, { immediate: true })

  async function load() {
    const family = families[mode()]
    templates.value = []
    if (!family) return
    const [lists, defaults] = await Promise.all([readTemplates([family], true), readDefaults([family])])
    if (family !== families[mode()]) return
    isLost.value = !lists
    templates.value = lists?.[0] ?? []
    const position = defaults?.[0] ?? 0
    chosenAt.value = usual = templates.value[position] ? position : 0
  }

  /** Resolves with whether there is a template to print with. Reads them again if that failed when the page opened. */
  async function isReady(): Promise<boolean> {
    await loading
    if (!template.value) await (loading = load())
    return !!template.value
  }

  /** Makes the template that was just used the user's default. */
  async function keepDefault() {
    const family = families[mode()]
    const position = chosenAt.value
    if (!family || position === usual) return
    const answer = await $api.postUnshown(setDataStorage, { data: json({ [family.index]: position }), share: 0 })
    if (answer.code === 1) usual = position
  }

  return { templates, chosenAt, template, isLost, isReady, keepDefault }
}
