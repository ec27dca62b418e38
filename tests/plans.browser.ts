/*
 * Drives plans, templates and material lists as the administrator, then asks the company directly
 * whether the stored data matches what was entered. The plan test runs in a fixed order: the plan
 * is saved, its purchase and picking documents are made, then its production codes, each step
 * resting on the state left by the one before. Its number contains the current time, which lets
 * the card and the later queries find this plan among others.
 */
import { expect, it } from 'vitest'
import { getProductSpecBill } from '../src/api/material'
import { getPlanMaterial, listPlan, listTemplate, mListQrCode } from '../src/api/process'
import { openPage, signedIn } from './app'
import { withLabelPrinter } from './printer'
import { askCompany } from './scanner'

it('takes a plan from its goods to its material and its printed codes, and asks for nothing twice', async () => {
  const page = await signedIn('boss')
  await withLabelPrinter(page)
  const number = `T${Date.now()}`
  // Reads the plan anew on each call, as `purchase`, `state` and `manufactureUnit` change while
  // the test goes on.
  const plan = async () => (await askCompany(listPlan, { number, page: 1, limit: 20 })).data[0]!

  await openPage(page, '/pages_sc/plan/add?id=31&type=1')
  await page.getByPlaceholder('请输入指令单号').fill(number)
  // Just the first save is lost (`times: 1`). The form must survive that, because the second tap
  // sends it without filling it in again.
  await page.route('**/addPlan', (route) => route.abort(), { times: 1 })
  await page.getByText('保存', { exact: true }).click()
  await page.getByText('网络异常').waitFor()
  await page.getByText('保存', { exact: true }).click()

  const card = page.getByRole('article').filter({ hasText: number })
  const make = async (what: string) => {
    await card.getByText('生成', { exact: true }).click()
    await page.getByRole('menu').getByText(what).click()
    return page.getByRole('dialog', { name: what })
  }
  for (const document of ['采购单', '领料单']) {
    const panel = await make(document)
    await panel.locator('section').first().waitFor()
    // A warehouse has to take the place of the placeholder before the document is generated.
    await panel.getByText('请选择仓库').waitFor({ state: 'hidden' })
    await panel.getByText('生成', { exact: true }).click()
    await panel.waitFor({ state: 'hidden' })
    // Opened a second time, the same panel must be empty: what has been ordered or picked once is
    // not offered again.
    const again = await make(document)
    await again.getByText('暂无数据').waitFor()
    await again.getByLabel('关闭').click()
    await again.waitFor({ state: 'hidden' })
  }
  const { id, totalUnit, purchase, state } = await plan()
  const { data: needs } = await askCompany(getPlanMaterial, { planId: id })
  expect([purchase, state, needs.length > 0]).toEqual([1, 1, true])
  // Materials marked `inter` are bought in whole units: a need of 2.3 gives a `planMo` of 3, while
  // `planOut` stays at 2.3. The others are bought exactly as needed.
  const bought = needs.map(({ totalAmount, inter }) => (inter ? Math.ceil(totalAmount) : totalAmount))
  expect([needs.map(({ planMo }) => planMo), needs.map(({ planOut }) => planOut)]).toEqual([bought, needs.map(({ totalAmount }) => totalAmount)])

  await (await make('生产码')).getByText('生成', { exact: true }).click()
  await page.getByRole('alertdialog').getByText('确定').click()
  await page.getByRole('dialog', { name: '设置' }).getByText('确定').click()
  const codes = async () => (await askCompany(mListQrCode, { snumber: number, page: 1, limit: 20 })).data
  await expect.poll(async () => (await codes()).every(({ print }) => print === 1)).toBe(true)
  // The codes together cover the whole plan, no pair more or less.
  expect((await plan()).manufactureUnit).toBe(totalUnit)
})

it('keeps the steps of a template as they were dragged, and a third of a metre of leather', async () => {
  const page = await signedIn('boss')
  await openPage(page, '/pages_sc/process/madd?id=3')
  const grips = page.locator('.grip')
  // Both places are measured before the button goes down, since dragging may shift the steps.
  const [first, last] = [(await grips.first().boundingBox())!, (await grips.last().boundingBox())!]
  await page.mouse.move(first.x + 9, first.y + 20)
  await page.mouse.down()
  // Below the last step there is no further place.
  await page.mouse.move(last.x + 9, last.y + 120)
  await page.mouse.up()
  await page.getByText('确定', { exact: true }).click()
  // The first step was dropped below the last, so 质检 now follows 包装. Polling gives the save time
  // to arrive.
  await expect.poll(async () => (await askCompany(listTemplate, { page: 1, limit: 20 })).find((template) => template.id === 3)!.process.map(({ name }) => name)).toEqual(['包装', '质检'])
  await page.waitForURL(/home\/home/)

  await openPage(page, '/pages_sc/billMenu/add?id=47')
  await page.getByRole('button', { name: '请选择保存规格', exact: true }).click()
  await page.locator('.node').getByText('棕色-38').click()
  // Several elements carry this text, also hidden ones, so the tap goes to the first visible one.
  await page.getByText('确定', { exact: true }).locator('visible=true').first().click()
  await page.getByText('新增', { exact: true }).click()
  const line = page.getByRole('dialog', { name: 'Bom清单' })
  await line.getByRole('button', { name: '请选择材料', exact: true }).click()
  await page.getByText('头层黄牛皮_黑色_1.2mm').click()
  await line.getByText('数量', { exact: true }).click()
  for (const key of ['0', '.', '3', '5', 'OK']) await page.getByRole('button', { name: key, exact: true }).click()
  await line.getByText('确定').click()
  await page.getByText('保存', { exact: true }).click()
  const question = page.getByRole('alertdialog', { name: '提示' })
  await question.getByText('已有Bom清单').waitFor()
  await question.getByText('确定').click()
  // The product had a list already. Agreeing to the question replaces it, so exactly one line
  // remains, with both decimals of 0.35 kept.
  await expect.poll(async () => (await askCompany(getProductSpecBill, { pid: 47, spid: 750 })).map(({ name, amount }) => [name, amount])).toEqual([['头层黄牛皮', 0.35]])
})
