import { blankRule, sent, type BillingRule, type RulesEndpoints, type SettingGroup } from '../../../contract'
import { billsOf, followRule } from '../books/bills'
import { house, ruleOf } from '../books/rooms'
import { unchargeable } from '../books/rules'
import { now, timeText } from '../clock'
import { nextId, type Shop } from '../company'
import { done, refuse } from '../visit'
import type { Answers } from './index'

const otherSettings = ['日结设置', '授权密码', '手动优惠幅度设置', '打印模板']

function groups(shop: Shop): SettingGroup[] {
  const { rules, categories, rooms } = house(shop)
  const ruleName = (id: number) => rules.find(rule => rule.Id === id)?.name ?? ''
  const kind = (titleName: string, SettingType: 2 | 3): SettingGroup => ({
    titleName,
    SettingType,
    DetailItems: categories
      .filter(({ roomtype }) => roomtype === SettingType)
      .map(({ Id, name, default_billing_type }) => ({
        Id,
        Name: name,
        Notes: `${ruleName(default_billing_type)}，${rooms.filter(room => room.category.Id === Id).length}个桌台`
      }))
  })
  return [
    {
      titleName: '计费规则',
      SettingType: 1,
      DetailItems: rules.map(({ Id, name }) => ({ Id, Name: name, Notes: '' }))
    },
    kind('散座分类', 2),
    kind('包间分类', 3),
    { titleName: '其它设置', SettingType: 4, DetailItems: otherSettings.map((Name, Id) => ({ Id, Name })) }
  ]
}

export const rulesAnswers: Answers<RulesEndpoints> = {
  'Setting/GetTypes': ({ type }, { shop }) =>
    done(groups(shop).filter(({ SettingType }) => !Number(type) || SettingType === Number(type))),
  'Setting/GetBillRule': ({ id }, { shop }) => {
    const { segments, ...rule } = ruleOf(shop, id)
    return done({ data: sent<BillingRule>(rule), data2: segments })
  },
  'Setting/Save_Billing_Rule': ({ postdata, Packetsegmentlist }, { shop }) => {
    const { rules } = house(shop)
    const given = JSON.parse(postdata) as BillingRule
    const before = given.Id ? ruleOf(shop, given.Id) : undefined
    const Id = before?.Id ?? nextId()
    const rule = {
      ...blankRule,
      ...given,
      id: Id,
      Id,
      createtime: before?.createtime ?? timeText(now()),
      segments: Packetsegmentlist.map((segment, index) => ({ ...segment, Id: index + 1 }))
    }
    if (rules.some(other => other !== before && other.name === rule.name)) refuse('已有同名的计费规则')
    const reason = unchargeable(rule)
    if (reason) refuse(reason)
    if (before) rules[rules.indexOf(before)] = rule
    else rules.push(rule)
    followRule(shop, rule)
    return done(Id)
  },
  'Setting/GetDetailBillingRule': (_ask, { shop }) => done(house(shop).rules.map(({ Id, name }) => ({ Id, name }))),
  'Setting/Del_Billing_Rule': ({ id }, { shop }) => {
    const { rules, categories } = house(shop)
    const rule = ruleOf(shop, id)
    const user = categories.find(({ default_billing_type, other_billings }) =>
      [default_billing_type, ...other_billings.split(',')].some(each => Number(each) === rule.Id)
    )
    if (user) refuse(`“${user.name}”正在使用这条计费规则，不能删除`)
    if (billsOf(shop).some(({ state, segments }) => state === 0 && segments.at(-1)?.rule.Id === rule.Id))
      refuse('有未结账的账单正在使用这条计费规则，不能删除')
    rules.splice(rules.indexOf(rule), 1)
    return done(1)
  }
}
