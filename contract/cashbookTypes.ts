import type { ActionResult, Envelope } from './base'

/** What the shop's cash book takes money in and gives it out for. */

export interface CashbookType {
  /** 0: not saved yet. */
  Id: number
  Name: string
  /** The cash book offers it. */
  Isable: boolean
  /** 0 expense, 1 income. */
  Type: 0 | 1
  /** Place in the order. */
  Sort: number | string
  CompID: number
  ShopID: number
}

/** As it is answered: the flag comes as text. */
export type CashbookTypeRow = Omit<CashbookType, 'Isable'> & { Isable: 'true' | 'false' }

type Save = { ask: { model: CashbookType }; answer: Envelope<ActionResult> }

export interface CashbookTypesEndpoints {
  /** `ds` the expenses, `ds1` the incomes. */
  'Cashbook/GetCashbook_TypeList': {
    ask: Record<string, never>
    answer: Envelope<{ ds: CashbookTypeRow[]; ds1: CashbookTypeRow[] }>
  }
  'Cashbook/AddCashbook_Type': Save
  'Cashbook/UpdateCashbook_Type': Save
  'Cashbook/DeleteCashbook_Type': { ask: { ID: number }; answer: Envelope<{ status: number } | string> }
}
