/*
 * Makes, changes, ends and deletes marketing activities, and checks that they take effect where
 * they should: at the desk, in the mall, on a recharge and on a registration. The list pages go
 * through the shared list checks first. The longer tests then fill an editor, read the request it
 * saved and ask the shop directly what the activity now does. Several of them hold back, lose or
 * refuse an answer, which must be arranged before the press concerned. The editors' pages share
 * the helpers for opening a form and choosing goods.
 */
import type { Page } from '@playwright/test'
import { daysAgo, testList } from './lists'
import { ask, choose, dialog, expect, login, loseAnswer, meetNext, press, test, toast } from './shop'

/**
 * The first request of both goods listings, and used again below to read an activity as another
 * desk sees it.
 */
const goodsPage = { page: 1, rows: 20, State: 0, ActType: 9 } as const
testList('/discountActivity', {
  endpoint: 'Activity/GetActivityListForGoods',
  first: goodsPage,
  filters: [],
  paging: ['page', 'rows'],
  query: '进行中'
})
// The same checks as for the desk's goods, against the mall's own endpoint.
testList('/mallActivity', {
  endpoint: 'Activitymall/GetActivityListForGoodsmall',
  first: goodsPage,
  filters: [],
  paging: ['page', 'rows'],
  query: '进行中'
})
// Three pages share one endpoint and differ in ActType, so a page that sent the wrong number would
// list another page's activities.
for (const [address, ActType] of [
  ['/consumptionActivity', 6],
  ['/regActivity', 7],
  ['/rechargeActivity', 8]
] as const)
  testList(address, {
    endpoint: 'Activity/GetActivityList',
    first: { page: 1, rows: 20, State: 0, ActType },
    filters: [],
    paging: ['page', 'rows'],
    query: '正常'
  })

/**
 * The title is the same when an existing activity is edited, so this finds the editor in both
 * cases.
 */
const editor = (page: Page) => dialog(page, '新增商品优惠活动')
const row = (page: Page, name: string) => page.getByRole('row', { name })

/** Opens the page's editor for a new activity, with its name and every weekday. */
async function begin(page: Page, address: string, title: string, name: string) {
  await page.goto(`#${address}`)
  await press(page, '+新增活动')
  const form = dialog(page, title)
  await form.getByLabel('活动名称：').fill(name)
  const every = form.getByText('每天', { exact: true })
  // isVisible answers at once without waiting. That is enough here, because filling in the name
  // has already waited for the form, and an editor without weekdays is simply passed over.
  if (await every.isVisible()) await every.click()
  return form
}

async function addGoods(page: Page, ...names: string[]) {
  await press(editor(page), '+添加')
  const picker = dialog(page, '添加商品')
  for (const name of names) {
    // the next name takes the place of the last one
    await picker.getByLabel('商品名称').click()
    // The keys go to whatever has the focus, so the click before them is needed. The pause between
    // keys is that of someone typing.
    await page.keyboard.type(name, { delay: 60 })
    await press(picker, `添加${name}`)
  }
  await press(picker, '确认')
  // The picker has to be gone before the tests press anything in the editor beneath it.
  await expect(picker).toBeHidden()
}

/** What an activity takes off goods at the desk, by the names of the activity. */
const atDesk = async (page: Page, type: 0 | 1) => {
  const found = await ask(page, 'Activity/GetActivityListGoods', { type })
  // The declared type of these rows lacks the name, hence the cast; a row without one gives
  // undefined.
  return found.map(activity => (activity as { ActName?: string }).ActName)
}

