/*
 * Serves the business settings page: its menu of setting groups, and the reading, saving and
 * deleting of billing rules. The menu is built anew from the rules and room categories of the
 * house at each request, so it follows changes made through the other endpoints.
 */
import { sent, type BillingRule, type RulesEndpoints, type SettingGroup } from '../../../contract'
import { deleteRule, saveRule } from '../books/owner'
import { house, ruleOf } from '../books/rooms'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'

/**
 * The position in this list becomes the Id of the entry, from 0 to 3, so reordering it changes the
 * ids.
 */
const otherSettings = ['日结设置', '授权密码', '手动优惠幅度设置', '打印模板']

function groups(shop: Shop): SettingGroup[] {
  const { rules, categories } = house(shop)
  // One number serves twice, as the type of the group and as the roomtype it collects. Notes names
  // the category's default rule and stays undefined when no rule has that id.
  const kind = (titleName: string, SettingType: 2 | 3): SettingGroup => ({
    titleName,
    SettingType,
    DetailItems: categories
      .filter(({ roomtype }) => roomtype === SettingType)
      .map(({ Id, name, default_billing_type }) => ({
        Id,
        Name: name,
        Notes: rules.find(rule => rule.Id === default_billing_type)?.name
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
  'Setting/GetTypes': ({ type }, visit) => {
    const { shop } = needs(visit, '营业', '营业设置')
    // An empty or zero type gives all groups.
    return done(groups(shop).filter(({ SettingType }) => !Number(type) || SettingType === Number(type)))
  },
  'Setting/GetBillRule': ({ id }, visit) => {
    const { shop } = needs(visit, '营业设置')
    // The segments travel apart from their rule, as data2.
    const { segments, ...rule } = ruleOf(shop, id)
    return done({ data: sent<BillingRule>(rule), data2: segments })
  },
  'Setting/Save_Billing_Rule': ({ postdata, Packetsegmentlist }, visit) => {
    needs(visit, '新增/修改计费规则')
    // The rule arrives as JSON text, its segments as a separate value. Saving comes before the
    // push, so that whoever reacts to it finds the new rule.
    saveRule(visit, JSON.parse(postdata) as BillingRule, Packetsegmentlist)
    // open bills may cost something else now
    visit.push('UpateRooms', '')
    return done(null)
  },
  'Setting/GetDetailBillingRule': (_ask, visit) => {
    const { shop } = needs(visit, '营业设置')
    return done(house(shop).rules.map(({ Id, name }) => ({ Id, name })))
  },
  'Setting/Del_Billing_Rule': ({ id }, visit) => {
    needs(visit, '删除计费规则')
    deleteRule(visit.shop, id)
    return done(null)
  }
}
