/*
 * Captions about the app and its company, which the rest of the code reads under keys such as
 * `about.version`.
 */
import { texts } from './texts'

export default texts({
  version: ['版本', 'Version'],
  clog: ['功能介绍', 'functionIntroduction'],
  about: ['关于商品', 'aboutGoods'],
  contact: ['联系我们', 'contactUs'],
  copyright: ['版权所有', 'copyright'],
  agreement: ['用户协议', 'User Agreement'],
  privacyPolicy: ['隐私政策', 'Privacy Policy'],
  inviteUsers: ['邀请用户', 'Invite users'],
  share: ['分享软件', 'Share the app'],
})