test('a discount is at work at the desk at once, for whom and when it was made', async ({ page, shop }) => {
  await login(page)
  const form = await begin(page, '/discountActivity', '新增商品优惠活动', '红袍半价')
  // The form reports one gap at a time: first the missing amount, and the missing goods only after
  // that is right.
  await press(form, '确定')
  await expect(toast(page, '请填写折扣或减免金额!')).toBeVisible()
  // as coupons have it: the tea would go for a tenth
  await form.getByLabel('折扣：').pressSequentially('0.85', { delay: 90 })
  await press(form, '确定')
  // The discount is the part still to be paid, in tenths: 8.5 leaves 85 percent and 5 leaves half.
  await expect(toast(page, '八五折请填写8.5')).toBeVisible()
  await form.getByLabel('折扣：').click()
  // The click has to mark the old text. Otherwise the 5 would be added to 0.85 instead of taking
  // its place.
  await page.keyboard.type('5')
  await press(form, '确定')
  await expect(toast(page, '请添加商品!')).toBeVisible()
  // The same tea is picked twice, yet the saved activity must name it once.
  await addGoods(page, '武夷大红袍', '明前龙井', '武夷大红袍')
  await press(form, '确定')
  await expect(form).toBeHidden()
  await expect(row(page, '红袍半价')).toContainText('5折')
  const [save] = await shop.calls('Activity/SaveActivity')
  // Names and ids are two lists joined by commas in the same order: 5 belongs to 武夷大红袍 and 1 to
  // 明前龙井.
  expect(JSON.parse(save!.ActInfo)).toEqual([{ value1: '5', value2: '武夷大红袍,明前龙井', value3: '5,1' }])
  // The new activity is found under type 0 and is absent from type 1, so it reaches only those it
  // was made for.
  expect([await atDesk(page, 0), await atDesk(page, 1)]).toEqual([
    ['桂花糕八折', '会员下午茶立减', '红袍半价'],
    ['桂花糕八折']
  ])

  // half of what the tea costs this member, and the sale agrees to the cent
  await page.goto('#/index3')
  await press(page, '商品销售')
  const picker = dialog(page, '商品销售')
  await press(picker, '添加武夷大红袍')
  await press(picker, '点单完成')
  const pay = dialog(page, '消费结账')
  await pay.getByPlaceholder('请输入会员手机号').fill('王清和')
  await page.getByRole('option', { name: '王清和' }).click()
  await press(pay, '会员余额')
  await pay.getByLabel('请输入余额').fill('999')
  await press(pay, '结账')
  await expect(dialog(page, '结账成功')).toBeVisible()
  const [sale] = await shop.calls('Tea/deliverNewSaleBill')
  // This member's price is nine tenths of 88, which is 79.2, and half of that is 39.6.
  expect(sale).toMatchObject({ totalmoney: 88, discountactivity: 39.6, memberye: 821, yhmoney: 0.6 })
  await press(dialog(page, '结账成功'), '确定')

  // it ends with its day
  await page.goto('#/discountActivity')
  await row(page, '红袍半价').getByRole('button', { name: '编辑' }).click()
  await editor(page).getByText('自定义时间').click()
  // The date is taken inside the page, so that its clock and time zone count. The Swedish locale
  // writes it as year-month-day, the form the date boxes get.
  const today = await page.evaluate(() => new Date().toLocaleDateString('sv'))
  for (const end of ['开始日期', '结束日期']) await editor(page).getByLabel(end).fill(today)
  // Moves the focus out of the date box before anything else is done.
  await editor(page).getByLabel('活动名称：').click()
  // no save before its goods have come
  await expect(editor(page)).toContainText('武夷大红袍')
  await press(editor(page), '确定')
  await expect(editor(page)).toBeHidden()
  // An activity that ends today still counts for the whole of today; 24 hours on, it must be gone.
  expect(await atDesk(page, 0)).toContain('红袍半价')
  await shop.clock(24 * 60)
  expect(await atDesk(page, 0)).not.toContain('红袍半价')
  await page.getByRole('tab', { name: '已结束' }).click()
  // The deletion is carried out but its answer is lost, and the page still has to report success
  // and drop the row.
  await loseAnswer(page, 'Activity/DelActivity')
  await row(page, '红袍半价').getByRole('button', { name: '删除' }).click()
  await press(page, '确定')
  await expect(toast(page, '删除成功！')).toBeVisible()
  await expect(row(page, '红袍半价')).toBeHidden()
})

