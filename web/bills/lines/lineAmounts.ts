/*
 * Works out what an ordered line brought in, what was taken off it, and how its state is worded
 * and coloured.
 */
import type { OrderedLine } from '../../../contract'
import { roundMoney } from '../../core/money'
import type { Tone } from '../../shared/list/columns'

const isGone = ({ statename }: OrderedLine) => statename === '取消' || statename === '退货'

export const sold = ({ total, showdiscounttotal }: OrderedLine) => (total > 0 ? showdiscounttotal : 0)

/**
 * At 100 with 88.5 left to pay this gives 11.5; a line taken back or cancelled gives 0.
 */
export const discounted = (line: OrderedLine) =>
  isGone(line) || line.total <= 0 ? 0 : roundMoney(line.total - line.showdiscounttotal)

/** Goods that cost nothing came along with others. */
export const stateOf = (line: OrderedLine): string =>
  isGone(line) || Number(line.discountprice) ? line.statename : '配品'

export const toneOf = ({ statename }: OrderedLine): Tone =>
  statename === '取消' ? 'danger' : statename === '退货' ? 'warn' : 'ok'
