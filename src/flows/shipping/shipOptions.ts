import { $user } from '@/common'

/** What holds for a whole shipment. */
export interface ShipOptions {
  waitOut: boolean
  /** Still to be completed. */
  completed: boolean
  /** With records of the goods leaving the stock, and of entering it. */
  stockInfo: boolean
  stockIn: boolean
  upStockDate: boolean
  remark: string
}

/** What waits for its stock-out is neither complete nor booked. */
export const waiting = (on: boolean) => ({ waitOut: on, completed: on, stockInfo: !on, stockIn: false })

export const shipOptions = (): ShipOptions => ({
  waitOut: false, completed: Number($user.waitStock) === 2, stockInfo: $user.checkLimits('stockInfo'), stockIn: false, upStockDate: false, remark: '',
  ...Number($user.waitStock) === 1 && waiting(true),
})
