import { reactive } from 'vue'
import { settings } from '../../settings'
import { post } from '../core/requests'

export interface Brand {
  brandSeal: string
  brandName: string
  /** The company of the footer. */
  brandCopy: string
  /** The server has named the brand, or takes too long to. */
  settled: boolean
}

/** The product's own brand, until the server names the one of this account. */
export function useBrand(): Brand {
  const brand = reactive<Brand>({
    brandSeal: settings.seal,
    brandName: settings.productName,
    brandCopy: settings.companyName,
    settled: false
  })

  async function loadBrand() {
    const { result } = await post('ServiceHook/PublicBrand', {})
    if (!result || typeof result === 'string') return
    if (result.Seal) brand.brandSeal = result.Seal
    if (result.ProductName) brand.brandName = result.ProductName
    if (result.Copyright) brand.brandCopy = result.Copyright
  }

  // a shop with a brand of its own doesn't see another name first
  const late = new Promise(resolve => setTimeout(resolve, 600))
  void Promise.race([loadBrand().catch(() => {}), late]).then(() => (brand.settled = true))
  return brand
}
