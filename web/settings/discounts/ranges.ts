import type { DiscountRange, NewDiscountRange } from '../../../contract'
import { isByRole } from '../../shared/payment/allowance'

/** The three amounts of a range as they are typed. */
export interface TypedRange {
  startnum: number | ''
  endnum: number | ''
  yhnum: number | ''
}

export const rangeLabels = { startnum: '开始值', endnum: '结束值', yhnum: '优惠值' }

export const newRow = (): TypedRange => ({ startnum: 1, endnum: 2, yhnum: 5 })

/** The amounts of a range, read from the record or from what was typed. */
export const amountsOf = ({ startnum, endnum, yhnum }: DiscountRange | TypedRange) => ({
  startnum: Number(startnum),
  endnum: Number(endnum),
  yhnum: Number(yhnum)
})

/** Why a range can't stand beside the others of its set, if so. Both ends belong to a range. */
function rangeFault(typed: TypedRange, others: readonly DiscountRange[], row = 0) {
  const open = (['startnum', 'endnum', 'yhnum'] as const).find(field => typed[field] === '')
  if (open) return { box: rangeLabels[open], row, text: '请填写开始值、结束值和优惠值' }
  const { startnum, endnum } = amountsOf(typed)
  if (startnum >= endnum) return { box: rangeLabels.endnum, row, text: '区间结束值必须大于起始值' }
  if (others.some(range => startnum <= range.endnum && range.startnum <= endnum))
    return { box: rangeLabels.startnum, row, text: '已经存在该区间的设置。' }
}

/** The ranges that a new one may not touch: all of them, or those of its role. */
const sameSet = (ranges: readonly DiscountRange[], role: number) =>
  ranges.filter(range => !isByRole(range) || Number(range.roletype) === role)

export interface TypedRanges {
  type: '0' | '1'
  /** 0 as long as none is chosen. */
  role: number
  rows: TypedRange[]
}

/** Why new ranges can't be saved, if so. The rows of one save are not compared with each other. */
export function newRangesFault({ type, role, rows }: TypedRanges, ranges: readonly DiscountRange[]) {
  const [kept] = ranges
  if (kept && type === '1' && !isByRole(kept)) return '若要设置角色优惠区间，请先删除通用手动优惠!！'
  if (isByRole(kept) && type === '0') return '若要设置通用手动优惠区间，请先删除角色优惠!！'
  if (type === '1' && !role) return { box: '角色', text: '请选择角色！' }
  for (const [index, row] of rows.entries()) {
    const fault = rangeFault(row, sameSet(ranges, role), index)
    if (fault) return fault
  }
}

export const newRangesToSave = ({ type, role, rows }: TypedRanges): NewDiscountRange[] =>
  rows.map(row => ({ type, roletype: type === '1' ? role : 0, ...amountsOf(row) }))

/** The same for one that is changed: it is not compared with itself. */
export const changedFault = (typed: TypedRange, { Id, roletype }: DiscountRange, ranges: readonly DiscountRange[]) =>
  rangeFault(
    typed,
    sameSet(ranges, Number(roletype)).filter(range => range.Id !== Id)
  )
