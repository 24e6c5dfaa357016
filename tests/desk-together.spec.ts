/*
 * Plays two desks against each other: the page under test has a dialog open while `ask` changes
 * the same tables through the API, as another desk would. Most tests start with `comeToDesk`,
 * since news sent before the desk has joined the hub would go unheard. A table keeps its room id
 * while its bill or booking changes hands, and the dialogs have to notice this before they send
 * anything. `shop.calls` then shows what really reached the shop.
 */
import type { Page } from '@playwright/test'
import { comeToDesk, roomsOf } from './desk'
import { ask, card, dialog, expect, login, press, test, toast } from './shop'

const noGuest = { vipcard: 0, vipname: '', clientname: '', memo: '', ishare: 0, jimadevice: '', isbook: 0 } as const

/**
 * Leaves one 碧螺春 picked in the open dialog of a room without ordering it. The test below relies on
 * that: the goods are known to this desk alone, so they would be lost if the dialog just closed.
 */
const pick = async (page: Page, room: string) => {
  await card(page, room).click()
  await press(page, '增加消费')
  await dialog(page, '添加消费').getByRole('button', { name: '添加碧螺春' }).click()
}

test('an open bill shows what another desk does to it, and no form undoes that', async ({ page, shop }) => {
  await comeToDesk(page)
  const { roomid, billid } = (await roomsOf(page)).get('松风')!
  const id = Number(billid)
  await card(page, '松风').click()
  const room = dialog(page, '松风').first()
  await expect(room.getByText('6人')).toBeVisible()

  await press(page, '修改')
  const form = dialog(page, '修改消费单')
  await form.getByLabel('备注信息').fill('靠窗')
  const change = { Id: id, peoples: 9, memo: '', opuser: 12, billingtype: 3, password: '', roomid }
  await ask(page, 'Tea/UP_Bill', change)
  // Waiting for the 9 proves that the news has arrived before the form is sent. A field nobody
  // touched follows the other desk, the typed memo stays.
  await expect(form.getByLabel('顾客人数')).toHaveValue('9')
  await press(page, '修改')
  await expect(toast(page, '修改成功')).toBeVisible()
  const last = async () => (await shop.calls('Tea/UP_Bill')).at(-1)
  expect(await last()).toMatchObject({ peoples: 9, memo: '靠窗' })
  // nor what nobody has told yet
  await expect(form).toBeHidden()
  await page.route('**/api/Default/GetRoom*', route => route.abort())
  await press(page, '修改')
  await form.getByLabel('备注信息').fill('窗边')
  // With the board's requests aborted, the form can't learn of the 10 from there. What it sends
  // must still carry the 10 and the new memo, so it has to get the current bill another way before
  // it saves.
  await ask(page, 'Tea/UP_Bill', { ...change, peoples: 10 })
  await press(page, '修改')
  await expect.poll(last).toMatchObject({ peoples: 10, memo: '窗边' })
  await page.unroute('**/api/Default/GetRoom*')

  await ask(page, 'Tea/deliverpauseTime', { resumeTime: 20, id, pauseid: 0, roomid, state: 0 })
  await expect(room.getByRole('button', { name: '恢复计时', exact: true })).toBeVisible()
  await ask(page, 'Tea/DeliverRelatedMem', { memid: 0, vipname: '', billid: id })
  await expect(room.getByText('会员名称')).toBeHidden()
})

test('goods that were picked for a table do not vanish with it in silence', async ({ page, shop }) => {
  await comeToDesk(page)
  const rooms = await roomsOf(page)
  const told = page.getByRole('dialog', { name: '商品没有点单' })

  await pick(page, 'A1')
  const merge = { rooms: String(rooms.get('A1')!.roomid), destroomid: rooms.get('松风')!.roomid }
  await ask(page, 'Tea/mergebill', merge)
  await expect(told).toContainText('A1已合并到其他桌台，选好的商品没有点单：碧螺春×1')
  await press(page, '知道了')

  // while this desk heard nothing
  await pick(page, 'A5')
  await shop.drop()
  await ask(page, 'Tea/mergebill', { ...merge, rooms: String(rooms.get('A5')!.roomid) })
  // the bill's own dialog may notice first
  await expect(told).toContainText(/(A5已合并到其他桌台|桌台已经更新)，选好的商品没有点单：碧螺春×1/)
  await press(page, '知道了')

  await pick(page, 'B2')
  // The message alone has to do: the test makes no call that settles the bill, and the desk must
  // still say which goods were not ordered.
  await shop.push('Jiezhang', rooms.get('B2')!.roomid)
  await expect(told).toContainText('B2已结账，选好的商品没有点单：碧螺春×1')
  await press(page, '知道了')

  // what was asked about a table goes with it
  await card(page, '云栖').click()
  await press(page, '预结账')
  await expect(dialog(page, '提示')).toBeVisible()
  await shop.push('Jiezhang', rooms.get('云栖')!.roomid)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(await shop.calls('Tea/AddSelGoods')).toEqual([])
})

