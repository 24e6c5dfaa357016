import { reactive } from 'vue'
import { settings } from '../../settings'
import { post } from '../core/requests'

export interface Brand {
  brandSeal: string
  brandName: string
  /** The company of the footer. */
  brandCopy: string
}

/** The product's own brand, until the server names the one of this account. */
export function useBrand(): Brand {
  const brand = reactive<Brand>({
    brandSeal: settings.seal,
    brandName: settings.productName,
    brandCopy: settings.companyName
  })

  async function loadBrand() {
    const { result } = await post('ServiceHook/PublicBrand', {})
    if (!result || typeof result === 'string') return
    if (result.Seal) brand.brandSeal = result.Seal
    if (result.ProductName) brand.brandName = result.ProductName
    if (result.Copyright) brand.brandCopy = result.Copyright
  }

  loadBrand().catch(() => {})
  return brand
}
