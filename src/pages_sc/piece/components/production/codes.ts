import { mListQrCode } from '@/api/process'
import type { ManufactureCode, MixCode } from '@/api/records/process'
import { $api } from '@/common'
import { needed } from '@/composables/useSave'
import { productionCode } from '@/flows/codes/fullCode'

/** Reads the codes of the bundles on a plate, in the order in which they were made. */
export async function codesOn({ number }: Pick<MixCode, 'number'>): Promise<ManufactureCode[]> {
  const { data } = await needed($api.postForm(mListQrCode, { page: 1, limit: -1, msnumber: number, logoCode: 0 }))
  return [...data].sort((one, other) => one.id - other.id)
}

/** Returns the labels of new plates: for each its own one, if wanted, and then those of its bundles. */
export const plateLabels = (plates: readonly MixCode[], withOwn: boolean) => plates.flatMap(({ data, ...plate }) => [
  ...withOwn ? [{ ...productionCode(plate), isPlate: true }] : [],
  ...data.map((code) => ({ ...productionCode(code), remark: plate.remark, isPlate: false })),
])
export const isBundle = ({ isPlate }: ReturnType<typeof plateLabels>[number]) => !isPlate
