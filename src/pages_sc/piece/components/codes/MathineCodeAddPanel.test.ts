/*
 * Has the server refuse codes twice, closing and reopening the panel after each refusal. The typed
 * instruction number must be in both requests, since the chosen lines survive as well and would
 * otherwise be saved without it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { PickedSpec } from '@/components/pickers/pickedSpec'
import CodePanel from '@/flows/codes/CodePanel.vue'
import type { CodeMaking } from '@/flows/codes/useCodeMaking'
import { pageAt, playServer } from '../../../../../tests/page'
import MathineCodeAddPanel from './MathineCodeAddPanel.vue'

it('keeps the instruction number together with the lines when the codes were refused and the panel is closed', async () => {
  const sent = playServer()
  const panel = mount(MathineCodeAddPanel, { props: { show: true }, global: { provide: pageAt('/pages_sc/piece/mcode') } })
  // The panel hands its `making` to `CodePanel`, so the test picks a spec and saves through it,
  // without the picker.
  const { making } = panel.getComponent(CodePanel).props() as unknown as { making: CodeMaking<Partial<PickedSpec>> }
  making.choose({ id: 1, spid: 2, name: '凉鞋', number: 'A1', color: '黑', size: '39', unit: 12 })
  await panel.get('input').setValue('ZL-8')
  for (let tries = 0; tries < 2; tries++) {
    // Not awaited, because the save cannot finish before the server's answer further down.
    void making.save()
    await flushPromises()
    expect(sent.at(-1)!.fields).toMatchObject({ snumber: 'ZL-8' })
    await sent.at(-1)!.answer({ code: 2, msg: '计划数量不足' })
    await panel.setProps({ show: false })
    await panel.setProps({ show: true })
  }
})
