import type { Envelope, EnvelopeWithSms, PageIndexQuery, PageRows } from './base'

/** Goods that the shop keeps for its customers. */

export interface DepositOnBill {
  Id: number
  name: string
  telphone: string
  goodsname: string
  /** Pieces that were left, and those of them that were fetched again. */
  qty: number
  getqty: number
}

/** Goods that their depositor has fetched. */
export interface PickupRecord {
  Id: number
  /** `Id` of the deposit. */
  orderid: number
  billid?: number
  goodsname: string
  /** Of the depositor. */
  name: string
  opertype?: string
  orderdate: string
  qty: number
}

export interface DepositLine {
  Id: number
  goodsname: string
  /** Pieces that are still here, and those that were fetched. */
  leftqty: number
  getqty: number
  /** The shelf. */
  stockplace: string
  expiredate: string
}
export interface Depositor {
  Id: number
  telphone: string
  /** Names the checks of the depositor: holds "密码" and "短信" when they are on. */
  security_verify: string | null
}

export interface DepositorRecord extends Depositor {
  name: string
  security_password: string
  createdate: string
  MasterName: string
}

/** How a depositor proves who he is, as the forms hold it. One that nobody has touched holds nothing. */
export interface DepositorChecks {
  opensecurity?: boolean
  openpass?: boolean
  opensms?: boolean
  security_password?: string
  security_confirmpassword?: string
}

/** Goods as they are left here. What was typed travels as text. */
export interface DepositedGoods {
  goodsName: string
  /** 0: known by their name only. */
  goodsid: number
  qty: string
  /** 0: nobody has typed any. */
  days: string | 0
  place: string
  memo: string
  unit: string
  /** Staff id. */
  createuser: number
  // the server wants these as well: `days`, `qty` and `place` once more, and two zeros
  leftdays: string | 0
  leftqty: string
  stockplace: string
  getqyt: 0
  hx: 0
}

export interface NewDepositSave {
  /** `Id` 0: somebody who has left nothing here yet. */
  model: DepositorChecks & { Id: number; name: string; telphone: string; security_verify: string; createuer: number }
  goods: DepositedGoods[]
}

/** One kind of goods that one customer has left here. */
export interface DepositOrder {
  Id: number
  name: string
  telphone: string
  security_verify: string | null
  goodsname: string
  /** Pieces that were left, that were fetched, that are still here. */
  qty: number
  getqty: number
  leftqty: number
  stockplace: string
  createdate: string
  /** Null: no limit. */
  expiredate: string | null
  /** Days that are left. */
  realleftday: number
  /** 0 kept, 1 expired, 2 taken out. */
  state: 0 | 1 | 2
  /** Staff name. */
  MasterName: string
}

/** All that is kept of one kind of goods. */
export interface DepositedSum {
  goodsname: string
  unit: string
  /** Pieces that were left, that were fetched, that are still here. */
  qty: number
  isget: number
  leftqty: number
}

/** Goods that were left or handed out. */
export interface DepositMoveRecord {
  Id: number
  orderid: number
  /** Left here, or fetched. */
  opertype: '寄存' | '领取'
  qty: number
  leftqty: number
  /** When it was done. */
  orderdate: string
  /** When the goods came. */
  createdate: string
  expiredate: string | null
  name: string
  telphone: string
  goodsname: string
  stockplace: string
  MasterName: string
  memo: string
}

interface MovesQuery extends PageIndexQuery {
  startdate: string
  /** The last day; of pick-ups the day after it. */
  enddate: string
  /** Of a name or a phone. */
  telphone: string
  goodsname: string
  opertype: DepositMoveRecord['opertype']
}

/** A bare text, but a refusal may come as everywhere. */
type TextAnswer = string | { code: '0'; result: string }

export interface DepositsEndpoints {
  'deposit/GetSearchdepositpeople': {
    ask: PageIndexQuery & { key: string }
    answer: Envelope<PageRows<DepositorRecord>>
  }
  /** Members who have left nothing yet come with the `Id` 0. */
  'deposit/GetSearchdepositpeopleAndmember': {
    ask: { key: string; telphone: ''; card: ''; pageindex: 1; pagesize: 10 }
    answer: Envelope<{ rows: Omit<DepositorRecord, 'createdate' | 'MasterName'>[] }>
  }
  /** "1" saved; "该手机号码已经存在" not; any other text: saved, and why the SMS failed. */
  'deposit/savedepositorder': { ask: NewDepositSave; answer: TextAnswer }
  'deposit/GetSearchdeposit_goods': {
    ask: PageIndexQuery & { key: string }
    answer: Envelope<PageRows<DepositedSum>>
  }
  'deposit/GetDepositOrder': {
    /** `operuser` "0", `state` "-1" and `expiredays` "0" stand for all. `expiredays` is the first day of a band. */
    ask: PageIndexQuery & {
      goodsname: string
      operuser: number | string
      state: string
      startdate: string
      enddate: string
      telphone: string
      expiredays: string
    }
    answer: Envelope<PageRows<DepositOrder>>
  }
  'deposit/deliverreceive': {
    ask: {
      orderid: number
      /** "1" password, "2" SMS code, the number 0 no check. */
      yztype: 0 | '1' | '2'
      staffid: number
      recieveqty: number
      memo: string
      password: string
      smsverifycode: string
    }
    answer: EnvelopeWithSms<null>
  }
  /** "1" deleted; any other text: not. */
  'deposit/Del_Order': { ask: { id: number }; answer: TextAnswer }
  /** Refuses a phone that another depositor has. */
  'deposit/savedepositpeople': {
    ask: DepositorChecks & { Id: number; name: string; telphone: string; security_verify: string }
    answer: TextAnswer | Envelope<null>
  }
  /** "1" deleted; any other text: there are still goods of this depositor. */
  'deposit/DelPositPeople': { ask: { id: number }; answer: TextAnswer }
  'deposit/GetDepositRecieve': { ask: MovesQuery; answer: Envelope<PageRows<DepositMoveRecord>> }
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
    answer: EnvelopeWithSms<null>
  }
  /**
   * Takes back the pick-up `id`, of `num` pieces below 0. A bare text: "1" done, "0" wrong approval password, any other
   * text is the reason of a refusal. `billid` 0: none.
   */
  'deposit/delorder': {
    ask: { password: string; billid: number; orderid: number; id: number; num: number; staffid: number; memo: string }
    answer: TextAnswer
  }
}
