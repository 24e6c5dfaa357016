import type { Page } from '@playwright/test'
import type { PermissionTree } from '../contract'
import { ask, card, choose, dialog, expect, login, press, test, toast } from './shop'

async function startOpening(page: Page, room: string) {
  await card(page, room).click()
  await press(page, '开单')
  return dialog(page, '消费开单')
}

/** A time so many minutes from now, as the date fields take it. */
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toLocaleString('sv')

test.beforeEach(({ page }) => login(page))

test('a free room is open after two touches, with a member and as many guests as came', async ({ page, shop }) => {
  const form = await startOpening(page, '菊圃')
  await expect(form.getByText('房号：')).toBeVisible()
  await form.getByLabel('顾客人数').fill('7位')
  await expect(form.getByLabel('顾客人数')).toHaveValue('7')
  await form.getByLabel('关联会员').fill('清和')
  await page.getByRole('option', { name: '王清和' }).click()
  await expect(form.getByLabel('关联会员')).toHaveValue('王清和(13900000001)')
  // the clock stops by itself
  await choose(form, '小时', '2')
  await choose(form, '分钟', '45')
  await press(page, '新增开单')

  await expect(toast(page, '开单成功')).toBeVisible()
  await expect(form).toBeHidden()
  const [{ hours, miniues, model }] = await shop.calls('Tea/deliverNewBill')
  expect([hours, miniues]).toEqual([2, 45])
  expect(model).toMatchObject({ peoples: 7, vipcard: 1, vipname: '王清和', clientname: '王清和', isbook: 0 })

  // the goods are picked at once, over the new bill
  const goods = dialog(page, '添加消费')
  await expect(goods).toBeVisible()
  await goods.getByRole('button', { name: '关闭此对话框' }).click()
  await expect(dialog(page, '菊圃').getByText('王清和')).toBeVisible()
})

test('who is typed and entered is the member, also when the bill is opened before the answer', async ({
  page,
  shop
}) => {
  const form = await startOpening(page, '菊圃')
  const member = form.getByLabel('关联会员')
  await member.click()
  await shop.next('Member/GetSearchMemList', { delay: 800 })
  await page.keyboard.type('13900000002', { delay: 10 })
  await page.keyboard.press('Enter')
  // the bill is refused, and somebody else is typed over
  await shop.next('Tea/deliverNewBill', { body: { code: '0', result: '桌台已被占用' } })
  await press(page, '新增开单')
  await expect(toast(page, '已开单')).toBeVisible()
  await expect(member).toHaveValue('李明月(13900000002)')
  await member.fill('13900000003')
  await page.keyboard.press('Enter')
  await expect(member).toHaveValue('赵松(13900000003)')
  await press(page, '新增开单')
  await expect(toast(page, '开单成功')).toBeVisible()
  expect((await shop.calls('Tea/deliverNewBill')).map(({ model }) => model.vipcard)).toEqual([2, 3])
})

test('a bill cannot begin later than now, and the form stays until the bill is open', async ({ page, shop }) => {
  const form = await startOpening(page, 'A2')
  await expect(form.getByText('桌号：')).toBeVisible()
  const time = form.getByLabel('开单时间')
  await time.fill(inMinutes(5))
  await time.press('Enter')
  await press(page, '新增开单')
  await expect(toast(page, '开单时间不能大于当前时间')).toBeVisible()
  expect(await shop.calls('Tea/deliverNewBill')).toEqual([])

  const earlier = inMinutes(-60)
  await time.fill(earlier)
  await time.press('Enter')
  await shop.next('Tea/deliverNewBill', { status: 500 })
  await press(page, '新增开单')
  await expect(toast(page, 'A2开单：没有收到服务器的回复，没有保存')).toBeVisible()
  await shop.next('Tea/deliverNewBill', { body: { code: '0', result: 'x' } })
  await press(page, '新增开单')
  await expect(toast(page, '已开单')).toBeVisible()
  await expect(time).toHaveValue(earlier)
  await press(page, '新增开单')
  await expect(toast(page, '开单成功')).toBeVisible()
  expect((await shop.calls('Tea/deliverNewBill')).map(({ model }) => model.orderdate)).toEqual(Array(3).fill(earlier))
})

