/*
 * Follows bookings and deposited goods through the forms of a table: booking in, changing, moving,
 * cancelling, handing out and taking back. Each test starts from a fresh login and works on a room
 * that the shop already holds in a known state. Refusals are scripted with shop.next just before
 * the press they answer, then the same press is repeated to show that the form has kept its
 * entries. What was sent is read from shop.calls, where at(-1) picks the last try after refused
 * ones.
 */
import type { Page } from '@playwright/test'
import { card, dialog, expect, login, press, test, toast } from './shop'

/** The time so many minutes from now, as the date fields take it. */
const inMinutes = (minutes: number, now = Date.now()) => new Date(now + minutes * 60_000).toLocaleString('sv')

/**
 * Types a time and confirms it with Enter. The text has the form that inMinutes gives, such as
 * 2026-02-03 14:05:00.
 */
async function choose(page: Page, label: string, time: string) {
  await page.getByLabel(label).fill(time)
  await page.getByLabel(label).press('Enter')
}

test.beforeEach(({ page }) => login(page))

test('a guest is booked in, moved to another room and forgotten after the time', async ({ page, shop }) => {
  await card(page, '菊圃').click()
  await press(page, '预订')
  const form = dialog(page, '新增预订')
  await form.getByLabel('会员速查').fill('明月')
  await page.getByRole('option', { name: '李明月' }).click()
  await expect(form.getByLabel('散客电话')).toHaveValue('13900000002')
  // Five minutes ago is refused at once with a toast, before the form is sent.
  await choose(page, '预抵时间', inMinutes(-5))
  await expect(toast(page, '预订时间不能小于当前时间')).toBeVisible()
  // One moment serves both times. Reading the clock twice could give texts a second apart, and the
  // comparison of the cancel time would fail now and then.
  const now = Date.now()
  const arrival = inMinutes(60, now)
  await choose(page, '预抵时间', arrival)
  // The cancel time follows from the arrival: 60 minutes from now plus 20 gives 80.
  await expect(form.getByLabel('取消时间')).toHaveValue(inMinutes(80, now))
  await expect(form.getByText(`山岚茶舍·湖滨店（听松包间,菊圃），预订到店时间：${arrival}`)).toBeVisible()
  await shop.next('Tea/deliverbook', { body: { code: '0', result: '桌台已被占用' } })
  await press(page, '确定预订')
  await expect(toast(page, '桌台已被占用')).toBeVisible()
  await press(page, '确定预订')
  await expect(toast(page, '预订成功')).toBeVisible()
  await expect(card(page, '菊圃')).toContainText('李明月-预订')
  expect((await shop.calls('Tea/deliverbook')).at(-1)).toMatchObject({ memid: 2, arrivatedate: arrival, peoples: 6 })

  await card(page, '菊圃').click()
  await press(page, '转台')
  // The category comes before the table, because A2 is offered under 临湖散座.
  const move = dialog(page, '更换台桌')
  await move.getByRole('radio', { name: '临湖散座' }).check()
  await move.getByRole('radio', { name: 'A2' }).check()
  await press(page, '确定')
  await expect(toast(page, '转台成功')).toBeVisible()
  await expect(dialog(page, '预订单')).toBeHidden()
  await expect(card(page, '菊圃')).toContainText('空闲')
  await expect(card(page, 'A2')).toContainText('李明月-预订')
  // A booking is moved with type 1 and defaultbilling 0, whereas a running bill goes with type 0
  // and defaultbilling 1.
  expect(await shop.calls('Tea/Trans')).toMatchObject([{ type: 1, defaultbilling: 0, Ischeck: 'true' }])

  // 82 lies just past the 80 minutes at which the booking lapses, so A2 has to be free again.
  await shop.clock(82)
  await expect(card(page, 'A2')).toContainText('空闲')
})

test("another member's number brings that member into a booking, and the old name the old one", async ({
  page,
  shop
}) => {
  await card(page, '兰亭').click()
  await press(page, '修改')
  const form = dialog(page, '修改预订')
  // The search box takes a phone number as well as a name. The phone field below it then follows
  // the member found and is locked, so the two can't disagree.
  await form.getByLabel('会员速查').fill('13900000002')
  await page.keyboard.press('Enter')
  await expect(form.getByLabel('散客电话')).toHaveValue('13900000002')
  await expect(form.getByLabel('散客电话')).toBeDisabled()
  await form.getByLabel('会员速查').fill('王清和')
  await expect(form.getByLabel('散客电话')).toHaveValue('13900000001')
  await press(page, '确定预订')
  await expect(toast(page, '修改成功')).toBeVisible()
  // memid and telphone have to belong to the same person: after going to member 2 and back,
  // nothing of the detour may be sent.
  expect(await shop.calls('Tea/deliverbook')).toMatchObject([{ memid: 1, telphone: '13900000001' }])
})

