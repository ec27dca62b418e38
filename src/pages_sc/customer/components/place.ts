/*
 * Joins the parts of an address from province to street without separators; missing parts add
 * nothing.
 */
import type { LandmarkForm } from '@/api/records/customer'

type Address = Pick<LandmarkForm, 'province' | 'city' | 'county' | 'street'>

export const addressText = ({ province, city, county, street }: Address) => [province, city, county, street].join('')
