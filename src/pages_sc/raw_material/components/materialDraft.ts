import { json } from '@/api/endpoint'
import type { MaterialForm } from '@/api/material'
import type { MaterialDetail, MaterialSpec } from '@/api/records/material'

/** How many values a material can have in each dimension. */
export const mostValues = 10

/** A spec that was just built has no id yet. Its `key` is made of its values: see `useEdits`. */
export type SpecDraft = Omit<MaterialSpec, 'id'> & { id: number | ''; key: string }

/** Returns the form of a new raw material. */
export const newMaterial = () => ({
  number: '', name: '', supply: '' as number | '', cate: '' as number | '', cateName: '', barCode: '', packing: '', price: 0, pinpai: '', chandi: '',
  remark: '', inter: 0 as 0 | 1, img: [] as string[], spec1: [] as string[], spec2: [] as string[], specs: [] as SpecDraft[],
})
export type MaterialDraft = ReturnType<typeof newMaterial>

export function draftOf(material: MaterialDetail): MaterialDraft {
  const { number, name, supply, cate, cateStr, barCode, packing, price, pinpai, chandi, remark, inter, img, spec1, spec2, specs } = material
  return {
    number, name, supply: supply || '', cate: cate || '', cateName: cateStr.join(), barCode, packing, price: price || 0, pinpai, chandi, remark, inter: inter ? 1 : 0,
    img: [...img],
    spec1: [...spec1], spec2: [...spec2], specs: specs.map((spec) => ({ ...spec, key: resultOf(spec) })),
  }
}

/** Identifies a spec. The dash is there even with a single value. */
export const resultOf = ({ spec1, spec2 }: Pick<MaterialSpec, 'spec1' | 'spec2'>) => `${spec1}-${spec2}`

/**
 * Changes the price, also where orders take it from: in specs that have none yet, in new ones that still have the former price, and in the
 * spec without a name that a material without spec values may have.
 */
export function setPrice(material: MaterialDraft, price: number) {
  for (const spec of material.specs) {
    const hasFormer = !spec.id && spec.price === material.price
    if (!spec.price || hasFormer || (!spec.spec1 && !spec.spec2)) spec.price = price
  }
  material.price = price
}

/** Builds a spec for every value of the first dimension with every value of the second. */
export function builtSpecs({ spec1, spec2, barCode, price }: MaterialDraft): SpecDraft[] {
  const orNone = (values: string[]) => (values.length ? values : [''])
  return orNone(spec1).flatMap((one) => orNone(spec2).map((other) =>
    ({ key: resultOf({ spec1: one, spec2: other }), id: '', spec1: one, spec2: other, barCode, price, img: [] })))
}

/** Returns the text, with a number behind it if it is taken, or `undefined` if all numbers up to 10 are taken, too. */
export const freeValue = (text: string, values: readonly string[]) =>
  [text, ...Array.from({ length: 10 }, (_, at) => `${text}${at + 1}`)].find((value) => !values.includes(value))

export function sentMaterial({ cateName: _name, img, spec1, spec2, specs, ...fields }: MaterialDraft): MaterialForm {
  return {
    ...fields, spec1: spec1.join(), spec2: spec2.join(), imgpath: img.join(),
    specs: json(specs.map(({ img: pictures, key: _key, ...spec }) => ({ ...spec, result: resultOf(spec), imgpath: pictures.join() }))),
  }
}
