import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { employee } from '../demo/data/staff'
import { getApproveDetail, getApproveList, newGetAttendanceCalendar, passApprove } from '../src/api/attendance'
import { dayText } from '../src/plain/dates'
import { openPage, signedIn } from './app'
import { shiftClock } from './day'
import { askCompany } from './scanner'

it.concurrent('asks for leave with two pictures, on which two superiors decide in turn', async () => {
  const matter = crypto.randomUUID()
  const worker = await signedIn('worker')
  await openPage(worker, '/pages_tr/attendance/addapprove')
  await worker.getByText('请选择模板').click()
  await worker.getByText('请假申请').click()
  // The end has to follow the start to another day. Its wheels already stand at the end of work.
  const year = String(new Date().getFullYear() + 1)
  const wheels = worker.locator('.van-popup:visible')
  await worker.getByRole('button', { name: /开始时间 *\d/ }).click()
  await wheels.getByText(year).click()
  await wheels.getByText('确定').click()
  await worker.getByText('请选择结束时间').click()
  await wheels.getByText('确定').click()
  await worker.getByPlaceholder('请输入审批事由').fill(matter)
  for (const count of [1, 2]) {
    const chooser = worker.waitForEvent('filechooser')
    await worker.getByRole('button', { name: '新增' }).click()
    await (await chooser).setFiles({ name: 'note.png', mimeType: 'image/png', buffer: readFileSync('public/static/tabs/my_.png') })
    await worker.getByRole('button', { name: '删除' }).nth(count - 1).waitFor()
  }
  await worker.getByRole('button', { name: '确定' }).click()
  await worker.locator('article', { hasText: matter }).waitFor()

  for (const name of ['周志强', '蔡文娟']) {
    const superior = await signedIn(employee(name).phone)
    await openPage(superior, '/pages_tr/attendance/approve')
    await superior.locator('article', { hasText: matter }).getByRole('button', { name: '审核', exact: true }).click()
    const panel = superior.getByRole('dialog', { name: '审核' })
    if (name === '蔡文娟') await panel.getByPlaceholder('请输入回复').fill('早日康复')
    await panel.getByRole('button', { name: '同意' }).click()
    await panel.waitFor({ state: 'hidden' })
  }

  const { id } = (await askCompany(getApproveList, { matter, page: 1, limit: 1 })).data[0]!
  await openPage(worker, `/pages_tr/attendance/detail?id=${id}`)
  await worker.getByText('审批完成').last().waitFor()
  await worker.getByText('早日康复').waitFor()
  const { fileList, start, end } = await askCompany(getApproveDetail, { id })
  expect(fileList).toHaveLength(2)
  expect([start.slice(0, 4), end]).toEqual([year, `${start.slice(0, 10)} 17:30`])
})

it.concurrent('asks for a missed clock-in on the calendar, which has its time once it is passed', async () => {
  const { id: eid, name } = employee('李秀英')
  const before = (days: number) => dayText(new Date(Date.now() - days * 86_400_000))
  const days = await askCompany(newGetAttendanceCalendar, { eid, start: before(9), end: before(1) })
  const day = Object.keys(days).find((one) => days[one]!.leak === 1 && !days[one]!.supplement)!
  const worker = await signedIn('worker')
  async function openDay() {
    await openPage(worker, '/pages_tr/attendance/cardrecord')
    if (day.slice(0, 7) !== before(0).slice(0, 7)) await worker.getByRole('button', { name: '上一期' }).click()
    await worker.getByRole('button', { name: day }).click()
  }
  await openDay()
  await worker.getByRole('button', { name: '申请补卡' }).click()
  await worker.getByRole('dialog', { name: '申请补卡' }).getByRole('button', { name: '确定' }).click()
  await worker.getByRole('dialog', { name: '申请补卡' }).waitFor({ state: 'hidden' })

  const boss = await signedIn('boss')
  await openPage(boss, '/pages_tr/attendance/applyrecord')
  const request = boss.locator('article', { hasText: name }).filter({ hasText: day })
  await request.getByRole('button', { name: '通过' }).click()
  const times = boss.getByRole('dialog', { name: '打卡信息' })
  await times.getByRole('button', { name: '标准' }).nth(3).click()
  await times.getByRole('button', { name: '确定' }).click()
  await request.waitFor({ state: 'detached' })

  await worker.goBack()
  await openDay()
  await worker.getByText(`${day} 17:30:00`).waitFor()
  expect(await worker.locator('article').getByText('缺卡').count()).toBe(0)
})

it('shows the new day on a calendar that stayed open overnight', async () => {
  const page = await signedIn('worker')
  await openPage(page, '/pages_tr/attendance/cardrecord')
  const tomorrow = page.getByRole('button', { name: dayText(new Date(Date.now() + 86_400_000)) })
  await tomorrow.waitFor()
  await page.evaluate(shiftClock, 86_400_000)
  await tomorrow.click()
  await expect.poll(() => tomorrow.getAttribute('aria-pressed')).toBe('true')
})

it('passes no further step of a request when a colleague was quicker, or the user has agreed on its own page', async () => {
  const found = (await askCompany(getApproveList, { page: 1, limit: 100 })).data
  const { id, matter } = found.find(({ logInfo, lock, allProcess }) => !logInfo.length && lock !== 1 && allProcess.length > 1)!
  const audits = async () => (await askCompany(getApproveDetail, { id })).logInfo.length
  const boss = await signedIn('boss')
  await openPage(boss, '/pages_tr/attendance/approve')
  const row = boss.locator('article', { hasText: matter }).first()
  const audit = row.getByRole('button', { name: '审核', exact: true })
  const agree = boss.locator('.popup.shown').getByRole('button', { name: '同意' })
  await audit.click()
  await askCompany(passApprove, { ids: id, number: 0, reply: '', work: 0, pass: 1 })
  await agree.click()
  await boss.getByRole('alertdialog').filter({ hasText: '这里刚有改动' }).getByText('确定').click()
  expect(await audits()).toBe(1)

  await row.getByRole('button', { name: '详细' }).click()
  await boss.locator('.foot').getByRole('button', { name: '审核', exact: true }).last().click()
  await agree.click()
  await boss.getByText('审批完成').last().waitFor()
  await boss.goBack()
  await row.getByText('审批完成').waitFor()
  expect(await audit.count()).toBe(0)
})
