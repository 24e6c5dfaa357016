/*
 * Follows payments by a code on the customer's phone through success, refusal, silence, logout,
 * closed windows and interference from other desks. Each test opens a checkout and scans a code
 * whose name decides how the shop answers; queued answers, intercepted requests and the page clock
 * then force the awkward moments. The outcome is read from the notices on the page, from the
 * payments kept in IndexedDB and from the calls that reached the shop. Counting the scans and
 * saves shows that nobody is charged twice and no bill is saved twice.
 */
import type { Page } from '@playwright/test'
import { confirm, held, scan } from './bills'
import { checkOut, due, payBy, payByPhone, settle, success, yuanDue } from './checkout'
import { comeToDesk, roomsOf } from './desk'
import { ask, card, dialog as dialogOf, expect, login, press, restart, test, toast } from './shop'

/** Why payments are not saved, as the workstation remembers them. */
const notSaved = () =>
  new Promise<unknown[]>(resolve => {
    // This runs inside the page, so it can use nothing from the module around it. The result has
    // one entry for each kept payment; an empty array means that none is left to be saved.
    indexedDB.open('till').onsuccess = ({ target }) => {
      const { result: database } = target as IDBOpenDBRequest
      const payments = database.transaction('payments').objectStore('payments').getAll()
      payments.onsuccess = () => resolve(payments.result.map(({ reason }: { reason?: string }) => reason))
    }
  })

