/*
 * Answers requests about the rules by which staff earn commission: for goods, for rooms, unified
 * ones, and those for orders. All of them go by one right, asked for in `here`, `saved` or `drop`.
 * On the way in, small converters turn the lines of a request into the form the books keep, with
 * `of` naming what a line is about and figures as numbers. On the way out the answers rename the
 * fields again and add the role's name, which is not kept with the rule.
 */
import type { CommissionRulesEndpoints, RoleCommissionRule, UnifiedServiceRule } from '../../../contract'
import { ofClass } from '../books/catalogue'
import {
  commissionRules,
  deleteCommissionRule,
  ruleIn,
  saveOrdersRule,
  saveRoleRule,
  saveUnifiedRule,
  type OrdersRule,
  type RuleKind,
  type Worth
} from '../books/commissionRules'
import { house } from '../books/rooms'
import { staffOf } from '../books/staff'
import { stockroom } from '../books/stock'
import { company, type Shop } from '../company'
import { needs } from '../rights'
import { done, type Deed, type Visit } from '../visit'
import { idsIn } from './marketing'
import { pageOf } from './paging'
import { has } from './search'
import type { Answers } from './types'

/** The page's right covers all its rules. */
const here = (visit: Visit) => needs(visit, '员工提成').shop
const rulesHere = (visit: Visit) => commissionRules(here(visit))

/**
 * The role is looked up at each reading, so a renamed role shows at once; a role that is gone
 * gives an empty name.
 */
const withRole = <Rule extends { MasterRoleId: number }>(rule: Rule) => ({
  ...rule,
  RoleName: company.roles.find(({ Id }) => Id === rule.MasterRoleId)?.RoleName ?? ''
})
/**
 * Only these three fields pass, so that the lines of a rule do not travel with its head.
 */
const headOf = ({ Id, Name, MasterRoleId }: Omit<RoleCommissionRule, 'RoleName'>) =>
  withRole({ Id, Name, MasterRoleId })

/**
 * Picks the two fields by name, so whatever else a line brings is not kept. A value typed as "8"
 * becomes the number 8.
 */
const worth = (line: Pick<Worth, 'ProductCommissionRuleType'> & { ProductCommissionRuleValue: number | string }) => ({
  ProductCommissionRuleType: line.ProductCommissionRuleType,
  ProductCommissionRuleValue: Number(line.ProductCommissionRuleValue)
})
/** A line as it is kept, named by one of its ids. */
const lineAs =
  <Field extends string>(field: Field) =>
  (line: Parameters<typeof worth>[0] & Record<Field, number>) => ({ of: line[field], ...worth(line) })
/**
 * Wraps a converter for lines that exist already. With `goodsLine`, a line of Id 12 and GoodsId 7
 * becomes one with `of` 7 and Id 12; without the Id the books couldn't tell which line has
 * changed.
 */
const withId =
  <Given, Line>(read: (line: Given) => Line) =>
  (line: Given & { Id: number }) => ({ ...read(line), Id: line.Id })

const goodsLine = lineAs('GoodsId')
const roomLine = lineAs('roomId')
/**
 * Lines of the orders rules have no type of value, so they don't go through `worth`. Their value
 * is kept as `rate` and their Basenumber as `price`; 'CommissionMasterID/GetCommissionMasterID'
 * turns both back.
 */
const rate = (line: {
  MasterID: number
  ProductCommissionRuleValue: number | string
  Basenumber: number | string
}) => ({
  of: line.MasterID,
  rate: Number(line.ProductCommissionRuleValue),
  price: Number(line.Basenumber)
})

/**
 * Builds the rule field by field, so an Id never comes through here; the update adds it
 * afterwards, and adding goes without one.
 */
const unified = ({ Name, MasterRoleId, ...figures }: Omit<UnifiedServiceRule, 'Id' | 'RoleName'>) => ({
  Name,
  MasterRoleId,
  value1: Number(figures.value1),
  time1: Number(figures.time1),
  time2: Number(figures.time2),
  time3: Number(figures.time3)
})

