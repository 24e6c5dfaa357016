import type { DepositsEndpoints } from '../../../contract'
import { cancelPickup, checkDepositor, depositorBy, depositRoom, pickUp } from '../books/deposits'
import { isApprovalPassword } from '../books/settings'
import { done, Refusal, refuse } from '../visit'
import type { Answers } from './index'

export const depositsAnswers: Answers<DepositsEndpoints> = {
  'deposit/GetSearchdepositpeople': ({ key }, { shop }) => {
    const found = depositRoom(shop).people.filter(({ name, telphone }) => key && (name + telphone).includes(key.trim()))
    return done({ rows: found.map(({ name, telphone }) => ({ name, telphone })), total: found.length })
  },
  'deposit/GetDepositOrderByTel': ({ telphone, Id }, { shop }) => {
    const person = depositorBy(shop, telphone)
    const kept = depositRoom(shop).deposits.filter(deposit => deposit.person === person && (!Id || deposit.Id === Id))
    return done({
      dt: kept.map(({ Id, goodsname, qty, getqty, stockplace, expiredate }) => ({
        Id,
        goodsname,
        leftqty: qty - getqty,
        getqty,
        stockplace,
        expiredate: expiredate ?? ''
      })),
      dt2: person ? [person].map(({ Id, telphone, security_verify }) => ({ Id, telphone, security_verify })) : []
    })
  },
  'deposit/deliverreceivelist': (ask, visit) => {
    const { billid, orderlist, password, smsverifycode, yztype, staffid } = ask
    const person = depositRoom(visit.shop).people.find(({ Id }) => Id === ask.Id) ?? refuse('寄存人不存在')
    checkDepositor(person, yztype, password, smsverifycode)
    const wanted = orderlist.map(({ orderid, recieveqty, memo }) => ({ orderid, qty: Number(recieveqty), memo }))
    pickUp(visit, person, wanted, billid, staffid)
    return done(1)
  },
  'deposit/delorder': ({ password, id }, visit) => {
    if (!isApprovalPassword(visit.shop, password)) return '0'
    try {
      cancelPickup(visit, id)
      return '1'
    } catch (problem) {
      if (problem instanceof Refusal) return problem.message
      throw problem
    }
  }
}
