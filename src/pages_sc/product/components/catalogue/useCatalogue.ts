import type { FieldValue } from '@/api/endpoint'
import { productGetList, type ProductSearch } from '@/api/product'
import type { Product } from '@/api/records/product'
import { $common, $user, t } from '@/common'
import { $cart } from '@/common/cart'
import { readProductCode } from '@/common/productCode'
import { useListSearch } from '@/composables/useListSearch'
import { useScan } from '@/composables/useScan'
import { openPages, usePage } from '@/shell/pages'

const orderForm = '/pages_sc/order/add'

/** Provides what both order catalogues need. `open` shows the specs of a scanned product. */
export function useCatalogue(open: (product: Product) => void) {
  const page = usePage()
  const { id, barCode, pid } = page.query
  /** Whether the page was opened for a scanned code. A scan button then replaces the search bar. */
  const scanSearchMode = !!(id || barCode)
  const stockLimit = $user.checkLimits('stockInfo') && !$user.checkLimits('hideOrderStock')
  page.setTitle(() => t(scanSearchMode ? 'home.quick-act01' : 'pagesSc.product.list'))

  $cart.init()

  /** The product for which the page was opened, until the user searches for another. */
  let wanted: ProductSearch = { barCode, id: pid ?? id }
  const list = useListSearch({
    endpoint: productGetList, limit: 10, fixed: () => ({ valid: 1, ...wanted }), waitForPreset: scanSearchMode,
  })
  const { start: scan, submit, reopen, scanAgain: cgo } = useScan({ handle: scanCodeOrder, canScan: () => scanSearchMode })
  // As if it were scanned here: the camera, which opens by itself afterwards, passes over its label.
  if (scanSearchMode) void submit(id ? `id-${id}` : barCode!)

  function search(change: string | object, value?: FieldValue) {
    wanted = { order: 'desc' }
    return list.search(change, value)
  }

  async function scanCodeOrder(text: string) {
    const code = readProductCode(text)
    if (!code) return { refused: t('info.error-tips001') }
    await find(code)
  }

  async function find(product: ProductSearch) {
    wanted = product
    await list.search()
    const [first] = list.rows.value
    // The user may have scanned the next product meanwhile.
    if (first && list.status.value === 'ready') page.after(800, () => { if (list.rows.value[0] === first) open(first) })
  }

  /** Opens the scanner for the next product. */
  const scanOn = () => reopen(0)

  function orderNow() {
    if (openPages.value.at(-2)?.path === orderForm) $common.goBack()
    else void $common.goToPage(orderForm)
  }

  return { scanSearchMode, cgo, stockLimit, list, search, scan, scanOn, orderNow }
}
