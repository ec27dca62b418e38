import { texts } from './texts'

/** What the app itself has to say, beside the words that the company's other programs share with it. */
export default texts({
  notCounted: ['未计入，请先点扫码，再重扫：{codes}', 'Not counted. Tap scan, then scan again: {codes}'],
  countedOnce: ['重复扫码，只计一次', 'Scanned twice, counted once'],
  cameraNeedsHttps: ['此网址不能使用摄像头：请用 https 开头的网址打开，或改用扫码枪', 'This address cannot use the camera. Open the app by its https address, or use a scanner'],
  cameraMissing: ['没有找到摄像头：请改用扫码枪或手动输入', 'No camera was found. Use a scanner, or type the code'],
  cameraForbidden: ['没有摄像头权限：请在手机或浏览器设置中允许使用摄像头，再重新扫码', 'The camera is not allowed. Allow it in the settings of the phone or browser, then scan again'],
  cameraBusy: ['摄像头打不开：可能正被其他应用占用，请关闭后重试', 'The camera did not open. Close other apps that may use it, then scan again'],

  unexpected: ['这里出错了，请重试', 'Something went wrong here. Please try again'],
  noHelpSite: ['公司尚未设置帮助网站', 'The company has set no help site'],
  pushMessages: ['推送消息', 'Push messages'],
  linkRefused: ['链接已失效，请索取新的链接', 'This link no longer works. Ask for a new one'],
  notRead: ['未能读取', 'Could not be read'],
  readAgain: ['再试一次', 'Try again'],
  olderRows: ['未能读取，以下是之前的内容', 'Could not be read. Below is what was there before'],
  resume: ['继续上次的登录', 'Resume the last session'],
  otherAccount: ['另一个窗口换了账号或已退出，这里已跟着更新', 'Another window signed out or in as someone else, and this one has followed'],
  printedSoFar: ['已打印{done}/{total}，其余没有打印', 'Printed {done} of {total}. The rest has not been printed'],
  orderedBefore: ['{name}的订单{number}已经下单，货品已移出购物车。', 'Order {number} for {name} has been placed. Its goods have left the cart.'],
  notSold: ['已停售，不会下单', 'No longer available, will not be ordered'],
  bedSnumber: ['指令单号(床号)', 'Instruction number (Bed Number)'],
  savedFirst: ['上次提交的内容其实已经保存。之后的改动不在其中，请核对。', 'What you sent first was saved after all. Your later changes are not in it: please check.'],
  readBeforeSaving: ['上次提交没有收到回复。这是最新的数据，请核对后再决定是否重新提交。', 'The last attempt got no answer. This is how things stand now: check before you save again.'],
  maybeBooked: ['上次出库没有收到回复，可能已经出库：请先查看出入库明细。仍要再出库一次？', 'The last attempt got no answer and may have been booked: see the movement records first. Book it once more?'],
  notBooked: ['以下商品没有仓库或超过库存，没有记账。库存已更新，请核对。', 'These goods have no warehouse or exceed its stock, and were not booked. Their stock has been read anew: please check.'],
  tooManyPositions: ['一次最多生成 100000 个仓位，请检查数量', 'No more than 100,000 positions at once: check the numbers'],
  noMap: ['没有地图：请让管理员在 settings.js 中设置 mapTiles', 'There is no map. Ask your administrator to set mapTiles in settings.js'],
  zoomIn: ['放大', 'Zoom in'],
  zoomOut: ['缩小', 'Zoom out'],
  turnMap: ['地图随手机转动', 'Turn the map with the phone'],
})
