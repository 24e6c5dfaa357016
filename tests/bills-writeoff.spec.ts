/*
 * Works through the hung-bill list at `/gdreport` in a browser and settles bills there by cash, by
 * phone or several at once. The tests compare what the page shows with what the bill holds, read
 * through `detailOf`, and with the requests that `shop.calls` recorded. `settle` and `reopen`
 * stand in for another desk: they send requests directly, without touching the form that is open,
 * so its figures go stale. Order matters throughout: debts are read before they are paid, and a
 * failure or delay is arranged before the press that meets it.
 */
import type { Page } from '@playwright/test'
import { confirm, detailOf, held, scan } from './bills'
import { daysAgo, testList } from './lists'
import { ask, dialog, expect, login, loseAnswer, meetNext, press, restart, test, toast } from './shop'

// `first` is the request expected when the list opens, from seven days ago up to today. A filter
// gives the field, what is entered and the part of the request that changes with it; `' 李明月 '` has
// blanks around it, which must not reach `billcode`.
testList('/gdreport', {
  endpoint: 'BiLLReport/GetcheckoutBills',
  first: {
    st: daysAgo(7),
    ed: daysAgo(0),
    staffid: 0,
    pagesize: 20,
    pageindex: 1,
    state: '2',
    cateid: 0,
    roomid: 0,
    billcode: '',
    memid: 0
  },
  filters: [
    ['操作员', '林晓', { staffid: 13 }],
    ['单号、会员名称、手机号', ' 李明月 ', { billcode: '李明月' }],
    ['日期起', daysAgo(30), { st: daysAgo(30) }]
  ],
  paging: ['pageindex', 'pagesize']
})

/**
 * A locator is looked up anew at each use, so one `rowOf` result can be counted before and after a
 * bill leaves the table. The text may stand anywhere in the row.
 */
const rowOf = (page: Page, text: string | RegExp) => page.locator('.el-table__body tr').filter({ hasText: text })
/**
 * Reduces the payment lines to pairs of name and amount. Their order is kept, so `toEqual` fails
 * on a changed order as well as on an extra line.
 */
const payments = async (page: Page, id: number) =>
  (await detailOf(page, id)).pay.map(({ paytypename, paymoney }) => [paytypename, paymoney])
/**
 * Tests compare two readings instead of fixed sums, because the figures may already hold other
 * takings.
 */
const figures = async (page: Page) => (await ask(page, 'Tea/GetJiaoBan', { ed: '' })).realdata[0]!

