/*
 * Holds the menu as plain data: groups of entries, each tying a text key, an icon number and a
 * page address to the rights that open it. The rows go through one small helper, which fills in
 * what a row leaves out, and they are built once, when the module loads. Nothing here reads the
 * user, checks a right or opens a page; importers do that with the shared objects they get. The
 * set of default entries refers to the table by number alone, so a number changed in one place
 * must be changed in the other. The only import is a type, which leaves no trace at run time.
 */
import type { TextKey } from '@/locale'

/**
 * An entry holds keys and addresses, neither a translated text nor the result of a check, so the
 * same object can serve every user and language. Entry 21, for example, has the icon '18', the
 * path '/pages_sc/payment/add' and the limits 'addPayment,addcpayAdd': a user with either of these
 * two rights may open it. Code that splits `limits` at the comma has to test for the empty text
 * first, because splitting '' gives a list with one empty name, not an empty list.
 */
export interface FunctionItem {
  /**
   * The link between this table and `usualByDefault`. The number tells neither the group nor the
   * position: 100 stands before 81 in 'opt.process', 216 belongs to 'opt.customer', and 87 to
   * 'opt.product'. Look an entry up by comparing the number, not by range or index. It has to stay
   * a number as well, since a Set compares without converting: `usualByDefault.has(87)` is true,
   * but `has('87')` is false, so an id that was kept as text must be converted before it is looked
   * up.
   */
  id: number
  /**
   * A key for the translation, not the text itself; the type holds it to the keys that the locale
   * module admits. It often resembles the path, but neither can be worked out from the other:
   * entry 304 has the key 'pagesSc.attendance.fund' and opens '/pages_tr/attendance/sheet', and
   * entry 99 has 'pagesSc.piece.pieceWages' and opens '/pages_sc/piece/fund?type=1'. When a page
   * moves, change its path and leave the key alone.
   */
  label: TextKey
  /** The number of its icon. */
  spId: string
  /**
   * May carry a query, which lets one page serve several entries: '/pages_sc/material/treeset'
   * appears with `type` 1 to 5, and '/pages_sc/order/list' with `id` 1 and 0. Code that needs the
   * bare page must cut the text at "?", and two entries are told apart only by the whole text. The
   * path of entry 2 has to stay exactly '/pages_sc/product/list', because
   * `$common.changeActionPage` compares the whole address before it turns to the catalogue for
   * group orders; with a query attached, that comparison would fail.
   */
  path: string
  /** The rights that open it, joined by ",": one of them is enough. Empty means that every user may open it. */
  limits: string
}
/**
 * A heading with its entries, in the order in which they are written. Despite its singular name,
 * `item` is a list. It is not readonly, so sorting or cutting it in place would change the table
 * for all importers until the app is loaded again; build a new list instead, for example with
 * `filter`. A group has no rights of its own: what a user may open follows from the entries alone.
 */
export interface FunctionGroup { label: TextKey; item: FunctionItem[] }

/** The functions that the home tab shows until the user has arranged the menu. */
export const usualByDefault = new Set([
  1, 2, 3, 5, 22, 23, 41, 42, 51, 52, 53, 54, 100, 81, 84, 99, 87, 95,
  170, 171, 203, 204, 206, 207, 219, 218, 224, 225, 308, 301, 304, 305, 361, 362, 351, 352,
])

/**
 * Keeps a row of the table on one line. It turns the icon number into text and sets `limits` to ''
 * if the last argument is left out: `item(351, 'pages.other.feedback', 122,
 * '/pages/other/feedback')` gives `spId` '122' and `limits` ''. Since '' means that everyone may
 * open the entry, a forgotten right opens it to all users, and the compiler does not object. Nor
 * does it notice if the id and the icon number are swapped, as both are numbers. It is a constant,
 * so it must stay above the table, which calls it while the module loads.
 */
const item = (id: number, label: TextKey, spId: number, path: string, limits = ''): FunctionItem =>
  ({ id, label, spId: String(spId), path, limits })

