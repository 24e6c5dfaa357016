/*
 * Plays the board of rooms in the browser, in several tests with a second desk beside it, and
 * compares what the cards show with the requests the shop has received. Changes reach the board
 * from three sides: a press on the page, another desk's request sent with ask, and messages that
 * shop.push sends. Failures are staged by holding or aborting the GetRoom request, or by scripting
 * the next answer with shop.next before the press that triggers it. Rooms are found by the names
 * on their cards, and roomsOf gives the ids that requests and pushes need.
 */
import type { Page, Route } from '@playwright/test'
import { comeToDesk, roomsOf } from './desk'
import { ask, card, expect, login, press, test, toast } from './shop'

const cards = (page: Page) => page.locator('.room-card')

test('the board shows how every table stands', async ({ page }) => {
  await login(page, 'cashier')
  await expect(cards(page)).toHaveCount(18)
  // Running times are matched by their tens digit alone: 4\d accepts 40 to 49 minutes, so a slow
  // run that crosses a minute still passes.
  for (const [name, text] of Object.entries({
    A1: /4人.*154\.00 元.*开台时长：.*4\d分钟/,
    B2: /开台时长：.*1小时3\d分钟/,
    竹里: /维护中/,
    梅坞: /剩余暂停时长：.*\d+分钟/,
    兰亭: /6人.*王清和-预订.*预到时间：.*\d\d-\d\d \d\d:\d\d$/,
    荷塘: /6人.*空闲/
  })) {
    await expect(card(page, name)).toHaveText(text)
  }
})

test('kinds and states choose among the rooms', async ({ page, shop }) => {
  await comeToDesk(page, 'cashier')
  await expect(cards(page)).toHaveCount(18)
  await press(page, '全部状态')
  // The four states add up to 5 + 1 + 1 + 10 = 17. The eighteenth room is the paused one, which
  // has no entry of its own in the menu.
  await expect(page.getByRole('menuitem')).toHaveText(['全部状态-18', '使用中-5', '已预订-1', '维护中-1', '空闲-10'])
  await page.getByRole('menuitem', { name: '使用中' }).click()
  // the paused one is in use too
  await expect(cards(page)).toHaveCount(6)
  // a state chooses among what is there; every load so far was for the whole board
  for (const asked of await shop.calls('Default/GetRoom')) expect(asked).toEqual({ state: -1, catetype: 0 })

  await page.getByText('包间', { exact: true }).click()
  await expect(cards(page)).toHaveText([/松风/, /梅坞/, /云栖/])
  // the board chooses at once, and asks behind that
  await expect.poll(async () => (await shop.calls('Default/GetRoom')).at(-1)).toEqual({ state: 1, catetype: 3 })
  // The menu's button carries the state that was chosen last, so it is now found as 使用中 and no
  // longer as 全部状态.
  await press(page, '使用中')
  // The counts now cover 包间 alone: 2 + 1 + 1 + 3 = 7, and the paused 梅坞 makes the 8.
  await expect(page.getByRole('menuitem')).toHaveText([/-8/, /-2/, /-1/, /-1/, /-3/])
  await page.getByRole('menuitem', { name: '全部状态' }).click()
  await expect(cards(page)).toHaveCount(8)

  // 8 cards after the reload, and not 18, show that the chosen kind outlives the page.
  await page.reload()
  await expect(cards(page)).toHaveCount(8)
})

test('a maintenance at one desk is seen at the other, and ended there', async ({ page, browser, shop }) => {
  await comeToDesk(page, 'boss')
  // A context of its own gives the second desk separate storage, so its login leaves the first one
  // alone. It is opened by hand and therefore closed by hand at the end.
  const other = await (await browser.newContext()).newPage()
  await comeToDesk(other, 'cashier')
  await card(page, '菊圃').click()
  await press(page, '维护')
  await page.getByText('开/关').click()
  await page.getByPlaceholder('请填写备注').fill('换灯泡，')
  await press(page, '开始维护')
  await expect(toast(page, '维护操作成功')).toBeVisible()
  await expect(card(page, '菊圃')).toContainText('维护中')
  // The memo that goes out is longer than what was typed: 打扫卫生 follows the 换灯泡， of the form.
  expect(await shop.calls('Tea/SaveRoomMaintain')).toMatchObject([
    { maintainitem: '通电', memo: '换灯泡，打扫卫生', maintainuser: 12, maintainusername: '', state: 2 }
  ])

  await expect(card(other, '菊圃')).toContainText('维护中')
  await card(other, '菊圃').click()
  await expect(other.getByRole('dialog')).toContainText('换灯泡，打扫卫生')
  await press(other, '完成维护')
  await toast(other, '完成维护操作成功')
  await expect(card(page, '菊圃')).toContainText('空闲')
  await other.context().close()
})

