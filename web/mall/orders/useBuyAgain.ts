import type { MallOrder } from '../../../contract'
import { understood } from '../../core/accepted'
import { covered } from '../../core/covered'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { wantedOf, type Terms } from '../buying/sums'
import { useBuying } from '../buying/useBuying'
import type { Payment } from '../buying/usePayment'

/** Buys as many of the same goods again, at the prices of today. */
export function useBuyAgain(dialogs: Dialogs, payment: Payment) {
  const { buy } = useBuying(dialogs, payment)
  /** As they were chosen last. */
  let terms: Terms = 'full'

  return async function buyAgain({ waregoodsid, goodsname, productamount }: MallOrder) {
    const isOnTop = dialogs.mark()
    const request = covered(() => post('WareGoodsList/WaregetGooddata', { gId: waregoodsid }))
    const found = await understood(request, goods => ({ goods, specs: goods.Containgood ?? [] }))
    if (!found || !isOnTop()) return
    const { goods, specs } = found
    const spec = specs.find(({ GoodsNameCopy }) => GoodsNameCopy === goodsname) ?? specs[0]
    if (!spec) return say.error('该商品已没有可购买的规格')
    // of what was bought before, the server knows the type
    const line = { ...wantedOf(goods, spec, Number(productamount)), GoodsType: undefined }
    const result = await buy([line], { terms })
    if (result) terms = result.terms
  }
}
