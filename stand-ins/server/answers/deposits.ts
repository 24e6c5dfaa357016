/*
 * Looks after goods that people leave with the shop: who left them, what is still there, and each
 * time some is handed out. A depositor has deposits, and a deposit has moves; the handlers find
 * these in depositRoom, filter them, and turn them into flat records that carry the person's name
 * and phone. Every handler checks rights first. Changes go through the books, and several
 * endpoints answer with a bare text by way of told: '1' when it worked, or the reason for the
 * refusal.
 */
import type { Ask, DepositOrder, DepositorRecord, DepositsEndpoints } from '../../../contract'
import {
  addDepositor,
  cancelPickup,
  checkDepositor,
  daysLeft,
  deleteDeposit,
  deleteDepositor,
  deposit,
  depositorBy,
  depositRoom,
  editDepositor,
  phoneTaken,
  pickUp,
  stateOf,
  type Deposit,
  type Depositor,
  type DepositMove
} from '../books/deposits'
import { members } from '../books/members'
import { daysOf, daysThrough, liesIn } from '../books/periods'
import { isApprovalPassword } from '../books/settings'
import { timeText } from '../clock'
import { staffName } from '../company'
import { needs } from '../rights'
import { done, Refusal, refuse, type Visit } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { isFromTo } from './search'

/**
 * Spaces around the search text do not count, and an empty text matches everyone.
 */
const named = ({ name, telphone }: Pick<Depositor, 'name' | 'telphone'>, part: string) =>
  name.includes(part.trim()) || telphone.includes(part.trim())

const depositorRecord = ({ created, ...person }: Depositor): DepositorRecord => ({
  ...person,
  createdate: timeText(created)
})

const depositOrder = (deposit: Deposit, at: Date): DepositOrder => {
  // The names with an underscore are taken out only so that they do not travel on in order.
  const { person, created, unit: _unit, goodsid: _goodsid, memo: _memo, ...order } = deposit
  const { name, telphone, security_verify } = person
  // What is left is derived, not stored: 10 brought and 4 fetched leave 6. The days left and the
  // state depend on the time of asking, so the same deposit can answer differently later.
  return {
    ...order,
    name,
    telphone,
    security_verify,
    leftqty: order.qty - order.getqty,
    createdate: timeText(created),
    realleftday: daysLeft(deposit, at),
    state: stateOf(deposit, at)
  }
}

/**
 * orderid points to the deposit that the move belongs to. The billid is taken out and not sent.
 */
const moveRecord = ({ deposit, at, by, billid: _billid, ...move }: DepositMove) => ({
  ...move,
  orderid: deposit.Id,
  orderdate: timeText(at),
  createdate: timeText(deposit.created),
  expiredate: deposit.expiredate,
  name: deposit.person.name,
  telphone: deposit.person.telphone,
  goodsname: deposit.goodsname,
  stockplace: deposit.stockplace,
  MasterName: by
})

/** The last day of each band of days that are left, by its first; goods that are due have a band of their own. */
const bands: Record<string, number> = { 1: 5, 6: 10, 11: 20, 21: 30, 31: 45 }
function isInBand(deposit: Deposit, first: string, at: Date) {
  // '0' asks for all deposits and is the only choice that shows those without an expiry day.
  if (first === '0') return true
  const left = daysLeft(deposit, at)
  if (deposit.expiredate === null) return false
  // Both ends of a band belong to it: '6' takes 6 to 10 days, so 8 is in and 11 is not. '-1' takes
  // what has 0 days left or fewer. A first day that is not in bands matches nothing.
  return first === '-1' ? left <= 0 : left >= Number(first) && left <= bands[first]!
}

/** Some endpoints tell in a bare text what became of it; those that say so, only of a phone that is taken. */
function told(work: () => void, only?: typeof phoneTaken) {
  try {
    // The work has to be synchronous, since a promise would not be awaited and its failure would
    // pass by the catch.
    work()
    return '1'
  } catch (problem) {
    // Errors that are no Refusal always go on to the caller, and with only set so does a Refusal
    // with another message.
    if (problem instanceof Refusal && (!only || problem.message === only)) return problem.message
    throw problem
  }
}

