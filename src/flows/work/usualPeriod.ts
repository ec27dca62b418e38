import { $user } from '@/common'

/** What lists of booked work open with, as the company has set it: a `presetRange`, or nothing. */
export const usualPeriod = () => ($user.meterListYear === -2 ? $user.meterListYearCustom : $user.meterListYear)
