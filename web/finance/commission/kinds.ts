import type { Ask, Envelope, OrderCommissionScope, PageRows } from '../../../contract'
import { resultOf } from '../../core/accepted'
import type { Dialogs } from '../../core/dialogs'
import { readOnce } from '../../core/readOnce'
import { post } from '../../core/requests'
import { shownText } from '../../core/text'
import type { Codes, Column } from '../../shared/list/columns'
import { rowsOf } from '../../shared/list/pageOf'
import RuleDialog from './RuleDialog.vue'
import { forRole, fromWorth, opener, subjects, worth, type Opened, type Subject } from './rules'
import UnifiedDialog from './UnifiedDialog.vue'

/** Who can take part in a rule: the roles, or the staff of each role. */
export interface People {
  RoleName?: string
  members: Codes<number>
}

export interface ListedRule {
  Id: number
  Name: string
  RoleName?: string
  ProductCommissionRuleType?: OrderCommissionScope
}

interface Listed {
  title: string
  /** Its name beside another kind under the same title. */
  tab?: string
  columns: Column<ListedRule>[]
  rules: () => Promise<Envelope<ListedRule[]>>
  drop: (ask: { Id: number }) => Promise<Envelope<null>>
}

/** One kind of rules in the list; without an id `edit` makes a new one. */
export interface RuleKind extends Listed {
  edit: (dialogs: Dialogs, id?: number) => Promise<unknown>
}

/** Rules with a line for each of the goods, rooms or staff. */
export interface LineKind extends Listed {
  /** The heads over what a line is about. */
  heads: { group: string; name: string; price?: string }
  /** What a value can be; rules without them pay a rate of a price. */
  values?: readonly [string, string]
  /** Some of the staff take part, not one role. */
  byStaff?: boolean
  /** Covers the screen while a rule is saved. */
  cover?: string
  choices: () => Promise<{ people: People[]; groups: Codes<number> }>
  subjects: (ask: Ask<'Commission/GetProducetCommissionList'>) => Promise<Envelope<PageRows<Subject>>>
  open: (id?: number) => Promise<Opened>
}

/** The staff by their roles, in the order in which these first occur. */
function byRole(staff: { Id: number; MasterName: string; RoleId: number; RoleName: string }[]): People[] {
  const roles = new Map(staff.map(({ RoleId, RoleName }) => [RoleId, RoleName]))
  return [...roles].map(([role, RoleName]) => ({
    RoleName,
    members: staff.filter(({ RoleId }) => RoleId === role).map(({ Id, MasterName }) => [Id, MasterName] as const)
  }))
}

const listed = (about: Column<ListedRule>[]): Column<ListedRule>[] => [
  { field: 'Name', label: '提成规则名称' },
  ...about,
  { field: 'actions', label: '操作', width: 112 }
]
const ofRoles = listed([
  { field: 'RoleName', label: '角色名称' },
  { field: 'Id', label: '角色状态', value: () => '正常', form: [['正常', '正常', 'ok']] }
])
const scopes: Codes<OrderCommissionScope> = [
  [0, '全店结账商品提成'],
  [1, '账号结账商品提成']
]

