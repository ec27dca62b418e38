import type { Supplier } from '@/api/records/material'

/** Province, city, district and street in one. */
export const placeOf = ({ district, address }: Supplier) => [...district, address].join('')