function keep({ model, goods }: Ask<'deposit/savedepositorder'>, visit: Visit) {
  // Both checks come before the first change, so a refused list leaves neither a depositor nor a
  // part of the goods behind.
  if (!goods.length) refuse('请添加寄存的商品')
  // Quantities are text here and have to be whole numbers from 1 up: '12' passes, while '0', '05',
  // '1.5' and an empty text are refused.
  if (goods.some(({ qty }) => !/^[1-9]\d*$/.test(qty))) refuse('寄存数量不正确')
  const { Id, name, telphone, security_verify, security_password = '' } = model
  const given = { name, telphone, security_verify, security_password }
  // The entries are made in the name of the staff member chosen in the form, not of whoever is
  // signed in. This is a copy, so the visit itself keeps its operator.
  const by = { ...visit, operator: { ...visit.operator, Id: model.createuer, MasterName: staffName(model.createuer) } }
  // An Id of 0 means somebody new, as with the members that the search offers. The person comes
  // before the goods because each deposit needs one; if the phone is taken, this throws and no
  // goods are entered.
  const person = Id ? editDepositor(visit.shop, Id, given) : addDepositor(by, given)
  for (const { goodsName: goodsname, goodsid, unit, memo, stockplace, qty, days } of goods)
    deposit(by, person, { goodsname, goodsid, unit, memo, stockplace, qty: Number(qty), days: Number(days) })
}

