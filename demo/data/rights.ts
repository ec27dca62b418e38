/*
 * Turns one table of modules, functions and rights into the permission tree of the client, and
 * gives every role of the staff list its rights from it. Building permissionModules is what fills
 * the shared map ids, name by name in table order, so it has to run before allRights and roles
 * read that map. The ids are plain positions: order is 1, addOrder is 2, and the first extra
 * right, orderDetail, is 5. A name that is inserted further up therefore moves the ids of all that
 * follow it. Roles are written down by right names and stored by ids.
 */
import type { PermissionModule, Role } from '../../src/api/records/system'
import { Table } from '../table'
import { roleCategories, roleNames } from './staff'

/** The rights to look, add, update and delete, with "-" for none; then what else can be allowed, each with its title. */
type Rights = [standard: string, others?: string]

/**
 * Module, then function, then its rights. The first string needs four places separated by single
 * spaces, since the place of a name decides its type. In "other - editPayment otherCancel" the
 * dash keeps the second place open, so editPayment still counts as the third, 修改. Functions with
 * "- - - -" have nothing but extra rights. In the second string a space parts the entries and a
 * colon parts name from title, so neither may contain those characters. The order of the keys is
 * the order in which the client gets them.
 */
const modules: Record<string, Record<string, Rights>> = {
  订单: {
    销售订单: ['order addOrder orderEdit orderDelete', 'orderDetail:订单详情 orderDraft:保存草稿 orderLock:锁定订单 orderOpen:开启订单 orderClose:关闭订单 waitConfirm:重新确认 editOrderPrice:修改单价 stockInfo:查看库存 hideOrderStock:隐藏订货库存 showProductPrice:查看价格'],
    发货单: ['orderSendInfo orderSend orderSendDetailEdit orderSendDetailCancel', 'orderSendItemDetail:发货明细 orderRevoke:撤销发货 sendScanOut:扫码发货 showSendPrice:查看发货金额 showSendBill:查看客户账单 printSendTag:打印发货标签'],
    退货单: ['back backAdd backEdit backDelete'],
    订单统计: ['- - - -', 'orderStaticisByProd:按商品 orderStaticisByCust:按客户 orderStaticisByEmp:按业务员 orderStaticisBySelf:未发货统计 customerOrderStatistic:客户订货 customerSendStatistic:客户发货 orderStatistics:订单看板 customerReport:客户对账'],
  },
  财务: {
    客户收款: ['paymentList addPayment cpayEdit paymentCancel', 'paymentLock:锁定收款 addcpayAdd:批量收款 report:应收账款 payStatistics:财务看板'],
    其他收支: ['other - editPayment otherCancel', 'otherLock:锁定收支'],
    其他费用: ['otherFee addOtherFee editOtherFee cancelOtherFee', 'otherFeeLock:锁定费用'],
    员工预支: ['empApprove empApproveAdd empApproveEdit empApproveDelete'],
    结算账户: ['settlement settlementAdd settlementEdit settlementDelete'],
    财务分类: ['finCategory finCategoryAdd finCategoryEdit finCategoryDelete'],
  },
  客户: {
    客户资料: ['customerList customerAdd customerEdit customerDelete', 'customerSendLimit:发货额度'],
    客户地标: ['customerMap customerMapAdd customerMapEdit customerMapDelete'],
    客户跟进: ['followUp followUpAdd followUpEdit followUpDelete'],
    货运: ['transport transportAdd transportEdit transportDelete'],
    客户分类: ['cuCategory cuCategoryAdd cuCategoryEdit cuCategoryDelete', 'customerRank:客户等级'],
  },
  仓库: {
    出入库: ['recordReport inRecord recordReportEdit recordReportDelete', 'outRecord:出库 allocation:调拨 recordSum:出入库汇总 stockOutSend:销售出库 stockOutAutoIn:一键出入库 stockOutUnit:拆分出库 kuaiIn:快麦入库 customerStockOutStatistic:客户出库统计 stockStatistics:库存看板'],
    库存: ['stockReport - - -', 'showStockPrice:查看单价 showStockSumPrice:查看总价'],
    库存码: ['qrCode qrCodeAdd qrCodeEdit qrCodeDelete', 'qrCodePrint:打印 qrCodeIn:批量出入库'],
    仓库资料: ['stock stockAdd stockEdit stockDelete'],
    聚水潭: ['- - - -', 'jushuitan:聚水潭出入库'],
  },
  计件: {
    计件扫码: ['- - - -', 'meterScan:扫码计件 empMeterScan:代扫计件 meterScanInput:输入码号 machineInfo:计件页面 machineScan:机位扫码 scanProcessSelCust:选择客户 combineCode:合并计件码 packingCode:装箱 showScanMoney:查看工资 processPrice:查看工价 processPrice2:查看工价2 meterTemplateSet:标签模板'],
    计件码: ['meterCode meterCodeAdd meterCodeEdit meterCodeDelete', 'meterCodePrint:打印'],
    机位码: ['machineQrCode machineQrCodeAdd - machineQrCodeDelete'],
    计件记录: ['meterList - meterListEdit meterListDelete', 'meterListTPrint:打印套袋标签 scanRecordConfirm:审核 meterListHide:隐藏记录 meterListCalculate:结算 meterCheck:日报 meterTotal:计件统计 meterScanSearch:扫码追溯 scanStatistics:计件看板 showScanMoneyData:工资汇总 scanMoneyEmp:工资排行 onlyAdmin:查看所有员工'],
    机位记录: ['machineScanRecord - machineScanRecordEdit machineScanRecordDelete'],
    工序: ['process processAdd processEdit processDelete', 'productProcessSet:商品工序 productProcessProcessSet:商品工价'],
    工序模板: ['processModel processModelAdd processModelEdit processModelDelete'],
  },
  生产: {
    生产扫码: ['- - - -', 'manufacture:生产扫码 manufactureFail:报废 manufactureTotal:整床扫码 manufactureScanSearch:生产追溯 manufactureScanCodeData:生产数据 manufacturePrice:查看工价 manufacturePrice2:查看工价2 showManufactureMoney:查看工资 showManufactureData:工资汇总'],
    生产码: ['manufactureCode manufactureCodeAdd manufactureCodeEdit manufactureCodeDelete', 'manufactureCodePrint:打印'],
    生产记录: ['manufactureRecord - manufactureRecordEdit manufactureRecordDelete', 'manufactureRecordGroup:生产统计 setManufactureHide:隐藏记录 setManufactureCalculated:结算'],
    生产计划: ['plan planAdd planEdit planDelete'],
    工票: ['listWorkBillRecord - - deleteWorkBillRecord', 'scanWorkBillCode:扫工票 listWorkBillRecordScan:工票追溯'],
    物料清单: ['bom - bomEdit bomDelete'],
  },
  采购: {
    采购单: ['materialOrder materialOrderAdd materialOrderEdit materialOrderDelete', 'materialOrderPass:审核 materialOrderIn:入库 showMoPrice:查看价格 materialStatistics:采购看板'],
    采购明细: ['materialOrderDetail - materialOrderDetailEdit materialOrderDetailDelete'],
    采购退货: ['materialReturn materialReturnAdd materialReturnEdit materialReturnDelete'],
    退货明细: ['materialReturnDetail - materialReturnDetailEdit materialReturnDetailDelete'],
    领料: ['receiveOut receiveOutAdd receiveOutEdit receiveOutDelete'],
    材料入库: ['materialIn materialInAdd materialInEdit materialInDelete'],
    材料出入库明细: ['materialRecord - materialRecordEdit materialRecordDelete', 'materialStock:材料库存'],
    材料码: ['materialCode materialCodeAdd - materialCodeDelete', 'materialCodePrint:打印 materialCodeScanIn:扫码入库 materialCodeScanOut:扫码出库'],
    材料仓库: ['materialWare materialWareAdd materialWareEdit materialWareDelete'],
    原材料: ['material materialAdd materialEdit materialDelete'],
    材料分类: ['materialCate materialCateAdd materialCateEdit materialCateDelete'],
    供应商: ['supply supplyAdd supplyEdit supplyDelete'],
    供应商分类: ['supplyCate supplyCateAdd supplyCateEdit supplyCateDelete'],
  },
  资料: {
    商品: ['product productAdd productEdit productDelete'],
    商品分类: ['proCategory proCategoryAdd proCategoryEdit proCategoryDelete'],
    辅助属性: ['auxiliary auxiliaryAdd auxiliaryEdit auxiliaryDelete'],
    员工: ['employee employeeAdd employeeEdit employeeDelete', 'authorize:角色权限 employeeInvite:邀请注册 companyRecommendScan:推荐'],
    看板: ['- - - -', 'panelStatistics:看板 statistics:统计'],
    公司设置: ['- - - -', 'setCompanyAllDataStorage:统一设置所有员工'],
  },
  办公: {
    公告: ['notice - - -'],
    审批: ['approve approveAdd approveEdit approveDelete', 'approveAudit:审批处理 approveLock:锁定'],
    假期: ['holiday holidayAdd holidayEdit holidayDelete'],
    考勤: ['attendanceLog - - -', 'attendanceApply:补卡申请 attendanceAuditApply:补卡审核 attendanceReward:考勤奖励'],
    绩效: ['achievement achievementAdd achievementEdit achievementDelete'],
    工资: ['salaryCheck - - -', 'empContract:劳动合同'],
    质量评价: ['getPerformance addPerformance editPerformance deletePerformance', 'getPerformanceStatics:评价统计'],
  },
  印刷: { 印刷订单: ['printingScanOrder - - -', 'printingScanOrderPrice:查看价格 scanOrderZhizhang:纸张库存'] },
}

