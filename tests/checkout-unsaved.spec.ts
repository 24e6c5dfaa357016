/*
 * Covers money that was received by phone while saving the bill failed: how it is remembered, who
 * is told of it and how it counts later. Most tests let the shop refuse one save, pay with a code
 * that succeeds, and then come back to the bill after a restart, in another window or at another
 * desk. A refusal is used up by the next save, so the one after it can pass. The number of scans
 * shows throughout whether a customer was charged again.
 */
import type { Page } from '@playwright/test'
import { held, scan } from './bills'
import { checkOut, due, payBy, payByPhone, settle, success, yuanDue } from './checkout'
import { comeToDesk, roomsOf } from './desk'
import { ask, card, dialog as dialogOf, expect, login, press, restart, test, toast } from './shop'

test('what lay beside money that was taken comes back with it, after a refusal and a reload', async ({
  page,
  shop
}) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  await dialog.getByRole('textbox', { name: '手动优惠' }).fill('5')
  await payBy(dialog, '现金', '50')
  await shop.next('Tea/SaveBill', { body: { code: '1', result: { status: 0, msg: '服务器忙' } } })
  // Of the 150 on the bill 5 are given as a discount and 50 are paid in cash, so the phone pays
  // the remaining 95.
  await payByPhone(page, dialog, 'paid')
  await expect(held(page, '服务器忙')).toBeVisible()
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows: [] } } })
  await page.reload()
  await checkOut(page, 'A1')
  await expect(dialog.getByLabel('请输入现金')).toHaveValue('50')
  await expect(due(dialog)).toHaveText('0.00元')
  await settle(dialog)
  await expect(success(page)).toContainText('￥145')
  // The first save is the refused one and is skipped. The second must hold both payments, 95 and
  // 50, which make up the 145 shown.
  const [, save] = await shop.calls('Tea/SaveBill')
  expect(JSON.parse(save!.paytypes).map(({ realValue }: { realValue: number }) => realValue)).toEqual([95, 50])
  expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
})

