import { t } from '@/common'

/** Returns a material's spec as one text. Materials without specs have the standard one. */
export const materialSpec = ({ spec1, spec2 }: { spec1?: string; spec2?: string }) => [spec1, spec2].filter(Boolean).join('-') || t('system.standard')
