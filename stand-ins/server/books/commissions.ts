import { company, kept, nextId, type Shop, type Staff } from '../company'
import { cents } from './fees'
import { house } from './rooms'
import { soldFor, type SoldLine } from './soldGoods'
import type { Sale } from './turnover'

/** What the staff earn by what they sell: rules for goods, and for the service in rooms. */

interface CommissionLine {
  Id: number
  /** The goods, or the room. */
  of: number
  /** 0: yuan for each piece or hour; 1: per cent of what was charged. */
  ProductCommissionRuleType: 0 | 1
  ProductCommissionRuleValue: number
}
export interface CommissionRule {
  Id: number
  Name: string
  /** Whoever holds this role earns by the rule. */
  MasterRoleId: number
  lines: CommissionLine[]
}

type Worth = [of: number, type: 0 | 1, value: number]

const rule = (Name: string, MasterRoleId: number, worths: Worth[]): CommissionRule => ({
  Id: nextId(),
  Name,
  MasterRoleId,
  lines: worths.map(([of, ProductCommissionRuleType, ProductCommissionRuleValue]) => ({
    Id: nextId(),
    of,
    ProductCommissionRuleType,
    ProductCommissionRuleValue
  }))
})

const CASHIER = 2
const TEA_MASTER = 4
const BRANCH_LEAD = 6

/** The rules that a shop begins with, by the numbers of its menu. */
export const commissions = kept(shop => {
  const privateRooms = house(shop).rooms.filter(({ category }) => category.roomtype === 3)
  const service = privateRooms.map(({ Id, open_min_phrase }): Worth => (open_min_phrase ? [Id, 0, 5] : [Id, 1, 10]))
  if (shop.warehouse) return { goods: [], rooms: [] }
  return {
    goods: [
      rule('名茶推荐', TEA_MASTER, [
        [1, 0, 2],
        [5, 1, 5],
        [6, 1, 5]
      ]),
      rule('套餐销售', CASHIER, [
        [16, 0, 5],
        [17, 1, 3]
      ]),
      rule('店长推荐', BRANCH_LEAD, [
        [1, 1, 3],
        [5, 1, 3]
      ])
    ],
    rooms: [rule('包间服务', CASHIER, service), rule('店长服务', BRANCH_LEAD, service)]
  }
})

/** What one goods or one room brings somebody: by each rule for the own role. */
function earned(rules: CommissionRule[], staff: Staff | undefined, of: number, units: number, money: number) {
  const lines = rules.filter(({ MasterRoleId }) => MasterRoleId === staff?.role?.Id).flatMap(({ lines }) => lines)
  return cents(
    lines
      .filter(line => line.of === of)
      .reduce((sum, { ProductCommissionRuleType: type, ProductCommissionRuleValue: value }) => {
        return sum + (type ? (money * value) / 100 : units * value)
      }, 0)
  )
}

export const staffNamed = (name: string) => company.staff.find(({ MasterName }) => MasterName === name)

/** What whoever ordered these goods earns by them. Nobody earns by what was given away. */
export function goodsCommission(shop: Shop, sold: SoldLine) {
  const { line, sign, sale } = sold
  if (line.ispz || sale?.settlement.kind === 1) return 0
  return earned(
    commissions(shop).goods,
    staffNamed(line.opMasterName),
    line.goods_id,
    sign * line.quantity,
    soldFor(sold)
  )
}

/** What whoever opened this bill earns by its service. */
export function serviceCommission(shop: Shop, { bill, settlement, sign, fwje }: Sale) {
  if (settlement.kind === 1) return 0
  const opener = company.staff.find(({ Id }) => Id === bill.opuser)
  return earned(commissions(shop).rooms, opener, bill.roomid, (sign * settlement.charged.minutes) / 60, fwje)
}
