import { mListQrCode } from '@/api/process'
import type { ManufactureCode, MixCode } from '@/api/records/process'
import { $api } from '@/common'
import { needed } from '@/composables/useSave'
import { productionCode } from '@/flows/codes/fullCode'

/** The codes of the bundles on a plate, in the order in which they were made. */
export async function codesOn({ number }: Pick<MixCode, 'number'>): Promise<ManufactureCode[]> {
  const { data } = await needed($api.postForm(mListQrCode, { page: 1, limit: -1, msnumber: number, logoCode: 0 }))
  return [...data].sort((one, other) => one.id - other.id)
}

/** Id of the plate code that was made last, so that later ones can be told from it. */
export async function newestPlate(): Promise<number> {
  const { data } = await needed($api.postForm(mListQrCode, { page: 1, limit: 1, mix: 1 }))
  return data[0]?.id ?? 0
}

/** Plate codes that were made since, or nothing while there are fewer than `count`. */
export async function platesSince(newest: number, count: number, made: { pnumber: string; snumber: string; remark: string }): Promise<MixCode[] | undefined> {
  const { pnumber, snumber, remark } = made
  const { data } = await needed($api.postForm(mListQrCode, { page: 1, limit: 200, mix: 1, pnumber, snumber: snumber || undefined }))
  const plates = data.filter(({ id }) => id > newest).sort((one, other) => one.id - other.id).slice(0, count)
  if (plates.length < count) return
  return Promise.all(plates.map(async (plate) => ({ ...plate, remark, data: await codesOn(plate) })))
}

/** What is printed of new plates: of each its own label if wanted, then those of its bundles. */
export const plateLabels = (plates: readonly MixCode[], withOwn: boolean) => plates.flatMap(({ data, ...plate }) => [
  ...withOwn ? [{ ...productionCode(plate), isPlate: true }] : [],
  ...data.map((code) => ({ ...productionCode(code), remark: plate.remark, isPlate: false })),
])
export const isBundle = ({ isPlate }: ReturnType<typeof plateLabels>[number]) => !isPlate
