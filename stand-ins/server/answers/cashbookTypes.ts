/*
 * Lists, saves and deletes a shop's kinds of cashbook entries. The list leaves split by Type into
 * two tables, ds for 0 and ds1 for 1. Adding and updating run through the same save, so only the
 * model can tell them apart.
 */
import type { CashbookTypesEndpoints } from '../../../contract'
import { cashbookTypes, dropCashbookType, saveCashbookType } from '../books/cashbookTypes'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'

/**
 * Isable leaves as the text 'true' or 'false', because the rows of the answer hold texts there.
 */
const rows = (shop: Shop, type: 0 | 1) =>
  cashbookTypes(shop)
    .filter(({ Type }) => Type === type)
    .map(row => ({ ...row, Isable: String(row.Isable) as 'true' | 'false' }))

export const cashbookTypesAnswers: Answers<CashbookTypesEndpoints> = {
  'Cashbook/GetCashbook_TypeList': (_ask, visit) => {
    const { shop } = needs(visit, '收支类型', '记账本')
    return done({ ds: rows(shop, 0), ds1: rows(shop, 1) })
  },
  'Cashbook/AddCashbook_Type': ({ model }, visit) => {
    needs(visit, '收支类型')
    saveCashbookType(visit.shop, model)
    return done({ status: 1 as const })
  },
  'Cashbook/UpdateCashbook_Type': ({ model }, visit) => {
    needs(visit, '收支类型')
    saveCashbookType(visit.shop, model)
    return done({ status: 1 as const })
  },
  'Cashbook/DeleteCashbook_Type': ({ ID }, visit) => {
    needs(visit, '收支类型')
    dropCashbookType(visit.shop, ID)
    return done({ status: 1 })
  }
}
