/*
 * Looks up goods that customers left with the shop, hands them out on an open bill and takes such
 * a pickup back. People and deposits live in one table per shop, and a bill's member is matched to
 * a person by telephone number alone. A pickup raises the deposit's getqty and adds a record to
 * the bill; undoing it reverses both, so the two have to change together.
 */
import type { DeskEndpoints, DepositOnBill } from '../../contract'
import type { Answers } from './answers'
import { openBill, type Bill } from './bills'
import { now, timeText } from './clock'
import { approvalCode, kept, nextId, type Shop } from './company'
import { memberOf } from './members'
import { done, refuse } from './visit'

/** Goods that the shop keeps for a customer. */
interface Deposit {
  Id: number
  personId: number
  goodsname: string
  qty: number
  /**
   * How much was already taken out. What is left is qty - getqty, and qty itself stays as it was
   * at the start.
   */
  getqty: number
  stockplace: string
  expiredate: string
}
interface Person {
  Id: number
  name: string
  telphone: string
  /**
   * The checks to pass before a pickup, separated by commas; empty when none is asked for.
   */
  security_verify: string
  password: string
}

export const depositRoom = kept(() => ({
  people: [
    { Id: 1, name: '王清和', telphone: '13900000001', security_verify: '密码', password: '1234' },
    { Id: 2, name: '冯远', telphone: '13900000009', security_verify: '密码,短信', password: '1234' },
    { Id: 3, name: '何小满', telphone: '13900000010', security_verify: '', password: '' }
  ] as Person[],
  deposits: [
    {
      Id: 11,
      personId: 1,
      goodsname: '武夷大红袍 250g',
      qty: 3,
      getqty: 1,
      stockplace: 'A-02',
      expiredate: '2027-12-31'
    },
    { Id: 12, personId: 1, goodsname: '紫砂壶', qty: 1, getqty: 0, stockplace: 'B-11', expiredate: '2028-06-30' },
    { Id: 13, personId: 2, goodsname: '陈年普洱饼', qty: 5, getqty: 2, stockplace: 'A-07', expiredate: '2029-01-01' },
    { Id: 14, personId: 3, goodsname: '明前龙井 100g', qty: 2, getqty: 0, stockplace: 'C-01', expiredate: '2027-05-01' }
  ] as Deposit[]
}))

/** What the customer of a bill keeps here. */
export function depositsOf(shop: Shop, bill: Bill): DepositOnBill[] {
  // Without a member the number is undefined, which matches no person, and the list is empty.
  const mobile = bill.memberId ? memberOf(shop, bill.memberId)?.Mobile : undefined
  const { people, deposits } = depositRoom(shop)
  const person = people.find(person => person.telphone === mobile)
  if (!person) return []
  return deposits
    .filter(deposit => deposit.personId === person.Id)
    .map(({ Id, goodsname, qty, getqty }) => ({
      Id,
      goodsname,
      qty,
      getqty,
      name: person.name,
      telphone: person.telphone
    }))
}

type Mine = Extract<keyof DeskEndpoints, `deposit/${string}`>

export const depositAnswers: Answers<Pick<DeskEndpoints, Mine>> = {
  'deposit/GetSearchdepositpeople': ({ key }, { shop }) => {
    // An empty key finds nobody; without this test it would match everyone, as each text includes
    // the empty one.
    const found = depositRoom(shop).people.filter(({ name, telphone }) => key && (name + telphone).includes(key.trim()))
    return done({ rows: found.map(({ name, telphone }) => ({ name, telphone })), total: found.length })
  },
  'deposit/GetDepositOrderByTel': ({ telphone, Id }, { shop }) => {
    const { people, deposits } = depositRoom(shop)
    const person = people.find(person => person.telphone === telphone)
    // An Id of 0, or none, gives all deposits of the person. Deposit 13, with 5 kept and 2 taken,
    // answers a leftqty of 3; an unknown number gives no rows.
    const dt = deposits
      .filter(deposit => deposit.personId === person?.Id && (!Id || deposit.Id === Id))
      .map(({ qty, ...deposit }) => ({ ...deposit, leftqty: qty - deposit.getqty }))
    return done({
      dt,
      dt2: person ? [person].map(({ Id, telphone, security_verify }) => ({ Id, telphone, security_verify })) : []
    })
  },
  'deposit/deliverreceivelist': ({ billid, orderlist, password, smsverifycode, yztype, Id }, { shop }) => {
    const bill = openBill(shop, billid)
    const { people, deposits } = depositRoom(shop)
    const person = people.find(person => person.Id === Id) ?? refuse('寄存人不存在')
    if (person.security_verify && !yztype) refuse('请先验证寄存人')
    if (yztype === 1 && password !== person.password) refuse('领取密码错误')
    if (yztype === 2 && smsverifycode !== '123456') refuse('手机验证码错误')
    // Every line is checked before the loop below changes anything, so a refusal at the second
    // line does not leave the first one handed out.
    const wanted = orderlist.map(({ orderid, recieveqty }) => {
      const deposit =
        deposits.find(deposit => deposit.Id === orderid && deposit.personId === Id) ?? refuse('寄存商品不存在')
      const qty = Number(recieveqty)
      // The negated test also catches NaN from a text that is no number. Of deposit 11, with 3
      // kept and 1 taken, at most 2 can go.
      if (!(qty > 0) || qty > deposit.qty - deposit.getqty) refuse('数量错误')
      return { deposit, qty }
    })
    for (const { deposit, qty } of wanted) {
      deposit.getqty += qty
      // The orderid leads back to the deposit when the pickup is undone.
      bill.pickups.push({
        Id: nextId(),
        orderid: deposit.Id,
        billid: bill.Id,
        goodsname: deposit.goodsname,
        name: person.name,
        opertype: '领取',
        orderdate: timeText(now()),
        qty
      })
    }
    return done(1)
  },
  'deposit/delorder': ({ password, billid, id }, { shop }) => {
    // This endpoint answers with bare texts, "1" for success, instead of refusing.
    if (password !== approvalCode) return '0'
    const bill = openBill(shop, billid)
    const record = bill.pickups.find(record => record.Id === id)
    const deposit = depositRoom(shop).deposits.find(deposit => deposit.Id === record?.orderid)
    // Without a record the search for its deposit finds nothing either, so both cases end here.
    if (!record || !deposit) return '领取记录不存在'
    // The amount goes back to the deposit and the record leaves the bill, so the same pickup
    // cannot be undone twice.
    deposit.getqty -= record.qty
    bill.pickups.splice(bill.pickups.indexOf(record), 1)
    return '1'
  }
}
