import type { Dialogs } from '../core/dialogs'
import { post } from '../core/requests'
import { operator } from '../core/session'
import type { Classes } from '../shared/stock/goods/classes'
import { goodsIn } from '../shared/stock/goodsIn'
import type { MovesPlan } from '../shared/stock/moves/plan'
import { useMovesByHand } from '../shared/stock/moves/useMovesByHand'
import { plainMarks, tens } from '../shared/stock/pages'
import { shopStockroom } from '../shared/stock/shopStockroom'

interface Page {
  dialogs: Dialogs
  classes: Classes
  /** Runs after each try to book something. */
  moved: () => unknown
}

const plan: MovesPlan = {
  outShop: () => operator().shopId,
  outPrice: 'XPrice',
  outAmount: 'XPrice',
  tellsClass: true,
  pages: tens,
  placeholder: '条码、简码或名称'
}

/** Stocks the shop's goods in and out, by hand and by scan. */
export const useMoves = ({ classes, ...page }: Page) =>
  useMovesByHand({
    ...page,
    stockroom: shopStockroom,
    plan,
    classes: () => classes.records,
    reloadClasses: classes.reload
  })

const plainPlan: MovesPlan = {
  outShop: () => 0,
  outPrice: 'Price',
  outAmount: 'Price',
  shortAmounts: true,
  dropsEmptied: true,
  keepsList: true,
  pages: { size: 8, links: '...' },
  placeholder: '输入产品名称',
  marks: plainMarks
}

/** The same for the plain list of goods, which has no way to scan. */
export function usePlainMoves({ classes, ...page }: Page) {
  const { takeIn, takeOut } = useMovesByHand({
    ...page,
    stockroom: {
      ...shopStockroom,
      lookUp: undefined,
      goodsToMove: ask => goodsIn(post('GoodsList/GetGoodsListFor', ask))
    },
    plan: plainPlan,
    classes: () => classes.choices,
    reloadClasses: classes.reload
  })
  return { takeIn, takeOut }
}