test('a repair is reported with what it needs; a refused report keeps the form', async ({ page, shop }) => {
  await login(page, 'cashier')
  await card(page, '竹里').click()
  await press(page, '设备报修')
  // The phone is emptied so that two things are missing at the first press. The description is
  // asked for first, the phone at the next press, and no request may go out before both are there.
  await page.getByPlaceholder('联系电话').fill('')
  await press(page, '提交报修')
  await expect(toast(page, '请描述问题')).toBeVisible()
  await page.getByPlaceholder(/请填写问题描述/).fill('洗牌卡住')
  await press(page, '提交报修')
  await expect(toast(page, '请填写联系电话')).toBeVisible()
  expect(await shop.calls('Baoxiu/AddBaoxiu')).toEqual([])

  await page.getByPlaceholder('联系电话').fill('13800000000')
  const form = page.getByRole('dialog', { name: '设备报修' })
  await form.getByText('无', { exact: true }).first().click()
  await page.getByRole('option', { name: 'JM-2' }).click()
  // A choice in the first box locks the second, which fits the empty smartdevice beside JM-2 in
  // the request below.
  await expect(form.getByRole('combobox').nth(1)).toBeDisabled()
  // The refusal has to be scripted before the press, because it answers the next request to this
  // endpoint.
  await shop.next('Baoxiu/AddBaoxiu', { body: { code: '0', result: '维修点已下班' } })
  await press(page, '提交报修')
  await expect(toast(page, '维修点已下班')).toBeVisible()
  await expect(page.getByPlaceholder('联系电话')).toHaveValue('13800000000')
  await expect(page.getByRole('dialog', { name: '维修单' })).toBeHidden()
  expect(await shop.calls('Baoxiu/AddBaoxiu')).toMatchObject([
    { jimadevice: 'JM-2', smartdevice: '', Problemdescription: '洗牌卡住', Mobile: '13800000000' }
  ])
})

test('who works on a bill that another desk moves is told so; work on other tables stays', async ({
  page,
  browser
}) => {
  await comeToDesk(page, 'boss')
  const other = await (await browser.newContext()).newPage()
  await comeToDesk(other, 'cashier')
  // Read once, before the moves: the sum looked up for B2 at the end is therefore the one it had
  // while the bill still stood there, and B3 has to show it.
  const rooms = await roomsOf(other)
  // Sends the move straight to the server in the other desk's name, without its forms. The first
  // desk can learn of it only from what reaches its board.
  const move = (from: string, to: string) =>
    ask(other, 'Tea/Trans', {
      sourceId: rooms.get(from)!.roomid,
      destId: rooms.get(to)!.roomid,
      type: 0,
      defaultbilling: 1,
      Ischeck: 'true'
    })

  // a form for another table stays
  await card(page, 'B2').click()
  const detail = page.getByRole('dialog', { name: 'B2' })
  await expect(detail).toContainText('140')
  await move('A1', 'A2')
  // The sum on A2 is the sign that the move has arrived here. Without this wait the next line
  // would pass before the board had heard of anything.
  await expect(card(page, 'A2')).toContainText('154.00')
  await expect(detail).toBeVisible()

  await move('B2', 'B3')
  await expect(detail).toBeHidden()
  await expect(page.getByRole('dialog', { name: '桌台已转走' })).toContainText('桌台已经被转走')
  await press(page, '知道了')
  await expect(card(page, 'B2')).toContainText('空闲')
  await expect(card(other, 'B3')).toContainText(rooms.get('B2')!.phrase.toFixed(2))
  await other.context().close()
})

// A failed load has two outcomes. With a board on the screen, its 18 cards stay and a toast tells
// of the failure; after a reload there is nothing to keep, and a text takes the place of the
// cards.
test('a failed load keeps the board and says so', async ({ page }) => {
  await login(page, 'cashier')
  await expect(cards(page)).toHaveCount(18)
  await page.route('**/api/Default/GetRoom', route => route.abort())
  await press(page, '刷新桌台')
  await expect(toast(page, '网络连接失败')).toBeVisible()
  await expect(cards(page)).toHaveCount(18)
  await expect(page).toHaveURL(/index3/)

  // The route outlives the reload, so the very first load of the new page is aborted too.
  await page.reload()
  await expect(page.getByText('桌台没有加载出来')).toBeVisible()
})

test('a table of the last visit opens when the tables have come, and not after they have failed to', async ({
  page
}) => {
  await login(page, 'cashier')
  await expect(cards(page)).toHaveCount(18)
  let load: Route
  // The handler only stores the route. The request hangs until the test continues or aborts it,
  // which keeps the board in the state between asking and knowing.
  await page.route('**/api/Default/GetRoom', route => void (load = route))
  // Leaves the board, comes back and clicks a card of the last visit while the load is held. The
  // wait for the request is set up before the navigation, since a request sent earlier would be
  // missed. The click may open nothing yet.
  async function touchTooSoon() {
    await page.goto('#/ordermanage')
    await expect(cards(page)).toHaveCount(0)
    const asked = page.waitForRequest('**/api/Default/GetRoom')
    await page.goto('#/index3')
    await asked
    await card(page, '荷塘').click()
    await expect(page.getByRole('dialog')).toHaveCount(0)
  }
  await touchTooSoon()
  // With the answer the earlier click takes effect, and 荷塘 opens without a second one.
  await load!.continue()
  await expect(page.getByRole('dialog')).toContainText('荷塘')

  await touchTooSoon()
  await load!.abort()
  await expect(page.getByText('桌台没有加载出来')).toBeVisible()
  // Without this the refresh would be held as well. The good load that follows must not revive the
  // click made before the failure.
  await page.unroute('**/api/Default/GetRoom')
  await press(page, '刷新桌台')
  await expect(cards(page)).toHaveCount(18)
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a booking that runs out frees its table', async ({ page, shop }) => {
  await comeToDesk(page, 'cashier')
  await expect(card(page, '兰亭')).toContainText('预订')
  await shop.clock(240)
  await expect(card(page, '兰亭')).toContainText('空闲')
})

