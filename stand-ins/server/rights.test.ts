/*
 * Checks which answers the server refuses for lack of rights, first for made-up roles and then for
 * the company's own staff. `refusedTo` calls each answer as the operator and joins the names of
 * those refused, and each case compares that text with the expected one. Names come in the order
 * of `paths`, so reordering the paths means reordering the expected texts too.
 */
import { beforeEach, expect, test } from 'vitest'
import type { Right } from '../../contract'
import { answers } from './answers/index'
import { company, resetCompany, type Staff } from './company'
import { rightsOf } from './rights'
import { visitOf } from './testVisit'
import type { Visit } from './visit'

// The answers really run and may change the company, so each case starts from a fresh one.
beforeEach(resetCompany)

/** Which of these answers an operator asks in vain, by the second part of their names. */
async function refusedTo(operator: Staff, paths: readonly (keyof typeof answers)[]) {
  const shop = company.shops.find(({ id }) => id === operator.shops[0])!
  const visit = visitOf(shop, operator)
  const refused = []
  for (const path of paths) {
    // The call sits inside `then` so that an answer that throws at once and one that rejects later
    // both end up as a message.
    const reason = await Promise.resolve()
      .then(() => (answers[path] as (ask: object, visit: Visit) => unknown)({ model: {}, billids: '' }, visit))
      .then(
        () => '',
        ({ message }: Error) => message
      )
    // The ask is nearly empty, so a permitted answer may well fail for other reasons. Only the
    // message about missing rights counts as a refusal.
    if (reason === '没有权限') refused.push(path.split('/')[1])
  }
  return refused.join(' ')
}

test.each<[holds: Right[], refused: string]>([
  [['新增开单'], 'CloseRoom AddPrePad SaveBill deliverreceive delorder GetMemList ImportGoods Start GetBillRule'],
  [
    ['结账', '领取寄存商品', '查看领取记录'],
    'deliverNewBill CloseRoom delorder GetMemList ImportGoods Start GetBillRule'
  ],
  [['营业', '商品批量导入'], 'GetMemList Start GetBillRule'],
  [['营业', '会员', '查看优惠券列表'], 'ImportGoods GetBillRule'],
  [
    ['会员', '云仓库存', '新增/修改计费规则'],
    'GetRoom deliverNewBill CloseRoom AddPrePad SaveBill deliverreceive delorder Start'
  ]
])('a role with %j asks the server in vain for what its pages do not show', async (rights, refused) => {
  // The operator and the role are copies, so the first staff member keeps the original rights.
  const operator = { ...company.staff[0]!, role: { ...company.roles[0]!, rights: rightsOf(rights) } }
  const paths = [
    'Default/GetRoom',
    'Tea/deliverNewBill',
    'Tea/CloseRoom',
    'Tea/AddPrePad',
    'Tea/SaveBill',
    'deposit/deliverreceive',
    'deposit/delorder',
    'Member/GetMemList',
    'UpLoad/ImportGoods',
    'Coupon/Start',
    'Setting/GetBillRule'
  ] as const
  expect(await refusedTo(operator, paths)).toBe(refused)
})

// Each account is listed with what it must not reach. The boss, for one, is refused just the
// warehouse's goods list, which the ware account may open.
test.each([
  ['boss', 'WareGetList'],
  ['lead', 'GetList Get_VIP_HZ Table InitToday GetCateRoom GetTable MasterTable GetShopList WareGetList'],
  [
    'cashier',
    'GetMemList GetList GetTodayBillData Get_VIP_HZ Table InitToday GetCateRoom GetTable MasterTable GetShopList WareGetList'
  ],
  [
    'longjing',
    'GetMemList GetTodayBillData Get_VIP_HZ Table InitToday GetCateRoom GetTable MasterTable GetShopList WareGetList'
  ],
  ['ware', 'GetRoom GetMemList GetTodayBillData Table InitToday GetCateRoom GetShopList']
])('of one answer behind each area, %s is refused %s', async (account, refused) => {
  const paths = [
    'Default/GetRoom',
    'Member/GetMemList',
    'GoodsList/GetList',
    'BiLLReport/GetTodayBillData',
    'Report/Get_VIP_HZ',
    'Coupon/Table',
    'Finance/InitToday',
    'Setting/GetCateRoom',
    'MasterRole/GetTable',
    'Master/MasterTable',
    'Shop/GetShopList',
    'WareGoodsList/WareGetList'
  ] as const
  expect(
    await refusedTo(
      company.staff.find(staff => staff.account === account)!,
      paths
    )
  ).toBe(refused)
})
