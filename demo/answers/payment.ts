import * as payment from '../../src/api/payment'
import { financeCategories } from '../data/categories'
import { answerTree } from '../trees'

answerTree(financeCategories, {
  list: payment.getPaymentClassify, add: payment.addPaymentClassify, edit: payment.editPaymentClassify, remove: payment.deletePaymentClassify,
}, () => false)
