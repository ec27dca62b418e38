import type { Supplier } from '@/api/records/material'

/** Returns province, city, district and street as one text. */
export const placeOf = ({ district, address }: Supplier) => [...district, address].join('')
