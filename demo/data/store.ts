/*
 * Holds the company-wide values, print texts, shift times and settings that the demo starts with,
 * as plain objects that are shared by whoever imports them.
 */
import type { CompanySettings, FooterTemplate, ShiftTimes } from '../../src/api/records/system'
import { industries, sources } from './customers'
import { companyLabels } from './labels'
import { boxGauges } from './products'

/** What the company keeps by key for everybody. */
export const companyValues: Record<string, unknown> = {
  ...companyLabels, customerhangye: industries, customerlaiyuan: sources, product_box_gauge: boxGauges,
}

/** What stands above printed orders. */
export const printing = { orderTitle: '瑞步鞋业销售单' }
/**
 * Each string in the inner list is an entry of its own.
 */
export const footers: FooterTemplate[] = [
  { id: 1, name: '标准页脚', detail: { footers: ['如有质量问题，请在收货后7天内联系我们', '地址：温州市鹿城区双屿鞋业工业园18号  电话：0577-88880000'] } },
  { id: 2, name: '外贸页脚', detail: { footers: ['WENZHOU RUIBU SHOES CO., LTD.', 'Made in China'] } },
]

/**
 * Night ends at an earlier clock time than it starts, so it runs over midnight.
 */
export const shiftTimes: Required<ShiftTimes> = { day: ['08:00:00', '20:00:00'], mid: '12:00:00', night: ['20:00:00', '08:00:00'] }

/**
 * The two selfStock types are JSON arrays kept as text, so they have to be parsed before use.
 */
export const settings: CompanySettings = {
  basicPack: '双', defaultPack: '件', defaultUnit: 12, tradePrice: 100, digits: 2, meterCodeKey: 1, meterCodeValue: 12, planValue: 12,
  warehouse: 1, manufactureCodePack: '扎', midNumber: 3, custPassword: 'demo123', customerPass: 'demo123',
  orderListYear: 3, orderSendListYear: 3, paymentListYear: 3, needPaymentListYear: 12, stockListYear: 1, meterListYear: 1,
  selfStockInType: '["返修入库"]', selfStockOutType: '["样品出库","报废出库"]',
}
