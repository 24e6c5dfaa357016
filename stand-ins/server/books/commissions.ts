import type { StaffCommissionRow } from '../../../contract'
import { now } from '../clock'
import { company, staffName, type Role, type Shop } from '../company'
import { commissionRules, rulesAt, type RoleRule, type UnifiedRule } from './commissionRules'
import { cents } from './fees'
import type { Stretch } from './periods'
import { linesOf, soldFor, soldSums, type SoldLine } from './soldGoods'
import { roleAt } from './staff'
import { isAnything, total } from './sums'
import { sales, type Sale } from './turnover'

/** What the staff earn by what they sell. Nobody earns by what was given away. */

const isFree = ({ settlement }: Sale) => settlement.kind === 1

const isFor =
  (role: Role | undefined) =>
  ({ MasterRoleId }: { MasterRoleId: number }) =>
    MasterRoleId === role?.Id

/** What one goods or one room brings whoever holds a role: by each rule for it. */
const earned = (rules: RoleRule[], role: Role | undefined, of: number, units: number, money: number) =>
  total(
    rules.filter(isFor(role)).flatMap(({ lines }) => lines.filter(line => line.of === of)),
    ({ ProductCommissionRuleType: type, ProductCommissionRuleValue: value }) =>
      type ? (money * value) / 100 : units * value
  )

/** By the rules and the role of its checkout; what is not settled yet by those of now. */
const rulesOf = (shop: Shop, sale: Sale | undefined) =>
  sale ? rulesAt(shop, sale.settlement.at) : commissionRules(shop)
function roleOf(id: number, sale: Sale | undefined) {
  const staff = company.staff.find(({ Id }) => Id === id)
  return staff && roleAt(staff, sale?.settlement.at ?? now())
}

/** What whoever ordered these goods earns by them. */
export function goodsCommission(shop: Shop, sold: SoldLine) {
  const { line, sale } = sold
  if (line.ispz || (sale && isFree(sale))) return 0
  return earned(rulesOf(shop, sale).goods, roleOf(line.by, sale), line.goods_id, line.quantity, soldFor(sold))
}

/** Hours that a stay is paid as: the last one, which has only begun, counts by its minutes. */
export function paidHours(minutes: number, { time1, time2, time3 }: Pick<UnifiedRule, 'time1' | 'time2' | 'time3'>) {
  const rest = minutes % 60
  return Math.floor(minutes / 60) + (rest <= time1 ? 0 : rest <= time2 ? time3 / 60 : 1)
}

/** What whoever opened this bill earns by its service. */
function serviceCommission(shop: Shop, sale: Sale) {
  if (isFree(sale)) return 0
  const { bill, settlement, fwje } = sale
  const { minutes } = settlement.charged
  const role = roleOf(bill.opuser, sale)
  const { rooms, unified } = rulesOf(shop, sale)
  const byHour = total(unified.filter(isFor(role)), rule => paidHours(minutes, rule) * rule.value1)
  return cents(byHour + earned(rooms, role, bill.roomid, minutes / 60, fwje))
}

/** What somebody earns by the number of checkouts: those of the shop, or the own ones. */
const ordersCommission = (shop: Shop, sold: Sale[], id: number) =>
  total(sold, sale => {
    if (isFree(sale)) return 0
    const own = rulesOf(shop, sale).orders.filter(
      ({ staff, ProductCommissionRuleType: scope }) => staff.includes(id) && (!scope || sale.settlement.by === id)
    )
    const lines = own.flatMap(({ lines }) => lines.filter(({ of }) => of === id))
    return total(lines, ({ rate, price }) => (sale.jzds * rate * price) / 100)
  })

/**
 * What everybody sold and earned in a stretch: goods by whoever ordered them, service by whoever opened the bill. Of some
 * goods alone nothing else is counted.
 */
export function earnings(
  shop: Shop,
  stretch: Stretch,
  isMeant?: (line: SoldLine) => boolean
): Omit<StaffCommissionRow, 'dt'>[] {
  const sold = sales(shop, stretch)
  const goods = linesOf(sold).filter(isMeant ?? (() => true))
  const whole = isMeant ? [] : sold
  const served = whole.filter(({ bill }) => bill.roomid)
  const counted = whole.flatMap(sale => rulesOf(shop, sale).orders.flatMap(({ staff }) => staff))
  const everybody = new Set([...goods.map(({ line }) => line.by), ...served.map(({ bill }) => bill.opuser), ...counted])
  return [...everybody].flatMap(id => {
    const lines = goods.filter(({ line }) => line.by === id)
    const bills = served.filter(({ bill }) => bill.opuser === id)
    const sums = {
      sumquantity: soldSums(lines).quantity,
      summoney: total(lines, soldFor),
      Zmoney: total(bills, ({ fwje }) => fwje),
      CommisstionMoney: cents(total(lines, line => goodsCommission(shop, line)) + ordersCommission(shop, whole, id)),
      Ygmoney: total(bills, sale => serviceCommission(shop, sale))
    }
    return isAnything(sums) ? [{ MasterID: id, MasterName: staffName(id), ...sums }] : []
  })
}
