/*
 * Manages the branches of a chain: listing, creating, editing, closing and handing in for review.
 * Saving and closing go through withCode, which wants both the right and an SMS code that was sent
 * beforehand.
 */
import type { Answer, Right, ShopsEndpoints } from '../../../contract'
import { askForReview, branches, closeBranch, saveBranch } from '../books/shops'
import { codeFault, sendCode } from '../books/smsCodes'
import { needs } from '../rights'
import { done, Refusal, type Visit } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'

/**
 * Sending and checking a code must name the same purpose, so both take it from here.
 */
const purpose = 'shops'

/** Does something for the right SMS code. `work` gives false when there is no such shop; a refusal has no words here. */
function withCode(visit: Visit, right: Right, code: string, work: () => boolean): Answer<'Shop/SaveShop'> {
  // The check of the right stands inside the try, so a missing right also ends as a result of 0.
  try {
    needs(visit, right)
    const fault = codeFault(visit, purpose, code)
    // The work runs only when the code has no fault.
    return fault ? { code: fault, result: 0 } : work() ? done(1) : { code: '2', result: 0 }
  } catch (refusal) {
    // Other errors are thrown on, so that a real failure does not pass for a refusal.
    if (refusal instanceof Refusal) return done(0)
    throw refusal
  }
}

export const shopsAnswers: Answers<ShopsEndpoints> = {
  'Shop/GetShopList': (ask, visit) => {
    const { shop } = needs(visit, '连锁分店管理')
    return done(
      pageOf(
        branches(shop).filter(({ ShopName }) => ShopName.includes(ask.keys)),
        ask
      )
    )
  },
  'Shop/SendSmsCode_SaveShop': (_ask, visit) => {
    needs(visit, '连锁分店管理')
    sendCode(visit, purpose)
    return done('Ok')
  },
  'Shop/SaveShop': (given, visit) =>
    withCode(visit, given.Id ? '编辑店铺' : '新增店铺', given.Code, () => saveBranch(visit, given)),
  'Shop/DelShop': ({ Id, Code }, visit) => withCode(visit, '删除店铺', Code, () => closeBranch(visit, Id)),
  'Shop/submit_examine': ({ Id }, visit) => {
    needs(visit, '编辑店铺')
    askForReview(visit, Id)
    return done(null)
  }
}