// 李明月 owes 209.6 on bill 5
test('a hung bill is settled in cash and by phone, though the form was closed meanwhile', async ({ page, shop }) => {
  // Has to come before the page starts its timers, since `confirm` later moves this clock forward
  // to bring on the payment queries.
  await page.clock.install()
  await login(page)
  const before = await figures(page)
  await page.goto('#/gdreport')
  await rowOf(page, '李明月').getByRole('button').first().click()
  const detail = dialog(page, '兰亭')
  await expect(detail).toContainText(/挂单员工：林晓.*是否挂单：是/)
  await expect(detail.getByRole('button', { name: '反结账', exact: true })).toBeHidden()
  await press(detail, '销账')

  const form = dialog(page, '销账')
  // Cash for the whole 209.6 leaves nothing for the phone, so `微信` must open no scan and the form
  // keeps its `销账` button.
  await form.getByPlaceholder('请输入现金').fill('209.6')
  await press(form, '微信')
  await expect(toast(page, '已由现金209.60元付清')).toBeVisible()
  await expect(form.getByRole('button', { name: '销账' })).toBeVisible()
  // With 50 in cash the phone is asked for 209.6 − 50 = 159.6, the amount that the bill must show
  // in the end.
  await form.getByPlaceholder('请输入现金').fill('50')
  await press(form, '微信')
  await scan(page, 'refuse')
  await expect(toast(page, '付款码已失效')).toBeVisible()
  await expect(form.getByRole('button', { name: '销账' })).toBeHidden()
  await press(form, '扫码收款')
  await scan(page, 'wait3')
  await expect(form.getByText('用户支付中，请等待')).toBeVisible()
  // Closing the form does not end the payment that is waiting. `销账` must therefore refuse to start
  // another one, or the customer could pay twice.
  await press(form, '取消')
  await press(detail, '销账')
  await expect(toast(page, '还有一笔付款在等待结果')).toBeVisible()

  // The form stays closed from here on: the third query has to bring the confirmation, and the
  // save must follow without a press.
  await confirm(page, shop, 3)
  await expect(toast(page, '销账成功')).toBeVisible()
  await expect(detail).toBeHidden()
  await expect(rowOf(page, '李明月')).toHaveCount(0)
  expect((await detailOf(page, 5)).bill[0]).toMatchObject({ isfree: 3, realMoney: 209.6 })
  expect(await payments(page, 5)).toEqual([
    ['现金', 50],
    ['微信', 159.6]
  ])
  const now = await figures(page)
  // Rounding takes out the noise of subtracting decimals: 50, 159.6 and 209.6 become 50, 160 and
  // 210.
  expect([now.xj - before.xj, now.wx - before.wx, now.xzje - before.xzje].map(Math.round)).toEqual([50, 160, 210])
  // The first save is checked in detail, and `more` has to be empty: a second save would settle
  // the bill twice.
  const [save, ...more] = await shop.calls('Tea/SaveBillDestory')
  expect(save).toMatchObject({ billids: '5', memid: 2, openuser: 12, totalmoney: 209.6, yhmoney: 0, memo: '' })
  expect(more).toEqual([])
  // Two scans are expected, the refused code and the one that was confirmed after waiting.
  expect((await shop.calls('Tea/ScanningMemeber')).map(({ payway }) => payway)).toEqual([2, 2])
})

// the office owes bills 16, 17 and 18
test('several bills of a member are settled at once; a payment that was not saved comes back with them', async ({
  page,
  shop
}) => {
  await login(page)
  await page.goto('#/gdreport')
  await expect(page.getByRole('button', { name: '批量销账' })).toBeHidden()
  const choose = async (part: string) => {
    await page.getByPlaceholder('会员名称、手机号、卡号').fill(part)
    await page.getByRole('option', { name: /湖畔设计院/ }).click()
  }
  // without the office's own list the bills of others still stand there, which it must not be charged for
  const [rows, another] = [rowOf(page, '湖畔设计院'), rowOf(page, '李明月')]
  await expect(another).not.toHaveCount(0)
  // Makes the first search for the office fail, so the old rows stay. The office's three may be
  // ticked by then, the row of 李明月 may not.
  await shop.next('BiLLReport/GetcheckoutBills', { status: 500 })
  await choose('湖畔')
  await expect(rows.getByRole('checkbox')).toHaveCount(3)
  await expect(another).not.toHaveCount(0)
  await expect(another.getByRole('checkbox')).toHaveCount(0)
  await choose('湖畔设计')
  await expect(another).toHaveCount(0)
  await expect(rows).toHaveCount(3)
  for (const place of [0, 1, 2]) await rows.nth(place).locator('.el-checkbox').click()

  // one of them is paid in its detail, and must not be charged again
  await rows.first().getByRole('button').first().click()
  await press(dialog(page, '挂单'), '销账')
  const form = dialog(page, '销账')
  // More cash than is owed. The bill is settled by Enter and its row goes, which leaves two bills
  // to be charged together.
  await form.getByPlaceholder('请输入现金').fill('9999')
  await page.keyboard.press('Enter')
  await expect(rows).toHaveCount(2)

  // a form that didn't open leaves the ticks
  await shop.next('Member/GetMemCardById', { status: 500 })
  await press(page, '批量销账')
  await expect(toast(page, '服务器暂时无法处理')).toBeVisible()
  await press(page, '批量销账')
  // Bills 16 and 17 are the two that are left, so the first row must have been 18. The first
  // payment line of a hung bill carries its debt.
  const [one, other] = [await detailOf(page, 16), await detailOf(page, 17)].map(({ pay }) => pay[0]!.paymoney)
  const total = one! + other!
  await expect(form).toContainText(`应付金额:${total.toFixed(2)}元`)
  await form.getByPlaceholder('请输入金额').fill('30')
  await press(form, '支付宝')
  // The phone payment succeeds but its save is turned down. The page now holds money without a
  // settled bill, and says so in the form.
  await shop.next('Tea/SaveBillDestory', { body: { code: '0', result: '系统繁忙' } })
  await scan(page, 'paid')
  await expect(form.getByText(/销账还没有确认保存，不要重复收款/)).toBeVisible()
  await press(form, '取消')

  // Pressed on one row, yet the form has to show both bills, because the payment that is held was
  // taken for the two together.
  await press(rows.last(), '销账')
  await expect(form).toContainText('湖畔设计院2张挂单')
  await loseAnswer(page, 'Tea/SaveBillDestory')
  await press(form, '销账')
  await expect(page.getByRole('dialog', { name: '结账成功' })).toContainText(`￥${total}`)
  await expect(rows).toHaveCount(0)
  expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  const paid = [...(await payments(page, 16)), ...(await payments(page, 17))]
  expect(paid.reduce((sum, [, money]) => sum + Number(money), 0)).toBeCloseTo(total, 2)
  // Three saves are expected: the bill paid in its detail, the one turned down and its repeat. The
  // lost answer must not lead to a fourth, and the repeat has to equal the failed request exactly.
  const saves = await shop.calls('Tea/SaveBillDestory')
  expect(saves).toHaveLength(3)
  expect(saves[2]).toEqual(saves[1])
})

