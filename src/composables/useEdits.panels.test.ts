/*
 * Opens edit panels with an outdated row and checks that confirming them sends the remark that the
 * list holds now. Each panel gets 'old' through its `open`, while the stubbed `fetch` answers the
 * list with 'new', so only a panel that searches its row again can send the right one.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { getHolidayList } from '@/api/attendance'
import { materialListWare } from '@/api/material'
import { listQrCode } from '@/api/process'
import { getStockQrCode } from '@/api/stock'
import PopupPanel from '@/components/PopupPanel.vue'
import PieceCodeEditPanel from '@/pages_sc/piece/components/codes/PieceCodeEditPanel.vue'
import StockCodeEditPanel from '@/pages_sc/store/components/codes/StockCodeEditPanel.vue'
import HolidayPanel from '@/pages_tr/attendance/components/HolidayPanel.vue'
import MaterialWarehousePanel from '@/pages_tr/purchase/components/MaterialWarehousePanel.vue'
import { pageAt } from '../../tests/page'

enableAutoUnmount(afterEach)

// Their rows may have been read an hour ago: a colleague's corrected quantity must not come back wrong.
it.each<[string, Component, string, object]>([
  ['piece code', PieceCodeEditPanel, listQrCode, { pid: 1, spid: 2, unit: 20, pdprocess: [] }],
  ['stock code', StockCodeEditPanel, getStockQrCode, { pid: 1, spid: 2, unit: 20, state: 1 }],
  ['material warehouse', MaterialWarehousePanel, materialListWare, { name: 'A', sort: 20 }],
  ['holiday', HolidayPanel, getHolidayList, { title: '春节', start: '2026-02-16', end: '2026-02-23' }],
])('the panel of a %s keeps what a colleague has changed since its list was read', async (_name, component, list, values) => {
  const row = { id: 8, number: 'N8', ...values }
  const saved = vi.fn()
  vi.stubGlobal('fetch', (url: string, { body }: { body: string }) => {
    // Recognises a save by the last part of its path, which begins with "edit", so the table needs
    // no edit endpoint for each panel.
    if (/\/edit\w+$/.test(url)) saved(new URLSearchParams(body).get('remark'))
    // Answers like a paged list, with the same id 8 as the opened row, by which the panel can find
    // it again.
    const data = url.endsWith(list) ? { data: [{ ...row, remark: 'new' }], total: 1 } : null
    return Promise.resolve({ status: 200, text: () => Promise.resolve(JSON.stringify({ code: 1, data })) })
  })
  const panel = mount(component, { global: { provide: pageAt('/list') } })
  ;(panel.vm as unknown as { open: (row: object) => void }).open({ ...row, remark: 'old' })
  await flushPromises()
  // Confirms through the event of the popup instead of a click, so the test does not depend on how
  // its button is drawn.
  panel.getComponent(PopupPanel).vm.$emit('sure')
  await vi.waitFor(() => expect(saved).toHaveBeenCalledWith('new'))
})