// The notice has to open the bill although the card is filtered out of the board. The second half
// takes two rights away in the running page and expects a toast in place of a dialog.
test('a call from a table opens its bill; without the right nothing opens', async ({ page, shop }) => {
  await login(page, 'cashier')
  const { roomid } = (await roomsOf(page)).get('松风')!
  // the board holds tables of another kind
  await page.getByText('散座', { exact: true }).first().click()
  await expect(card(page, '松风')).toBeHidden()
  await shop.push('Callservice', { text: '听松包间-松风 呼叫服务员', roomid })
  await page.getByText('听松包间-松风 呼叫服务员').click()
  await expect(page.getByRole('dialog', { name: '松风' })).toContainText('王清和')
  await page.keyboard.press('Escape')
  // The loop below clicks cards of other kinds, so the whole board has to be back first.
  await page.getByText('全部', { exact: true }).first().click()

  // the tree of rights without "查看此单详情" and "查看已预订"
  await page.evaluate(() => {
    const rights = JSON.parse(sessionStorage.LOGIN_USER_BUTTON_AUTH)
    const [desk] = rights
    for (const [group, right] of [
      [0, 2],
      [3, 2]
    ] as const)
      desk.ChildPermissionCategoryList[group].PermissionList[right].IsSelected = 0
    sessionStorage.LOGIN_USER_BUTTON_AUTH = JSON.stringify(rights)
  })
  await expect(page.getByRole('dialog', { name: '松风' })).toBeHidden()
  for (const name of ['松风', '兰亭']) {
    await card(page, name).click()
    await expect(toast(page, '没有权限')).toBeVisible()
    await expect(page.getByRole('dialog')).toBeHidden()
  }
})

test('a checkout closes what is open on its table, but no checkout that is under way', async ({ page, shop }) => {
  await comeToDesk(page, 'cashier')
  const rooms = await roomsOf(page)
  await card(page, '松风').click()
  // More than one dialog can be open, so each is told apart by a text of its own: 增加消费 for the
  // bill, 预打印账单 for the checkout.
  const detail = page.getByRole('dialog', { name: '松风' }).filter({ hasText: '增加消费' })
  await detail.getByRole('button', { name: '结账', exact: true }).click()
  const checkout = page.getByRole('dialog').filter({ hasText: '预打印账单' })
  await expect(checkout).toBeVisible()
  // Neither A1 nor A5 is the open table, so both messages must leave the bill alone. The id comes
  // once as it is and once as a string.
  await shop.push('Jiezhang', rooms.get('A1')!.roomid)
  await shop.push('Jiezhang', String(rooms.get('A5')!.roomid))
  await expect(detail).toBeVisible()
  await shop.push('Jiezhang', String(rooms.get('松风')!.roomid))
  await expect(detail).toBeHidden()
  await expect(checkout).toBeVisible()
  await expect(card(page, '松风')).toContainText('结账暂停中')
})

test('the keys alone lead over the board and into a table', async ({ page }) => {
  await login(page, 'cashier')
  await card(page, 'A8').focus()
  // the next row belongs to another category and is shorter
  await page.keyboard.press('ArrowDown')
  // The focus comes down on B5, and one step to the left is B3, the name that the opening form and
  // the returned focus are checked against.
  await expect(card(page, 'B5')).toBeFocused()
  await page.keyboard.press('ArrowLeft')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('button', { name: '开单', exact: true })).toBeFocused()
  const opening = page.getByRole('dialog', { name: '消费开单' })
  // an Enter that comes before anybody can have read the button doesn't press it
  await expect(async () => {
    await page.keyboard.press('Enter')
    await expect(opening).toContainText('B3', { timeout: 300 })
  }).toPass()
  await page.keyboard.press('Escape')
  await expect(card(page, 'B3')).toBeFocused()
})

test('a window that goes in the middle of a checkout lets the clock run on', async ({ page, shop }) => {
  await comeToDesk(page, 'cashier')
  await card(page, '松风').click()
  await page.getByRole('dialog').getByRole('button', { name: '结账', exact: true }).click()
  await expect(card(page, '松风')).toContainText('结账暂停中')
  // The reload takes the checkout away unfinished. The list below has one element, and
  // toMatchObject compares lengths too, so the clock must be resumed exactly once.
  await page.reload()
  await expect(card(page, '松风')).toContainText('开台时长')
  expect(await shop.calls('Tea/deliverResumeTime')).toMatchObject([{ state: 9 }])
})
