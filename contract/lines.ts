import type { Envelope, Json } from './base'
import type { GoodsTypeCode, MemberDiscountMode, PackageItem } from './goods'
import type { KitchenTicketRequest } from './hub'

/** The goods on a bill: ordering, giving away, cancelling, moving to another table. */

/** 0 and 1 ordered, 2 returned, 3 cancelled. */
type LineState = 0 | 1 | 2 | 3

/** A goods line of a bill, as the server sends it. */
export interface BillLine {
  id: number
  bill_id: number
  goods_id: number
  GoodsName: string
  MeasureUnit: string
  GoodsType: GoodsTypeCode
  price: number
  /** What one costs; `price` is 0 for a gift. */
  sourceprice: number
  quantity: number
  total: number
  state: LineState
  /** 1: a gift. */
  ispz: 0 | 1
  /** An add-on. */
  isPeiping: boolean | 0 | 1
  IsDiscount: MemberDiscountMode
  MemberZk: string
  /** These three as with `GoodsItem`. */
  IsGiftMoney: 0 | 1
  Ishare: boolean | 0 | 1
  ShareMoney: number
  GoodsNum: number
  /** What a package holds. */
  baohangood: Json<PackageItem[]>
  memo: string
  Remark: string
  /** Its tags, by their names. */
  Labels: string
  orderdate: string
  opMasterName: string
  /** The device that it was ordered on. */
  deviceTypestr: string
  /** The line is paid and offers no operations. */
  Checkoutgood: boolean
}

/** A line as it is ordered onto a room's bill; the list travels as JSON text. */
export interface OrderLine {
  bill_id: number
  goods_id: number
  quantity: number
  DiscountPrice: number
  sourceprice: number
  price: number
  total: number
  XPrice: number
  GoodsType: GoodsTypeCode
  isKcjs: 0 | 1
  IsDiscount: MemberDiscountMode
  MemberZk: string
  ispz: 0 | 1
  LabelNames: string
  /** Always this text, whenever it was ordered. */
  orderdate: '2021-03-01'
  memo: string
  state: 0
  opuser: number
}

export interface LinesEndpoints {
  /** The JSON text of the lines; see `OrderLine`. */
  'Tea/AddSelGoods': { ask: { str: string; catetype: number; roomid: number }; answer: Envelope<null> }
  'Tea/PrintGoods': { ask: Omit<KitchenTicketRequest, 'is_print'> & { is_print: boolean }; answer: Envelope<null> }
  /** Gives away `pzquantity` pieces of a line: 转赠. */
  'Tea/Zhuanpei': {
    ask: {
      Id: number
      pzquantity: number
      price: number
      billid: number
      GoodsType: number
      quantity: number
      password: string
    }
    answer: Envelope<null>
  }
  /** Cancels `qty` pieces of a line. */
  'Tea/delgoods': {
    ask: { password: string; qty: number; id: number; bill_id: number; roomid: number }
    answer: Envelope<null>
  }
  /** Moves goods to another table: 转台. */
  'Tea/deliverTranGoods': {
    ask: { sourceroom: number; detailid: number; qty: number; room: number }
    answer: Envelope<null>
  }
}
