/*
 * Checks how a raw material's specs are built, priced and sent, with plain drafts and no page.
 * Specs come from the values of two dimensions, and a price set on the material reaches some of
 * them. A stored material also goes through its draft to the form that is sent.
 */
import { expect, it } from 'vitest'
import { builtSpecs, draftOf, freeValue, newMaterial, sentMaterial, setPrice } from './components/materialDraft'

const named = (spec1: string[], spec2: string[]) =>
  builtSpecs({ ...newMaterial(), spec1, spec2, barCode: 'B', price: 2 }).map((spec) => [spec.spec1, spec.spec2, spec.barCode, spec.price].join())

it('makes a spec of every pair of values, also where one side has none', () => {
  expect(named(['A', 'B'], ['S', 'M'])).toEqual(['A,S,B,2', 'A,M,B,2', 'B,S,B,2', 'B,M,B,2'])
  // A dimension without values counts as one empty value, so there is still a spec.
  expect([named(['A'], []), named([], ['L'])]).toEqual([['A,,B,2'], [',L,B,2']])
})

it('numbers a value that is there already, ten times at most', () => {
  // Eleven texts, W and W1 to W10, use up all candidates.
  const taken = ['W', ...Array.from({ length: 10 }, (_, at) => `W${at + 1}`)]
  expect([freeValue('W', []), freeValue('W', ['W', 'W1']), freeValue('W', taken)]).toEqual(['W', 'W2', undefined])
})

it('sends stored specs back with their ids', () => {
  const stored = { ...newMaterial(), id: 1, cateStr: [], specs: [{ id: 7, spec1: 'A', spec2: '', barCode: '', price: 1, img: ['/a.png', '/b.png'] }] }
  const [spec] = JSON.parse(sentMaterial(draftOf(stored)).specs) as object[]
  expect(spec).toMatchObject({ id: 7, result: 'A-', imgpath: '/a.png,/b.png' })
})

it('changes the price also where orders take it from, but not that of a spec with its own', () => {
  const priced = (spec1: string[], ...prices: number[]) => {
    const built = builtSpecs({ ...newMaterial(), spec1 })
    const material = { ...newMaterial(), specs: built.map((spec, at) => ({ ...spec, price: prices[at]! })) }
    setPrice(material, 8.8)
    return material.specs.map(({ price }) => price)
  }
  // The nameless spec changes in spite of its 6.5. Of the named ones, 0 is filled in and 7 stays.
  expect([priced([], 6.5), priced(['A', 'B'], 0, 7)]).toEqual([[8.8], [8.8, 7]])

  // The first price, 88, fills the empty spec. The second replaces it because the spec is unsaved
  // and still equals the material's former price.
  const mistyped = { ...newMaterial(), specs: builtSpecs({ ...newMaterial(), spec1: ['A'] }) }
  for (const price of [88, 8.8]) setPrice(mistyped, price)
  expect(mistyped.specs[0]!.price).toBe(8.8)
})
