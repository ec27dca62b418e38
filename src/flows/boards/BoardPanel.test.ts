/*
 * Mounts a board panel with one grouped chart against a play server and counts the requests: one
 * for mounting and one for each repeated choice.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { getOrderDateData } from '@/api/chart'
import { pageAt, playServer } from '../../../tests/page'
import { lists } from './boardCharts'
import BoardPanel from './BoardPanel.vue'

it('reads the present figures when the same days or grouping are chosen again', async () => {
  const sent = playServer()
  const period = { type: 6, start: '2026-03-01', end: '2026-03-05' } as const
  const panel = mount(BoardPanel, {
    props: { chart: lists('订单金额', 'column', getOrderDateData, 'date', [], { grouped: true }), period, chosen: { value: '', name: '' }, group: 3 },
    global: { provide: pageAt('/board'), stubs: { AppChart: true } },
  })
  // The copy has equal dates and differs only in identity, as when the user picks the same days
  // again.
  await panel.setProps({ period: { ...period } })
  await panel.get('[aria-checked=true]').trigger('click')
  expect(sent).toHaveLength(3)
})