test.describe("a code on the customer's phone", () => {
  test.beforeEach(async ({ page }) => {
    // The clock has to be in place before the login loads the page, so that the page's timers run
    // on it and runFor can move them. It holds for the whole browser context, including windows
    // opened in it later.
    await page.clock.install()
    await login(page)
  })

  for (const [code, queries] of [
    ['paid', 0],
    ['wait3', 3]
  ] as const) {
    test(`${code}: settles the bill once`, async ({ page, shop }) => {
      const dialog = await checkOut(page, 'A1')
      await payByPhone(page, dialog, code)
      await confirm(page, shop, queries)
      await expect(success(page)).toContainText('￥150')
      const saves = await shop.calls('Tea/SaveBill')
      expect(saves).toHaveLength(1)
      expect(saves[0]!.log_no).toMatch(/^LOG/)
    })
  }

  test('refused: it is told in sight, nothing is paid, and the amount can be typed at once', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    // The queued answer serves the first round of the loop only. The second round gets the shop's
    // own answer to the code, which is why title and reason differ.
    await shop.next('Tea/ScanningMemeber', { body: { code: '0', result: '商户余额不足' } })
    for (const [title, reason] of [
      ['付款失败', '商户余额不足'],
      ['支付失败', '付款码已失效']
    ] as const) {
      await payByPhone(page, dialog, 'refuse')
      const told = page.getByRole('dialog', { name: title })
      await expect(told).toContainText(reason)
      await press(told, '确定')
      // The focus must be back in the amount without a click, ready for the next try.
      await expect(dialog.getByLabel('请输入微信支付金额')).toBeFocused()
    }
    await expect(due(dialog)).toHaveText('150.00元')
    expect(await shop.calls('Tea/SaveBill')).toEqual([])
  })

  test('never: is told as unknown before anybody is charged again', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'never')
    await confirm(page, shop, 10)
    await expect(held(page, '付款结果未知，请先核实')).toContainText('A1 微信150元')
    // Six more seconds pass on the page and the count of queries stays at ten, so the asking has
    // really ended and not just paused.
    await page.clock.runFor(6000)
    expect(await shop.calls('Tea/tradequery')).toHaveLength(10)
    await expect(due(dialog)).toHaveText('150.00元')

    await dialog.getByRole('button', { name: '微信' }).click()
    await expect(page.getByText(/A1 微信150元没有结果，客户可能已经付款/)).toBeVisible()
    await press(page, '取消')
    // Declining the question must not lead on to the field for the code, and the single scan
    // counted below is the one from before.
    await expect(page.getByPlaceholder('请输入条形码')).toBeHidden()
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })

  test('without an outcome: whoever pays cash instead is asked about it, once', async ({ page, shop }) => {
    await shop.next('Tea/ScanningMemeber', { drop: true })
    const dialog = await checkOut(page, 'A1')
    await dialog.getByRole('button', { name: '微信' }).click()
    await scan(page, 'paid')
    await expect(held(page, '付款结果未知，请先核实')).toContainText('A1 微信150元')
    await payBy(dialog, '现金', '150')
    await settle(dialog)
    await expect(page.getByText(/A1 微信150元没有结果，客户可能已经付款/)).toBeVisible()
    // Cash covers the bill at this point, yet nothing may be saved until the question about the
    // phone payment has been answered.
    expect(await shop.calls('Tea/SaveBill')).toEqual([])
    await press(page, '没有付款，重新收款')
    await expect(success(page)).toBeVisible()
    // The answer also clears the notice, so the doubtful payment is not brought up again.
    await expect(held(page, '付款结果未知')).toHaveCount(0)
  })

  test('paid after the checkout was closed: the bill is settled all the same', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'wait9')
    // The text shows that the payment is under way. Only then does closing the dialog leave a
    // payment behind that still awaits its result.
    await expect(dialog.getByText('用户支付中，请等待')).toBeVisible()
    await page.keyboard.press('Escape')
    await expect(dialog).toBeHidden()
    await press(dialogOf(page, 'A1'), '结账')
    await expect(page.getByText(/还有一笔付款在等待结果/)).toBeVisible()
    await confirm(page, shop, 9)
    await expect(success(page)).toBeVisible()
    await expect(card(page, 'A1')).toContainText('空闲')
    expect(await shop.calls('Tea/SaveBill')).toHaveLength(1)
  })

  test('paid for a bill that another desk has settled meanwhile: is told', async ({ page, shop, browser }) => {
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'wait9')
    // A new context shares no storage with the first one, so it stands for another workstation
    // that can learn of the payment only through the shop. The installed clock does not reach it
    // either.
    const context = await browser.newContext()
    const other = await context.newPage()
    await login(other, 'lead')
    const theirs = await checkOut(other, 'A1')
    await payBy(theirs, '现金', '150')
    await settle(theirs)
    await press(other, '没有付款，继续收款')
    await expect(success(other)).toBeVisible()
    await context.close()
    await expect(dialog).toBeHidden()
    // The result arrives after the other desk has settled the bill with cash. The money can no
    // longer go on it, so the notice has to give its serial number.
    await confirm(page, shop, 9)
    await expect(held(page, /A1 微信150元，流水号 LOG.*账单已结账/)).toBeVisible()
  })

  test('under way in another window: no cash is taken beside it, and a late refusal says whose it was', async ({
    page,
    shop,
    context
  }) => {
    const dialog = await checkOut(page, 'A1')
    let refuse = () => {}
    // The request never reaches the shop. It stays open until refuse is called, which keeps the
    // payment under way for as long as the second window needs.
    await page.route('**/api/Tea/ScanningMemeber', async route => {
      await new Promise<void>(resolve => (refuse = resolve))
      await route.fulfill({ json: { code: '0', result: '商户余额不足' } })
    })
    await dialog.getByRole('button', { name: '微信' }).click()
    await scan(page, 'paid')
    await expect(dialog.getByText('用户支付中，请等待')).toBeVisible()
    // A page of the same context shares IndexedDB and local storage with the first, so it acts as
    // a second window on the same workstation.
    const other = await context.newPage()
    await login(other, 'lead')
    const theirs = await checkOut(other, 'A1')
    await payBy(theirs, '现金', '150')
    await settle(theirs)
    await expect(toast(other, 'A1已经在这台电脑的另一个窗口收款')).toBeVisible()
    expect(await shop.calls('Tea/SaveBill')).toEqual([])

    await press(dialog, '关闭此对话框')
    await press(dialogOf(page, 'A1'), '关闭此对话框')
    // No dialog is left in which the refusal could be shown, so the notice has to name the room
    // and the amount by itself.
    await expect(page.getByRole('dialog')).toHaveCount(0)
    refuse()
    await expect(held(page, 'A1 微信150元：商户余额不足')).toBeVisible()
  })

  test('paid after a logout: nothing is saved elsewhere, and the next login tells of it', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    let isPaid = () => {}
    await page.route('**/api/Tea/ScanningMemeber', async route => {
      // The shop handles the scan right away and only its answer is kept from the page. The
      // customer has thus paid while the page still waits.
      const response = await route.fetch()
      await new Promise<void>(resolve => (isPaid = resolve))
      await route.fulfill({ response })
    })
    await dialog.getByRole('button', { name: '微信' }).click()
    await scan(page, 'paid')
    // The logout has to come after the shop has received the scan, otherwise there would be no
    // payment to come back to.
    await expect.poll(() => shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
    await press(dialog, '关闭此对话框')
    await press(dialogOf(page, 'A1'), '关闭此对话框')
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await page.locator('header .user').click()
    await page.getByRole('menuitem', { name: '退出登录' }).click()
    await page.waitForURL('**/#/login')

    // another shop has a bill of the same number
    await login(page, 'longjing')
    isPaid()
    // The record is kept with the logout as its reason although another shop is logged in by now.
    // The check after it makes sure that this shop is told nothing.
    await expect.poll(() => page.evaluate(notSaved)).toEqual(['付款完成时已经退出登录'])
    await expect(held(page, '款已收到')).toHaveCount(0)
    await login(page, 'lead')
    await expect(held(page, '款已收到，账单还没有保存')).toContainText('A1 微信150元')
    // No save may have been sent at all: under the other login it could have settled the bill with
    // the same number there.
    expect(await shop.calls('Tea/SaveBill')).toEqual([])
  })

  test('refused after a logout: nobody hears of it in another shop, and the next login knows', async ({
    page,
    shop
  }) => {
    await comeToDesk(page, 'lead')
    let refuse = () => {}
    await page.route('**/api/Tea/SaveBill', async route => {
      await new Promise<void>(resolve => (refuse = resolve))
      await route.fulfill({ json: { code: '0', result: '系统繁忙' } })
    })
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    // The payment is written down before the result of the save is known, so it would survive if
    // that result never came.
    await expect.poll(() => page.evaluate(notSaved)).toEqual(['还没有收到保存的结果'])
    await shop.push('Jiaoban', 15)
    await page.waitForURL('**/#/login')
    await login(page, 'longjing')
    refuse()
    // The late refusal replaces the earlier reason in the record, while the shop that is logged in
    // now must not see it.
    await expect.poll(() => page.evaluate(notSaved)).toEqual(['系统繁忙'])
    await expect(page.getByText('系统繁忙')).toHaveCount(0)
    await login(page, 'lead')
    await expect(held(page, '款已收到，账单还没有保存')).toContainText('A1 微信150元')
  })

  test('paid while another desk merges the bill: the money goes with it', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'wait9')
    const rooms = await roomsOf(page)
    // The bill of A1 goes into that of A5: rooms takes the numbers to be merged as text, and
    // destroomid names the room whose bill remains.
    const merge = { rooms: String(rooms.get('A1')!.roomid), destroomid: rooms.get('A5')!.roomid }
    await ask(page, 'Tea/mergebill', merge)
    await expect(dialog).toBeHidden()
    await confirm(page, shop, 9)
    // The payment was made for a bill that is gone by the time it succeeds, so it is kept as
    // unsaved money and counted when A5 is checked out.
    await expect(held(page, '款已收到，账单还没有保存')).toContainText('A1 微信150元')
    await checkOut(page, 'A5')
    // 154 and 48, of which 150 are paid
    await expect(due(dialog)).toHaveText('52.00元')
  })

  test('paid while the window was closed: the next one begins with the money', async ({ page, shop, context }) => {
    await payByPhone(page, await checkOut(page, 'A1'), 'wait2')
    // Closing before this message could cut off the scan itself. Once it shows, the payment is
    // under way and the next window has something to take over.
    await expect(toast(page, '用户支付中，请等待')).toBeVisible()
    await page.close()
    const next = await context.newPage()
    await login(next)
    // The new window has to carry on asking for the result, without a new scan.
    await confirm(next, shop, 2)
    await expect(held(next, '款已收到，账单还没有保存')).toContainText('A1 微信150元')
    const dialog = await checkOut(next, 'A1')
    // No payment is entered here. The bill can be settled only because the kept money already
    // covers it.
    await settle(dialog)
    await expect(success(next)).toContainText('￥150')
    await expect(held(next, '款已收到')).toHaveCount(0)
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })

  test('saved while the window was closed: its bill tells, and nobody has to', async ({ page, shop }) => {
    // The shop receives the request and saves the bill, but the page never gets the answer, as the
    // route is neither fulfilled nor continued.
    await page.route('**/api/Tea/SaveBill', route => route.fetch().then(() => {}))
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect.poll(() => shop.calls('Tea/SaveBill')).toHaveLength(1)
    expect(await page.evaluate(notSaved)).toHaveLength(1)
    await page.reload()
    await expect(card(page, 'A1')).toContainText('空闲')
    // After the reload the record disappears without any press, because the settled bill already
    // carries the payment.
    await expect.poll(() => page.evaluate(notSaved)).toEqual([])
    await expect(held(page, '款已收到')).toHaveCount(0)
  })

  test('not saved when the window closed: minutes later its bill tells, and one press saves', async ({
    page,
    shop
  }) => {
    // Here the request fails before it reaches the shop. The page cannot tell this from a lost
    // answer, so its notice says only that the bill may have been saved.
    await page.route('**/api/Tea/SaveBill', route => route.abort())
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    const told = held(page, '款已收到，账单可能已经保存')
    await expect(told).toBeVisible()
    // The block has to be lifted before the restart, or the later save would fail as well.
    await page.unroute('**/api/Tea/SaveBill')
    await restart(page)
    await expect(told).toBeVisible()
    const dialog = await checkOut(page, 'A1')
    // it may still be on its way
    await settle(dialog)
    await expect(dialogOf(page, '提示')).toContainText('请过两分钟再提交')
    await press(dialogOf(page, '提示'), '取消')
    // This is ten seconds more than the two minutes that the message asks for, so the next attempt
    // goes through.
    await page.clock.runFor(130_000)
    await settle(dialog)
    await expect(success(page)).toContainText('￥150')
    await expect(told).toBeHidden()
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })

  test('saved together while the window was closed: their bill tells of both payments', async ({ page, shop }) => {
    await shop.next('Tea/SaveBill', { body: { code: '1', result: { status: 0, msg: '服务器忙' } } })
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect(held(page, '款已收到')).toBeVisible()
    await restart(page)
    const rooms = await roomsOf(page)
    const merge = { rooms: String(rooms.get('A5')!.roomid), destroomid: rooms.get('A1')!.roomid }
    // A5 is merged into A1, which already has a payment that was refused. The larger bill needs a
    // second payment for the rest.
    await ask(page, 'Tea/mergebill', merge)
    await page.route('**/api/Tea/SaveBill', route => route.fetch().then(() => {}))
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    // The first save was refused and the second one reached the shop with its answer lost, so both
    // records are still waiting when the page restarts.
    await expect.poll(() => shop.calls('Tea/SaveBill')).toHaveLength(2)
    await restart(page)
    await expect(card(page, 'A1')).toContainText('空闲')
    // Both records have to go: the one saved bill accounts for the earlier payment as well as for
    // the later one.
    await expect.poll(() => page.evaluate(notSaved)).toEqual([])
  })

  test('paid but not saved: stays paid, also after the page has started anew', async ({ page, shop }) => {
    await shop.next('Tea/SaveBill', { body: { code: '1', result: { status: -1, msg: '系统繁忙' } } })
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'paid')
    const told = held(page, '款已收到，账单还没有保存')
    await expect(told).toContainText(/微信150元，流水号 LOG\d+。系统繁忙/)
    // Ten minutes on the page's clock must not close a checkout that holds money.
    await page.clock.runFor(10 * 60_000)
    await expect(dialog).toBeVisible()

    // the money outlives another login and another shop in between
    await login(page, 'ware')
    await expect(told).toBeHidden()
    await login(page)
    await expect(told).toBeVisible()
    await checkOut(page, 'A1')
    await expect(due(dialog)).toHaveText('0.00元')
    // The bill can no longer be waived as a whole once money for it has been received.
    await expect(dialog.getByText('免单', { exact: true })).toBeDisabled()
    await settle(dialog)
    await expect(success(page)).toContainText('￥150')
    await expect(told).toBeHidden()
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })
})