test('a booking is changed and cancelled, and the list of orders tells of it', async ({ page, shop }) => {
  await card(page, '兰亭').click()
  const sheet = dialog(page, '预订单')
  await press(page, '修改')
  const form = dialog(page, '修改预订')
  await expect(form.getByLabel('散客电话')).toBeDisabled()
  // The unit is typed along with the number; the sheet has to show a bare 9.
  await form.getByLabel('预订人数').fill('9人')
  await press(page, '确定预订')
  await expect(toast(page, '修改成功')).toBeVisible()
  await expect(sheet.getByText('9', { exact: true })).toBeVisible()

  await shop.next('Tea/CancelRoomBook', { body: { code: '0', result: '预订已开单' } })
  await press(page, '取消预订')
  await expect(toast(page, '预订已开单')).toBeVisible()
  await press(page, '取消预订')
  await expect(toast(page, '取消预订成功')).toBeVisible()
  await expect(card(page, '兰亭')).toContainText('空闲')

  await page.getByText('预订管理').click()
  await expect(page.getByText('共0页0条记录')).toBeVisible()
  // guests of the late evening may be expected tomorrow
  const lastDay = page.getByPlaceholder('结束时间').first()
  // The first ten characters are the date without the time, which is what this field takes.
  await lastDay.fill(inMinutes(24 * 60).slice(0, 10))
  await lastDay.press('Enter')
  await page.getByRole('tab', { name: '已取消' }).click()
  const cancelled = page.getByRole('row').filter({ hasText: '王清和' })
  await cancelled.getByRole('button', { name: '查看' }).click()
  await expect(dialog(page, '预订单详情')).toContainText('靠窗，少糖茶点')
  await press(page, '关闭')
  await page.getByPlaceholder('联系电话').fill('0000')
  // The query for 0000 fails, so the row of the last good answer stays, although it doesn't fit
  // the new phone number.
  await shop.next('OrderManage/Query', { status: 500 })
  await press(page, '查询')
  await expect(toast(page, '服务器暂时无法处理')).toBeVisible()
  await expect(cancelled).toBeVisible()
})

test('deposited goods are handed out for a password and can be taken back', async ({ page, shop }) => {
  await card(page, '松风').click()
  const room = dialog(page, '松风')
  await press(page, '领取寄存')
  const pickup = dialog(page, '领取寄存')
  // The guest of the bill is filled in beforehand, so a search for somebody else has to replace
  // this text.
  await expect(pickup.getByPlaceholder('姓名、手机或卡号')).toHaveValue('王清和(13900000001)')

  // the first person's answer comes last: nothing of it may be shown with the second one's check
  const search = async (name: string) => {
    await pickup.getByPlaceholder('姓名、手机或卡号').fill(name)
    await page.getByRole('option', { name }).click()
  }
  await shop.next('deposit/GetDepositOrderByTel', { delay: 1500 })
  const late = page.waitForResponse(/GetDepositOrderByTel/)
  await search('冯远')
  await search('何小满')
  await expect(pickup.getByText('明前龙井 100g')).toBeVisible()
  await late
  await expect(pickup.getByText('陈年普洱饼')).toBeHidden()
  // No way of proving oneself is offered for 何小满's goods; the radios belong to those of 冯远, who is
  // searched for again below.
  await expect(pickup.getByRole('radio')).toHaveCount(0)
  await search('冯远')
  await expect(pickup.getByRole('radio', { name: '密码领取' })).toBeChecked()
  await expect(pickup.getByRole('radio', { name: '手机验证码领取' })).toBeVisible()

  const quantity = pickup.getByRole('textbox', { name: '取货数量' })
  // Each press stops at the first thing that is wrong: with 4 it is the quantity, with 2 the
  // password, which is still empty. Only with both right are the goods handed out.
  await quantity.fill('4')
  await press(page, '确认领取')
  await expect(toast(page, '数量错误')).toBeVisible()
  await quantity.fill('2')
  await press(page, '确认领取')
  await expect(toast(page, '领取密码错误')).toBeVisible()
  await pickup.getByPlaceholder('请输入密码').fill('1234')
  await press(page, '确认领取')
  await expect(toast(page, '领取成功')).toBeVisible()

  await room.getByRole('tab', { name: '领取记录(1)' }).click()
  await room.getByRole('row').filter({ hasText: '冯远' }).getByRole('button', { name: '取消' }).click()
  const code = page.getByLabel('授权密码：')
  await code.fill('1111')
  await press(page, '确定')
  await expect(toast(page, '授权密码错误')).toBeVisible()
  // This endpoint refuses with a bare text, not with a code and a result. The scripted answer
  // comes although 1111 still stands in the field.
  await shop.next('deposit/delorder', { body: '账单已结账' })
  await press(page, '确定')
  await expect(toast(page, '账单已结账')).toBeVisible()
  await code.fill('6666')
  await press(page, '确定')
  await expect(toast(page, '取消成功')).toBeVisible()
  await expect(room.getByRole('tab', { name: /领取记录/ })).toBeHidden()
  // Taking back is sent as a negative number: the 2 that were handed out become -2. With its one
  // record gone, the tab above has disappeared as well.
  expect((await shop.calls('deposit/delorder')).at(-1)).toMatchObject({ num: -2, memo: '' })
})
