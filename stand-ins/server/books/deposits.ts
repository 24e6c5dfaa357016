import { daysLater, dayText, timeOf, timeText } from '../clock'
import { kept, nextId, staffName, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { billById, openBill, type Bill } from './bills'
import { memberOf } from './members'
import { smsCode } from './smsCodes'

/** Goods that the shop keeps for its customers. */

export interface Depositor {
  Id: number
  name: string
  telphone: string
  /** Names the checks at a pick-up: holds "密码" and "短信" when they are on. */
  security_verify: string
  security_password: string
  created: Date
  /** Staff name. */
  MasterName: string
}

/** One kind of goods that one customer has left here. */
export interface Deposit {
  Id: number
  person: Depositor
  goodsid: number
  goodsname: string
  unit: string
  readonly qty: number
  readonly getqty: number
  stockplace: string
  created: Date
  /** "YYYY-MM-DD"; null for no limit. */
  expiredate: string | null
  MasterName: string
  memo: string
}

/** Goods that were left or handed out. */
export interface DepositMove {
  Id: number
  deposit: Deposit
  opertype: '寄存' | '领取'
  at: Date
  qty: number
  /** What was left of the deposit afterwards. */
  leftqty: number
  /** Staff name. */
  by: string
  /** The bill on which it was handed out; 0 for none. */
  billid: number
  memo: string
}

export const depositRoom = kept(() => ({
  people: [] as Depositor[],
  deposits: [] as Deposit[],
  /** Oldest first; a cancelled pick-up has none. */
  moves: [] as DepositMove[]
}))

export const depositorBy = (shop: Shop, telphone: string | undefined) =>
  depositRoom(shop).people.find(person => person.telphone === telphone)

export const phoneTaken = '该手机号码已经存在'

/** What a form says of a depositor. */
type Given = Pick<Depositor, 'name' | 'telphone' | 'security_verify' | 'security_password'>

export function addDepositor(
  { shop, operator, at }: Deed,
  given: Pick<Given, 'name' | 'telphone'> & Partial<Given>
): Depositor {
  if (depositorBy(shop, given.telphone)) refuse(phoneTaken)
  const person = {
    Id: nextId(),
    security_verify: '',
    security_password: '',
    created: at,
    MasterName: operator.MasterName,
    ...given
  }
  depositRoom(shop).people.push(person)
  return person
}

export function editDepositor(shop: Shop, id: number, given: Given) {
  const { people } = depositRoom(shop)
  const person = people.find(({ Id }) => Id === Number(id)) ?? refuse('寄存人不存在')
  if (people.some(other => other !== person && other.telphone === given.telphone)) refuse(phoneTaken)
  return Object.assign(person, given)
}

export function deleteDepositor(shop: Shop, id: number) {
  const { people, deposits } = depositRoom(shop)
  const at = people.findIndex(({ Id }) => Id === Number(id))
  if (at < 0) refuse('寄存人不存在')
  if (deposits.some(({ person }) => person === people[at])) refuse('该用户存在寄存信息，不能删除')
  people.splice(at, 1)
}

/** Writes down what came or was handed out: the only way to another quantity. */
function record(
  deed: Deed,
  deposit: Deposit,
  opertype: DepositMove['opertype'],
  qty: number,
  about: Partial<DepositMove>
) {
  if (opertype === '领取') (deposit as { getqty: number }).getqty += qty
  const move: DepositMove = {
    Id: nextId(),
    deposit,
    opertype,
    at: deed.at,
    qty,
    leftqty: deposit.qty - deposit.getqty,
    by: deed.operator.MasterName,
    billid: 0,
    memo: '',
    ...about
  }
  depositRoom(deed.shop).moves.push(move)
  return move
}

export interface NewDeposit {
  Id?: number
  goodsid?: number
  goodsname: string
  unit?: string
  qty: number
  /** How long it may stay; 0 for ever. */
  days?: number
  /** Or until when. */
  expiredate?: string | null
  stockplace?: string
  memo?: string
}

export function deposit(deed: Deed, person: Depositor, { days = 0, ...goods }: NewDeposit): Deposit {
  const { qty, memo = '' } = goods
  if (!(qty >= 1) || !Number.isInteger(qty)) refuse('数量错误')
  const kept: Deposit = {
    Id: nextId(),
    goodsid: 0,
    unit: '',
    stockplace: '',
    person,
    getqty: 0,
    created: deed.at,
    expiredate: days > 0 ? dayText(daysLater(deed.at, days)) : null,
    MasterName: deed.operator.MasterName,
    memo,
    ...goods
  }
  depositRoom(deed.shop).deposits.push(kept)
  record(deed, kept, '寄存', qty, { memo })
  return kept
}

const day = 24 * 60 * 60_000
/** Whole days until the goods are due; 0 or less once they are. */
export const daysLeft = ({ expiredate }: Deposit, at: Date) =>
  expiredate === null ? 0 : Math.round((timeOf(expiredate).getTime() - timeOf(dayText(at)).getTime()) / day)

/** 0 kept, 1 expired, 2 taken out. */
export function stateOf(deposit: Deposit, at: Date) {
  if (deposit.qty === deposit.getqty) return 2
  return deposit.expiredate !== null && daysLeft(deposit, at) <= 0 ? 1 : 0
}

/** Takes a deposit off the books. Its records stay. */
export function deleteDeposit({ shop, at }: Deed, id: number) {
  const { deposits } = depositRoom(shop)
  const found = deposits.find(({ Id }) => Id === Number(id)) ?? refuse('寄存商品不存在')
  if (!stateOf(found, at)) refuse('寄存商品还没有取完')
  deposits.splice(deposits.indexOf(found), 1)
}

/** Whether the customer may take the goods: 0 asks nothing, 1 the password, 2 the SMS code. */
export function checkDepositor(person: Depositor, yztype: 0 | 1 | 2, password: string, code: string) {
  if (person.security_verify && !yztype) refuse('请先验证寄存人')
  if (yztype === 1 && password !== person.security_password) refuse('领取密码错误')
  if (yztype === 2 && code !== smsCode) refuse('手机验证码错误')
}

/** Hands goods out, all of them or none; on a bill, when they are wanted at a table. */
export function pickUp(
  deed: Deed,
  person: Depositor,
  wanted: { orderid: number; qty: number; memo?: string }[],
  billid = 0,
  staffid = deed.operator.Id
) {
  const { shop } = deed
  const bill = billid ? openBill(shop, billid) : undefined
  const found = wanted.map(({ orderid, qty, memo }) => {
    const deposit =
      depositRoom(shop).deposits.find(({ Id, person: of }) => Id === orderid && of === person) ??
      refuse('寄存商品不存在')
    if (!(qty >= 1) || !Number.isInteger(qty) || qty > deposit.qty - deposit.getqty) refuse('数量错误')
    return { deposit, qty, memo }
  })
  for (const { deposit, qty, memo } of found) {
    const by = staffName(staffid) || deed.operator.MasterName
    const { Id, at } = record(deed, deposit, '领取', qty, { by, billid, memo: memo ?? '' })
    bill?.pickups.push({
      Id,
      orderid: deposit.Id,
      billid,
      goodsname: deposit.goodsname,
      name: person.name,
      opertype: '领取',
      orderdate: timeText(at),
      qty
    })
  }
}

/** Puts handed-out goods back into the deposit. */
export function cancelPickup({ shop }: Deed, id: number) {
  const { moves, deposits } = depositRoom(shop)
  const move = moves.find(({ Id, opertype }) => Id === id && opertype === '领取') ?? refuse('领取记录不存在')
  if (!deposits.includes(move.deposit)) refuse('寄存商品已经删除')
  if (move.billid) {
    // goods also come back after the table was paid
    const { pickups } = billById(shop, move.billid)
    pickups.splice(
      pickups.findIndex(({ Id }) => Id === id),
      1
    )
  }
  ;(move.deposit as { getqty: number }).getqty -= move.qty
  moves.splice(moves.indexOf(move), 1)
}

/** What the customer of a bill keeps here. */
export function depositsOf(shop: Shop, bill: Bill) {
  const person = depositorBy(shop, memberOf(shop, bill.memberId)?.Mobile)
  return person ? depositRoom(shop).deposits.filter(deposit => deposit.person === person) : []
}
