import type { CashbookTypesEndpoints } from '../../../contract'
import { cashbookTypes, dropCashbookType, saveCashbookType } from '../books/cashbookTypes'
import type { Shop } from '../company'
import { done } from '../visit'
import type { Answers } from './index'

const rows = (shop: Shop, type: 0 | 1) =>
  cashbookTypes(shop)
    .filter(({ Type }) => Type === type)
    .map(row => ({ ...row, Isable: String(row.Isable) as 'true' | 'false' }))

export const cashbookTypesAnswers: Answers<CashbookTypesEndpoints> = {
  'Cashbook/GetCashbook_TypeList': (_ask, { shop }) => done({ ds: rows(shop, 0), ds1: rows(shop, 1) }),
  'Cashbook/AddCashbook_Type': ({ model }, { shop }) => {
    saveCashbookType(shop, model)
    return done({ status: 1 as const })
  },
  'Cashbook/UpdateCashbook_Type': ({ model }, { shop }) => {
    saveCashbookType(shop, model)
    return done({ status: 1 as const })
  },
  'Cashbook/DeleteCashbook_Type': ({ ID }, { shop }) => {
    dropCashbookType(shop, ID)
    return done({ status: 1 })
  }
}