/**
 * Right name to id, filled as a side effect of right() while permissionModules is built. A name
 * may stand only once in the whole table: a second set would store size + 1 without the map
 * growing, while right() returns the unchanged size, so the tree and the map would disagree about
 * the id. The size is read before the insertion for the stored value and after it for the returned
 * one, which gives the same number for a new name.
 */
const ids = new Map<string, number>()
const right = (name: string, type: number, label: string) => {
  ids.set(name, ids.size + 1)
  return { id: ids.size, type, name: label }
}

/**
 * Evaluated once at load, and the order inside matters because each call of right() takes the next
 * id: first the standard rights of a function, then its others. For 销售订单 the four standard names
 * get the types 1 to 4 and the ids 1 to 4, and its ten others get type 5 and the ids 5 to 14, so
 * 发货单 goes on with 15. A dash gives an empty list that flatMap drops, without shifting the place
 * of the next name. The filter is needed since splitting an empty string gives one empty entry.
 * The modules themselves are numbered from "1", as strings.
 */
export const permissionModules: PermissionModule[] = Object.entries(modules).map(([label, functions], index) => ({
  label, value: String(index + 1),
  permissions: Object.entries(functions).map(([name, [standard, others = '']]) => ({
    name,
    permissions: [
      ...standard.split(' ').flatMap((one, place) => (one === '-' ? [] : [right(one, place + 1, ['查看', '新增', '修改', '删除'][place]!)])),
      ...others.split(' ').filter(Boolean).map((one) => one.split(':')).map(([one = '', title = '']) => right(one, 5, title)),
    ],
  })),
}))

