import type { ConsumptionBill } from '../../../contract'
import { hasMember } from '../../shared/bill/record'
import type { DeskLine } from '../../shared/bill/prices'

export interface Mark {
  text: string
  /** What the mark stands for, when it says more than itself. */
  tip?: string
}

const given = (line: DeskLine) => line.ispz === 1 && line.price === 0
const marks = (list: (Mark | false)[]) => list.filter(mark => mark !== false)

/** The marks behind the name of a bill's own goods. */
export const lineMarks = (line: DeskLine, bill: ConsumptionBill) =>
  marks([
    !!line.memo && line.memo !== line.GoodsName && { text: '注', tip: line.memo },
    !!line.Labels && { text: '标', tip: line.Labels },
    line.IsDiscount === 1 && hasMember(bill) && line.ispz !== 1 && line.price !== 0 && { text: '惠' },
    line.GoodsType === 9 && { text: '套' },
    !!line.Ishare && { text: '云' },
    given(line) && { text: '赠' }
  ])

/** Those of goods on a merged bill; `bill` is the one that they are settled with. */
export const mergedLineMarks = (line: DeskLine, bill: ConsumptionBill) =>
  marks([
    given(line) && { text: '赠' },
    line.IsDiscount === 1 && hasMember(bill) && { text: '惠' },
    line.GoodsType === 9 && { text: '套' },
    !!line.Ishare && { text: '云' }
  ])