/** Another desk takes cash for a hung bill. */
async function settle(page: Page, id: number) {
  // Reads the bill first, so that the cash covers the debt as it stands now. The save sent below
  // is recorded by `shop.calls` like those of the page, which is why a later test finds `['16']`
  // ahead of the page's own two.
  const { pay, bill } = await detailOf(page, id)
  const { billcode, vipcard } = bill[0]!
  const payValue = pay[0]!.paymoney
  await ask(page, 'Tea/SaveBillDestory', {
    memid: Number(vipcard),
    yhmoney: 0,
    memo: '',
    paybarcode: '',
    billids: `${id}`,
    openuser: 13,
    totalmoney: payValue,
    paytypes: JSON.stringify([{ paytype: 0, payValue, realValue: payValue, barcode: '' }])
  })
  return { billcode, payValue }
}

/** Another desk opens a hung bill again, and perhaps hangs it anew, with another debt. */
async function reopen(page: Page, id: number, debt?: number) {
  // Everything needed to hang the bill anew is read before it is opened again. Without `debt` the
  // function stops after that step and the bill stays open, so it leaves the list.
  const { roomid, vipcard, billcode, phraseMoney, roomMoney, serviceMoney } = (await detailOf(page, id)).bill[0]!
  const totalmoney = phraseMoney + roomMoney + serviceMoney
  await ask(page, 'BillReport/FJZ', { billid: id, usetime: 0, authpass: '6666', roomid, memo: '' })
  if (debt === undefined) return billcode
  // `payValue` covers the whole total while `realValue` is the new debt; `yhmoney` below takes the
  // difference. For a total of 100 and a debt of 66 it would be 34.
  const hung = { paytype: 7, payValue: totalmoney, realValue: debt, barcode: '' }
  await ask(page, 'Tea/SaveBill', {
    _list: [],
    activityid: 0,
    memid: Number(vipcard),
    billids: `${id}`,
    roomid,
    password: '',
    memberye: 0,
    CardName: '',
    paytypes: JSON.stringify([hung]),
    djqid: '',
    djqtype: 0,
    couponId: 0,
    discountMTmoney: 0,
    discountactivity: 0,
    yhmoney: totalmoney - debt,
    discountpoint: 0,
    RefPoint: 0,
    staffid: 12,
    memo: '',
    paybarcode: '',
    totalmoney,
    log_no: '',
    SongMoney: 0
  })
  return billcode
}