test('what was begun for a table does not reach the guests who sit there next', async ({ page, shop }) => {
  await comeToDesk(page)
  const rooms = await roomsOf(page)
  // Returns a function, so the boxes are ticked only when `begin` is called in the loop, with the
  // dialog open. They are ticked in the order of the names, first 临湖散座 and then A2.
  const chosen =
    (title: string, ...names: string[]) =>
    async () => {
      for (const name of names) await dialog(page, title).getByLabel(name, { exact: true }).check()
    }
  // Each line gives the table, the button that opens the dialog, what is begun in it, the button
  // that sends it and the endpoint that must stay quiet.
  const works = [
    ['A1', '更换桌台', chosen('更换台桌', '临湖散座', 'A2'), '确定', 'Tea/Trans'],
    ['A5', '合并账单', chosen('合并账单', '云栖'), '确定', 'Tea/mergebill'],
    ['B2', '修改', () => dialog(page, '修改消费单').getByLabel('备注信息').fill('靠窗'), '修改', 'Tea/UP_Bill']
  ] as const
  for (const [table, work, begin, main, path] of works) {
    await card(page, table).click()
    await press(page, work)
    await begin()
    // this desk sees nothing of it
    await page.route('**/api/Default/GetRoom*', route => route.abort())
    // `rooms` was read before the loop, so this is the bill that the dialog was opened for. A pass
    // of the loop changes its own table and 松风 only, so the entries of the later tables still
    // hold.
    const { roomid, billid } = rooms.get(table)!
    await ask(page, 'Tea/mergebill', { rooms: String(roomid), destroomid: rooms.get('松风')!.roomid })
    const opened = { roomid, billingtype: 1, peoples: 2, orderdate: '2026-01-01 10:00:00', opuser: 12 }
    await ask(page, 'Tea/deliverNewBill', { hours: 0, miniues: 0, model: { ...noGuest, ...opened } })
    // Counted after the merge above, which goes to the same endpoint as the second line of
    // `works`. Counting earlier would make the other desk's call look like one from the dialog.
    const sent = (await shop.calls(path)).length
    await press(page, main)
    await expect(toast(page, '桌台已经更新'), `${work} of bill ${billid}`).toBeVisible()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    expect(await shop.calls(path)).toHaveLength(sent)
    await page.unroute('**/api/Default/GetRoom*')
  }

  // nor does a bill move while nobody can tell whose it is
  await card(page, 'A1').click()
  await press(page, '更换桌台')
  await works[0][2]()
  await page.route('**/api/Tea/GetRoomBill', route => route.abort())
  await press(page, '确定')
  // the message may be an older one
  await expect(toast(page, '网络连接失败')).toBeVisible()
  // The enabled button shows that the failed attempt is over. Letting requests through before that
  // could let the first press succeed.
  await expect(page.getByRole('button', { name: '确定', exact: true })).toBeEnabled()
  await page.unroute('**/api/Tea/GetRoomBill')
  await press(page, '确定')
  await expect(toast(page, '转台成功')).toBeVisible()
  expect(await shop.calls('Tea/Trans')).toHaveLength(1)
})

