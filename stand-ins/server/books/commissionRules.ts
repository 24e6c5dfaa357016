import type { CommissionValueKind, OrderCommissionScope } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { house } from './rooms'
import { roleOf } from './staff'

/** The rules by which the staff earn commissions. */

/** What one of the goods, one room or one of the staff brings; `of` is its id. */
interface RuleLine {
  readonly Id: number
  readonly of: number
}
export interface Worth extends RuleLine {
  /** 0: yuan for each piece or hour; 1: per cent of what was charged. */
  ProductCommissionRuleType: CommissionValueKind
  ProductCommissionRuleValue: number
}
interface Rate extends RuleLine {
  /** Per cent, and yuan for each checkout. */
  rate: number
  price: number
}

interface Rule<Line> {
  Id: number
  Name: string
  lines: Line[]
}
export interface RoleRule extends Rule<Worth> {
  /** Whoever holds this role earns by the rule. */
  MasterRoleId: number
}
export interface UnifiedRule extends Omit<RoleRule, 'lines'> {
  /** Yuan for an hour. */
  value1: number
  /** Of an hour that has begun nothing counts up to the first of these minutes, and `time3` of them up to the second. */
  time1: number
  time2: number
  time3: number
}
export interface OrdersRule extends Rule<Rate> {
  ProductCommissionRuleType: OrderCommissionScope
  /** Staff ids. */
  staff: number[]
}

type Told = [of: number, type: CommissionValueKind, value: number]
const rule = (Name: string, MasterRoleId: number, worths: Told[]): RoleRule => ({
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
const MANAGER = 3
const TEA_MASTER = 4
const BRANCH_LEAD = 6

interface Rules {
  goods: RoleRule[]
  rooms: RoleRule[]
  unified: UnifiedRule[]
  orders: OrdersRule[]
}

/** The rules that a shop begins with, by the numbers of its menu. */
function firstRules(shop: Shop): Rules {
  if (shop.warehouse) return { goods: [], rooms: [], unified: [], orders: [] }
  const privateRooms = house(shop).rooms.filter(({ category }) => category.roomtype === 3)
  const service = privateRooms.map(({ Id, open_min_phrase }): Told => (open_min_phrase ? [Id, 0, 5] : [Id, 1, 10]))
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
    rooms: [rule('包间服务', CASHIER, service), rule('店长服务', BRANCH_LEAD, service)],
    unified: [{ Id: nextId(), Name: '看台服务', MasterRoleId: MANAGER, value1: 3, time1: 15, time2: 30, time3: 30 }],
    orders: []
  }
}

/** The rules as they have been, oldest first: what somebody has earned stays earned. */
const versions = kept((shop): { since: Date; rules: Rules }[] => [{ since: new Date(0), rules: firstRules(shop) }])
export const commissionRules = (shop: Shop) => versions(shop).at(-1)!.rules
export const rulesAt = (shop: Shop, at: Date) => versions(shop).findLast(({ since }) => since <= at)!.rules

/** Other rules from now on; a refusal changes none. */
function change({ shop, at }: Deed, edit: (rules: Rules) => void) {
  const rules = structuredClone(commissionRules(shop))
  edit(rules)
  versions(shop).push({ since: at, rules })
}

export type RuleKind = keyof Rules

export function ruleIn<Kind extends RuleKind>(all: Rules, kind: Kind, id: number) {
  const rules: Rules[Kind][number][] = all[kind]
  return rules.find(({ Id }) => Id === Number(id)) ?? refuse('该提成规则已经被删除，请刷新')
}

/** What a save does to the lines of a rule. */
interface LineChanges<Line> {
  added: Omit<Line, 'Id'>[]
  changed?: Line[]
  /** Ids joined by ",". */
  deleted?: string
}

function linesAfter<Line extends RuleLine>(lines: Line[], { added, changed = [], deleted = '' }: LineChanges<Line>) {
  const gone = deleted.split(',').map(Number)
  const kept = lines
    .filter(({ Id }) => !gone.includes(Id))
    .map(line => ({ ...line, ...changed.find(({ Id }) => Id === line.Id) }))
  // somebody else may have added the same meanwhile
  const isNew = ({ of }: { of: number }) => !kept.some(line => line.of === of)
  return [...kept, ...added.filter(isNew).map(line => ({ ...line, Id: nextId() }) as Line)]
}

const named = (Name: string) => Name.trim() || refuse('提成标准名称不能为空')

/** Changes a rule for goods or rooms, or adds one. */
export const saveRoleRule = (
  deed: Deed,
  kind: 'goods' | 'rooms',
  { Id = 0, Name, MasterRoleId }: { Id?: number; Name: string; MasterRoleId: number },
  changes: LineChanges<Worth>
) =>
  change(deed, rules => {
    const rule = Id ? ruleIn(rules, kind, Id) : undefined
    const lines = linesAfter(rule?.lines ?? [], changes)
    const saved = { Name: named(Name), MasterRoleId: roleOf(deed.shop, MasterRoleId).Id, lines }
    if (rule) Object.assign(rule, saved)
    else rules[kind].push({ Id: nextId(), ...saved })
  })

export const saveUnifiedRule = (deed: Deed, { Id = 0, ...given }: Omit<UnifiedRule, 'Id'> & { Id?: number }) =>
  change(deed, rules => {
    const rule = Id ? ruleIn(rules, 'unified', Id) : undefined
    const figures = [given.value1, given.time1, given.time2, given.time3]
    if (!figures.every(figure => figure >= 0)) refuse('提成计算方式填写不正确')
    const saved = { ...given, Name: named(given.Name), MasterRoleId: roleOf(deed.shop, given.MasterRoleId).Id }
    if (rule) Object.assign(rule, saved)
    else rules.unified.push({ Id: nextId(), ...saved })
  })

export const saveOrdersRule = (
  deed: Deed,
  { Id = 0, ...given }: Omit<OrdersRule, 'Id' | 'lines'> & { Id?: number },
  changes: LineChanges<Rate>
) =>
  change(deed, rules => {
    const rule = Id ? ruleIn(rules, 'orders', Id) : undefined
    if (!given.staff.length) refuse('请选择参与提成角色')
    const saved = { ...given, Name: named(given.Name), lines: linesAfter(rule?.lines ?? [], changes) }
    if (rule) Object.assign(rule, saved)
    else rules.orders.push({ Id: nextId(), ...saved })
  })

export const deleteCommissionRule = (deed: Deed, kind: RuleKind, id: number) =>
  change(deed, rules => {
    const own: { Id: number }[] = rules[kind]
    own.splice(own.indexOf(ruleIn(rules, kind, id)), 1)
  })
