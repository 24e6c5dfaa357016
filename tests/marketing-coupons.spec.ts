/*
 * Checks the coupon, points and message pages in a browser, first by handing tables of fields and
 * expected requests to testList, then by walking through whole stories. In the stories the page is
 * worked like a user would, ask acts on the server directly, often in the part of another desk,
 * and shop.calls shows what was sent. The steps of a story build on each other: a coupon has to be
 * created before it can be given, and given before it can be used or revoked. The two dates at the
 * top serve both as expected request values and as the value a refused range falls back to.
 */
import { daysAgo, testList } from './lists'
import { ask, card, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const [from, today] = [daysAgo(7), daysAgo(0)]

// The name is typed with spaces around it and expected in the request without them.
testList('/couponList', {
  endpoint: 'Coupon/Table',
  first: { BillCode: '', type: '', page: 1, rows: 20 },
  filters: [
    ['请选择优惠券', '折扣券', { type: '2' }],
    ['请输入优惠券名称', ' 茶 ', { BillCode: '茶' }]
  ],
  paging: ['page', 'rows']
})

// Same endpoint and first request as /couponList, but the search button is called 搜索 and just the
// page number is checked for paging.
testList('/couponindex', {
  endpoint: 'Coupon/Table',
  first: { BillCode: '', type: '', page: 1, rows: 20 },
  filters: [
    ['请选择优惠券', '普通券', { type: '3' }],
    ['请输入名称', '茶', { BillCode: '茶' }]
  ],
  paging: ['page'],
  query: '搜索'
})

/**
 * The fields that the three record pages below share. Each page adds one more of its own, so a
 * change here changes the first request expected of all three.
 */
const none = { PageIndex: 1, PageSize: 20, Key: '', CouponName: '', CouponType: '' } as const
// The placeholder is part of the table because /couponDel writes 劵 where the other two pages write
// 券.
for (const [address, first, placeholder] of [
  ['/couponListmx', { ...none, GiveType: '' }, '优惠券名称/券号'],
  ['/couponUsemx', { ...none, StateType: 3 }, '优惠券名称/券号'],
  ['/couponDel', { ...none, StateType: 4 }, '优惠劵名称/券号']
] as const)
  testList(address, {
    endpoint: 'Coupon/Receivingrecord',
    first,
    filters: [
      ['请选择优惠券', '代金券', { CouponType: '1' }],
      ['会员名/手机/卡号', '139', { Key: '139' }],
      [placeholder, '茶', { CouponName: '茶' }]
    ],
    paging: ['PageIndex', 'PageSize']
  })

// The two points pages differ in rpttype alone. A cleared end date is expected as null, not as an
// empty string.
for (const [address, rpttype] of [
  ['/integral', 0],
  ['/integral2', 1]
] as const)
  testList(address, {
    endpoint: 'Point/Get_PointList',
    first: { pageindex: 1, pagesize: 20, dt: from, ed: today, vipname: '', rpttype },
    filters: [
      ['姓名、手机号或卡号', '王', { vipname: '王' }],
      ['日期起', daysAgo(300), { dt: daysAgo(300) }],
      ['日期止', '', { ed: null }]
    ],
    paging: ['pageindex', 'pagesize']
  })

// A start 365 days back still has to be accepted here; the range test further down has 366
// refused.
testList('/msgHistory', {
  endpoint: 'SmsSend/Get_SmsHis',
  first: { sdt: from, edt: today, searchKey: '', page: 1, rows: 20 },
  filters: [
    ['接收号码', '139', { searchKey: '139' }],
    ['日期起', daysAgo(365), { sdt: daysAgo(365) }]
  ],
  paging: ['page', 'rows']
})

// Two coupons of one new kind go to one member. One is spent at a checkout and the other revoked,
// so each list afterwards has exactly one of them to show, and the kind itself can be neither
// deleted nor revoked.
test('a coupon is made once, used once and revoked once, and every list tells the same', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/couponList')
  await press(page, '+添加优惠券')
  const editor = dialog(page, '新增优惠券')
  await press(editor, '保存')
  await expect(editor).toContainText('请输入优惠券名称')
  await editor.getByLabel('优惠券名称：').fill('踏青茶券')
  await editor.getByLabel('金额：').fill('12')
  await editor.getByLabel('消费金额满：').fill('30')
  // The weekdays start out chosen. This click clears them, so that saving is refused for want of a
  // day, and the same click further down puts them back.
  await editor.getByText('每天').click()
  await press(editor, '保存')
  await expect(toast(page, '请选择优惠券生效星期！')).toBeVisible()
  // Neither refused save may have reached the server. This has to be checked before the valid save
  // below adds a call.
  expect(await shop.calls('Coupon/Create')).toEqual([])
  await editor.getByText('每天').click()
  // The create loses its answer, yet the page must report success. The count of one row would show
  // a second coupon if the page had simply sent it again.
  await loseAnswer(page, 'Coupon/Create')
  await press(editor, '保存')
  await expect(toast(page, '操作成功')).toBeVisible()
  await expect(editor).toBeHidden()
  await expect(page.getByRole('row', { name: '踏青茶券' })).toHaveCount(1)
  await expect(page.getByRole('row', { name: '踏青茶券' })).toContainText('12元')

  // The page does not hand out the new coupon's Id, so it is looked up by name. Count is 2 to have
  // one coupon to spend and one to revoke.
  const { rows } = await ask(page, 'Coupon/Table', { BillCode: '踏青茶券', type: '', page: 1, rows: 10 })
  await ask(page, 'BusinessAdjust/SendCoupForMember', { id: 1, CoupId: rows[0]!.Id, Count: 2 })
  await page.goto('#/index3')
  await press(page, '商品销售')
  await press(dialog(page, '商品销售'), '添加武夷大红袍')
  await press(dialog(page, '商品销售'), '点单完成')
  const pay = dialog(page, '消费结账')
  await pay.getByPlaceholder('请输入会员手机号').fill('王清和')
  await page.getByRole('option', { name: '王清和' }).click()
  await press(pay, '查看')
  // Both coupons read ￥12, and a click on a locator with two matches fails, hence first().
  await dialog(page, '优惠券').getByText('￥12').first().click()
  await press(pay, '会员余额')
  await pay.getByLabel('请输入余额').fill('999')
  await press(pay, '结账')
  await expect(dialog(page, '结账成功')).toBeVisible()

  await page.goto('#/couponUsemx')
  await expect(page.getByRole('row', { name: '踏青茶券' })).toHaveCount(1)
  await expect(page.getByRole('row', { name: '踏青茶券' })).toContainText('王清和')
  await page.goto('#/couponListmx')
  // This locator matches both coupons and is looked up anew at each use. The used one must have no
  // button, which leaves a single 撤销 for the click below; after the revoke no button may remain at
  // all.
  const received = page.getByRole('row', { name: '踏青茶券' })
  await expect(received.filter({ hasText: '已使用' }).getByRole('button')).toHaveCount(0)
  await loseAnswer(page, 'Coupon/CancelSendCoupForMember')
  await received.getByRole('button', { name: '撤销' }).click()
  await expect(dialog(page, '确认信息')).toContainText('“王清和 踏青茶券')
  await press(page, '确认')
  await expect(toast(page, '撤销成功')).toBeVisible()
  await expect(received.filter({ hasText: '已撤销' })).toHaveCount(1)
  await expect(received.getByRole('button')).toHaveCount(0)
  await page.goto('#/couponDel')
  await expect(page.getByRole('row', { name: '踏青茶券' })).toHaveCount(1)

  await page.goto('#/couponindex')
  const kind = page.getByRole('row', { name: '踏青茶券' })
  // The expected text runs across neighbouring cells, so it depends on the order of the columns as
  // well as on their values.
  await expect(kind).toContainText('10021代金券')
  await kind.getByRole('button', { name: '删除' }).click()
  await press(page, '确定')
  await expect(toast(page, '已发送部分，不能删除！')).toBeVisible()
  await kind.getByRole('button', { name: '详细' }).click()
  // This revokes from the detail of the kind, not from one member's coupon, and is refused because
  // one of the two was already used.
  await dialog(page, '详细').getByRole('button', { name: '撤销' }).click()
  await press(page, '确认')
  await expect(toast(page, '撤销失败，失败原因：优惠券已使用，不能撤销')).toBeVisible()
  expect((await ask(page, 'Member/Getmemberdetail', { Id: 1 })).dt3).toBe(3)
})

