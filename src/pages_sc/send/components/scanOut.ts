import type { SendDetail } from '@/api/records/order'

/** Whether a part of a line still has to leave the stock. */
export const isWaiting = ({ sdicomplete, stockOutUnit, unit }: SendDetail) => !sdicomplete && stockOutUnit < unit