/** Another desk takes the first line off a room's bill. */
async function cancelLine(page: Page, room: string) {
  const { roomid } = (await roomsOf(page)).get(room)!
  const { detail } = await ask(page, 'Tea/GetRoomBill', { roomids: roomid })
  // The bill must have at least one line. The total of the cancelled line is returned because the
  // caller expects exactly that amount back.
  const { id, bill_id, quantity: qty, total } = detail![0]!
  await ask(page, 'Tea/delgoods', { password: '6666', qty, id, bill_id, roomid })
  return { bill_id, total }
}

test('a bill that shrinks after its payment gives the rest back', async ({ page, browser }) => {
  await login(page)
  const dialog = await checkOut(page, 'A5')
  const paid = await yuanDue(dialog)
  // The line goes after the amount due was read and before the code is scanned. The customer
  // therefore pays the old amount, which is too much by the total of this line.
  const { bill_id, total } = await cancelLine(page, 'A5')
  await payByPhone(page, dialog, 'paid')
  await expect(page.getByText(`已收到的扫码付款比应付金额多${total}元`)).toBeVisible()
  // another desk hears of the money before it takes any
  const context = await browser.newContext()
  const other = await context.newPage()
  await login(other, 'lead')
  await checkOut(other, 'A5')
  await expect(toast(other, '另一收银台正在结账')).toBeVisible()
  await context.close()
  await press(page, '知道了')
  await press(dialogOf(page, 'A5'), '结账')
  await press(dialogOf(page, '添加预付款'), '重新保存')
  // The whole payment now counts as prepaid, so the amount offered for return starts from all of
  // it and not from the surplus.
  await expect(dialog.getByLabel('金额')).toContainText(`预付款:-退回${paid.toFixed(2)}元`)
  await press(dialog, '-退回')
  await page.getByText('现金', { exact: true }).last().click()
  await press(dialogOf(page, '退回预付款'), '确定')
  await expect(dialog.getByRole('button', { name: '-退回' })).toBeHidden()
  await settle(dialog)
  await expect(success(page)).toBeVisible()
  const { pay } = await ask(page, 'Tea/PrintBill_ById', { id: bill_id })
  // The surplus is entered as negative cash beside the full phone payment, so the two add up to
  // what the smaller bill costs.
  expect(pay!.map(({ paytypename, paymoney }) => [paytypename, paymoney])).toEqual([
    ['微信', paid],
    ['现金', -total]
  ])
})

