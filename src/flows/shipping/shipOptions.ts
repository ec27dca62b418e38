import { $user } from '@/common'

/** The options of a whole shipment. */
export interface ShipOptions {
  waitOut: boolean
  /** The shipment still has to be completed. */
  completed: boolean
  /** Also makes records of the goods leaving the stock (`stockInfo`) and entering it (`stockIn`). */
  stockInfo: boolean
  stockIn: boolean
  upStockDate: boolean
  remark: string
}

/** The options of a shipment that waits for its stock-out: it is neither complete nor booked. */
export const waiting = (on: boolean) => ({ waitOut: on, completed: on, stockInfo: !on, stockIn: false })

export const shipOptions = (): ShipOptions => ({
  waitOut: false, completed: $user.waitStock === 2, stockInfo: $user.checkLimits('stockInfo'), stockIn: false, upStockDate: false, remark: '',
  ...$user.waitStock === 1 && waiting(true),
})