test('what is meant for the guests at another table does not reach those who sit there next', async ({
  page,
  shop
}) => {
  await comeToDesk(page)
  const rooms = await roomsOf(page)
  const { roomid } = rooms.get('A5')!
  /** The guests of A5 join another table, and others sit down there. */
  const changeHands = async () => {
    // The table keeps its `roomid` and gets another bill, so a choice made by table alone would
    // now hit the wrong guests. This can be called again, as the new bill is then the one that
    // moves on.
    await ask(page, 'Tea/mergebill', { rooms: String(roomid), destroomid: rooms.get('云栖')!.roomid })
    const opened = { roomid, billingtype: 1, peoples: 2, orderdate: '2026-01-01 10:00:00', opuser: 12 }
    await ask(page, 'Tea/deliverNewBill', { hours: 0, miniues: 0, model: { ...noGuest, ...opened } })
  }
  const told = toast(page, 'A5现在是另一桌客人的账单，没有提交')

  await card(page, '松风').click()
  const goods = dialog(page, '松风').getByRole('row').filter({ hasText: '武夷大红袍' })
  await press(goods.first(), '转台')
  const move = dialog(page, '消费商品转台')
  await move.getByLabel('A5').check()
  await changeHands()
  await press(move, '确定转台')
  await expect(told).toBeVisible()
  // The refusal takes the tick away, so the new guests have to be chosen on purpose. Ticking again
  // is enough for the second press to go through.
  await expect(move.getByLabel('A5')).not.toBeChecked()
  expect(await shop.calls('Tea/deliverTranGoods')).toEqual([])
  await move.getByLabel('A5').check()
  await press(move, '确定转台')
  await expect(toast(page, '转台成功')).toBeVisible()
  // The older message must be gone, or the same check further down would pass on it.
  await expect(told).toBeHidden()

  await press(page, '合并账单')
  const merge = dialog(page, '合并账单')
  for (const name of ['A1', 'A5']) await merge.getByLabel(name, { exact: true }).check()
  // the board misses it
  await page.route('**/api/Default/GetRoom*', route => route.abort())
  await changeHands()
  await page.unroute('**/api/Default/GetRoom*')
  const sent = (await shop.calls('Tea/mergebill')).length
  await press(merge, '确定')
  await expect(told).toBeVisible()
  expect(await shop.calls('Tea/mergebill')).toHaveLength(sent)
  await merge.getByLabel('A5').check()
  await press(merge, '确定')
  await expect(toast(page, '合并成功')).toBeVisible()
  // A1 was ticked too at first, yet `rooms` is the id of A5 alone: the refusal cleared the whole
  // choice, and only what was ticked afterwards is merged.
  expect((await shop.calls('Tea/mergebill')).at(-1)).toMatchObject({ rooms: String(roomid) })
})

test('a booking follows another desk, and closes when it is gone', async ({ page }) => {
  await comeToDesk(page)
  const { roomid } = (await roomsOf(page)).get('兰亭')!
  await card(page, '兰亭').click()
  const sheet = dialog(page, '预订单')
  await press(page, '修改')
  const form = dialog(page, '修改预订')
  await form.getByLabel('备注信息').fill('生日')
  const [booking] = await ask(page, 'Tea/GetRoomBook_Bill', { roomid })
  await ask(page, 'Tea/deliverbook', { ...booking!, peoples: 11 })
  await expect(form.getByLabel('预订人数')).toHaveValue('11')
  await press(page, '确定预订')
  await expect(toast(page, '修改成功')).toBeVisible()
  await expect(sheet).toContainText('生日')
  await expect(sheet.getByText('11', { exact: true })).toBeVisible()

  // what was begun for it does not reach the guest who has booked the table next
  await press(page, '修改')
  await form.getByLabel('备注信息').fill('忌糖')
  // Replaces the booking by one for another guest at the same table. It waits until the sheet
  // shows the new name, so what follows tests a form that is still open for the old booking over a
  // sheet that has moved on.
  const rebook = async (preorderuser: string) => {
    const [{ Id, ...last } = booking!] = await ask(page, 'Tea/GetRoomBook_Bill', { roomid })
    await ask(page, 'Tea/CancelRoomBook', { Id: Number(Id) })
    await ask(page, 'Tea/deliverbook', { ...last, memid: 0, preorderuser, memo: '' })
    await expect(sheet).toContainText(preorderuser)
  }
  await rebook('周小满')
  await press(page, '确定预订')
  await expect(toast(page, '桌台现在是另一个预订')).toBeVisible()
  await press(form, '取消')
  await press(dialog(page, '提示'), '确定')
  await press(page, '转台')
  const move = dialog(page, '更换台桌')
  for (const name of ['临湖散座', 'A2']) await move.getByLabel(name, { exact: true }).check()
  await rebook('沈知秋')
  await press(move, '确定')
  await expect(toast(page, '桌台现在是另一个预订')).toBeVisible()
  await press(move, '取消')
  await press(dialog(page, '提示'), '确定')
  // Read back by the same room: the name is that of the second rebooking and the memo is empty, so
  // neither the typed memo nor the move reached it.
  const [next] = await ask(page, 'Tea/GetRoomBook_Bill', { roomid })
  expect(next).toMatchObject({ preorderuser: '沈知秋', memo: '' })

  await ask(page, 'Tea/CancelRoomBook', { Id: Number(next!.Id) })
  await expect(toast(page, '兰亭的状态刚刚在别处改变')).toBeVisible()
  await expect(sheet).toBeHidden()

  // nor does anybody sit down at a table that was booked meanwhile
  await card(page, '兰亭').click()
  await press(page, '开单')
  await ask(page, 'Tea/deliverbook', { ...next!, Id: 0 })
  await expect(card(page, '兰亭')).toContainText('预订')
  await press(page, '新增开单')
  await expect(toast(page, '桌台刚才被沈知秋预订')).toBeVisible()
})