// The form is opened, another desk sets the value to 35, and then this form is saved with 3000 as
// its quantity. The first save must be refused and bring in the 35 without dropping the 3000; the
// second must store both.
test('what another desk has changed of a coupon is told, and not undone', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/couponList')
  const row = page.getByRole('row', { name: '新年茶礼券' })
  await row.getByRole('button', { name: '编辑' }).click()
  const editor = dialog(page, '编辑优惠券')
  await editor.getByLabel('预发数量：').fill('3000')

  const { rows } = await ask(page, 'Coupon/Table', { BillCode: '新年茶礼券', type: '', page: 1, rows: 10 })
  // The row as read goes back whole with a new value, as another desk's form would send it. The
  // two types are repeated as literals because as const then gives them the narrow types of the
  // literals.
  const coupon = { ...rows[0]!, CouponType: '1', ValidityType: '1', CouponValue: 35 } as const
  await ask(page, 'Coupon/Create', { coupon })
  await press(editor, '保存')
  await expect(toast(page, '刚才有人改过这项内容')).toBeVisible()
  await expect(editor.getByLabel('金额：')).toHaveValue('35')
  await press(editor, '保存')
  await expect(toast(page, '操作成功')).toBeVisible()
  await expect(row).toContainText('3000')
  await expect(row).toContainText('35元')

  // The refusal sits inside the result: code is '1' while status is 0, so a page that looked at
  // code alone would report success. It is set for the next call; the second 暂停 below goes
  // through.
  await shop.next('Coupon/Stop', { body: { code: '1', result: { status: 0, msg: '活动正在使用' } } })
  await row.getByRole('button', { name: '暂停' }).click()
  await press(page, '确认')
  await expect(toast(page, '暂停失败，失败原因：活动正在使用')).toBeVisible()
  await row.getByRole('button', { name: '暂停' }).click()
  await press(page, '确认')
  await expect(row).toContainText('已停')
  // Sent as a bare request because the whole answer is compared, its code included. Such a request
  // shares the browser's cookies but not its session storage, so the session key has to be read
  // from the page and put in the header.
  const why = await page.request.post('api/BusinessAdjust/SendCoupForMember', {
    data: { id: 1, CoupId: rows[0]!.Id, Count: 1 },
    headers: { Authorization: `Bearer ${await page.evaluate(() => sessionStorage.getItem('SessionKey'))}` }
  })
  expect(await why.json()).toEqual({ code: '0', result: '该优惠券已暂停发放' })
  await row.getByRole('button', { name: '恢复' }).click()
  await press(page, '确认')
  await expect(row.getByRole('button', { name: '暂停' })).toBeVisible()
})

