/*
 * Checks the four record lists of the members, mostly as tables for testList, and then follows one
 * recharge until it is cancelled. Two of the lists end their range tomorrow instead of today,
 * which moves the longest start they accept by a day.
 */
import { daysAgo, testList } from './lists'
import { ask, dialog, expect, login, press, test, toast } from './shop'

const [from, today, tomorrow] = [daysAgo(7), daysAgo(0), daysAgo(-1)]
/**
 * One tuple for all four lists. The cast keeps the two names as literal types but leaves the array
 * mutable, which as const would not.
 */
const paging = ['pageindex', 'pagesize'] as ['pageindex', 'pagesize']

// A start 364 days back is the longest accepted here, as the range test below has 365 refused.
testList('/balancerecharge', {
  endpoint: 'Log/GetRechargeLog',
  first: { startdate: from, enddate: today, LogUser: '', opertype: '', pageindex: 1, pagesize: 20 },
  filters: [
    ['手机号码/会员名/卡号', ' 139 ', { LogUser: '139' }],
    ['选择充值类型', '积分兑换到余额', { opertype: '积分兑换到余额' }],
    ['充值时间起', daysAgo(364), { startdate: daysAgo(364) }]
  ],
  paging
})

// The range ends tomorrow, so 363 days back is the limit. The member typed into the search goes
// out as opertype.
testList('/balanceused', {
  endpoint: 'Log/GetPayLog',
  first: { startdate: from, enddate: tomorrow, opertype: '', pageindex: 1, pagesize: 20 },
  filters: [
    ['手机号码/会员名', '李', { opertype: '李' }],
    ['使用时间起', daysAgo(363), { startdate: daysAgo(363), enddate: tomorrow }]
  ],
  paging
})

// The level is chosen by its name but sent as a number.
testList('/consumehistory', {
  endpoint: 'Report/Get_room_bill',
  first: { pageindex: 1, pagesize: 20, dt: from, ed: tomorrow, billno: '', vipname: '', level: '' },
  filters: [
    ['会员名/手机号/卡号', '李', { vipname: '李' }],
    ['结账单号', '0005', { billno: '0005' }],
    ['请选择会员等级', '雅茶会员', { level: 2 }],
    ['结账时间起', daysAgo(3), { dt: daysAgo(3) }]
  ],
  paging
})

testList('/oprationRecord', {
  endpoint: 'MemLog/GetMemLog_List',
  first: { startdate: from, enddate: today, key: '', pageindex: 1, pagesize: 20, type: '' },
  filters: [
    ['会员名/手机/卡号', '139', { key: '139' }],
    ['修改时间起', '', { startdate: null }],
    ['请选择', '退款', { type: '退款' }]
  ],
  paging,
  query: '搜索',
  keepsPage: true
})

test('a longer range than a year is refused and set back', async ({ page, shop }) => {
  await login(page)
  for (const [address, label, days] of [
    ['/balancerecharge', '充值时间起', 365],
    ['/balanceused', '使用时间起', 364]
  ] as const) {
    await page.goto(`#${address}`)
    await page.getByLabel(label).fill(daysAgo(days))
    await page.keyboard.press('Tab')
    await press(page, '查询')
    await expect(toast(page, '查询时间区间不能超过365天')).toBeVisible()
    await expect(page.getByLabel(label)).toHaveValue(from)
  }
  // The list loads once on opening and once after the date was set back; the refused start must
  // never be sent.
  expect((await shop.calls('Log/GetPayLog')).map(({ startdate }) => startdate)).toEqual([from, from])
})

test('a recharge is cancelled once, by the approval password, and its slip says what was paid', async ({
  page,
  shop
}) => {
  await login(page)
  // Made on the server directly, so there is a fresh recharge to cancel: 99.99 paid plus 20 given
  // makes 119.99.
  await ask(page, 'RechargeMoney/SaveRechargeMoney', {
    payLog: {
      ...{ MemID: 2, CardID: '8802', CardName: '李明月', PrivilegeName: '', PrivilegeInfo: '' },
      ...{ PayMoney: 99.99, RealMoney: 119.99, PayCash: 99.99, SongMoney: 20, SongPoint: 0 }
    },
    isprint: true,
    StaffID: 13
  })
  await page.goto('#/balancerecharge')
  await page.getByPlaceholder('手机号码/会员名/卡号').fill('李明月')
  await press(page, '查询')
  // The newest recharge comes first, so this is the one just made, even if the member has older
  // ones.
  const row = page.getByRole('row', { name: '李明月' }).first()
  await expect(row).toContainText('99.99')
  await row.getByRole('button', { name: '打印' }).click()
  await expect(dialog(page, '会员充值详情')).toContainText('充值金额:99.99')
  await dialog(page, '会员充值详情').getByRole('button', { name: '关闭' }).first().click()

  await row.getByRole('button', { name: '取消' }).click()
  const approval = dialog(page, '授权密码验证')
  // recharges at the till have moved the rows since they were read
  await expect(approval).toContainText('取消李明月充值99.99元')
  await press(approval, '确定')
  await expect(toast(page, '请输入授权密码')).toBeVisible()
  await approval.getByLabel('授权密码').fill('1234')
  await approval.getByLabel('授权密码').press('Enter')
  // Enter in the password field must not send the cancel; it takes the button.
  expect(await shop.calls('RechargeMoney/cancelRecharge')).toEqual([])
  await press(approval, '确定')
  await expect(toast(page, '授权密码错误')).toBeVisible()

  // the answer is lost, but not the cancel
  await page.route('**/api/RechargeMoney/cancelRecharge', async route => {
    await route.fetch()
    await route.abort()
  })
  await approval.getByLabel('授权密码').fill('6666')
  await press(approval, '确定')
  await expect(toast(page, '取消成功')).toBeVisible()
  await expect(approval).toBeHidden()
  await expect(row).toContainText('已取消')
  // Without buttons the row cannot be cancelled a second time.
  await expect(row.getByRole('button')).toHaveCount(0)
  await page.goto('#/memberindex')
  await page.getByPlaceholder('会员名/手机号/卡号').fill('李明月')
  await press(page, '查询')
  // Both parts are taken back: the 99.99 paid leaves 3200.00 again, and the 20 given leaves
  // 300.00.
  await expect(page.getByRole('row', { name: '李明月' })).toContainText('3200.00300.0012000')
})
