import type { SendDetail } from '@/api/records/order'

/** Some of it still has to leave the stock. */
export const isWaiting = ({ sdicomplete, stockOutUnit, unit }: SendDetail) => !sdicomplete && stockOutUnit < unit
