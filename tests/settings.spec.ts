/*
 * Covers the dialogs of the settings page one by one: which input is corrected or refused, what
 * exactly is sent, and what is shown after a save, a refusal or a lost answer. The page is opened
 * before each test, and most dialogs are opened a second time to compare them with what was
 * stored. Scripted answers are queued with shop.next ahead of the step that triggers the request,
 * and shop.calls then tells how often and with what a save went out.
 */
import { openSettings } from './settings'
import { card, dialog, expect, loseAnswer, press, test, toast } from './shop'

test.beforeEach(({ page }) => openSettings(page))

test('what points are worth is set once, and shown as it is stored', async ({ page, shop }) => {
  await press(page, '积分抵现设置')
  const cash = dialog(page, '积分抵现规则')
  // Locators are looked up again at each use, so these three still work after the dialog has been
  // closed and reopened. The exclamation marks only satisfy the type of a destructured array.
  const [perYuan, share, most] = ['抵扣现金', '不超过应付款', '单次最多可用'].map(label => cash.getByLabel(label))
  // Each field shows another correction: 'a50' keeps its digits and becomes 50, 150 is cut to 100
  // per cent, and an empty maximum is stored as 0.
  await perYuan!.fill('a50')
  await share!.fill('150')
  await most!.fill('')
  await expect(share!).toHaveValue('100')
  await most!.press('Enter')
  await expect(toast(page, '保存成功')).toBeVisible()
  await expect(cash).toBeHidden()
  // toEqual compares the whole record. CashPercent has no field among the three filled here, yet
  // it must go along with its value, or this save would lose it.
  const stored = { CashNum: 50, IsCashPercent: 1, CashPercentNum: 100, CashMaxPercent: null, CashMaxNum: 0 }
  expect(await shop.calls('SystemSetup/SaveCash')).toEqual([{ ...stored, CashPercent: 100 }])

  await press(page, '积分抵现设置')
  await expect(perYuan!).toHaveValue('50')
  await expect(most!).toHaveValue('0')
})

test('a settings dialog says why it is empty, keeps what was typed, and closes only after a save', async ({
  page,
  shop
}) => {
  // The dialog loads when it opens, so the dropped answer has to be queued before the press.
  // Without a loaded record 确定 stays disabled, and nothing can be saved over values that were not
  // seen.
  await shop.next('SystemSetup/getCashSys', { drop: true })
  await press(page, '积分兑换设置')
  const exchange = dialog(page, '积分兑换规则')
  await expect(exchange).toContainText('网络连接失败')
  await expect(exchange.getByRole('button', { name: '确定' })).toBeDisabled()
  await press(exchange, '重新加载')
  const points = exchange.getByLabel('兑换现金')
  await expect(points).toBeFocused()

  await points.fill('200')
  // After the refusal the dialog still holds unsaved input, so Escape must ask before closing. The
  // two entries of 200 below are the refused save and the one that succeeded.
  await shop.next('SystemSetup/SaveCashPercent', { body: { code: '0', result: '没有权限' }, delay: 200 })
  await press(exchange, '确定')
  await expect(toast(page, '没有权限')).toBeVisible()
  await page.keyboard.press('Escape')
  await press(dialog(page, '提示'), '继续编辑')
  await expect(points).toHaveValue('200')
  await press(exchange, '确定')
  await expect(exchange).toBeHidden()
  expect((await shop.calls('SystemSetup/SaveCashPercent')).map(({ CashPercent }) => CashPercent)).toEqual([200, 200])
})

test('recharged and given money become one account, at the checkout as well', async ({ page }) => {
  await press(page, '会员账户设置')
  const accounts = dialog(page, '会员账户设置')
  // The accounts start out separate, otherwise choosing 否 would change nothing and the check at
  // the checkout would prove little.
  await expect(accounts.getByLabel('是')).toBeChecked()
  await accounts.getByText('否').click()
  await press(accounts, '保存')
  await expect(accounts).toBeHidden()
  await page.goto('#/index3')
  await card(page, '松风').click()
  await press(page, '结账')
  await expect(dialog(page, '结账')).toContainText('王清和')
  await expect(dialog(page, '结账')).not.toContainText('赠送余额')
})