test('a debt that another desk has changed is asked for as it is by now', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/gdreport')
  await page.getByPlaceholder('会员名称、手机号、卡号').fill('湖畔')
  await page.getByRole('option', { name: /湖畔设计院/ }).click()
  const rows = rowOf(page, '湖畔设计院')
  await expect(rows).toHaveCount(3)
  for (const place of [0, 1, 2]) await rows.nth(place).locator('.el-checkbox').click()
  const other = (await detailOf(page, 17)).pay[0]!.paymoney

  // since they were ticked
  const gone = await reopen(page, 18)
  // Bill 18 is gone and 16 now owes 66, so the form must ask for 66 plus the unchanged debt of 17,
  // not for the sums that were ticked.
  await reopen(page, 16, 66)
  await press(page, '批量销账')
  await expect(toast(page, `${gone}已经在别处反结账`)).toBeVisible()
  await expect(rows).toHaveCount(2)
  const form = dialog(page, '销账')
  await expect(form).toContainText(`应付金额:${(66 + other).toFixed(2)}元`)

  // and since the form was opened
  await press(form, '现金')
  await form.getByPlaceholder('请输入现金').fill('999')
  // The cash is already entered when 17 changes to 77. The press must settle nothing and ask for
  // 66 + 77 = 143 instead, after which the cash is entered again.
  await reopen(page, 17, 77)
  await press(form, '销账')
  await expect(toast(page, '现在应收143.00元，请按新的金额收款')).toBeVisible()
  await form.getByPlaceholder('请输入现金').fill('999')
  await press(form, '销账')
  await expect(page.getByRole('dialog', { name: '结账成功' })).toBeVisible()
  expect((await shop.calls('Tea/SaveBillDestory')).at(-1)).toMatchObject({ billids: '17,16', totalmoney: 143 })
})

test('money that was taken for a debt that has shrunk since is seen to by a person', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/gdreport')
  // Read before the debt shrinks, because the notice names the amount that was really taken.
  const debt = (await detailOf(page, 16)).pay[0]!.paymoney
  await press(rowOf(page, '湖畔设计院').last(), '销账')
  const form = dialog(page, '销账')
  await press(form, '微信')
  // between the payment and its save
  await meetNext(page, 'Tea/SaveBillDestory', async route => {
    await reopen(page, 16, 66)
    await route.continue()
  })
  await scan(page, 'paid')
  const both = `已收${debt.toFixed(2)}元，多于现在应收的66.00元，没有销账`
  await expect(toast(page, both)).toBeVisible()
  await expect(form.getByText('已收到扫码付款')).toBeVisible()
  // The first notice has to be gone before the press; otherwise the next check could be met by the
  // old one. That press repeats the warning without sending a second save.
  await expect(toast(page, both)).toBeHidden()
  await press(form, '销账')
  await expect(toast(page, both)).toBeVisible()
  expect(await shop.calls('Tea/SaveBillDestory')).toHaveLength(1)
})

test('one that was saved while the window was closed is known to be', async ({ page, shop }) => {
  await login(page)
  // The request reaches the server, but the page is given no answer, so it is still waiting when
  // it restarts.
  await page.route('**/api/Tea/SaveBillDestory', route => route.fetch().then(() => {}))
  await page.goto('#/gdreport')
  await rowOf(page, '李明月').getByRole('button').first().click()
  await press(dialog(page, '兰亭'), '销账')
  await press(dialog(page, '销账'), '微信')
  await scan(page, 'paid')
  await expect.poll(() => shop.calls('Tea/SaveBillDestory')).toHaveLength(1)
  // Waiting begins before the restart, or the page's reading of the bill could be over before
  // anyone listens for it.
  const isRead = page.waitForResponse('**/api/Tea/GetRoom_Bill_ById')
  await restart(page)
  await isRead
  await expect(held(page, '款已收到')).toHaveCount(0)
  // The second restart shows that the payment has not stayed behind as something to be noticed
  // again.
  await restart(page)
  await expect(rowOf(page, '李明月')).toHaveCount(0)
  await expect(held(page, '款已收到')).toHaveCount(0)
})