test('a booking is taken over with its guest', async ({ page, shop }) => {
  await card(page, '兰亭').click()
  await press(page, '预订开单')
  await expect(dialog(page, '消费开单').getByLabel('关联会员')).toHaveValue(/^王清和\(/)
  await press(page, '新增开单')
  await expect(toast(page, '预订开单成功')).toBeVisible()
  const [{ model }] = await shop.calls('Tea/deliverNewBill')
  expect(model).toMatchObject({ billFrom: 1, isbook: 1, vipcard: 1, clientname: '王清和', peoples: 4 })
})

test('a paused bill offers to go on, and nothing that needs a running clock', async ({ page }) => {
  await card(page, '梅坞').click()
  const room = dialog(page, '梅坞')
  await expect(room.getByRole('button', { name: '恢复计时', exact: true })).toBeVisible()
  await expect(room.getByRole('button', { name: '增加消费' })).toBeVisible()
  for (const name of ['更换桌台', '合并账单', '预结账', '结账'])
    await expect(room.getByRole('button', { name, exact: true })).toHaveCount(0)
  await expect(room.getByRole('row', { name: /暂停中/ }).getByRole('button')).toHaveText(['延时', '作废'])
})

test('merged bills are part of the amount due, also for those who may not see them', async ({ page }) => {
  const rooms = await page.evaluate(
    () => JSON.parse(localStorage.getItem('roomDatas') ?? '[]') as { rooms: { roomid: number; roomname: string }[] }[]
  )
  const id = (name: string) => rooms.flatMap(({ rooms }) => rooms).find(({ roomname }) => roomname === name)!.roomid

  await card(page, '松风').click()
  const room = dialog(page, '松风')
  await expect(room.locator('.due')).toHaveText('应付：437.00元')
  await ask(page, 'Tea/mergebill', { rooms: String(id('A1')), destroomid: id('松风') })
  await expect(room.locator('.due')).toHaveText('应付：591.00元')
  await room.getByRole('tab', { name: /合并账单.*154\.00/ }).click()
  await room.getByRole('button', { name: '临湖散座，A1' }).click()
  await expect(room.getByRole('row', { name: /明前龙井.*68\.00元.*136\.00元/ })).toBeVisible()

  await room.getByRole('button', { name: '关闭此对话框' }).click()
  await page.evaluate(() => {
    const rights = JSON.parse(sessionStorage.getItem('LOGIN_USER_BUTTON_AUTH')!) as PermissionTree
    rights[0]!.ChildPermissionCategoryList![1]!.PermissionList![1]!.IsSelected = false
    sessionStorage.setItem('LOGIN_USER_BUTTON_AUTH', JSON.stringify(rights))
  })
  await card(page, '松风').click()
  await expect(room.locator('.due')).toHaveText('应付：591.00元')
  await expect(room.getByText('合并账单')).toHaveCount(0)
})

test('the calculator tells what the time will cost', async ({ page }) => {
  await card(page, '松风').click()
  await page.getByTitle('计算器').click()
  const calculator = dialog(page, '计算器')
  await expect(calculator.getByText('已消费 437.00元')).toBeVisible()
  const end = calculator.getByPlaceholder('选择日期时间')
  await end.fill(inMinutes(52))
  await end.press('Enter')
  await expect(calculator.locator('.result')).toHaveText(
    '总计费用：497.00元,服务费:45.00元,房间费:180.00元,预期支付60.00元'
  )
  await end.fill(inMinutes(-1))
  await end.press('Enter')
  await expect(calculator.getByText('已消费 437.00元')).toBeVisible()
})

test('a room without its bill is closed, one that did not load can be asked for again', async ({ page, shop }) => {
  await card(page, 'A1').click()
  await press(page, '添加预付款')
  await page.getByText('现金', { exact: true }).click()
  await page.getByLabel('金额').fill('10')
  // a push may ask for it at any time
  let bill: object | undefined = { json: { code: '1', result: { bill: [] } } }
  await page.route('**/api/Tea/GetRoomBill', route => (bill ? route.fulfill(bill) : route.continue()))
  await shop.next('Tea/GetBillRoom', { status: 500 })
  await press(page, '确定')
  await expect(toast(page, '桌台已经更新，请手动刷新桌台！')).toBeVisible()
  await expect(dialog(page, 'A1')).toBeHidden()

  bill = { status: 500 }
  await card(page, 'A1').click()
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(dialog(page, 'A1').getByText('结账')).toHaveCount(0)
  bill = undefined
  await press(page, '重新加载')
  await expect(dialog(page, 'A1').locator('.due')).toHaveText('应付：154.00元')
})
