import type { ShopsEndpoints } from '../../../contract'
import { askForReview, branches, closeBranch, saveBranch } from '../books/shops'
import { codeFault, sendCode } from '../books/smsCodes'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './index'
import { pageOf } from './paging'

const purpose = 'shops'

export const shopsAnswers: Answers<ShopsEndpoints> = {
  'Shop/GetShopList': (ask, { shop }) =>
    done(
      pageOf(
        branches(shop).filter(({ ShopName }) => ShopName.includes(ask.keys)),
        ask
      )
    ),
  'Shop/SendSmsCode_SaveShop': (_ask, visit) => {
    sendCode(visit, purpose)
    return done('Ok')
  },
  'Shop/SaveShop': (given, visit) => {
    needs(visit, given.Id ? '8:3:1' : '8:3:0')
    const fault = codeFault(visit, purpose, given.Code)
    if (fault) return { code: fault, result: 0 }
    return saveBranch(visit, given) ? done(1) : { code: '2', result: 0 }
  },
  'Shop/DelShop': ({ Id, Code }, visit) => {
    needs(visit, '8:3:2')
    const fault = codeFault(visit, purpose, Code)
    if (fault) return { code: fault, result: 0 }
    return closeBranch(visit, Id) ? done(1) : { code: '2', result: 0 }
  },
  'Shop/submit_examine': ({ Id }, visit) => {
    needs(visit, '8:3:1')
    askForReview(visit, Id)
    return done(1)
  }
}
