import { expect, it } from 'vitest'
import { openPage, signedIn } from './app'

it('counts taps only, whatever a scanner types meanwhile', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/product/list')
  await page.getByRole('button', { name: '选属性' }).first().click()
  const spec = page.locator('.spec').first()
  await spec.getByLabel('+1').click()
  await page.keyboard.type('6921340001001')
  await page.keyboard.press('Enter')
  expect(await spec.locator('.number').first().textContent()).toMatch(/^\s*1件/)
})
