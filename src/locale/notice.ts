/*
 * Captions for the two states of a notice.
 */
import { texts } from './texts'

export default texts({
  read: ['已读', 'read'],
  unread: ['未读', 'unread'],
})