test('an activity whose answer is lost is made once', async ({ page, shop }) => {
  await login(page)
  const form = await begin(page, '/discountActivity', '新增商品优惠活动', '绿茶减五元')
  await form.getByText('减免金额', { exact: true }).click()
  await form.getByLabel('减免金额：').fill('5')
  await addGoods(page, '碧螺春')
  await loseAnswer(page, 'Activity/SaveActivity')
  await press(form, '确定')
  await expect(form).toBeHidden()
  // One row means that the page recognised its own activity and did not save it again.
  await expect(row(page, '绿茶减五元')).toHaveCount(1)

  // another of that name that did not arrive is told, and waits
  await begin(page, '/discountActivity', '新增商品优惠活动', '绿茶减五元')
  await form.getByText('减免金额', { exact: true }).click()
  await form.getByLabel('减免金额：').fill('5')
  await addGoods(page, '安吉白茶')
  // This save is not carried out, while an activity of the same name already exists. A page that
  // looked for the name alone would take the old one for the new one and report success.
  await shop.next('Activity/SaveActivity', { status: 502 })
  await press(form, '确定')
  await expect(toast(page, '没有保存')).toBeVisible()
  // The form has kept its content, so pressing again is enough to save it.
  await press(form, '确定')
  await expect(form).toBeHidden()
  await expect(row(page, '绿茶减五元')).toHaveCount(2)
})

test('the goods that an activity has are neither lost nor given to another one', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/discountActivity')
  let arrive = () => {}
  // The function given to a promise runs at once, so arrive already releases the answer when the
  // route is set up below.
  const isLate = new Promise<void>(resolve => (arrive = resolve))
  await meetNext(page, 'Activity/GetActivityGoodsList', route => isLate.then(() => route.continue()))
  await row(page, '桂花糕八折').getByRole('button', { name: '编辑' }).click()
  await addGoods(page, '碧螺春')
  await press(editor(page), '确定')
  // Refused while the activity's own goods are still on their way: a save now would leave 碧螺春
  // alone and lose 桂花糕.
  await expect(toast(page, '请添加商品!')).toBeVisible()
  arrive()
  // The late goods join the one picked meanwhile, without replacing it.
  await expect(editor(page).locator('.el-tag')).toHaveText(['桂花糕', '碧螺春'])

  // another desk cancels nothing of it, but has another discount since
  const { data } = await ask(page, 'Activity/GetActivityListForGoods', goodsPage)
  // The two fields split off here are left out of what is sent back; the rest of the row is saved
  // as it was read.
  const { CreateTime: _created, MasterName: _by, ...cake } = data.find(({ ActName }) => ActName === '桂花糕八折')!
  // With its quotes, only a value that is exactly 8 is replaced, and only the first one.
  const ActInfo = cake.ActInfo.replace('"8"', '"7"')
  const working = { type: [] as [], checkAll: true, isIndeterminate: false }
  // Saved past the page while its editor is open, so the editor now holds an outdated discount.
  await ask(page, 'Activity/SaveActivity', { ...cake, ...working, ActInfo })
  await press(editor(page), '确定')
  // The first press saves nothing over the other desk's change, but brings the new discount into
  // the form. The second press then saves it.
  await expect(toast(page, '刚才有人改过')).toBeVisible()
  await expect(editor(page).getByLabel('折扣：')).toHaveValue('7')
  await press(editor(page), '确定')
  await expect(editor(page)).toBeHidden()
  // Both changes survive: the 7 of the other desk and the 碧螺春 added here.
  expect(JSON.parse((await shop.calls('Activity/SaveActivity')).at(-1)!.ActInfo)).toEqual([
    { value1: '7', value2: '桂花糕,碧螺春', value3: '9,3' }
  ])

  await shop.next('Activity/GetActivityGoodsList', { delay: 800 })
  // The wait has to begin before the click, or the answer could pass unnoticed.
  const late = page.waitForResponse(/GetActivityGoodsList/)
  await row(page, '桂花糕八折').getByRole('button', { name: '编辑' }).click()
  await press(editor(page), '取消')
  await press(page, '+新增活动')
  // An empty editor has no goods at first in any case. The check means something only after the
  // goods of the cancelled one have arrived.
  await late
  await expect(editor(page).locator('.el-tag')).toHaveCount(0)
})