/**
 * Only the outer list is readonly; the groups and entries in it are not. To add an entry, write
 * its row in the group where it belongs, and put its id into `usualByDefault` too if it should
 * show before the user has arranged the menu. Filtering by rights can leave a group empty: all
 * four entries of 'opt.tparty' need 'jushuitan', so a user without that right keeps none of them.
 * 'opt.other' cannot run empty this way, because 351 and 352 need no right, while 353 beside them
 * does. Icons may repeat, as 114 does for 224 and 225.
 */
export const functionGroups: readonly FunctionGroup[] = [
  {
    label: 'opt.order',
    item: [
      item(1, 'pagesSc.order.add', 1, '/pages_sc/order/add', 'addOrder'),
      item(2, 'pagesSc.product.list', 2, '/pages_sc/product/list', 'addOrder'),
      item(3, 'pagesSc.order.list', 3, '/pages_sc/order/list?id=1', 'order'),
      item(4, 'pagesSc.order.draft', 4, '/pages_sc/order/list?id=0', 'order'),
      item(5, 'pagesSc.send.list', 5, '/pages_sc/send/list', 'orderSendInfo'),
      item(6, 'pagesSc.report.report', 8, '/pages_sc/report/report', 'orderStaticisByProd,orderStaticisByCust,orderStaticisByEmp'),
      item(7, 'pagesSc.order.customerOrder', 16, '/pages_sc/order/customerOrder', 'customerOrderStatistic'),
      item(8, 'pagesSc.order.customSend', 17, '/pages_sc/order/customSend', 'customerSendStatistic'),
      item(9, 'pagesSc.order.addBack', 148, '/pages_sc/order/addBack', 'backAdd'),
      item(10, 'pagesSc.order.back', 146, '/pages_sc/order/back', 'back'),
      item(11, 'pagesSc.report.order', 12, '/pages_sc/report/order', 'orderStaticisBySelf'),
      item(20, 'pagesTr.billboard.order', 9, '/pages_tr/billboard/order', 'orderStatistics'),
    ],
  },
  {
    label: 'opt.finance',
    item: [
      item(21, 'pagesSc.payment.add', 18, '/pages_sc/payment/add', 'addPayment,addcpayAdd'),
      item(22, 'pagesSc.payment.record', 19, '/pages_sc/payment/record', 'paymentList'),
      item(23, 'pagesSc.report.list', 20, '/pages_sc/report/list', 'report'),
      item(24, 'pagesSc.payment.other', 21, '/pages_sc/payment/other', 'other'),
      item(25, 'pagesSc.payment.otherfee', 23, '/pages_sc/payment/otherfee', 'otherFee'),
      item(26, 'pagesSc.payment.advance', 24, '/pages_sc/payment/advance', 'empApprove'),
      item(40, 'pagesTr.billboard.payment', 22, '/pages_tr/billboard/payment', 'payStatistics'),
    ],
  },
  {
    label: 'opt.customer',
    item: [
      item(41, 'pagesSc.customer.add', 26, '/pages_sc/customer/add', 'customerAdd'),
      item(42, 'pagesSc.customer.splist', 27, '/pages_sc/customer/splist', 'customerList'),
      item(43, 'pagesSc.customer.addsp', 140, '/pages_sc/customer/addsp', 'customerMap'),
      item(216, 'pagesSc.customer.map', 171, '/pages_sc/customer/map', 'customerMap'),
    ],
  },
  {
    label: 'opt.stock',
    item: [
      item(51, 'pagesSc.store.enter', 33, '/pages_sc/store/enter', 'inRecord'),
      item(52, 'pagesSc.store.exit', 34, '/pages_sc/store/exit', 'outRecord'),
      item(53, 'pagesSc.store.exitcus', 32, '/pages_sc/store/exitcus', 'orderSend'),
      item(54, 'pagesSc.store.list', 37, '/pages_sc/store/list', 'stockReport'),
      item(55, 'pagesSc.store.detail', 35, '/pages_sc/store/detail', 'recordReport'),
      item(56, 'pagesSc.store.summary', 36, '/pages_sc/store/summary', 'recordSum'),
      item(57, 'pagesSc.store.nexit', 30, '/pages_sc/store/nexit', 'outRecord'),
      item(58, 'pagesSc.store.nenter', 29, '/pages_sc/store/nenter', 'inRecord'),
      item(59, 'pagesSc.store.ntransfor', 31, '/pages_sc/store/ntransfor', 'allocation'),
      item(60, 'pagesSc.store.exitpro', 142, '/pages_sc/store/exitpro', 'orderSend'),
      item(61, 'pagesSc.store.exitsto', 143, '/pages_sc/store/exitsto', 'orderSend'),
      item(62, 'pagesSc.store.stockout', 40, '/pages_sc/store/stockout', 'customerStockOutStatistic'),
      item(63, 'pagesSc.store.code', 41, '/pages_sc/store/code', 'qrCode'),
      item(80, 'pagesTr.billboard.store', 38, '/pages_tr/billboard/store', 'stockStatistics'),
    ],
  },
  {
    label: 'opt.process',
    item: [
      item(100, 'pagesSc.piece.scan', 42, '/pages_sc/piece/scan', 'meterScan'),
      item(81, 'pagesSc.piece.index', 57, '/pages_sc/piece/index', 'meterList'),
      item(82, 'pagesSc.piece.hide', 43, '/pages_sc/piece/hide', 'empMeterScan'),
      item(83, 'pagesSc.piece.store', 130, '/pages_sc/piece/store', 'qrCodeIn'),
      item(84, 'pagesSc.piece.check', 45, '/pages_sc/piece/check', 'meterCheck'),
      item(85, 'pagesSc.piece.mathine', 47, '/pages_sc/piece/mathine', 'machineScan'),
      item(86, 'pagesSc.piece.mindex', 49, '/pages_sc/piece/mindex', 'machineScanRecord'),
      item(89, 'pagesSc.piece.total', 44, '/pages_sc/piece/total', 'meterTotal'),
      item(90, 'pagesSc.piece.combine', 58, '/pages_sc/piece/combine', 'combineCode'),
      item(91, 'pagesSc.piece.code', 60, '/pages_sc/piece/code', 'meterCode'),
      item(93, 'pagesSc.piece.pieList', 61, '/pages_sc/piece/pieList', 'meterTotal'),
      item(96, 'pagesTr.billboard.piece', 48, '/pages_tr/billboard/piece', 'scanStatistics'),
      item(97, 'pagesSc.process.list', 50, '/pages_sc/process/list', 'process'),
      item(98, 'pagesSc.process.model', 51, '/pages_sc/process/model', 'processModel'),
      item(99, 'pagesSc.piece.pieceWages', 137, '/pages_sc/piece/fund?type=1', 'showScanMoney,showScanMoneyData'),
      item(101, 'pagesSc.piece.mcode', 52, '/pages_sc/piece/mcode', 'machineQrCode'),
      item(102, 'pagesSc.piece.rank', 152, '/pages_sc/piece/rank', 'scanMoneyEmp'),
    ],
  },
  {
    label: 'opt.product',
    item: [
      item(87, 'pagesSc.piece.product', 162, '/pages_sc/piece/product', 'manufacture'),
      item(88, 'pagesSc.piece.proList', 165, '/pages_sc/piece/proList', 'manufactureRecord'),
      item(92, 'pagesSc.piece.proGroup', 164, '/pages_sc/piece/proGroup', 'manufactureRecordGroup'),
      item(94, 'pagesSc.piece.pcode', 163, '/pages_sc/piece/pcode', 'manufactureCode'),
      item(95, 'pagesSc.piece.proWages', 166, '/pages_sc/piece/fund?type=2', 'showManufactureMoney,showManufactureData'),
      item(103, 'pagesSc.piece.pstatistics', 167, '/pages_sc/piece/pstatistics', 'manufactureScanCodeData'),
    ],
  },
  {
    label: 'opt.purchase',
    item: [
      item(151, 'pagesTr.purchase.index', 63, '/pages_tr/purchase/index', 'materialOrder'),
      item(152, 'pagesTr.purchase.add', 62, '/pages_tr/purchase/add', 'materialOrderAdd'),
      item(153, 'pagesTr.purchase.reduce', 65, '/pages_tr/purchase/reduce', 'materialReturn'),
      item(154, 'pagesTr.purchase.addre', 64, '/pages_tr/purchase/addre', 'materialReturnAdd'),
      item(155, 'pagesTr.purchase.detail', 66, '/pages_tr/purchase/detail', 'materialOrderDetail,materialReturnDetail'),
      item(156, 'pagesTr.purchase.access', 68, '/pages_tr/purchase/access', 'materialRecord'),
      item(157, 'pagesTr.purchase.pick', 71, '/pages_tr/purchase/pick', 'receiveOut'),
      item(158, 'pagesTr.purchase.addpick', 70, '/pages_tr/purchase/addpick', 'receiveOutAdd'),
      item(159, 'pagesTr.purchase.get', 73, '/pages_tr/purchase/get', 'materialIn'),
      item(160, 'pagesTr.purchase.addget', 72, '/pages_tr/purchase/addget', 'materialInAdd'),
      item(161, 'pagesTr.purchase.stock', 67, '/pages_tr/purchase/stock', 'materialStock'),
      item(162, 'pagesTr.purchase.pstore', 75, '/pages_tr/purchase/pstore', 'materialWare'),
      item(163, 'pagesSc.material.supplyType', 76, '/pages_sc/material/treeset?type=4', 'supplyCate'),
      item(164, 'pagesSc.supply.list', 77, '/pages_sc/supply/list', 'supply'),
      item(165, 'pagesSc.supply.add', 80, '/pages_sc/supply/add', 'supplyAdd'),
      item(166, 'pagesTr.purchase.scanpick', 131, '/pages_tr/purchase/scanpick', 'receiveOutAdd'),
      item(167, 'pagesSc.material.materialType', 78, '/pages_sc/material/treeset?type=5', 'materialCate'),
      item(168, 'pagesSc.rawMaterial.add', 81, '/pages_sc/raw_material/add', 'materialAdd'),
      item(169, 'pagesSc.rawMaterial.list', 79, '/pages_sc/raw_material/list', 'material'),
      item(170, 'pagesTr.purchase.enter', 136, '/pages_tr/purchase/enter', 'materialCodeScanIn'),
      item(171, 'pagesTr.purchase.exit', 135, '/pages_tr/purchase/exit', 'materialCodeScanOut'),
      item(172, 'pagesTr.billboard.purchase', 74, '/pages_tr/billboard/purchase', 'materialStatistics'),
      item(172, 'pagesTr.purchase.code', 87, '/pages_tr/purchase/code', 'materialCode'),
    ],
  },
  {
    label: 'opt.material',
    item: [
      item(201, 'pagesSc.transfor.add', 92, '/pages_sc/transfor/add', 'transportAdd'),
      item(202, 'pagesSc.transfor.list', 93, '/pages_sc/transfor/list', 'transport'),
      item(203, 'pagesSc.employee.add', 90, '/pages_sc/employee/add', 'employeeAdd'),
      item(204, 'pagesSc.employee.list', 91, '/pages_sc/employee/list', 'employee'),
      item(205, 'pagesTr.billboard.menu', 97, '/pages_tr/billboard/menu', 'panelStatistics'),
      item(206, 'pagesSc.plan.add', 96, '/pages_sc/plan/add', 'planAdd'),
      item(207, 'pagesSc.plan.list', 95, '/pages_sc/plan/list', 'plan'),
      item(208, 'pagesSc.stock.add', 101, '/pages_sc/stock/add', 'stockAdd'),
      item(209, 'pagesSc.stock.list', 100, '/pages_sc/stock/list', 'stock'),
      item(210, 'pagesSc.material.customerType', 103, '/pages_sc/material/treeset?type=1', 'cuCategory'),
      item(211, 'pagesSc.material.rankset', 104, '/pages_sc/material/rankset', 'customerRank'),
      item(212, 'pagesSc.material.productType', 105, '/pages_sc/material/treeset?type=2', 'proCategory'),
      item(213, 'pagesSc.material.finType', 106, '/pages_sc/material/treeset?type=3', 'finCategory'),
      item(214, 'pagesSc.material.settlement', 107, '/pages_sc/material/settlement', 'settlement'),
      item(215, 'pagesSc.material.auxiliaryset', 108, '/pages_sc/material/auxiliaryset', 'auxiliary'),
      item(218, 'pagesSc.product.index', 98, '/pages_sc/product/index', 'product'),
      item(219, 'pagesSc.product.add', 99, '/pages_sc/product/add', 'productAdd'),
      item(220, 'pagesSc.workbill.scan', 144, '/pages_sc/workbill/scan', 'scanWorkBillCode'),
      item(221, 'pagesSc.workbill.list', 145, '/pages_sc/workbill/list', 'listWorkBillRecord'),
      item(222, 'pagesSc.billMenu.add', 159, '/pages_sc/billMenu/add', 'bomEdit'),
      item(223, 'pagesSc.billMenu.list', 158, '/pages_sc/billMenu/list', 'bom'),
      item(224, 'pagesSc.send.tag', 114, '/pages_sc/send/tag', 'printSendTag'),
      item(225, 'pagesSc.send.tagSc', 114, '/pages_sc/send/tag_sc', 'printSendTag'),
      item(226, 'pagesTr.billboard.statistics', 94, '/pages_tr/billboard/statistics', 'statistics'),
    ],
  },
  {
    label: 'opt.office',
    item: [
      item(308, 'pagesSc.attendance.addapprove', 160, '/pages_tr/attendance/addapprove', 'approveAdd'),
      item(301, 'pagesSc.attendance.approve', 125, '/pages_tr/attendance/approve', 'approve'),
      item(302, 'pagesSc.attendance.holiday', 138, '/pages_tr/attendance/holiday', 'holiday'),
      item(303, 'pagesSc.attendance.achieve', 129, '/pages_tr/attendance/achieve', 'achievement'),
      item(304, 'pagesSc.attendance.fund', 139, '/pages_tr/attendance/sheet', 'salaryCheck'),
      item(305, 'pagesSc.attendance.cardrecord', 127, '/pages_tr/attendance/cardrecord', 'attendanceLog'),
      item(306, 'pagesSc.attendance.applyrecord', 128, '/pages_tr/attendance/applyrecord', 'attendanceApply'),
      item(307, 'pagesSc.attendance.rewardrecord', 153, '/pages_tr/attendance/rewardrecord', 'attendanceReward'),
      item(309, 'pagesTr.billboard.fund', 160, '/pages_tr/billboard/fund', 'salaryCheck'),
      item(310, 'pagesSc.attendance.contract', 160, '/pages_tr/attendance/contract', 'empContract'),
      item(311, 'pagesTr.quality.index', 160, '/pages_tr/quality/index', 'getPerformance'),
      item(312, 'pagesTr.quality.add', 172, '/pages_tr/quality/add', 'addPerformance'),
      item(313, 'pagesTr.quality.total', 160, '/pages_tr/quality/total', 'getPerformanceStatics'),
    ],
  },
  {
    label: 'opt.tparty',
    item: [
      item(341, 'pagesTr.jst.enter', 134, '/pages_tr/jst/enter', 'jushuitan'),
      item(342, 'pagesTr.jst.exit', 133, '/pages_tr/jst/exit', 'jushuitan'),
      item(343, 'pagesTr.jst.list', 39, '/pages_tr/jst/list', 'jushuitan'),
      item(344, 'pagesTr.jst.purchase', 132, '/pages_tr/jst/purchase', 'jushuitan'),
    ],
  },
  {
    label: 'opt.print',
    item: [
      item(361, 'pagesTr.printing.scan', 168, '/pages_tr/printing/scan', 'printingScanOrder'),
      item(362, 'pagesTr.printing.list', 161, '/pages_tr/printing/list', 'printingScanOrder'),
      item(363, 'pagesTr.printing.update', 169, '/pages_tr/printing/update', 'scanOrderZhizhang'),
    ],
  },
  {
    label: 'opt.other',
    item: [
      item(351, 'pages.other.feedback', 122, '/pages/other/feedback'),
      item(352, 'pages.other.help', 123, '/pages/other/help'),
      item(353, 'pages.other.invite', 170, '/pages/other/invite', 'employeeInvite'),
    ],
  },
]