export const depositsAnswers: Answers<DepositsEndpoints> = {
  'deposit/GetSearchdepositpeople': ({ key, ...ask }, visit) => {
    const { shop } = needs(visit, '寄存', '领取寄存')
    return done(
      pageOf(
        depositRoom(shop)
          .people.filter(person => named(person, key))
          .map(depositorRecord),
        ask
      )
    )
  },
  'deposit/GetSearchdepositpeopleAndmember': ({ key, ...ask }, visit) => {
    const { shop } = needs(visit, '新增寄存商品')
    // Members whose phone already belongs to a depositor are left out, so nobody is offered twice.
    // The Id of 0 makes keep add the others as new depositors when they are chosen.
    const strangers = members(shop)
      .filter(({ Mobile }) => !depositorBy(shop, Mobile))
      .map(({ CardName, Mobile }) => ({
        Id: 0,
        name: CardName,
        telphone: Mobile,
        security_verify: '',
        security_password: ''
      }))
    return done(
      pageOf(
        [...depositRoom(shop).people, ...strangers].filter(person => named(person, key)),
        ask
      )
    )
  },
  'deposit/savedepositorder': (ask, visit) => {
    needs(visit, '新增寄存商品')
    // Only a taken phone is answered as text; the refusals of keep about the goods go on as
    // errors.
    return told(() => keep(ask, visit), phoneTaken)
  },
  'deposit/GetSearchdeposit_goods': ({ key, ...ask }, visit) => {
    const { shop } = needs(visit, '查看寄存商品')
    const sums = new Map<string, { goodsname: string; unit: string; qty: number; isget: number; leftqty: number }>()
    for (const { goodsname, unit, qty, getqty } of depositRoom(shop).deposits) {
      // Deposits are summed by the name of the goods, and the unit is that of the first one found.
      // Deposits of 10 with 4 fetched and of 5 with none fetched make qty 15, isget 4 and leftqty
      // 11.
      const sum = sums.get(goodsname) ?? { goodsname, unit, qty: 0, isget: 0, leftqty: 0 }
      sum.qty += qty
      sum.isget += getqty
      sum.leftqty += qty - getqty
      sums.set(goodsname, sum)
    }
    return done(
      pageOf(
        [...sums.values()].filter(({ goodsname }) => goodsname.includes(key)),
        ask
      )
    )
  },
  'deposit/GetDepositOrder': (ask, visit) => {
    const { shop, at } = needs(visit, '查看寄存商品')
    const found = depositRoom(shop)
      .deposits.filter(({ created }) => isFromTo(shop, created, ask.startdate, ask.enddate))
      .filter(({ person, goodsname }) => named(person, ask.telphone) && goodsname.includes(ask.goodsname))
      .filter(({ MasterName }) => !Number(ask.operuser) || MasterName === staffName(Number(ask.operuser)))
      .filter(deposit => ask.state === '-1' || stateOf(deposit, at) === Number(ask.state))
      .filter(deposit => isInBand(deposit, ask.expiredays, at))
      .reverse()
    return done(
      pageOf(
        found.map(deposit => depositOrder(deposit, at)),
        ask
      )
    )
  },
  'deposit/deliverreceive': ({ orderid, yztype, staffid, recieveqty, memo, password, smsverifycode }, visit) => {
    needs(visit, '领取寄存商品')
    const found = depositRoom(visit.shop).deposits.find(({ Id }) => Id === orderid) ?? refuse('寄存商品不存在')
    // Has to come before pickUp, so that nothing is handed out when the check throws.
    checkDepositor(found.person, Number(yztype) as 0 | 1 | 2, password, smsverifycode)
    // A single pick-up is a list of one. The 0 stands where deliverreceivelist gives the billid,
    // as no bill is involved here.
    pickUp(visit, found.person, [{ orderid, qty: recieveqty, memo }], 0, staffid)
    return done(null)
  },
  'deposit/Del_Order': ({ id }, visit) => {
    needs(visit, '查看寄存记录')
    // Without a second argument, told answers every Refusal as text.
    return told(() => deleteDeposit(visit, id))
  },
  'deposit/savedepositpeople': ({ Id, name, telphone, security_verify, security_password = '' }, visit) => {
    const { shop } = needs(visit, '寄存')
    return told(() => editDepositor(shop, Id, { name, telphone, security_verify, security_password }), phoneTaken)
  },
  'deposit/DelPositPeople': ({ id }, visit) => {
    const { shop } = needs(visit, '寄存')
    return told(() => deleteDepositor(shop, id))
  },
  'deposit/GetDepositRecieve': ({ startdate, enddate, telphone, goodsname, opertype, ...ask }, visit) => {
    const { shop } = needs(visit, '寄存')
    // the day after the last one is sent for pick-ups
    const days =
      opertype === '领取' ? daysOf(shop, { dt: startdate, ed: enddate }) : daysThrough(shop, startdate, enddate)
    const found = depositRoom(shop)
      .moves.filter(move => move.opertype === opertype)
      .filter(({ at }) => liesIn(at, days))
      .filter(({ deposit }) => named(deposit.person, telphone) && deposit.goodsname.includes(goodsname))
      .reverse()
    return done(pageOf(found.map(moveRecord), ask))
  },
  'deposit/GetDepositOrderByTel': ({ telphone, Id }, visit) => {
    const { shop } = needs(visit, '寄存', '领取寄存')
    const person = depositorBy(shop, telphone)
    // Deposits are matched by the very person object. An unknown phone finds no person, so both
    // lists come back empty. Without an Id, everything of that person is listed.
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
    needs(visit, '领取寄存')
    const { billid, orderlist, password, smsverifycode, yztype, staffid } = ask
    const person = depositRoom(visit.shop).people.find(({ Id }) => Id === ask.Id) ?? refuse('寄存人不存在')
    checkDepositor(person, yztype, password, smsverifycode)
    // The quantities are turned into numbers here, and all the goods go to pickUp in one call with
    // the bill they belong to.
    const wanted = orderlist.map(({ orderid, recieveqty, memo }) => ({ orderid, qty: Number(recieveqty), memo }))
    pickUp(visit, person, wanted, billid, staffid)
    return done(null)
  },
  'deposit/delorder': ({ password, id }, visit) => {
    needs(visit, '取消领取寄存商品')
    // Three kinds of answer are possible: '0' for a wrong approval password, '1' when the pick-up
    // was cancelled, and otherwise the reason for the refusal.
    return isApprovalPassword(visit.shop, password) ? told(() => cancelPickup(visit, id)) : '0'
  }
}