test('the mall takes all goods or chosen ones', async ({ page, shop }) => {
  await login(page)
  // one that begins later is shown where it stands
  const later = await begin(page, '/mallActivity', '新增商品优惠活动', '春节特惠')
  await later.getByLabel('折扣：').fill('9')
  await later.getByText('所有商品').click()
  await later.getByText('自定义时间').click()
  // A negative number of days ago lies ahead: it begins in ten days and ends in twenty.
  await later.getByLabel('开始日期').fill(daysAgo(-10))
  await later.getByLabel('结束日期').fill(daysAgo(-20))
  await later.getByLabel('活动名称：').click()
  await press(later, '确定')
  await expect(row(page, '春节特惠')).toBeVisible()
  // The page itself has changed to the tab of activities yet to begin, where the new row can be
  // seen.
  await expect(page.getByRole('tab', { name: '未开始' })).toHaveAttribute('aria-selected', 'true')

  await page.getByRole('tab', { name: '进行中' }).click()
  await row(page, '商城全场九五折').getByRole('button', { name: '查看详情' }).click()
  const detail = dialog(page, '商品优惠活动详情')
  await expect(detail).toContainText('所有')
  // An activity for all goods has no list to fetch, so none may be asked for.
  expect(await shop.calls('Activitymall/GetActivitySaleGoodsmall')).toEqual([])
  await press(detail, '关闭')

  await row(page, '商城全场九五折').getByRole('button', { name: '编辑' }).click()
  const all = editor(page).getByRole('checkbox', { name: '所有商品' })
  await expect(all).toBeChecked()
  await addGoods(page, '碧螺春')
  // Choosing single goods ends the choice of all goods; both at once would contradict each other.
  await expect(all).not.toBeChecked()
  await press(editor(page), '确定')
  await expect(editor(page)).toBeHidden()
  const save = (await shop.calls('Activitymall/SaveActivitymall')).at(-1)
  // Unlike the desk's activities, names and ids stand here in fields of their own, and Start3
  // lists all seven weekdays.
  expect(save).toMatchObject({ ActInfo2: '碧螺春', ActInfo3: '3', Start3: '1,2,3,4,5,6,7', ActTime1: false })

  // goods that are gone are not all goods
  const none = { dt: [], ds: { ds: [], ds1: [], ds2: [] } }
  // An answer without goods must read as no data. Shown as all goods, it would promise a discount
  // that nothing has.
  await shop.next('Activitymall/GetActivitySaleGoodsmall', { body: { code: '1', result: none } })
  await row(page, '商城全场九五折').getByRole('button', { name: '查看详情' }).click()
  await expect(detail).toContainText('暂无数据')
  await expect(detail).not.toContainText('所有')
  await press(detail, '关闭')

  await row(page, '商城全场九五折').getByRole('button', { name: '查看详情' }).click()
  // The empty answer was used up by the opening before, so this one shows the real goods again.
  await expect(detail.getByRole('row', { name: '碧螺春' })).toBeVisible()
  await press(detail, '取消活动')
  await shop.next('Activitymall/CancelActivitymall', { body: { code: '0', result: '今天不能取消' } })
  await press(page, '确定')
  await expect(toast(page, '今天不能取消')).toBeVisible()
  // After a refusal the activity is still running, so its details stay open.
  await expect(detail).toBeVisible()
})

