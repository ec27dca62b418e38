import { texts } from './texts'

/** What the app itself has to say, beside the words that the company's other programs share with it. */
export default texts({
  notRead: ['未能读取', 'Could not be read'],
  readAgain: ['再试一次', 'Try again'],
  olderRows: ['未能读取，以下是之前的内容', 'Could not be read. Below is what was there before'],
  otherAccount: ['另一个窗口换了账号，这里已跟着更新', 'Another window signed in as someone else, and this one has followed'],
  printedSoFar: ['已打印{done}/{total}，其余没有打印', 'Printed {done} of {total}. The rest has not been printed'],
})