/** It takes something away, so nobody has it unless it is given to them. */
const restricting = ['hideOrderStock']
/**
 * What the administrator role gets. It is taken from the keys of ids at load, so it has to stand
 * below permissionModules, else it would be empty. A new right in the table reaches the
 * administrator without further work, unless it is listed as restricting.
 */
export const allRights = [...ids.keys()].filter((name) => !restricting.includes(name))
/**
 * The way back from ids to names. It walks the map, so the names come in table order and not in
 * the order of the wanted ids: [2, 1] gives order, then addOrder. Ids that no right has are passed
 * over silently, and an id that is given twice yields its name once.
 */
export const rightNames = (wanted: number[]) => [...ids].filter(([, id]) => wanted.includes(id)).map(([name]) => name)

/**
 * Rights by role name, separated by single spaces. The keys have to match the role names of the
 * staff list exactly, since a role that isn't found falls back to the common set below. Each word
 * has to be a name from modules: the lookup in ids is asserted to succeed, so a misspelt one would
 * put undefined among the permissions instead of raising an error. The administrator needs no
 * entry, because his rights are taken from allRights.
 */
const rightsOf: Record<string, string> = {
  车工: 'manufacture meterScan meterList meterCheck showScanMoney showScanMoneyData notice approve approveAdd approveEdit approveDelete attendanceLog attendanceApply empContract',
  仓管: 'inRecord outRecord recordReport allocation stockReport qrCode qrCodeAdd qrCodePrint qrCodeIn orderSend orderSendInfo orderSendItemDetail stockInfo sendScanOut printSendTag statistics notice',
  业务员: 'addOrder order orderDetail orderDraft orderEdit orderSendInfo orderSendItemDetail showSendPrice customerAdd customerEdit customerList customerMap followUp followUpAdd product showProductPrice paymentList addPayment addcpayAdd stockInfo orderStaticisBySelf statistics notice',
  生产主管: 'meterScan empMeterScan meterList meterListEdit meterTotal meterCode meterCodeAdd meterCodePrint meterCheck process plan planAdd manufacture manufactureCode manufactureRecord scanStatistics statistics onlyAdmin approve approveAdd approveAudit notice',
  会计: 'paymentList addPayment addcpayAdd cpayEdit report other editPayment otherFee addOtherFee editOtherFee settlement showProductPrice salaryCheck showScanMoneyData payStatistics statistics notice',
  人事: 'approve approveAdd approveAudit approveLock holiday holidayAdd holidayEdit holidayDelete attendanceLog attendanceApply attendanceAuditApply onlyAdmin notice',
  采购员: 'materialOrder materialOrderAdd materialOrderDetail materialIn materialStock material supply showMoPrice notice',
}
/**
 * The common set for roles without an entry above, such as 质检员 or 司机. It replaces nothing and adds
 * nothing for roles that do have an entry: those get exactly what is written there. Inside
 * permissionModules the same name means the second string of a function.
 */
const others = 'manufacture meterScan meterList notice approve approveAdd approveEdit approveDelete'

/** Roles with the category that they stand in, 0 for none. */
export const roles = new Table<Omit<Role, 'cateId'> & { cate: number }>(roleNames.map(({ id, name }) => ({
  id, name,
  cate: roleCategories.find((category) => category.roles.includes(name))?.cateId ?? 0,
  permissions: { mobileP: (name === '管理员' ? allRights : (rightsOf[name] ?? others).split(' ')).map((one) => ids.get(one)!) },
})))
