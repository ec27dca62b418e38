import { $user } from '@/common'

/** Returns the first period for lists of booked work, as the company has set it: a `presetRange`, or nothing. */
export const usualPeriod = () => ($user.meterListYear === -2 ? $user.meterListYearCustom : $user.meterListYear)
