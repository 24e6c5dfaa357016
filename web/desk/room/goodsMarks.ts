import type { ConsumptionBill } from '../../../contract'
import type { DeskLine } from '../../shared/bill/prices'
import { hasMember } from '../../shared/bill/record'

const isGivenAway = (line: DeskLine) => line.ispz === 1 && line.price === 0

/** The marks behind the name of a bill's own goods. */
export const lineMarks = (line: DeskLine, bill: ConsumptionBill) => ({
  惠: line.IsDiscount === 1 && hasMember(bill) && line.ispz !== 1 && line.price !== 0,
  套: line.GoodsType === 9,
  云: !!line.Ishare,
  赠: isGivenAway(line)
})

/** Those of goods on a merged bill; `bill` is the one that they are settled with. */
export const mergedLineMarks = (line: DeskLine, bill: ConsumptionBill) => ({
  赠: isGivenAway(line),
  惠: line.IsDiscount === 1 && hasMember(bill),
  套: line.GoodsType === 9,
  云: !!line.Ishare
})
