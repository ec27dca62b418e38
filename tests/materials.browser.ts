/*
 * Takes one material through stock in a browser: a roll gets a code, is scanned in, partly picked
 * for a requisition and partly sent back to the supplier. The screens do these steps, while
 * askCompany creates the material and reads the code and the id that the scans need. The steps
 * build on one another, so their order is fixed, and a name made from the clock ties them
 * together. At the end, the stock page, the journal and the supplier's statement have to agree.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { json } from '../src/api/endpoint'
import { listMaterialCode, listOutRecord, listProductSpec, listRecord, materialAddProduct, supplyPayment } from '../src/api/material'
import { openPage, signedIn } from './app'
import { askCompany } from './scanner'

/**
 * Each character is a button of its own, so "10.3" takes four clicks and then the ok button. Exact
 * names keep "1" from matching a longer name that contains it.
 */
async function type(page: Page, number: string) {
  for (const key of number) await page.locator('.keys').getByRole('button', { name: key, exact: true }).click()
  await page.locator('.keys .ok').click()
}

/**
 * The code arrives in one piece, followed by Enter, and only once the mask shows that the listener
 * is open.
 */
async function scan(page: Page, code: string, result: string) {
  await page.locator('.foot .scan').click()
  await page.locator('.listener .mask').waitFor()
  await page.keyboard.insertText(code)
  await page.keyboard.press('Enter')
  await page.getByText(result).first().waitFor()
}

it('scans a roll without an order in, picks some of it for a requisition and sends half of it back, to the last decimal', async () => {
  const name = `小牛皮${Date.now()}`
  await askCompany(materialAddProduct, {
    number: name, name, supply: 702, cate: '', barCode: '', packing: '尺', price: 0.7, pinpai: '', chandi: '', remark: '', inter: 0, spec1: '', spec2: '',
    specs: json([]), imgpath: '',
  })
  const page = await signedIn('boss', { outerEquip: 1 })
  const choose = async (label: string, choice: string) => {
    await page.getByText(`请选择${label}`).last().click()
    await page.locator('.picker:visible').getByText(choice).first().click()
    // A picker that is still closing would match the same selector in the next choice.
    await page.locator('.picker:visible').waitFor({ state: 'detached' })
  }
  const find = async (text: string) => {
    await page.getByText('请选择材料').click()
    await page.locator('.picker:visible input').fill(text)
    await page.locator('.picker:visible').getByText(text).first().click()
  }

  await openPage(page, '/pages_tr/purchase/code')
  await page.getByText('新增', { exact: true }).click()
  await find(name)
  await page.getByRole('dialog').getByText('数量', { exact: true }).click()
  await type(page, '10.3')
  await page.getByText('生成', { exact: true }).click()
  // The card proves that the roll was saved, so the query after it can count on finding its code.
  await page.getByRole('article').filter({ hasText: name }).getByText('未入库').waitFor()
  const { data: [roll] } = await askCompany(listMaterialCode, { logoCode: 1, mname: name, page: 1, limit: 20 })

  await openPage(page, '/pages_tr/purchase/enter')
  await choose('仓库', '材料仓')
  await scan(page, roll!.code, '入库成功')
  await page.locator('.listener .mask').waitFor()

  const writeDocument = async (path: string, amount: string) => {
    await openPage(page, path)
    // A return needs a supplier. A requisition gets the name as its remark instead, and is found
    // by it below.
    if (path.endsWith('addre')) await choose('供应商', '平阳水头兴业皮革')
    else await page.getByPlaceholder('请输入备注').fill(name)
    await choose('仓库', '材料仓')
    await page.getByText('新增', { exact: true }).click()
    await find(name)
    await page.getByRole('dialog').getByText('数量').click()
    await type(page, amount)
    await page.getByRole('dialog').getByText('确定', { exact: true }).click()
    await page.locator('.foot').getByText('保存').click()
    await page.waitForURL(/purchase\/(pick|reduce)/)
  }
  await writeDocument('/pages_tr/purchase/addpick', '0.1')
  const { data: [requisition] } = await askCompany(listOutRecord, { remark: name, page: 1, limit: 1 })
  await openPage(page, '/pages_tr/purchase/scanpick')
  await scan(page, String(requisition!.id), name)
  await page.getByText('10.3尺').waitFor()
  // While one requisition is open, another number has to be turned down.
  await page.keyboard.insertText('999')
  await page.keyboard.press('Enter')
  await page.getByText('请先处理完这一单').waitFor()
  await page.locator('.foot').getByText('确定').click()
  await scan(page, String(requisition!.id), '已领料完成')
  await writeDocument('/pages_tr/purchase/addre', '5.15')

  await openPage(page, '/pages_tr/purchase/stock')
  await page.getByPlaceholder('请输入商品编号').fill(name)
  await page.keyboard.press('Enter')
  const card = page.getByRole('article').filter({ hasText: name })
  await card.getByText('展开').click()
  // 10.3 - 0.1 - 5.15 leaves 5.05. The match is exact, so a rounding rest such as
  // 5.050000000000001 would fail.
  await card.locator('p', { hasText: '材料仓' }).getByText('5.05', { exact: true }).waitFor()
  const { data: [stocked] } = await askCompany(listProductSpec, { number: name, page: 1, limit: 1 })
  const journal = await askCompany(listRecord, { mname: name, page: 1, limit: 20 })
  const statement = await askCompany(supplyPayment, { id: 702, mname: name, page1: 1, page2: 1, page3: 1, page4: 1, limit1: 9, limit2: 9, limit3: 9, limit4: 9 })
  // The three records are the entry, the pick and the return. The return is worth 5.15 × 0.7 =
  // 3.605, which has to come out as 3.61.
  expect([stocked!.amount, journal.amountSum, journal.total, statement.returnSum!.returnMoneySum]).toEqual([5.05, 5.05, 3, 3.61])
})