/**
 * Staff 3 and 8 travel as ",3,8,". With commas on both ends a search for ",3," finds 3 but not 13.
 * The saving answers read the ids back with `idsIn`.
 */
const scopeOf = ({ Id, Name, ProductCommissionRuleType, staff }: OrdersRule) => ({
  Id,
  Name,
  ProductCommissionRuleType,
  MasterID: `,${staff.join(',')},`
})

/**
 * Makes the deleting answer for one kind of rule. The kind is fixed when the table of answers is
 * built, and only the Id comes from the request.
 */
const drop =
  (kind: RuleKind) =>
  ({ Id }: { Id: number }, visit: Visit) => {
    deleteCommissionRule(needs(visit, '员工提成'), kind, Id)
    return done(null)
  }
/**
 * The right is checked before `save` runs. As the callers convert their lines inside that
 * callback, nothing of the request is converted for someone without the right.
 */
const saved = (save: (deed: Deed) => void, visit: Visit) => {
  save(needs(visit, '员工提成'))
  return done(null)
}

/** Waiters hold no role; they are a group of their own, whose number no role has. */
const WAITERS = 99
/**
 * Everyone gets a group this way, so the lists can filter by RoleId without a special case: a
 * person without a role has RoleId 99.
 */
const people = (shop: Shop) =>
  staffOf(shop).map(({ Id, MasterName, role }) => ({
    Id,
    MasterName,
    RoleId: role?.Id ?? WAITERS,
    RoleName: role?.RoleName ?? '服务员'
  }))

