import { post } from '../../core/requests'
import { say } from '../../core/say'
import type { SelectedGoodsLine } from '../../shared/goods/basket'
import { kindTabs } from '../board/useBoard'
import { covered } from '../../core/covered'
import type { RoomVisit } from '../visit'
import { orderLine } from './orderLine'

const shownKind = () => kindTabs.find(({ tab }) => tab === localStorage.getItem('CurrentCateType'))?.kind ?? 0

/** Puts the picked goods on the bill. False while something is missing, true when they are on it. */
export async function saveOrder(visit: RoomVisit, lines: readonly SelectedGoodsLine[], taker: number) {
  if (!taker) {
    say.error('请选择员工')
    return false
  }
  if (lines.some(({ quantity }) => quantity === '')) {
    say.error('请输入商品数量')
    return false
  }
  // right after its opening a bill may still be on its way
  if (!visit.record) await visit.reload()
  if (!visit.record) return false
  const bill = visit.bill.Id
  const request = post('Tea/AddSelGoods', {
    str: JSON.stringify(lines.map(line => orderLine(line, bill, taker))),
    catetype: shownKind(),
    roomid: visit.room.roomid
  })
  // nothing can be picked any more that would not be saved
  const answer = await covered(request.catch((error: unknown) => say.failure(error)))
  if (!answer) return
  if (answer.code === '1') return true
  say.error(['点单失败', answer.result].filter(Boolean).join('：'))
}