test('what is too much on a bill that was rounded off is told as it is given back', async ({ page }) => {
  await login(page)
  const dialog = await checkOut(page, '松风')
  await expect(due(dialog)).toHaveText('282.00元')
  await cancelLine(page, '松风')
  await payByPhone(page, dialog, 'paid')
  // of 330.60 that are left 100 were prepaid before
  await expect(page.getByText('已收到的扫码付款比应付金额多51.4元')).toBeVisible()
  await press(page, '知道了')
  await press(dialogOf(page, '松风'), '结账')
  await press(dialogOf(page, '添加预付款'), '重新保存')
  await press(dialog, '-退回')
  // Of the 330.60 the 100 prepaid are taken off, which leaves 230.60. As 282.00 were paid by
  // phone, 51.40 is too much, and the field must already hold it.
  await expect(dialogOf(page, '退回预付款').getByRole('textbox').first()).toHaveValue('51.4')
})

test('nobody is charged for a bill that is settled, or that nobody knows of', async ({ page, shop, context }) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  // The state of the bill is asked for before a charge. When that question gets no answer, the
  // code must not be sent on.
  await shop.next('Tea/GetBillRoom', { drop: true })
  await dialog.getByRole('button', { name: '微信' }).click()
  const code = page.getByPlaceholder('请输入条形码')
  await code.fill('paid')
  await code.press('Enter')
  await expect(toast(page, '没有查到账单的状态，没有收款')).toBeVisible()

  const other = await context.newPage()
  await login(other, 'lead')
  const theirs = await checkOut(other, 'A1')
  // this desk is cut off while the other one settles the bill, and hears of it from nobody
  await page.route('**/api/Default/**', route => route.abort())
  await payBy(theirs, '现金', '150')
  await settle(theirs)
  await press(other, '没有付款，继续收款')
  await expect(success(other)).toBeVisible()
  await code.fill('paid')
  await page.keyboard.press('Enter')
  await expect(toast(page, '账单已经结账或转走，没有收款')).toBeVisible()
  // Neither of the two attempts may have become a charge.
  expect(await shop.calls('Tea/ScanningMemeber')).toEqual([])
})
