import type { BillLine } from '../../../contract'
import type { SelectedGoodsLine } from '../../shared/goods/basket'

export type LineAction = '转赠' | '标签' | '配品' | '备注' | '移除'

/** Only what goes with other goods is given away. */
export const mayBeGift = (line: Pick<BillLine, 'ispz' | 'GoodsType'> & { isPeiping?: BillLine['isPeiping'] }) =>
  line.ispz !== 1 && (!!line.isPeiping || line.GoodsType === 2)

/** What can be done to a line: with the buttons beside it, and in its menu. */
export function lineActions(line: SelectedGoodsLine, direct: boolean) {
  const when = (holds: unknown, action: LineAction) => (holds ? [action] : [])
  const gift = when(mayBeGift(line), '转赠')
  const labels = when(line.Labels, '标签')
  if (!direct)
    return {
      buttons: [...gift, '移除' as const],
      menu: [...labels, ...when(line.GoodsType !== 2, '配品'), '备注' as const]
    }
  return {
    buttons: [...gift, ...labels, ...when(line.HavePeiPing, '配品'), ...when(!line.isPeiping, '备注'), '移除' as const],
    menu: []
  }
}
