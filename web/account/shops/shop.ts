import type { Answer, Ask, ShopBranch } from '../../../contract'
import { trimmed } from '../../core/text'

/** What is typed of a shop. The code is good for one try. */
export const shopTyped = (shop?: ShopBranch) => ({
  ShopName: shop?.ShopName ?? '',
  LinkMan: shop?.LinkMan ?? '',
  LinkMobile: shop?.LinkMobile ?? '',
  region: [shop?.ShopProvince ?? '', shop?.ShopCity ?? '', shop?.ShopArea ?? ''] as [string, string, string],
  Address: shop?.Address ?? '',
  Code: ''
})
export type TypedShop = ReturnType<typeof shopTyped>

export function shopToSave({ region, ...typed }: TypedShop, Id = 0): Ask<'Shop/SaveShop'> {
  const [ShopProvince, ShopCity, ShopArea] = region
  return { Id, ...trimmed(typed), ShopProvince, ShopCity, ShopArea }
}

/** Whether a listed shop is what was sent; a new one is known by its fields alone. */
export const isSaved = (listed: ShopBranch, sent: Ask<'Shop/SaveShop'>) =>
  JSON.stringify(shopToSave(shopTyped(listed), sent.Id && listed.Id)) === JSON.stringify({ ...sent, Code: '' })

const codeFaults: Record<string, string> = {
  0: '验证码错误！',
  2: '没有此店铺！',
  7: '请发送验证码！',
  9: '错误频繁，请15分钟后再试！'
}

/** What is wrong with the code of whoever saves or deletes a shop. */
export const codeFault = ({ code }: Answer<'Shop/SaveShop'>) => codeFaults[code]