test.describe('money that was taken and not saved', () => {
  test.beforeEach(async ({ page, shop }) => {
    await login(page)
    // Queued after the login, this meets the first save of each test, whichever desk or window
    // sends it.
    await shop.next('Tea/SaveBill', { body: { code: '1', result: { status: 0, msg: '服务器忙' } } })
  })
  const paidOn = async (page: Page, id: number) =>
    (await ask(page, 'Tea/PrintBill_ById', { id })).pay!.map(({ paytypename, paymoney }) => [paytypename, paymoney])
  const told = (page: Page) => held(page, '款已收到')

  test('another desk that charges once more is told first, and settles with its own', async ({
    page,
    shop,
    browser
  }) => {
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect(told(page)).toBeVisible()
    // A second save is lost without an answer, which turns a clear refusal into a bill that may
    // have been saved.
    await shop.next('Tea/SaveBill', { drop: true })
    await settle(dialogOf(page, '结账'))
    await expect(held(page, '账单可能已经保存')).toBeVisible()
    await press(dialogOf(page, '结账'), '关闭此对话框')
    await expect(dialogOf(page, '结账')).toBeHidden()

    const context = await browser.newContext()
    const other = await context.newPage()
    await login(other, 'lead')
    await (await checkOut(other, 'A1')).getByRole('button', { name: '微信' }).click()
    await expect(dialogOf(other, '提示')).toContainText('另一收银台正在结账')
    await expect(other.getByPlaceholder('请输入条形码')).toBeHidden()
    // The question only warns. The other desk can insist and charge, which leads to two payments
    // for one bill.
    await press(other, '没有付款，继续收款')
    await scan(other, 'refuse')
    await press(other, '确定')
    // that answer holds for this checkout
    await press(dialogOf(other, '结账'), '微信')
    await scan(other, 'paid')
    await expect(success(other)).toBeVisible()
    await context.close()

    // 300 taken and 150 saved: that of this desk has to be given back
    await restart(page)
    // A settled bill is not enough to clear the notice. It was settled with the payment of the
    // other desk, so the one taken here is still open.
    await expect(told(page)).toContainText(/微信150元，流水号 LOG.*页面关闭时还没有确认保存/)
    // The three scans are the first payment here, then the refused code and the paid one at the
    // other desk.
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(3)
  })

  test('another desk hears of it before it takes cash or merges the bill, until somebody has seen to it', async ({
    page,
    shop,
    browser
  }) => {
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect(told(page)).toBeVisible()
    await press(dialogOf(page, '结账'), '关闭此对话框')
    await expect(dialogOf(page, '结账')).toBeHidden()
    await press(dialogOf(page, 'A1'), '关闭此对话框')

    const context = await browser.newContext()
    const other = await context.newPage()
    await comeToDesk(other, 'lead')
    const question = dialogOf(other, '提示')
    const theirs = await checkOut(other, 'A1')
    await payBy(theirs, '现金', '150')
    await settle(theirs)
    await expect(question).toContainText('另一收银台正在结账')
    await press(question, '取消')
    // The restart drops the checkout with its cash, so the merge that follows begins from the
    // overview of the rooms.
    await restart(other)
    await card(other, 'A5').click()
    await press(other, '合并账单')
    await dialogOf(other, '合并账单').getByRole('checkbox', { name: 'A1' }).check()
    await press(dialogOf(other, '合并账单'), '确定')
    await expect(question).toContainText('A1正在另一收银台结账，客户可能已经付款')
    await press(question, '取消')
    expect(await shop.calls('Tea/mergebill')).toEqual([])
    expect(await shop.calls('Tea/deliverResumeTime')).toEqual([])

    await press(told(page), '关闭')
    await press(page, '已经处理，不再提醒')
    // This call was absent while the money was open and goes out once somebody has confirmed that
    // it is dealt with. The other desk can then settle without being asked.
    await expect.poll(() => shop.calls('Tea/deliverResumeTime')).toHaveLength(1)
    await restart(other)
    await payBy(await checkOut(other, 'A1'), '现金', '150')
    // A locator is looked up anew at each use, so the one from before the restart finds the new
    // checkout.
    await settle(theirs)
    await expect(success(other)).toBeVisible()
    await context.close()
  })

  test('a checkout that was open when another window left it behind counts it, and charges nobody', async ({
    page,
    shop,
    context
  }) => {
    const pays = await checkOut(page, 'A1')
    const other = await context.newPage()
    await login(other, 'lead')
    // This checkout is opened before the money is taken, so it cannot have read the payment when
    // it opened and has to find it later.
    const dialog = await checkOut(other, 'A1')
    await payByPhone(page, pays, 'paid')
    await expect(told(page)).toBeVisible()
    await page.close()
    // The whole block is repeated until the amount due is zero, as the time at which this window
    // takes over the payment is not fixed. The short timeouts keep a round from using up the test
    // when a button is not there.
    await expect(async () => {
      await dialog.getByRole('button', { name: '微信' }).click({ timeout: 1000 })
      // it is asked once
      const denial = other.getByRole('button', { name: '没有付款，继续收款' })
      // In rounds where the question does not appear the click fails, and that failure is
      // swallowed on purpose.
      await denial.click({ timeout: 1000 }).catch(() => {})
      await expect(due(dialog)).toHaveText('0.00元', { timeout: 1000 })
    }).toPass()
    await settle(dialog)
    await expect(success(other)).toContainText('￥150')
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })

  test('of two bills that are merged, all of it counts', async ({ page, shop }) => {
    const rooms = await roomsOf(page)
    const [part, main] = ['A1', 'A5'].map(name => rooms.get(name)!)
    // This adds a second refusal to the one queued before each test, so the payments for both
    // rooms stay unsaved.
    await shop.next('Tea/SaveBill', { body: { code: '1', result: { status: 0, msg: '服务器忙' } } })
    for (const [at, room] of ['A1', 'A5'].entries()) {
      await payByPhone(page, await checkOut(page, room), 'paid')
      // One notice is expected after A1 and two after A5, and each restart has to keep them all.
      await expect(told(page)).toHaveCount(at + 1)
      await restart(page)
      await expect(told(page)).toHaveCount(at + 1)
    }
    await ask(page, 'Tea/mergebill', { rooms: String(part!.roomid), destroomid: main!.roomid })
    const dialog = await checkOut(page, 'A5')
    // the activity holds for the main bill alone, and whoever may give discounts can waive the difference
    await expect(due(dialog)).toHaveText('4.00元')
    await dialog.getByRole('textbox', { name: '手动优惠' }).fill('4')
    await settle(dialog)
    await expect(success(page)).toContainText('￥198')
    // The 150 and 48 that were taken separately end up as a single entry of 198. With the 4 that
    // were waived this makes 202 for the merged bill.
    expect(await paidOn(page, Number(main!.billid))).toEqual([['微信', 198]])
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(2)
  })

  test('the discount that it was taken with stands, whoever saves it, and what was due since can be waived', async ({
    page,
    shop
  }) => {
    const dialog = await checkOut(page, '松风')
    await dialog.getByRole('textbox', { name: '手动优惠' }).fill('60')
    const paid = await yuanDue(dialog)
    await payByPhone(page, dialog, 'paid')
    await expect(told(page)).toBeVisible()
    await login(page, 'cashier')
    await expect(told(page)).toContainText('这笔款由沈岚收取')
    await checkOut(page, '松风')
    // The discount of 60 is more than this login may give, yet it stands because the payment was
    // taken with it.
    await expect(due(dialog)).toHaveText('0.00元')
    await restart(page)
    await shop.clock(75)
    await checkOut(page, '松风')
    const more = await yuanDue(dialog)
    // The difference has to exceed the cashier's limit of 30. Otherwise the refusal below would
    // not show that the limit applies to what is added to the 60.
    expect(more).toBeGreaterThan(30)
    await dialog.getByRole('textbox', { name: '手动优惠' }).fill(String(60 + more))
    await expect(toast(page, '手动优惠金额超过了授权范围:30元')).toBeVisible()
    await expect(due(dialog)).toHaveText(`${more.toFixed(2)}元`)

    await login(page)
    await checkOut(page, '松风')
    await dialog.getByRole('textbox', { name: '手动优惠' }).fill(String(60 + more))
    await settle(dialog)
    // The other login may waive the difference, so the sum settled is still what the customer paid
    // at first.
    await expect(success(page)).toContainText(`￥${paid}`)
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })

  async function denyStorage(page: Page, isFull: boolean) {
    // The script runs before the page's own code on each load, so it takes effect only with the
    // restart below. It is executed in the page, which is why the flag is passed as an argument.
    await page.addInitScript(isFull => {
      IDBFactory.prototype.open = () => {
        throw new DOMException('denied')
      }
      const setItem = Storage.prototype.setItem
      Storage.prototype.setItem = function (key, value) {
        // Local and session storage share this prototype. Only writes to the local one may fail,
        // and those to session storage still go through.
        if (isFull && this === localStorage) throw new DOMException('full', 'QuotaExceededError')
        setItem.call(this, key, value)
      }
    }, isFull)
    await restart(page)
  }

  for (const { where, isFull } of [
    { where: 'in the spare store where the database is denied', isFull: false },
    { where: 'nowhere, and the window warns and asks before it closes', isFull: true }
  ])
    test(`is kept ${where}`, async ({ page }) => {
      await denyStorage(page, isFull)
      const dialog = await checkOut(page, 'A1')
      await payByPhone(page, dialog, 'paid')
      await expect(held(page, '服务器忙')).toBeVisible()
      // dispatchEvent returns false when a listener has cancelled the event, which is how a page
      // asks before it closes. That is expected only where the money could not be stored.
      const leaves = page.evaluate(() => dispatchEvent(new Event('beforeunload', { cancelable: true })))
      expect(await leaves).toBe(!isFull)
      await expect(held(page, '收款记录存不到这台电脑上')).toHaveCount(isFull ? 1 : 0)
      // A stored payment must also be found after another login. Where nothing could be stored,
      // only the checkout that is still open knows of the money, so it is not left.
      if (!isFull) {
        await login(page, 'lead')
        await checkOut(page, 'A1')
      }
      await expect(due(dialog)).toHaveText('0.00元')
      await settle(dialog)
      await expect(success(page)).toContainText('￥150')
      await expect(held(page, /收款记录存不到|款已收到/)).toHaveCount(0)
    })

  test('a change of shop that would forget it asks about that, and once', async ({ page }) => {
    await denyStorage(page, true)
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect(held(page, '收款记录存不到这台电脑上')).toBeVisible()
    await press(dialogOf(page, '结账'), '关闭此对话框')
    await expect(dialogOf(page, '结账')).toBeHidden()
    await page.keyboard.press('Escape')
    const more: string[] = []
    // Boxes of the browser itself are collected and accepted, since an unanswered one would block
    // the page. The list must stay empty: the question in the page is the only one, and no second
    // one follows as the shop changes.
    page.on('dialog', box => {
      more.push(box.type())
      void box.accept()
    })
    const shop = page.getByRole('button', { name: '切换店铺' })
    const change = async (answer: string) => {
      await shop.click()
      await page.getByRole('menuitem', { name: '龙井店' }).click()
      await expect(dialogOf(page, '提示')).toContainText('收到的款还没有保存，切换后就不会再提醒')
      await press(page, answer)
    }
    await change('留在本店')
    // Staying keeps the notice, and the next attempt to change has to ask again.
    await expect(told(page)).toBeVisible()
    await change('切换')
    await expect(shop).toHaveText('山岚茶舍·龙井店')
    expect(more).toEqual([])
  })
})