test('the approval password is changed for everything that asks for it, and never shown again', async ({ page }) => {
  await press(page, '授权密码')
  const password = dialog(page, '授权密码')
  // getByLabel with a string also finds it inside longer labels, and 原始授权密码 contains 授权密码. The
  // pattern anchored at the start picks the new password alone.
  const [old, fresh, again] = ['原始授权密码', /^授权密码/, '再次输入'].map(label => password.getByLabel(label))
  await old!.fill('1111')
  await fresh!.fill(' 8080 ')
  await again!.fill('808')
  await press(password, '保存')
  // The two new entries are compared before the old password is judged: 1111 is wrong as well, but
  // is reported only once they agree. The spaces around ' 8080 ' must not count, or '8080' would
  // still differ from it.
  await expect(toast(page, '密码不相同！')).toBeVisible()
  await again!.fill('8080')
  await press(password, '保存')
  await expect(toast(page, '原始授权密码不正确')).toBeVisible()
  await old!.fill('6666')
  // The password is changed although the answer is lost, and the dialog must find that out and
  // close. The day end dialog below depends on it.
  await loseAnswer(page, 'Setting/SavePass')
  await press(password, '保存')
  await expect(password).toBeHidden()
  await press(page, '授权密码')
  await expect(old!).toHaveValue('')
  await press(password, '取消')

  await press(page, '日结设置')
  const dayEnd = dialog(page, '日结设置')
  await expect(dayEnd).toContainText('至次日 0 点')
  // force skips Playwright's checks on whether the element can receive the click.
  await dayEnd.getByRole('combobox').click({ force: true })
  await page.getByRole('option', { name: '6', exact: true }).click()
  // The order matters: the old 6666 must now be wrong, and only 8080 closes the dialog, so it
  // comes last. The refusals must leave the chosen hour 6 alone.
  for (const [typed, told] of [
    ['', '授权密码不能为空'],
    ['6666', '授权密码错误'],
    ['8080', '日结时间设置成功,设置次日生效']
  ] as const) {
    await dayEnd.getByLabel('授权密码').fill(typed)
    await press(dayEnd, '保存')
    await expect(toast(page, told)).toBeVisible()
  }
  await expect(dayEnd).toBeHidden()
  await press(page, '日结设置')
  await expect(dayEnd).toContainText('至次日 6 点')
})

test('what a row of the cash book’s types says stays until it is saved, whatever happens to the others', async ({
  page,
  shop
}) => {
  await press(page, '设置记账本类型')
  const types = dialog(page, '设置记账本类型')
  // A row being edited holds its name in an input, whose value is not text. This filter therefore
  // finds rows at rest only, and the edited ones are reached through their labels.
  const row = (name: string) => types.getByRole('row').filter({ hasText: name })
  await row('水电').getByRole('button', { name: '修改' }).click()
  await types.getByLabel('支出方式').fill('电费')
  await press(types, '新增')
  await press(types, '新增')
  // One field belongs to 水电 and one to the new type: pressing 新增 twice must not open a second
  // empty row.
  await expect(types.getByLabel('支出方式')).toHaveCount(2)
  await types.getByLabel('支出方式').last().fill('房租')
  await press(types, '确定')
  await expect(toast(page, '名称不能重复')).toBeVisible()

  // a rank that is refused holds up its own row alone
  await types.getByLabel('排行').first().fill('-5')
  // The list already has 房租, so the new row needs a different name before it can be sent at all.
  await types.getByLabel('支出方式').last().fill('茶具')
  // The refusal sits inside a successful answer, as status 0 under code '1', and must still count
  // as a failure.
  await shop.next('Cashbook/AddCashbook_Type', { body: { code: '1', result: { status: 0 } } })
  await press(types, '确定')
  await expect(toast(page, '操作失败')).toBeVisible()
  // the answer is lost, the type is there
  await loseAnswer(page, 'Cashbook/AddCashbook_Type')
  await press(types, '确定')
  await expect(toast(page, '操作成功')).toBeVisible()
  await expect(row('茶具')).toHaveCount(1)
  // 茶具 is saved and no longer edited, so a single field is left. It must still hold 电费 after two
  // saves that concerned the list around it.
  await expect(types.getByLabel('支出方式')).toHaveValue('电费')
  await types.getByLabel('排行').fill('2')

  // two at once: the later answer ends its own row alone
  await row('房租').getByRole('button', { name: '修改' }).click()
  await types.getByLabel('支出方式').last().fill('租金')
  // The first save is answered half a second late, after the second one. Neither answer may close
  // or undo the other row, and both new names must stand in the end.
  await shop.next('Cashbook/UpdateCashbook_Type', { delay: 500 })
  await types.getByRole('button', { name: '确定' }).first().click()
  await types.getByRole('button', { name: '确定' }).last().click()
  await expect(row('电费')).toHaveCount(1)
  await expect(row('租金')).toHaveCount(1)
  await expect(types.getByLabel('支出方式')).toHaveCount(0)
})

