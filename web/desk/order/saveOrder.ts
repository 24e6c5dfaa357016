import { carryOut } from '../../core/carryOut'
import { covered } from '../../core/covered'
import { post } from '../../core/requests'
import { root } from '../../core/root'
import { tellWrong } from '../../shared/form/refusedBox'
import { type SelectedGoodsLine, totalsOf } from '../../shared/goods/basket'
import { hasMore } from '../lines/pieces'
import type { RoomVisit } from '../visit'
import { orderLine } from './orderLine'

/** Puts the picked goods on the bill. `finish` is called once they are on it. */
export async function saveOrder(
  visit: RoomVisit,
  lines: readonly SelectedGoodsLine[],
  taker: number,
  finish: () => unknown
) {
  if (!taker) return tellWrong({ box: '选择点单员工', text: '请选择员工' })
  const open = lines.find(({ quantity }) => quantity === '')
  if (open) return tellWrong({ box: `${open.GoodsName}数量`, text: '请输入商品数量' })
  // right after its opening a bill may still be on its way
  if (!visit.record) await covered(visit.reload)
  if (!visit.record) return
  const { Id } = visit.bill
  const { pieces, amount } = totalsOf(lines)
  const takerName = root.stafflist.find(staff => staff.Id === taker)?.MasterName
  const done = await carryOut({
    async send() {
      const str = JSON.stringify(lines.map(line => orderLine(line, Id, taker)))
      const { desk, room } = visit
      const ask = { str, catetype: desk.board.shownKind, roomid: room.roomid }
      return post('Tea/AddSelGoods', ask)
    },
    // nothing can be picked any more that would not be saved
    cover: '加载中',
    doneBy: 'code 1',
    lead: '点单失败：',
    success: '点单成功',
    late: finish,
    booking: visit.change(
      'Tea/AddSelGoods',
      `点单${lines[0]?.GoodsName}等${pieces}件，共${amount}元`,
      // another desk may have ordered the same for this table
      (now, before) => hasMore(now, before, lines) && (hasMore(now, before, lines, takerName) || undefined)
    )
  })
  if (done) finish()
}