/** All kinds of rules, by the buttons that open them. What can be chosen in their editors is read once for each call. */
export function ruleKinds() {
  // somebody may add the first role, or the first of the staff, while this page stands
  const hasMembers = (people: People[]) => people.some(({ members }) => members.length)
  const roles = readOnce(async (): Promise<People[]> => {
    const found = await resultOf(post('Setting/Get_AllRoles', {}))
    return [{ members: found.map(({ Id, RoleName }) => [Id, RoleName] as const) }]
  }, hasMembers)
  /** Who can take part, and what the lines can be cut down to. */
  const choices = (people: () => Promise<People[]>, groups: () => Promise<Codes<number>>) =>
    readOnce(
      async () => {
        const [found, named] = await Promise.all([people(), groups()])
        return { people: found, groups: named }
      },
      found => hasMembers(found.people)
    )

  const goods: LineKind = {
    title: '商品提成',
    columns: ofRoles,
    rules: () => post('Commission/GetCommissionList'),
    drop: ask => post('Commission/DelCommission', ask),
    heads: { group: '分类', name: '商品名称', price: '商品价格' },
    values: ['金额提成', '比例提成'],
    choices: choices(roles, async () => {
      const found = await resultOf(post('goodsclass/GetList', {}))
      return rowsOf(found).map(({ Id, ClassName }) => [Id, ClassName] as const)
    }),
    subjects: ask =>
      subjects(post('Commission/GetProducetCommissionList', ask), ({ ClassName, GoodsName, Price }) => ({
        group: ClassName,
        name: GoodsName,
        price: Price
      })),
    open: opener({
      ...forRole,
      read: ask => post('Commission/GetCommission', ask),
      line: ({ Id: of, ProductCommissionId: Id, ...line }) => ({ ...fromWorth(line), of, Id }),
      sent: line => ({ ...worth(line), GoodsId: line.of }),
      add: ask => post('Commission/AddCommission', ask),
      update: ask => post('Commission/UpCommission', ask)
    })
  }

  const rooms: LineKind = {
    title: '服务提成',
    tab: '包间提成',
    columns: ofRoles,
    rules: () => post('CommissionFw/GetCommissionFwList'),
    drop: ask => post('CommissionFw/DelCommissionFw', ask),
    heads: { group: '分类', name: '房间名称' },
    values: ['金额提成（每小时）', '比例提成'],
    cover: '保存中...',
    choices: choices(roles, async () => {
      const found = await resultOf(post('CommissionFw/GetroomList', {}))
      return found.map(({ Id, name }) => [Id, name] as const)
    }),
    subjects: ask =>
      subjects(post('CommissionFw/GetProducetCommissionFwList', ask), ({ cate: group, name }) => ({ group, name })),
    open: opener({
      ...forRole,
      read: ask => post('CommissionFw/GetCommissionFw', ask),
      line: ({ Id: of, productcommissionfwid: Id, ...line }) => ({ ...fromWorth(line), of, Id }),
      sent: line => ({ ...worth(line), roomId: line.of }),
      add: ask => post('CommissionFw/AddCommissionFw', ask),
      update: ask => post('CommissionFw/UpCommissionFw', ask)
    })
  }
  const unified: RuleKind = {
    title: rooms.title,
    tab: '统一提成',
    columns: ofRoles,
    rules: () => post('CommissionFw/GetCommissionUnifiedList'),
    drop: ask => post('CommissionFw/DelCommissionUnified', ask),
    edit: (dialogs, id) => dialogs.open(UnifiedDialog, { roles, id })
  }

  const orders: LineKind = {
    title: '商品提成',
    columns: listed([{ field: 'ProductCommissionRuleType', label: '提成方式', form: scopes }]),
    rules: () => post('CommissionMasterID/GetCommissionMasterIDList'),
    drop: ask => post('CommissionMasterID/DelCommissionMasterID', ask),
    heads: { group: '分类', name: '（角色）名称' },
    byStaff: true,
    cover: '保存中...',
    choices: choices(
      async () => byRole(await resultOf(post('CommissionMasterID/GetmasterAllList'))),
      async () => {
        const found = await resultOf(post('CommissionMasterID/GetMasterALL', {}))
        return found.map(({ Id, RoleName }) => [Id, RoleName] as const)
      }
    ),
    subjects: ask =>
      subjects(post('CommissionMasterID/GetMasterList', ask), ({ RoleName: group, MasterName: name }) => ({
        group,
        name
      })),
    open: opener({
      read: ask => post('CommissionMasterID/GetCommissionMasterID', ask),
      head: ({ MasterID, ProductCommissionRuleType: scope }) => ({
        who: shownText(MasterID).split(',').filter(Boolean).map(Number),
        scope: Number(scope) as OrderCommissionScope
      }),
      model: ({ Name, who, scope }) => ({
        Name: Name.trim(),
        ProductCommissionRuleType: scope,
        MasterID: who.join(',')
      }),
      line: ({ Id, MasterID: of, ProductCommissionRuleValue: value, Basenumber: price, CommissionsId }) => ({
        Id,
        of,
        value: Number(value),
        kind: 0,
        price: Number(price),
        CommissionsId
      }),
      sent: ({ of: MasterID, value, price, CommissionsId }) => ({
        ProductCommissionRuleValue: value,
        Basenumber: price,
        CommissionsId,
        MasterID
      }),
      add: ask => post('CommissionMasterID/AddCommissionMasterID', ask),
      update: ask => post('CommissionMasterID/UpCommissionMasterID', ask)
    })
  }

  const withEditor = (kind: LineKind): RuleKind => ({
    ...kind,
    edit: (dialogs, id) => dialogs.open(RuleDialog, { kind, id })
  })
  return {
    商品提成: [withEditor(goods)],
    服务提成: [withEditor(rooms), unified],
    单数提成: [withEditor(orders)]
  }
}