test('the lines of a receipt are saved slip by slip, and this window’s receipts know them at once', async ({
  page,
  shop
}) => {
  await press(page, '打印模板')
  const templates = dialog(page, '打印模板')
  await expect(templates).toContainText('会员余额:')
  await templates.getByText('会员余额', { exact: true }).click()
  await expect(templates).not.toContainText('会员余额:')
  await templates.getByRole('tab', { name: '交班单' }).click()
  await templates.getByText('本班已结账商品').click()
  await press(templates, '保存')
  await expect(toast(page, '保存成功')).toBeVisible()
  // Only the slip on show is sent. The change to 会员余额 on 结账单 is still unsaved at this point, which
  // is why the dialog stays open after this save.
  expect(await shop.calls('Setting/AddPrint')).toEqual([{ type: 3, PrintContent: '{"buymoney":true,"nomoney":false}' }])

  // The box must still be off after the change of tabs. Saving this slip leaves nothing open, so
  // the dialog now closes.
  await templates.getByRole('tab', { name: '结账单' }).click()
  await expect(templates.getByRole('checkbox', { name: '会员余额' })).not.toBeChecked()
  await press(templates, '保存')
  await expect(templates).toBeHidden()
  // Passed as a function, so that each poll reads sessionStorage again. The copy this window
  // prints from must have taken on the change without a new login.
  const known = () => page.evaluate(() => sessionStorage.getItem('GetPrintBy'))
  await expect.poll(known).toMatch(/"ye":false.*"goodcika":true.*\|/)
})

test('a scanner is bound on the way from the goods page, once', async ({ page }) => {
  await page.goto('#/setting?openScanGun=1&from=goods')
  const gun = dialog(page, '扫码枪')
  await expect(gun.getByLabel('试扫')).toBeFocused()
  // Only openScanGun is taken out of the address, so a reload does not open the dialog again,
  // while from=goods stays.
  await expect(page).toHaveURL(/setting\?from=goods$/)
  // A scanner in keyboard mode types into whatever has the focus and ends with Enter, which these
  // keys imitate. Three digits are too few; the 13 that follow come 5 ms apart.
  await page.keyboard.type('690')
  await page.keyboard.press('Enter')
  await expect(toast(page, '条码太短，再扫一次')).toBeVisible()
  await page.keyboard.type('6901234567892', { delay: 5 })
  await page.keyboard.press('Enter')
  await expect(gun).toContainText('已扫到 6901234567892，可以确定这个工作模式')
  await press(gun, '确定')
  await expect(toast(page, '工作模式已定为 键盘模式')).toBeVisible()
  await expect(page.getByRole('button', { name: '扫码枪 键盘模式' })).toBeVisible()
})