test('a recharge activity gives its coupons until it is cancelled', async ({ page, shop }) => {
  await login(page)
  const form = await begin(page, '/rechargeActivity', '会员充值活动', '充百送券')
  await press(form, '确定')
  await expect(toast(page, '赠送方式值不能为空！')).toBeVisible()
  await form.getByLabel('充值金满').fill('100')
  await choose(form, '赠送张数', '3')
  await choose(form, '优惠券', '新年茶礼券')
  await press(form, '+添加')
  // The added rule is the last one, and its amount goes there. No number of coupons is chosen for
  // it, and it is saved with one.
  await form.getByLabel('充值金满').last().fill('200')
  await choose(form, '优惠券', '新年茶礼券')
  await press(form, '确定')
  await expect(toast(page, '添加成功')).toBeVisible()
  const [save] = await shop.calls('Activity/SaveActivity')
  expect(save).toMatchObject({ Id: 0, ActType: 8, Role: '0', Sendway: 0, State: 0, OverTime: 1 })

  // Reads the count of member 3 that goes up with the coupons received.
  const held = async () => (await ask(page, 'Member/Getmemberdetail', { Id: 3 })).dt3
  const payLog = { MemID: 3, CardID: '8803', CardName: '赵松', PrivilegeName: '', PrivilegeInfo: '' } as const
  // Recharges in cash with nothing given on top, so that a change in the count comes from the
  // activity alone.
  const recharge = (money: number) =>
    ask(page, 'RechargeMoney/SaveRechargeMoney', {
      payLog: { ...payLog, PayMoney: money, RealMoney: money, PayCash: money, SongMoney: 0, SongPoint: 0 },
      StaffID: 12
    })
  const before = await held()
  await recharge(150)
  // 150 passes the step of 100 but not that of 200, which makes three coupons.
  expect(await held()).toBe(before + 3)

  await row(page, '充百送券').getByRole('button', { name: '查看详情' }).click()
  const detail = dialog(page, '活动详情')
  await expect(detail).toContainText('充值金额满 100 元的送 3 张')
  await expect(detail).toContainText('充值金额满 200 元的送 1 张')
  await expect(detail.getByRole('row', { name: '新年茶礼券' })).toHaveCount(2)
  await press(detail, '取消活动')
  await press(page, '确定')
  await expect(detail).toBeHidden()
  await expect(row(page, '充百送券')).toBeHidden()
  await recharge(150)
  // The same recharge after the cancellation adds nothing, so the count stays where the first one
  // left it.
  expect(await held()).toBe(before + 3)
})

test('who registers on a level gets what it promises', async ({ page, shop }) => {
  await login(page)
  // the choices arrive after the editor was asked for
  await shop.next('BusinessAdjust/CouponSelectList', { delay: 1500 })
  await page.goto('#/regActivity')
  await row(page, '企业客户入会礼').getByRole('button', { name: '编辑' }).click()
  const form = dialog(page, '会员注册活动')
  // The name of the coupon can only be shown once the delayed choices are there, so this waits for
  // them before the level is changed.
  await expect(form.getByText('新年茶礼券')).toBeVisible()
  await choose(form, '会员等级', '清茶会员')
  await press(form, '确定')
  await expect(toast(page, '会员活动注册成功')).toBeVisible()
  const [save] = await shop.calls('Activity/SaveActivity')
  // The saved value2 is 2, and a new member on level 1 receives just that many below.
  expect(JSON.parse(save!.ActInfo)).toEqual([{ value1: 1, value2: 2, value3: 1 }])
  // The first two entries may hold anything, but there have to be three.
  expect(JSON.parse(save!.ActTime)).toMatchObject([{}, {}, { start: '' }])

  const card = { CardID: 8999, Sex: 0, BirthdayType: 1, Birthday_Year: 0, Birthday_Month: 0, Birthday_Day: 0 } as const
  const blank = { IdentityCode: '', PassDate: '', Address: '', StaffID: '12', MasterName: '', Avatar: '', Email: '' }
  const none = { Id: 0, Money: 0, Point: 0, Referer: 0, YzType: 0, Remark: '' } as const
  const register = async (Level: number, Mobile: string) => {
    // The registration is put together from the shared parts; only the level and the telephone
    // number differ between the two members.
    const form = { ...card, ...blank, ...none, CardName: '新客', Mobile, Level }
    const { data } = await ask(page, 'Member/SaveMemRegister', form)
    // The count is read for the Id that the registration returned, so earlier members play no part
    // in it.
    return (await ask(page, 'Member/Getmemberdetail', { Id: data![0]!.Id })).dt3
  }
  // The calls run one after the other: two coupons for the level of the activity, none for the
  // other level.
  expect([await register(1, '13911110001'), await register(2, '13911110002')]).toEqual([2, 0])
})