test('one key loses nothing that was entered', async ({ page }) => {
  await login(page)
  await card(page, '菊圃').click()
  await press(page, '开单')
  const form = dialog(page, '消费开单')
  await form.getByLabel('关联会员').fill('清和')
  await expect(page.getByRole('option', { name: '王清和' })).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('option', { name: '王清和' })).toBeHidden()
  await expect(form).toBeVisible()
  await page.keyboard.press('Escape')
  await press(page, '继续编辑')
  await expect(dialog(page, '提示')).toBeHidden()
  await expect(form.getByLabel('关联会员')).toHaveValue('清和')
  await form.getByRole('button', { name: '关闭此对话框' }).click()
  await press(dialog(page, '提示'), '确定')
  await expect(form).toBeHidden()
})

test('a bill with prepaid money is not cancelled, a paused one can go on whatever waits for it', async ({ page }) => {
  await comeToDesk(page)
  const rooms = await roomsOf(page)
  await card(page, '荷塘').click()
  await press(page, '开单')
  await press(page, '新增开单')
  await dialog(page, '添加消费').getByRole('button', { name: '关闭此对话框' }).click()
  const { roomid } = rooms.get('荷塘')!
  const [room] = await ask(page, 'Default/GetRoomById', { Id: String(roomid) })
  const id = Number(room!.billid)
  await ask(page, 'Tea/AddPrePad', { orderid: id, paytype: '0', payvalue: 50, memo: '', dire: 1 })
  await expect(page.getByRole('tab', { name: /预付款.*50\.00/ })).toBeVisible()
  await press(page, '取消消费单')
  await expect(toast(page, '请退回预付款')).toBeVisible()

  // The `sv` locale writes a date as 2026-01-01 10:00:00, and the first 16 characters leave
  // 2026-01-01 10:00, here for one hour from now in local time.
  const yudate = new Date(Date.now() + 3_600_000).toLocaleString('sv').slice(0, 16)
  await ask(page, 'Tea/UpYujiezhangBill', { Id: id, yudate })
  const pause = { resumeTime: 20, id, pauseid: 0, roomid, state: 0 } as const
  await ask(page, 'Tea/deliverpauseTime', pause)
  await press(page, '恢复计时')
  await expect(card(page, '荷塘')).toContainText('开台时长')
})

test('a bill is opened for the member who was picked right before, however slow the line', async ({ page, shop }) => {
  await login(page)
  await shop.next('Member/GetSearchMemListForOne', { delay: 3000 })
  await card(page, '菊圃').click()
  await press(page, '开单')
  await dialog(page, '消费开单').getByLabel('关联会员').fill('清和')
  await page.getByRole('option', { name: '王清和' }).click()
  // Pressed right after the option, without waiting for anything, while the next member lookup is
  // held back for 3 seconds. The bill must not go out without the member because of that.
  await press(page, '新增开单')
  await expect(toast(page, '开单成功')).toBeVisible()
  expect(await shop.calls('Tea/deliverNewBill')).toMatchObject([{ model: { vipname: '王清和' } }])
})
