import { json } from '@/api/endpoint'
import type { PrintTemplate } from '@/api/records/label'
import { getSystemStorage, setSystemStorage } from '@/api/system'
import { $api, $Show, t } from '@/common'
import type { Family } from '@/print/templates'

/** Reads the ready-made templates, which every company may copy. Resolves with `undefined` if they could not be read. */
export async function readLibrary({ list }: Family): Promise<PrintTemplate[] | undefined> {
  const answer = await $api.postForm(getSystemStorage, { key: list })
  if (answer.code !== 1) return void $Show.error(answer.msg)
  return answer.data[list] ?? []
}

/** Reads the templates again, and stores what `edit` makes of them. If `edit` returns nothing, they stay as they are. */
export async function changeLibrary(
  family: Family, edit: (templates: PrintTemplate[]) => PrintTemplate[] | undefined,
): Promise<PrintTemplate[] | undefined> {
  const stored = await readLibrary(family)
  const templates = stored && edit(stored)
  if (!templates) return
  const answer = await $api.postForm(setSystemStorage, { data: json({ [family.list]: templates }) })
  if (answer.code !== 1) return void $Show.error(answer.msg)
  $Show.success(t('info.handle-succ'))
  return templates
}
