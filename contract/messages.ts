import type { Envelope, PageRows, PageRowsQuery } from './base'
import type { MemberRecord } from './members'

/** SMS of the shop: the texts that go out by themselves, and what was sent. */

export interface SmsTemplate {
  Id: number
  TempName: string
  TempContent: string
  /** 1 goes to customers, 2 to the shop itself. */
  TempType: number
  /** Messages of this kind are sent. */
  IsAble: boolean
  /** The shop's address and telephone go with them. */
  IsAddAddress: boolean
  Tempkey: string
  TempCode: string
  Systag: string
  OldId: number
}

export interface SmsRecord {
  Mobile: string
  TempName: string
  Contentsms: string
  CreateTime: string
  /** "0" sent; anything else says in words what went wrong. */
  State: string
}

export interface MessagesEndpoints {
  'SysSetup/GetAllSysTemp': { ask: void; answer: Envelope<SmsTemplate[]> }
  /** Answers how many were stored. */
  'SysSetup/UpdateTemp': { ask: { _list: SmsTemplate[] }; answer: Envelope<number> }
  'SmsSend/Get_SmsHis': {
    /** The last day counts whole; there may be none. */
    ask: PageRowsQuery & { sdt: string; edt?: string; searchKey: string }
    answer: Envelope<PageRows<SmsRecord>>
  }
  /** The texts to choose from: `ds` for customers, `ds2` for the shop itself. */
  'SysSetup/GetModels': {
    ask: Record<string, never>
    answer: Envelope<{ ds: SmsTemplate[]; ds2: SmsTemplate[] }>
  }
  /** `CardName` is a part of a card number or a mobile. */
  'Member/GetMemListSms': {
    ask: { page: number; pagesize: number; CardName: string }
    answer: Envelope<PageRows<Pick<MemberRecord, 'Id' | 'CardID' | 'CardName' | 'Mobile'>>>
  }
}