test('all sounds of this computer end with one switch, whatever the server says', async ({ page, shop }) => {
  await page.getByRole('button', { name: '语音设置' }).click()
  const voice = dialog(page, '语音设置')
  await voice.getByLabel('扫码点单完成的句子').fill(' 请上茶 ')
  // Clicking into the other field leaves the first one, and that is when its spaces are taken off.
  await voice.getByLabel('扫码呼叫的句子').click()
  await expect(voice.getByLabel('扫码点单完成的句子')).toHaveValue('请上茶')
  // The shop's copy is refused, but the switch must hold on this computer: the button says so and
  // localStorage keeps '0'.
  await shop.next('Default/UpdateShopMessage', { body: { code: '0', result: '' } })
  await voice.getByText('语音播报').click()
  await expect(toast(page, '这台电脑已切换，店铺没有同步上')).toBeVisible()
  await press(voice, '关闭')
  await expect(page.getByRole('button', { name: '语音设置' })).toContainText('播报已关闭')
  expect(await page.evaluate(() => localStorage.getItem('musicetop_up'))).toBe('0')
})

test('system parameters are saved as a whole, and never over a record that was not loaded', async ({ page, shop }) => {
  await press(page, '更多')
  await page.getByRole('menuitem', { name: '系统参数' }).click()
  // A successful answer without a record must be treated like a failed load, with 修改 disabled,
  // since a save sends the whole record and would replace everything with almost nothing.
  await shop.next('SystemSetup/SFirst', { body: { code: '1', result: null } })
  await page.getByRole('button', { name: '八级推荐相关设置' }).click()
  const group = dialog(page, '八级推荐相关设置')
  await expect(group).toContainText('系统参数没有加载出来')
  await expect(group.getByRole('button', { name: '修改' })).toBeDisabled()
  // the text of another editor, and of somebody who means harm
  const odd =
    '<p style="color:red">三个工作日</p><img src=x onerror="document.title = 1"><a href="javascript:alert(1)">x</a>'
  // The field called unknown stands for whatever the form has no input for; it must come back in
  // the save unchanged.
  const record = { WithdrawRemark: odd, RefGivePoint: 100, SendCoupType: '0', isRegMemPwd: true, unknown: 'kept' }
  // One shop.next serves one call, so the same record is queued three times.
  for (let time = 0; time < 3; time++) await shop.next('SystemSetup/SFirst', { body: { code: '1', result: record } })
  await press(group, '重新加载')

  const notice = group.getByRole('textbox', { name: '提现说明公告' })
  await expect(notice).toContainText('三个工作日')
  // What the editor displays must lack the handler, the script link and the style, while the
  // readable text remains.
  expect(await notice.innerHTML()).not.toMatch(/onerror|javascript|style/)
  await group.getByLabel('最低提现金额').fill('20')
  await shop.next('SystemSetup/SaveSysArgument', { body: { code: '0', result: '没有权限' } })
  await press(group, '修改')
  await expect(toast(page, '没有权限')).toBeVisible()
  await press(group, '修改')
  await expect(toast(page, '保存成功')).toBeVisible()
  // The record is sent as a JSON string in allstring. The last call is the one that counts,
  // because the refused attempt is in the list too.
  const saved = async () => JSON.parse((await shop.calls('SystemSetup/SaveSysArgument')).at(-1)!.allstring) as object
  // The announcement was not edited, so it is sent exactly as it was loaded, not as the editor
  // displays it. The loaded true becomes 1, and the amount stays the text '20'.
  expect(await saved()).toMatchObject({ ...record, isRegMemPwd: 1, LimitWithdraw: '20' })

  await notice.fill('当天到账')
  // Pressing the button must give the focus back to the editor with the caret at the end, or the
  // next key would go elsewhere and not come out bold.
  await press(group, '加粗')
  await page.keyboard.type('！')
  await expect(group.getByRole('button', { name: '修改' })).toBeEnabled()
  await press(group, '修改')
  // The toast of the earlier save has the same wording, so the sent record is polled instead. Once
  // edited, the text goes out in the editor's own markup, and the amount saved before is still
  // there.
  await expect.poll(saved).toMatchObject({ WithdrawRemark: '<p>当天到账<strong>！</strong></p>', LimitWithdraw: '20' })
})
