import type { Envelope, EnvelopeWithSms } from './base'

/** Goods that the shop keeps for its customers. */

export interface DepositOnBill {
  Id: number
  name: string
  telphone: string
  goodsname: string
  qty: number
  getqty: number
}

export interface PickupRecord {
  Id: number
  orderid: number
  billid?: number
  goodsname: string
  name: string
  opertype?: string
  orderdate: string
  qty: number
}

export interface DepositLine {
  Id: number
  goodsname: string
  leftqty: number
  getqty: number
  stockplace: string
  expiredate: string
}
export interface Depositor {
  Id: number
  telphone: string
  /** Names the checks of the depositor: holds "密码" and "短信" when they are on. */
  security_verify: string
}

export interface DepositsEndpoints {
  'deposit/GetSearchdepositpeople': {
    ask: { key: string; pageindex: 1; pagesize: 20 }
    answer: Envelope<{ rows: { name: string; telphone: string }[]; total: number }>
  }
  'deposit/GetDepositOrderByTel': {
    ask: { name: string; telphone: string; Id: number }
    answer: Envelope<{ dt: DepositLine[]; dt2: Depositor[] }>
  }
  'deposit/deliverreceivelist': {
    ask: {
      billid: number
      orderlist: { orderid: number; recieveqty: number | string; memo: string }[]
      staffid: number
      password: string
      smsverifycode: string
      /** 0 no check, 1 password, 2 SMS code. */
      yztype: 0 | 1 | 2
      Id: number
    }
    answer: EnvelopeWithSms<unknown>
  }
  /** A bare text: "1" done, "0" wrong approval password, any other text is the reason of a refusal. */
  'deposit/delorder': {
    ask: { password: string; billid: number; orderid: number; id: number; num: number; staffid: number; memo: string }
    answer: string
  }
}
