/*
 * Plays taps on a form or a one-off action, one after another, and checks what is posted, what the
 * user is told and when the follow-up runs. `playServer` collects the requests in `sent`, and the
 * test then answers or loses them. A lost answer shapes the next tap, which may send again, look
 * up what has arrived, or merely show the present data. Time stands still between the steps, so
 * whatever awaits something shows its effect only after the fake timers have been advanced.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { post } from '@/api/endpoint'
import { $api } from '@/common'
import { RequestFailed } from '@/common/request'
import { dialog, toast } from '@/shell/overlay'
import { onPage, pageAt, playServer } from '../../tests/page'
import { useAction } from './useAction'
import { needed, to, useSave } from './useSave'

const saveShoe = post<{ name: string }>('/shoe/save')
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('saves once until the page is gone, and again after a refusal or a lost request', async () => {
  const sent = playServer()
  const then = vi.fn()
  const { result: form } = onPage(() => useSave({ send: () => to(saveShoe, { name: 'boot' }), lost: 'again', then }))
  // Taps save and ends the request that this tap has posted. Not for a locked form: no new request
  // would come, and `sent.at(-1)` would be the previous one.
  const saveAnd = async (end: 'lose' | 'refuse' | 'accept') => {
    void form.save()
    // `save` awaits `prepare` and the built form before it posts, so the request is in `sent` only
    // once the pending promises have run. Zero milliseconds are enough.
    await vi.advanceTimersByTimeAsync(0)
    const request = sent.at(-1)!
    if (end === 'lose') void request.lose()
    else void request.answer({ code: end === 'accept' ? 1 : 0, msg: '重名' })
    await vi.advanceTimersByTimeAsync(0)
  }
  await saveAnd('refuse')
  expect(toast.value?.text).toBe('重名')
  await saveAnd('lose')
  // Perhaps because of the one before.
  await saveAnd('refuse')
  // The first refusal was a plain toast. This one follows a lost request that may have taken
  // effect, so the reason comes in a dialog with that warning added.
  expect(dialog.value?.text).toMatch(/^重名.*可能已经生效/s)
  await saveAnd('accept')
  void form.save()
  expect(sent).toHaveLength(4)
  expect(then).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(then).toHaveBeenCalledOnce()
  // The next page did not come: a tap tries again to open it.
  void form.save()
  // The state is `left` by now. Without a panel, `save` then runs the stored follow-up again
  // instead of posting, hence two calls and still four requests.
  expect(then).toHaveBeenCalledTimes(2)
  expect(sent).toHaveLength(4)
})

it('finds out whether a change has arrived, and sends what the form holds since then only at the next tap', async () => {
  const sent = playServer()
  const listShoe = post<{ name: string }, string[]>('/shoe/list')
  const then = vi.fn()
  let name = 'boot'
  const { result: form } = onPage(() => useSave({
    send: () => to(saveShoe, { name }),
    lost: { arrived: async (shoe) => (await needed($api.postForm(listShoe, shoe))).includes(shoe.name) },
    then,
  }))
  // Taps save, then answers the newest request, or loses it if no reply is given. The returned
  // path tells a look-up from a save.
  const answer = async (reply?: Parameters<(typeof sent)[0]['answer']>[0]) => {
    void form.save()
    await vi.advanceTimersByTimeAsync(0)
    const last = sent.at(-1)!
    void (reply ? last.answer(reply) : last.lose())
    await vi.advanceTimersByTimeAsync(0)
    return last.path
  }
  await answer()
  name = 'high boot'
  // A refused look-up tells nothing, and the user had rather try later.
  expect(await answer({ code: 0, msg: '繁忙' })).toBe('/shoe/list')
  expect([toast.value, dialog.value?.text]).toEqual([undefined, expect.stringMatching(/^繁忙.*仍要再提交/s)])
  dialog.value!.answer(false)
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toHaveLength(2)
  expect(await answer({ code: 1, data: ['boot'] })).toBe('/shoe/list')
  // The form holds `high boot` by now, but the look-up asks about the lost `boot`. As the list
  // contains it, the user is told that the earlier form is saved, and the new name stays unsent.
  expect(sent.at(-1)!.fields.name).toBe('boot')
  expect(dialog.value?.text).toContain('上次提交的已经保存')
  dialog.value!.answer(true)
  expect(await answer({ code: 1 })).toBe('/shoe/save')
  expect(sent.at(-1)!.fields.name).toBe('high boot')
  await vi.advanceTimersByTimeAsync(1000)
  // `show` returns for an earlier form before it sets up the follow-up, so finding `boot` did not
  // count. The single call belongs to `high boot`.
  expect(then).toHaveBeenCalledOnce()
})

it('keeps the drawn number of a lost form, until it is refused and belongs to nobody like it', async () => {
  const sent = playServer()
  const numbers = post<object, string>('/shoe/number')
  let drawn = 0
  const { result: form } = onPage(() => useSave({
    send: async (draw) => to(saveShoe, { name: await draw(numbers) }), lost: { adds: saveShoe, like: () => Promise.resolve([]), name: String },
  }))
  // Lost, lost, refused, refused, lost. A lost request ends `save` with an exception before
  // `drawn` is cleared, so N1 goes out three times. A refusal clears it, which brings N2 and then
  // N3.
  for (const isRefused of [false, false, true, true, false]) {
    void form.save()
    await vi.advanceTimersByTimeAsync(0)
    if (sent.at(-1)!.path === numbers) await sent.at(-1)!.answer({ code: 1, data: `N${++drawn}` })
    await vi.advanceTimersByTimeAsync(0)
    void (isRefused ? sent.at(-1)!.answer({ code: 0, msg: '编号已存在' }) : sent.at(-1)!.lose())
    await vi.advanceTimersByTimeAsync(0)
  }
  expect(sent.flatMap(({ path, fields }) => (path === saveShoe ? fields.name : []))).toEqual(['N1', 'N1', 'N1', 'N2', 'N3'])
})

it('shows what is left after a lost answer, and sends nothing', async () => {
  const sent = playServer()
  const show = vi.fn().mockResolvedValueOnce(false).mockResolvedValue(true)
  const order = ref('A')
  const prepare = vi.fn()
  const { result: form } = onPage(() => useSave({ prepare, send: () => to(saveShoe, { name: 'boot' }), lost: { show }, about: () => order.value, stays: true }))
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  void sent[0]!.lose()
  // Both taps meet the lost request and post nothing. The first read resolves with false, which
  // leaves the request on record without a word to the user. The second resolves with true,
  // strikes it and shows the advice to check.
  for (const [count, text] of [[1, undefined], [1, '核对']] as const) {
    await vi.advanceTimersByTimeAsync(0)
    void form.save()
    await vi.advanceTimersByTimeAsync(0)
    expect(sent).toHaveLength(count)
    if (text) expect(dialog.value?.text).toContain(text)
  }
  // It would take what the lost request has changed for a colleague's work.
  expect(prepare).toHaveBeenCalledOnce()
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toHaveLength(2)
  // What became of one order says nothing of the next.
  void sent[1]!.lose()
  await vi.advanceTimersByTimeAsync(0)
  order.value = 'B'
  await vi.advanceTimersByTimeAsync(0)
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  // The second request was lost for A. Nothing is on record for B, so its form goes straight out.
  expect(sent).toHaveLength(3)
})

it('searches a lost record once more if nothing was found, and what comes first has failed since', async () => {
  const sent = playServer()
  const like = vi.fn().mockResolvedValue([])
  const addShoe = post<{ name: string }>('/shoe/add')
  const first = vi.fn().mockResolvedValueOnce(undefined).mockRejectedValueOnce(new RequestFailed())
  const { result: form } = onPage(() => useSave({ first, send: () => to(addShoe, { name: 'boot' }), lost: { adds: addShoe, like, name: () => '' } }))
  // Searches and posts after each tap. The first has nothing to search for. The second finds
  // nothing, but `first` fails, so nothing is posted. The third must search again, as the record
  // may have turned up meanwhile, and then posts.
  for (const [searched, posted] of [[0, 1], [1, 1], [2, 2]]) {
    void form.save()
    await vi.advanceTimersByTimeAsync(0)
    expect([like.mock.calls.length, sent.length]).toEqual([searched, posted])
    if (!searched) void sent[0]!.lose()
    await vi.advanceTimersByTimeAsync(0)
  }
})

it('keeps a saved panel locked until it opens again', async () => {
  const sent = playServer()
  const panel = ref(true)
  const { result: form } = onPage(() => useSave({ send: () => to(saveShoe, { name: 'boot' }), lost: 'again', panel, delay: 0 }))
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  void sent[0]!.answer({ code: 1 })
  await vi.advanceTimersByTimeAsync(10)
  expect(panel.value).toBe(false)
  // The call runs at once up to its first `await`, so it still meets the state `left` and is
  // turned away, although the panel opens on the next line. The watcher that unlocks the form runs
  // later, so the timers are advanced before the next tap.
  void form.save()
  panel.value = true
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toHaveLength(1)
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toHaveLength(2)
})

it('closes the panel that was saved, and not the one that the user has opened since', async () => {
  const sent = playServer()
  const panel = ref(true)
  const then = vi.fn()
  const { result: form } = onPage(() => useSave({ send: () => to(saveShoe, { name: 'boot' }), lost: 'again', panel, delay: 2000, then }))
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  void sent[0]!.answer({ code: 1 })
  await vi.advanceTimersByTimeAsync(1600)
  panel.value = false
  await vi.advanceTimersByTimeAsync(0)
  // What follows comes before the next record is filled in, and not in the middle of it.
  expect(then).toHaveBeenCalledOnce()
  // Closing the panel after 1600 ms ran the follow-up early, and opening it sets the state to
  // `open`. When the old timer falls due 400 ms later, `goOn` finds no `saved` state and does
  // nothing.
  panel.value = true
  await vi.advanceTimersByTimeAsync(2000)
  expect([panel.value, then.mock.calls.length]).toEqual([true, 1])
})

it('reads the list again when a panel is closed after a lost answer, and knows in it later what has arrived', async () => {
  const sent = playServer()
  const panel = ref(true)
  const reread = vi.fn()
  const { result: form } = onPage(() => useSave({
    send: () => to(saveShoe, { name: 'boot' }), lost: { arrived: () => Promise.resolve(true) }, panel, reread,
  }))
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  void sent[0]!.lose()
  await vi.advanceTimersByTimeAsync(0)
  // Closing after a failed try calls `reread`, as the save may have gone through. Opening resets
  // `hasTried`, but the lost request stays on record.
  for (const shown of [false, true]) {
    panel.value = shown
    await vi.advanceTimersByTimeAsync(0)
  }
  expect(reread).toHaveBeenCalledOnce()
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  // The form equals the lost one, so its arrival counts as the success of this tap: the usual
  // toast, and no second request.
  expect([sent.length, toast.value?.text]).toEqual([1, '操作成功'])
})

it('does not save a record that has not arrived, nor a form that is wrong', () => {
  const sent = playServer()
  let isReady = false
  const { result: form } = onPage(() => useSave({
    isReady: () => isReady, checks: () => 'info.error-tips003', send: () => to(saveShoe, { name: '' }), lost: 'again',
  }))
  // Both taps end before the first `await`, so nothing has to be awaited here. The first stops
  // silently at `isReady`, before `checks` could complain about a form that has not loaded. The
  // second shows the text behind the returned key.
  void form.save()
  isReady = true
  void form.save()
  expect(sent).toHaveLength(0)
  expect(toast.value?.text).toBe('请输入账号')
})

it('ends with the reason when something that the form needs is refused', async () => {
  const sent = playServer()
  const number = post<{ cmp?: number }, string>('/shoe/number')
  const { result: form } = onPage(() => useSave({ send: async () => to(saveShoe, { name: await needed($api.postForm(number)) }), lost: 'again' }))
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  await sent[0]!.answer({ code: 0, msg: '没有编号' })
  // `needed` shows the message and ends the save before the form is built. The `finally` in `save`
  // sets the state back to `open`, so the user can try again.
  expect([toast.value?.text, form.isBusy.value]).toEqual(['没有编号', false])
  expect(sent).toHaveLength(1)
})

it('does not repeat an action that was done, though its answer was lost', async () => {
  const sent = playServer()
  const then = vi.fn()
  const { result: remove } = onPage(() => useAction({
    endpoint: saveShoe, fields: (name: string) => ({ name }), arrived: (name) => Promise.resolve(name === 'boot'), then,
  }))
  // The third round posts nothing, because `arrived` finds `boot`. Its `lose` hits the request of
  // `clog` once more, which has already ended.
  for (const name of ['boot', 'clog', 'boot']) {
    void remove(name)
    await vi.advanceTimersByTimeAsync(0)
    void sent.at(-1)!.lose()
    await vi.advanceTimersByTimeAsync(0)
  }
  expect(sent.map(({ fields }) => fields.name)).toEqual(['boot', 'clog'])
  expect(then.mock.calls.map(([name]) => name)).toEqual(['boot'])
})

it('reads again what is left when the second try is refused: the first may have gone through', async () => {
  const sent = playServer()
  const reread = vi.fn()
  const { result: remove } = onPage(() => useAction({ endpoint: saveShoe, fields: (name: string) => ({ name }), reread }))
  const answer = async (reply?: { code: number; msg: string }) => {
    void remove('boot')
    await vi.advanceTimersByTimeAsync(0)
    void (reply ? sent.at(-1)!.answer(reply) : sent.at(-1)!.lose())
    await vi.advanceTimersByTimeAsync(0)
  }
  const refused = { code: 0, msg: '不存在' }
  await answer(refused)
  await answer()
  expect(reread).not.toHaveBeenCalled()
  // This refusal may be the work of the lost request: if that one went through, there is nothing
  // left to act on. So the dialog warns, and the data is read again once.
  await answer(refused)
  expect([reread.mock.calls.length, dialog.value?.text]).toEqual([1, expect.stringMatching(/^不存在.*可能已经生效/s)])
  // By now nothing is open any more.
  await answer(refused)
  expect([reread.mock.calls.length, toast.value?.text]).toEqual([1, '不存在'])
})

it('says only why an action is refused that is known not to have been done', async () => {
  const sent = playServer()
  const reread = vi.fn()
  // `arrived` resolves with false, which settles the lost request as not done. The second one is
  // then judged alone, without a warning or another read.
  const { result: remove } = onPage(() => useAction({ endpoint: saveShoe, fields: () => ({ name: 'boot' }), arrived: () => Promise.resolve(false), reread }))
  void remove()
  await vi.advanceTimersByTimeAsync(0)
  await sent[0]!.lose()
  void remove()
  await vi.advanceTimersByTimeAsync(0)
  await sent[1]!.answer({ code: 0, msg: '已入库' })
  expect([toast.value?.text, reread.mock.calls.length]).toEqual(['已入库', 0])
})

it('asks before an action, runs it once and follows up only a success, on its own page', async () => {
  const sent = playServer()
  const then = vi.fn()
  const { result: remove } = onPage(() => useAction({ ask: 'info.check-del', name: (name) => name, endpoint: saveShoe, fields: (name: string) => ({ name }), then }))
  void remove('boot')
  void remove('boot')
  expect(dialog.value!.text).toBe('确认删除?\nboot')
  dialog.value!.answer(false)
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toHaveLength(0)
  for (const code of [0, 1]) {
    void remove('boot')
    dialog.value!.answer(true)
    await vi.advanceTimersByTimeAsync(0)
    void sent.at(-1)!.answer({ code, msg: '不能删除' })
    await vi.advanceTimersByTimeAsync(0)
  }
  expect(then).toHaveBeenCalledOnce()
  void remove('clog')
  dialog.value!.answer(true)
  await vi.advanceTimersByTimeAsync(0)
  // The user moves on while the request is under way. The success still arrives, but `then`
  // belongs to the page that was left.
  pageAt('/below')
  void sent.at(-1)!.answer({ code: 1 })
  await vi.advanceTimersByTimeAsync(0)
  expect([sent.length, then.mock.calls.length]).toEqual([3, 1])
})

it('reads a list again whose panel is closed after the first part of a form was lost', async () => {
  const sent = playServer()
  const panel = ref(true)
  const reread = vi.fn()
  const { result: form } = onPage(() => useSave({
    send: async () => to(saveShoe, { name: String(await needed($api.postForm(saveShoe, { name: 'box' }))) }), lost: 'again', panel, reread,
  }))
  void form.save()
  await vi.advanceTimersByTimeAsync(0)
  void sent[0]!.lose()
  await vi.advanceTimersByTimeAsync(0)
  // The loss happened inside `send`, so the form itself never went out. `hasTried` is set before
  // `send` is called, and closing the panel therefore still reads the list again: the first part
  // may have been stored.
  panel.value = false
  await vi.advanceTimersByTimeAsync(0)
  expect([sent.length, reread.mock.calls.length]).toEqual([1, 1])
})
