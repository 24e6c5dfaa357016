/*
 * Takes the wages from the attendance sheet through bonuses and settings to the owner's profit and
 * its shares, and checks that a change in one place shows up in the next. Many expected sums are
 * built from figures read off the page first, so they don't depend on what the shop already holds.
 * In between come answers that are late, get lost or say no, changes by another person, and
 * somebody leaving with a typed sheet. The exported PDF is read back as a picture to see what
 * would be on the paper.
 */
import { readFile } from 'node:fs/promises'
import type { Locator, Page } from '@playwright/test'
import { addMonth } from '../web/core/dates'
import { comeToDesk } from './desk'
import { ask, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const today = new Date()
const thisMonth = addMonth(today, 0).slice(0, 7)
const lastMonth = addMonth(today, -1).slice(0, 7)

const row = (within: Page | Locator, name: string) => within.getByRole('row').filter({ hasText: name })
/** The figure of a card, by what stands over it. */
const sum = (page: Page, label: string) =>
  page
    .locator('.sums > div')
    .filter({ has: page.getByText(label, { exact: true }) })
    .locator('.sum')

/** How light a part of the first page of a PDF file is at its darkest, from 0 to 255. */
const lightness = (page: Page, file: Buffer, part: [left: number, top: number, width: number, height: number]) =>
  page.evaluate(
    async ([jpeg, part]) => {
      // The PDF holds its page as a JPEG, which begins at the first bytes ffd8. Everything from
      // there on comes in as base64, which passes into the browser as plain text and is turned
      // back into bytes here.
      const bytes = Uint8Array.from(atob(jpeg), character => character.charCodeAt(0))
      const picture = await createImageBitmap(new Blob([bytes]))
      const surface = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
      surface.drawImage(picture, 0, 0)
      // The smallest of the red, green, blue and alpha values. A JPEG has no transparency, so
      // alpha is 255 and can't lower the result.
      return Math.min(...surface.getImageData(...part).data)
    },
    [file.subarray(file.indexOf('ffd8', 'hex')).toString('base64'), part] as const
  )

async function pick(page: Page, name: string, month: string) {
  const box = page.getByRole('combobox', { name, exact: true })
  await box.fill(month)
  await box.press('Enter')
}
async function type(page: Page, name: string, text: string) {
  const box = page.getByLabel(name, { exact: true })
  await box.click()
  await box.press('Control+a')
  await box.pressSequentially(text)
}

test('who was there, a bonus and its trace in the log come to the pay that is handed out', async ({ page, shop }) => {
  await login(page)
  await press(page, '财务')
  await press(page, '薪资支出')
  await press(page, '员工考勤')
  // a month that is typed and entered is the one that is shown, and saved
  await pick(page, '选择时间', lastMonth)
  // The button names the month, so this waits until the sheet has changed over.
  await expect(page.getByRole('button', { name: `保存 ${lastMonth} 考勤` })).toBeVisible()
  await pick(page, '选择时间', thisMonth)
  const save = `保存 ${thisMonth} 考勤`
  await expect(page.getByRole('button', { name: save })).toBeVisible()
  // The name of the button goes on with the state of the day, so the pattern leaves its end open.
  // The space before the number keeps day 1 from matching day 11.
  const day = page.getByRole('button', { name: new RegExp(`^林晓 ${today.getDate()}日`) })
  await day.click()
  await page.getByRole('menuitem', { name: '出勤' }).click()
  // A `code` of 1 with a `result` of 0 is a failure too. The mark on the day has to outlive it, as
  // it is saved again without being set again.
  await shop.next('AttendanceSheet/UpdateAttendanceSheet', { body: { code: '1', result: 0 } })
  await press(page, save)
  await expect(toast(page, '保存失败')).toBeVisible()
  // Taken between the failed save and the good one, so it lacks the new day: 5 days here become 6天
  // below.
  const before = (await ask(page, 'AttendanceSheet/AttendanceSheetTable', { dt: `${thisMonth}-01` }))[1]!
  // whoever asks for the sheet anew before the save has begun has saved it all the same
  await shop.next('AttendanceSheet/AttendanceSheetTable', { delay: 1000 })
  await press(page, save)
  await press(page, '搜索')
  await expect(toast(page, '保存成功')).toBeVisible()
  await expect(day).toHaveAccessibleName(/出勤$/)
  await expect(row(page, '林晓')).toContainText(`${before.Aday + 1}天`)

  await press(page, '员工薪资')
  await expect(row(page, '林晓').getByRole('cell').nth(2)).toHaveText(String(before.Aday + 1))
  // what is asked for first comes last, and stands under no other month
  await shop.next('Salary/GetSalaryListForMonth', { delay: 1500 })
  const late = page.waitForResponse(response => response.url().endsWith('GetSalaryListForMonth'))
  await press(page, '查询')
  await pick(page, '选择时间起', lastMonth)
  await pick(page, '选择时间止', lastMonth)
  await press(page, '查询')
  await expect(page.getByRole('heading', { name: `薪资表 ${lastMonth} 至 ${lastMonth}` })).toBeVisible()
  const paid = parseFloat(await sum(page, '总实发薪资').innerText())
  await late
  await expect(sum(page, '总实发薪资')).toHaveText(String(paid))

  await press(page, '调整')
  await type(page, '林晓 奖金', '300.5')
  // Rounded to cents and written by `String`, as the page shows no trailing zero: 1000.2 and 300.5
  // give 1300.7.
  await expect(sum(page, '总实发薪资')).toHaveText(String(Math.round((paid + 300.5) * 100) / 100))
  const [earned, off, paidOut] = (await row(page, '林晓').getByRole('cell').allInnerTexts()).slice(-3).map(Number)
  expect(off).toBeGreaterThan(0)
  expect(paidOut).toBeCloseTo(earned! - off!, 2)
  // somebody else pays another person more
  const rows = (await ask(page, 'Salary/GetSalaryListForMonth', { sdt: lastMonth })).salary
  const other = rows.find(({ MasterName }) => MasterName === '顾青')!
  // The change goes straight to the shop, so the open sheet still has the old value when it is
  // saved. The first save is refused and brings the 50 into the sheet, the second one goes
  // through.
  await ask(page, 'Salary/UpdateSalaryList', { _list: [{ ...other, Id: other.Id!, PerformanceAward: 50 }] })
  await press(page, '保存')
  await expect(toast(page, '刚才有人改过')).toContainText('顾青 业绩奖50元')
  await expect(page.getByLabel('顾青 业绩奖')).toHaveValue('50')
  await press(page, '保存')
  await expect(toast(page, '已保存，并记入操作日志')).toBeVisible()
  await expect(sum(page, '总实发薪资')).toHaveText(String(Math.round((paid + 350.5) * 100) / 100))
  // Only the row changed here is sent; the other person's would otherwise be written again without
  // need.
  expect((await shop.calls('Salary/UpdateSalaryList')).at(-1)!._list).toMatchObject([{ Bonus: 300.5 }])

  await press(page, '导出 PDF')
  const file = page.waitForEvent('download')
  await press(page, '确认导出')
  expect((await file).suggestedFilename()).toBe(`山岚茶舍·湖滨店薪资表${lastMonth}至${lastMonth}.pdf`)

  // several months together can't be changed
  await pick(page, '选择时间止', thisMonth)
  await press(page, '查询')
  await expect(page.getByText('跨月是汇总')).toBeVisible()
  await expect(page.getByRole('button', { name: '调整' })).toBeDisabled()

  await page.goto('#/operationlog')
  await press(row(page, '薪资表调整').first(), '查看')
  await expect(page.getByText('奖金0元改为300.5元')).toBeVisible()
})

test('the sheet of one month follows its settings, and a double press changes a row', async ({ page }) => {
  await login(page)
  await page.goto('#/employeeExpenses')
  await expect(row(page, '何雨')).toContainText('5200')
  await press(page, '薪资考勤设置')
  await type(page, '何雨 底薪', '5400')
  await loseAnswer(page, 'Salary/UpdateSalary')
  // The first save reaches the shop and only its answer is lost, so the second one has to find
  // that the 5400 is there already and close the dialog.
  await press(dialog(page, '薪资考勤设置'), '保存')
  await expect(toast(page, '网络连接失败')).toBeVisible()
  await press(dialog(page, '薪资考勤设置'), '保存')
  await expect(toast(page, '已经保存')).toBeVisible()
  await expect(dialog(page, '薪资考勤设置')).toBeHidden()
  await expect(row(page, '何雨')).toContainText('5400')
  await row(page, '何雨').dblclick()
  await type(page, '何雨 罚款', '0.5')
  await press(page, '保存')
  await expect(toast(page, '保存成功').last()).toBeVisible()
  await expect(page.getByLabel('何雨 罚款')).toBeHidden()
  await expect(row(page, '何雨')).toContainText('0.5')
  // what was paid before stays
  await pick(page, '选择时间', lastMonth)
  await expect(row(page, '何雨')).toContainText('5200')
})

test('over a large staff the headings stay, and nothing lies over what Tab reaches', async ({ page }) => {
  await page.setViewportSize({ width: 1024, height: 700 })
  await login(page)
  // Sixteen more people make the sheets longer than the low window. Two digits from 10 on keep the
  // accounts equally long.
  for (let at = 10; at < 26; at++) {
    const MasterAccount = `139000077${at}`
    const same = { MasterAccount, Phone: MasterAccount, Mobile: MasterAccount, MasterName: `茶艺师${at}` }
    const role = { RoleId: 4, RoleName: '茶艺师', ShopID: 3, Type: 0, Sex: '0' } as const
    await ask(page, 'Master/Create', { ...same, ...role, Password: 'demo1234', Address: '', Email: '', Remark: '' })
  }
  for (const [address, button, head, boxes] of [
    ['/checkworkattendance', undefined, '出勤', 'td button'],
    ['/employeeExpensesbb', '调整', '实发薪资', 'td input'],
    ['/employeeExpenses', '薪资考勤设置', '全勤奖', '[role=dialog] td input']
  ] as const) {
    await page.goto(`#${address}`)
    if (button) await press(page, button)
    // Focus scrolls the last box into view, so the heading is checked with the sheet at its end.
    await page.locator(boxes).last().focus()
    await expect(page.getByRole('columnheader', { name: head, exact: true }).last()).toBeInViewport({ ratio: 1 })
    // from the last one up to the first, as by Shift+Tab
    const covered = await page.locator(boxes).evaluateAll(all =>
      (all as HTMLElement[]).reverse().flatMap(box => {
        box.focus()
        const { x, y, width, height } = box.getBoundingClientRect()
        // Two points 4 pixels inside the left and right edge at half the height: a box from x 100
        // with a width of 80 is probed at 104 and 176. If the topmost element there lies outside
        // the box's own cell, something such as a fixed column or heading covers it.
        const ends = [x + 4, x + width - 4].map(at => document.elementFromPoint(at, y + height / 2))
        return ends.every(end => box.closest('td')!.contains(end)) ? [] : box.ariaLabel
      })
    )
    expect(covered).toEqual([])
  }
})

test('wages that were typed are not left without a question, and a late refusal names their sheet', async ({
  page,
  shop
}) => {
  await login(page)
  await page.goto('#/employeeExpenses')
  const question = dialog(page, '提示')
  const edit = async () => {
    await row(page, '何雨').dblclick()
    await type(page, '何雨 罚款', '20')
  }
  await edit()
  await pick(page, '选择时间', lastMonth)
  await press(question, '继续编辑')
  await expect(page.getByLabel('何雨 罚款')).toHaveValue('20')
  await press(page, '账单')
  await press(question, '继续编辑')
  await expect(page).toHaveURL(/employeeExpenses/)
  await page.goBack()
  await press(question, '继续编辑')
  await page.locator('header .user').click()
  await page.getByRole('menuitem', { name: '退出登录' }).click()
  await press(question, '继续编辑')
  await page.locator('header .brand').click()
  await press(question, '继续编辑')
  // the browser's own question
  const asked = page.waitForEvent('dialog')
  // Closing in this way lets the page ask first. The question has to be dismissed, which keeps the
  // page open for the rest of the test.
  await page.close({ runBeforeUnload: true })
  await (await asked).dismiss()
  await expect(page.getByLabel('何雨 罚款')).toHaveValue('20')

  await shop.next('Salary/UpdateSalaryList', { delay: 1500, body: { code: '0', message: '本月已结算' } })
  const sent = page.waitForRequest('**/api/Salary/UpdateSalaryList')
  await press(page, '保存')
  // Leaving before the request is out could test the question instead of a save under way, which
  // needs none.
  await sent
  await press(page, '账单')
  await expect(page).toHaveURL(/billreport/)
  // The refusal arrives on another page, so it must say which sheet and why.
  await expect(toast(page, `${thisMonth}薪资表没有保存：本月已结算`)).toBeVisible()

  await page.goto('#/employeeExpenses')
  await edit()
  await press(page, '账单')
  await press(question, '离开')
  await expect(page).toHaveURL(/billreport/)
})

test('a shift that was handed over elsewhere ends also over a typed sheet', async ({ page, shop }) => {
  await comeToDesk(page)
  await page.goto('#/employeeExpenses')
  await row(page, '何雨').dblclick()
  await type(page, '何雨 罚款', '20')
  await press(page, '账单')
  await expect(dialog(page, '提示')).toBeVisible()
  // The first part of `UserInfo` goes with the message, so the desk can tell that its own shift
  // has ended. The question is still open then, and the login page must come without an answer to
  // it.
  await shop.push('Jiaoban', await page.evaluate(() => String(sessionStorage.UserInfo).split('|')[0]!))
  await page.waitForURL('**/#/login')
  await expect(dialog(page, '提示')).toBeHidden()
})

test('whoever has the right but not the role sees no wages', async ({ page, browser, baseURL }) => {
  await login(page)
  const { listall } = await ask(page, 'MasterRole/GetPermissionById', { Id: 1 })
  const Permission = JSON.stringify(listall)
  // Gives the cashier's role the permissions read from role 1. This is done before the cashier
  // logs in, so the page has to refuse by the role although the right is there.
  await ask(page, 'MasterRole/Edit', { pram: { Id: 2, RoleName: '收银员' }, Permission })
  const other = await (await browser.newContext({ baseURL })).newPage()
  await login(other, 'cashier')
  await other.goto('#/employeeExpensesbb')
  await expect(other.getByText('仅经理和老板可以查看和调整薪资表。')).toBeVisible()
  await expect(other.getByRole('button', { name: '导出 PDF' })).toBeHidden()
  await other.goto('#/employeeExpenses')
  await expect(other.getByText('仅经理和老板可以查看和调整薪资')).toBeVisible()
  await other.context().close()
})

test('the owner shares the profit of a month and keeps it as a file', async ({ page, shop }) => {
  await login(page)
  // so large that their days need more room than the paper has
  for (let day = 10; day < 26; day++) {
    // Sixteen entries of 123456.78 bring 1975308.48 of income into last month; days 10 to 25 exist
    // in every month.
    const income = { Id: 0, val: 1, Type: 11, Money: 123456.78, PayWay: '现金', MasterID: 13, Memo: '' } as const
    await ask(page, 'Cashbook/AddCashbook', { model: { ...income, CreateTime: `${lastMonth}-${day} 12:00:00` } })
  }
  await press(page, '财务')
  await press(page, 'BOSS表')
  await pick(page, '选择月', lastMonth)
  // nothing can be asked by no month
  await pick(page, '选择月', '')
  await expect(page.getByRole('combobox', { name: '选择月' })).toHaveValue(lastMonth)
  await expect(page.getByRole('heading', { name: '每日营业额' })).toContainText(lastMonth.slice(5))
  const profit = parseFloat(await sum(page, '实际利润(纯利)').innerText())
  // The labels are in the order of the names on the left. With 1000, 300, 200 and 50 the profit is
  // 1000 - 300 - 200 + 50 = 550.
  const [received, paid, out, income] = await Promise.all(
    ['营业实收', '薪资支出', '门店支出', '门店收入'].map(async label => parseFloat(await sum(page, label).innerText()))
  )
  expect(profit).toBeCloseTo(received! - paid! - out! + income!, 2)
  await expect(row(page, '合计')).toContainText(received!.toFixed(2))

  await page.getByRole('tab', { name: '门店支出' }).click()
  const share = (name: string) => page.getByLabel(`${name} 分红比例`, { exact: true })
  const money = row(page, '分红金额')
  // Rounds the profit to cents before taking the share, and the share again: 1000.55 at 0.5
  // percent is 100055 cents, then 500.275, which becomes 5.00.
  const part = (percent: number) => (Math.round((Math.round(profit * 100) * percent) / 100) / 100).toFixed(2)
  await expect(money).toContainText(part(60))
  await press(page, '新增股东')
  const form = dialog(page, '新增股东')
  await form.getByLabel('股东姓名').fill('白石')
  // Typed key by key, since a box that tidies up its value at once would turn `0.` into 0 and lose
  // the 5.
  await form.getByLabel('分红比例').pressSequentially('0.5')
  await expect(form.getByLabel('分红比例')).toHaveValue('0.5')
  // only a "1" says that it was saved
  await shop.next('Shareholder/AddShareholder', { body: { code: '2', result: 0 } })
  await press(form, '确定')
  await expect(toast(page, '保存失败')).toBeVisible()
  await press(form, '确定')
  await expect(money).toContainText(part(0.5))

  await press(page, '60%')
  await share('沈岚').fill('80')
  await share('沈岚').press('Enter')
  await expect(toast(page, '全部股东比例不可超过100%')).toBeVisible()
  await expect(share('沈岚')).toHaveAttribute('aria-invalid', 'true')
  await expect(share('沈岚')).toBeFocused()
  // A changed share goes to the same endpoint as a new one. After the refusal the 50 is still in
  // the box, and Enter alone sends it again.
  await shop.next('Shareholder/AddShareholder', { body: { code: '0', result: 0 } })
  await share('沈岚').fill('50')
  await share('沈岚').press('Enter')
  await expect(toast(page, '修改失败')).toBeVisible()
  await expect(share('沈岚')).toHaveValue('50')
  await share('沈岚').press('Enter')
  await expect(toast(page, '修改成功')).toBeVisible()
  await expect(money).toContainText(part(50))

  await press(page, '删除股东 白石')
  const secret = dialog(page, '授权密码')
  for (const password of ['1234', '6666']) {
    await secret.getByRole('textbox').fill(password)
    await press(secret, '确定')
    await press(dialog(page, '提示'), '确定')
    if (password === '1234') await expect(toast(page, '授权密码错误')).toBeVisible()
  }
  await expect(page.getByRole('cell', { name: /白石/ })).toBeHidden()

  await press(page, '全年数据')
  await expect(row(page, `${lastMonth.slice(5)}月`).first()).toContainText(profit.toFixed(2))
  const saved = page.waitForEvent('download')
  await press(page, '导出PDF')
  const file = await saved
  expect(file.suggestedFilename()).toBe(`山岚茶舍·湖滨店${lastMonth}门店支出.pdf`)
  // a table that is cut off ends at the edge of the paper
  expect(await lightness(page, await readFile(await file.path()), [1683, 0, 1, 1190])).toBeGreaterThan(250)
  await expect(page.locator('footer.sign')).toBeHidden()

  // from a dark skin it comes on white paper too, however slowly colours fade into each other
  await page.emulateMedia({ reducedMotion: 'no-preference' })
  // Nine seconds are meant to outlast the export, so a picture taken in the middle of the fade
  // would still be dark.
  await page.addStyleTag({ content: '.el-table .el-table__body tr td.el-table__cell { transition: background 9s }' })
  await press(page, '黑金')
  const dark = page.waitForEvent('download')
  await press(page, '导出PDF')
  const firstCell = await lightness(page, await readFile(await (await dark).path()), [34, 99, 1, 1])
  expect(firstCell).toBeGreaterThan(240)
})
