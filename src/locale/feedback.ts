/*
 * Holds the heading and the input prompt for problem feedback.
 */
import { texts } from './texts'

export default texts({
  fb: ['问题反馈', 'Problem feedback'],
  fbcon: ['请输入反馈内容', 'Please describe the problem'],
})