test('messages are switched, and those that are off are not sent', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/msgComp')
  const box = page.getByRole('row', { name: '优惠券到账' }).getByRole('checkbox')
  await expect(box).toBeChecked()
  // Saving before anything is switched must say so instead of claiming success.
  await press(page, '保存')
  await expect(toast(page, '未做任何更改')).toBeVisible()
  await page.getByRole('row', { name: '优惠券到账' }).getByText('是否发送').click()
  await page.getByRole('tab', { name: '商家短信' }).click()
  await page.getByRole('row', { name: '免单提醒' }).getByText('门店地址/联系电话').click()
  // A result of 0 means that nothing was saved, even with code '1'. Both switches must survive the
  // failure, since the second 保存 is pressed without setting them again.
  await shop.next('SysSetup/UpdateTemp', { body: { code: '1', result: 0 } })
  await press(page, '保存')
  await expect(toast(page, '更改失败')).toBeVisible()
  await press(page, '保存')
  await expect(toast(page, '更改成功')).toBeVisible()
  // The last call is the save that succeeded. Its list must hold the two changed messages, from
  // two different tabs, and no untouched one.
  const sent = (await shop.calls('SysSetup/UpdateTemp')).at(-1)!._list
  expect(sent.map(({ TempName, IsAble, IsAddAddress }) => [TempName, IsAble, IsAddAddress])).toEqual([
    ['优惠券到账', false, false],
    ['免单提醒', true, true]
  ])

  // Counts today's messages to the phone of member 1. It reads total, so the page size of 10 does
  // not limit the result.
  const count = async () => {
    const all = { sdt: today, searchKey: '13900000001', page: 1, rows: 10 }
    return (await ask(page, 'SmsSend/Get_SmsHis', all)).total
  }
  // Taken after the switch was saved and before the coupon is given, so an equal count afterwards
  // means that the gift sent no message.
  const before = await count()
  await ask(page, 'BusinessAdjust/SendCoupForMember', { id: 1, CoupId: 2, Count: 1 })
  expect(await count()).toBe(before)
})