test('nobody is charged for a bill that another desk has settled', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/gdreport')
  const form = dialog(page, '销账')
  await press(rowOf(page, '李明月'), '销账')
  await expect(form).toContainText('会员余额:3200.00元')
  // The bill is settled in cash while the form still shows it as owed. The page's own attempt must
  // then leave the balance at 3200 and the bill with that one payment of 209.6.
  const { billcode } = await settle(page, 5)
  await form.getByPlaceholder('请输入金额').fill('500')
  await press(form, '销账')
  await expect(toast(page, '销账失败')).toBeVisible()
  await expect(toast(page, `${billcode}已经在别处销账`)).toBeVisible()
  await expect(form).toBeHidden()
  await expect(rowOf(page, '李明月')).toHaveCount(0)
  expect((await ask(page, 'Member/GetMemCardById', { id: 2 }))[0]).toMatchObject({ Money: 3200 })
  expect(await payments(page, 5)).toEqual([['现金', 209.6]])

  await press(rowOf(page, '湖畔设计院').last(), '销账')
  await expect(form).toContainText('应付金额')
  await settle(page, 16)
  // This time the phone is used. The bill has to be checked before the code is charged, so no
  // `Tea/ScanningMemeber` request may appear at all.
  await press(form, '微信')
  await scan(page, 'paid')
  await expect(toast(page, '账单已经销账或有变化，没有收款')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(form).toBeHidden()
  expect(await shop.calls('Tea/ScanningMemeber')).toEqual([])
})

test('of several bills, one that another desk has settled is named and left out', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/gdreport')
  await page.getByPlaceholder('会员名称、手机号、卡号').fill('湖畔')
  await page.getByRole('option', { name: /湖畔设计院/ }).click()
  const rows = rowOf(page, '湖畔设计院')
  await expect(rows).toHaveCount(3)
  for (const place of [0, 1, 2]) await rows.nth(place).locator('.el-checkbox').click()
  await press(page, '批量销账')
  const form = dialog(page, '销账')
  await expect(form).toContainText('应付金额')

  const { billcode, payValue: one } = await settle(page, 16)
  // Taken from the two bills that remain, since the form must come down to their sum once 16 is
  // refused.
  const rest = await Promise.all([17, 18].map(async id => (await detailOf(page, id)).pay[0]!.paymoney))
  await press(form, '现金')
  await form.getByPlaceholder('请输入现金').fill('9999')
  await press(form, '销账')
  await expect(toast(page, `${billcode}已经在别处销账`)).toBeVisible()
  const total = rest[0]! + rest[1]!
  await expect(form).toContainText(`应付金额:${total.toFixed(2)}元`)
  await form.getByPlaceholder('请输入现金').fill('9999')
  await press(form, '销账')
  // The dialog shows no trailing zeros: `toFixed(2)` rounds the sum and `Number` turns a text such
  // as 143.00 into 143.
  await expect(page.getByRole('dialog', { name: '结账成功' })).toContainText(`￥${Number(total.toFixed(2))}`)
  // The first entry is the other desk's, the second is the page's refused attempt with three
  // bills, the third leaves out 16. Numbers are sorted because their order within a request does
  // not matter here.
  expect((await shop.calls('Tea/SaveBillDestory')).map(({ billids }) => billids.split(',').sort())).toEqual([
    ['16'],
    ['16', '17', '18'],
    ['17', '18']
  ])
  expect(await payments(page, 16)).toEqual([['现金', one]])

  // the result goes by itself: whoever writes elsewhere by then goes on
  const search = page.getByPlaceholder('单号、会员名称、手机号')
  await search.click()
  await search.press('1')
  await expect(page.getByRole('dialog', { name: '结账成功' })).toBeHidden()
  await expect(search).toBeFocused()
})