export const commissionRulesAnswers: Answers<CommissionRulesEndpoints> = {
  'Commission/GetCommissionList': (_ask, visit) => done(rulesHere(visit).goods.map(headOf)),
  'Commission/GetProducetCommissionList': (ask, visit) => {
    // The class narrows the goods first, then the typed name; only the four fields the page needs
    // go on.
    const found = ofClass(stockroom(here(visit)).goods, ask.CatelogId)
      .filter(({ GoodsName }) => has([GoodsName], ask.searchKey))
      .map(({ Id, ClassName, GoodsName, Price }) => ({ Id, ClassName, GoodsName, Price }))
    return done(pageOf(found, ask))
  },
  'Commission/GetCommission': ({ Id }, visit) => {
    const rule = ruleIn(rulesHere(visit), 'goods', Id)
    // Id changes its meaning here: it names the goods, and the line's own id moves to
    // ProductCommissionId. The lines that come back in _uplist are read the other way, with the
    // goods in GoodsId and the line in Id.
    const d2 = rule.lines.map(({ Id: line, of, ...value }) => ({
      ...value,
      Id: of,
      CommissionsId: rule.Id,
      ProductCommissionId: line
    }))
    return done({ d1: headOf(rule), d2 })
  },
  'Commission/AddCommission': ({ model, _list }, visit) =>
    saved(deed => saveRoleRule(deed, 'goods', model, { added: _list.map(goodsLine) }), visit),
  'Commission/UpCommission': ({ model, _list, _uplist, delid: deleted }, visit) =>
    saved(
      deed =>
        saveRoleRule(deed, 'goods', model, {
          added: _list.map(goodsLine),
          changed: _uplist.map(withId(goodsLine)),
          deleted
        }),
      visit
    ),
  'Commission/DelCommission': drop('goods'),

  'CommissionFw/GetCommissionFwList': (_ask, visit) => done(rulesHere(visit).rooms.map(headOf)),
  'CommissionFw/GetroomList': (_ask, visit) =>
    done(house(here(visit)).categories.map(({ Id, name }) => ({ Id, name }))),
  'CommissionFw/GetProducetCommissionFwList': (ask, visit) => {
    // A falsy CatelogId stands for the rooms of all categories.
    const rows = house(here(visit))
      .rooms.filter(
        ({ category, name }) => (!ask.CatelogId || category.Id === ask.CatelogId) && has([name], ask.searchKey)
      )
      .map(({ Id, category, name }) => ({ Id, cate: category.name, name }))
    return done(pageOf(rows, ask))
  },
  'CommissionFw/GetCommissionFw': ({ Id }, visit) => {
    const rule = ruleIn(rulesHere(visit), 'rooms', Id)
    // As with goods, Id names the room and the line's own id goes into productcommissionfwid.
    const d2 = rule.lines.map(({ Id: line, of, ...value }) => ({
      ...value,
      Id: of,
      CommissionsId: rule.Id,
      productcommissionfwid: line
    }))
    return done({ d1: headOf(rule), d2 })
  },
  'CommissionFw/AddCommissionFw': ({ model, _list }, visit) =>
    saved(deed => saveRoleRule(deed, 'rooms', model, { added: _list.map(roomLine) }), visit),
  'CommissionFw/UpCommissionFw': ({ model, _list, _uplist, delid: deleted }, visit) =>
    saved(
      deed =>
        saveRoleRule(deed, 'rooms', model, {
          added: _list.map(roomLine),
          changed: _uplist.map(withId(roomLine)),
          deleted
        }),
      visit
    ),
  'CommissionFw/DelCommissionFw': drop('rooms'),

  'CommissionFw/GetCommissionUnifiedList': (_ask, visit) => done(rulesHere(visit).unified.map(withRole)),
  'CommissionFw/AddCommissionUnified': (rule, visit) => saved(deed => saveUnifiedRule(deed, unified(rule)), visit),
  'CommissionFw/UpCommissionUnified': ({ Id, ...rule }, visit) =>
    saved(deed => saveUnifiedRule(deed, { ...unified(rule), Id }), visit),
  'CommissionFw/DelCommissionUnified': drop('unified'),

  'CommissionMasterID/GetCommissionMasterIDList': (_ask, visit) => done(rulesHere(visit).orders.map(scopeOf)),
  'CommissionMasterID/GetmasterAllList': (_ask, visit) => done(people(here(visit))),
  'CommissionMasterID/GetMasterALL': (_ask, visit) => {
    // The map keeps one entry for each RoleId, however many people share it. As it starts from the
    // staff, a role that nobody in this shop holds does not appear.
    const roles = new Map(people(here(visit)).map(({ RoleId, RoleName }) => [RoleId, RoleName]))
    return done([...roles].map(([Id, RoleName]) => ({ Id, RoleName })))
  },
  'CommissionMasterID/GetMasterList': (ask, visit) => {
    const rows = people(here(visit))
      .filter(
        ({ RoleId, MasterName }) => (!ask.CatelogId || RoleId === ask.CatelogId) && has([MasterName], ask.searchKey)
      )
      .map(({ Id, RoleName, MasterName }) => ({ Id, RoleName, MasterName }))
    return done(pageOf(rows, ask))
  },
  'CommissionMasterID/GetCommissionMasterID': ({ Id }, visit) => {
    const rule = ruleIn(rulesHere(visit), 'orders', Id)
    // Unlike in the details for goods and rooms, Id stays the line's own here, and the person is
    // named by MasterID.
    const d2 = rule.lines.map(({ Id: line, of, rate, price }) => ({
      Id: line,
      MasterID: of,
      ProductCommissionRuleValue: rate,
      Basenumber: price,
      CommissionsId: rule.Id
    }))
    return done({ d1: scopeOf(rule), d2 })
  },
  'CommissionMasterID/AddCommissionMasterID': ({ model: { MasterID, ...model }, _list }, visit) =>
    saved(deed => saveOrdersRule(deed, { ...model, staff: idsIn(MasterID) }, { added: _list.map(rate) }), visit),
  'CommissionMasterID/UpCommissionMasterID': ({ model: { MasterID, ...model }, _list, _uplist, delid }, visit) =>
    saved(
      deed =>
        saveOrdersRule(
          deed,
          { ...model, staff: idsIn(MasterID) },
          { added: _list.map(rate), changed: _uplist.map(withId(rate)), deleted: delid }
        ),
      visit
    ),
  'CommissionMasterID/DelCommissionMasterID': drop('orders')
}