// The limits differ by a day: /integral already refuses 365 days back, while /msgHistory accepts
// that and refuses 366.
test('a range that is too long is refused and set back', async ({ page, shop }) => {
  await login(page)
  for (const [address, days] of [
    ['/integral', 365],
    ['/msgHistory', 366]
  ] as const) {
    await page.goto(`#${address}`)
    await page.getByLabel('日期起').fill(daysAgo(days))
    await page.keyboard.press('Tab')
    await press(page, '查询')
    await expect(toast(page, '查询时间区间不能超过365天')).toBeVisible()
    await expect(page.getByLabel('日期起')).toHaveValue(from)
  }
  // One request comes from opening the page and one from 查询, which runs with the date set back.
  // The refused date must not appear in either.
  expect((await shop.calls('SmsSend/Get_SmsHis')).map(({ sdt }) => sdt)).toEqual([from, from])
})

test('a discount coupon takes off at a table what it was defined with, to the cent', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/couponList')
  await press(page, '+添加优惠券')
  const editor = dialog(page, '新增优惠券')
  await editor.getByLabel('优惠券名称：').fill('秋茶折扣')
  await choose(editor, '优惠券类型：', '折扣券')
  // A factor is the share still to be paid, so 0.885 shows as 8.85折 and takes 11.5% off. The goods
  // give 192.6 × 0.115 = 22.149 and the room 108 × 0.5 = 54, together 76.149, rounded to 76.15. A
  // factor of 1 takes nothing off the service charge.
  for (const [part, factor] of [
    ['商品', '0.885'],
    ['包间', '0.5'],
    ['服务费', '1']
  ] as const)
    await editor.getByLabel(`${part}折扣：`).fill(factor)
  await press(editor, '保存')
  await expect(page.getByRole('row', { name: '秋茶折扣' })).toContainText('商品折扣8.85折,包间折扣5折,服务费折扣10折')
  const { rows } = await ask(page, 'Coupon/Table', { BillCode: '秋茶折扣', type: '', page: 1, rows: 1 })
  await ask(page, 'BusinessAdjust/SendCoupForMember', { id: 1, CoupId: rows[0]!.Id, Count: 1 })

  await page.goto('#/index3')
  await card(page, '松风').click()
  await press(dialog(page, '松风'), '结账')
  const pay = dialog(page, '结账')
  await press(pay, '查看')
  await dialog(page, '优惠券').getByText('秋茶折扣').click()
  // 11.5% of 192.6 for discounted goods, and half of the 108 that this member pays for the room
  await expect(pay).toContainText('优惠券优惠：76.15元')
  await press(pay, '会员余额')
  // More than is due on purpose: the bill must be saved with 654.15 from the balance, not 999.
  await pay.getByLabel('付款').getByRole('textbox').fill('999')
  await press(pay, '结账')
  await expect(dialog(page, '结账成功')).toBeVisible()
  expect(await shop.calls('Tea/SaveBill')).toMatchObject([{ discountMTmoney: 76.15, memberye: 654.15 }])
  await page.goto('#/couponUsemx')
  await expect(page.getByRole('row', { name: '秋茶折扣' })).toContainText('王清和')
})
