/*
 * Creates and edits billing rules and the categories of rooms and tables that use them, and checks
 * what is stored, what a desk then charges and what a repeated save does. A rule has to exist
 * before a category can choose it, and a category before a table can be added to it, so the steps
 * of a test cannot be reordered. Several tests lose the answer to a save and expect the next
 * attempt to go on from what the server already has, without doubling anything. Drafts in an
 * editor are kept apart from the stored rule that the detail dialog shows.
 */
import type { BillingRule } from '../contract'
import { openSettings, tile } from './settings'
import { card, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

test('a rule and a category with its tables are at work on the desk of another window', async ({
  page,
  context,
  shop
}) => {
  // The desk is logged in before anything is created, so whatever it shows of the new rule and
  // rooms must reach an open window.
  const desk = await context.newPage()
  await login(desk, 'cashier')
  await openSettings(page)

  await press(page, '新增计费规则')
  const editor = dialog(page, '计费方式设置')
  await press(editor, '保存')
  await expect(toast(page, '计费规则名称不能为空')).toBeVisible()
  await editor.getByLabel('计费方式名称').fill('午后包段')
  await editor.getByRole('tab', { name: '按包段计费' }).click()
  await choose(editor, '包段小时数', '2')
  // An emptied price is refused and not taken as zero.
  await editor.getByLabel('包段价格').fill('')
  await press(editor, '保存')
  await expect(toast(page, '包段的价格不是有效的金额')).toBeVisible()
  await editor.getByLabel('包段价格').fill('100')
  await press(editor, '保存')
  await expect(editor).toBeHidden()
  await expect(tile(page, '午后包段')).toBeVisible()

  await press(page, '新增包间')
  const category = dialog(page, '新增包间')
  await category.getByLabel('包间分类名称').fill('听雨轩')
  await press(category, '保存')
  await expect(toast(page, '请选择默认计费规则')).toBeVisible()
  await choose(category, '默认计费规则：', '午后包段')
  await category.getByText('贵宾包间').click()
  // The form starts with one name field, so a field is added from the second name on, and the
  // labels count from 1. The empty second name must be skipped, which leaves three rooms out of
  // four fields.
  for (const [index, name] of ['听雨', '', '观荷', '煮雪'].entries()) {
    if (index) await press(category, '增加包间')
    await category.getByLabel(`包间名称${index + 1}：`).fill(name)
  }
  await press(category, '保存')
  await expect(category).toBeHidden()
  await expect(tile(page, '听雨轩')).toBeVisible()

  for (const name of ['听雨', '观荷', '煮雪']) await expect(card(desk, name)).toContainText('4人')
  await card(desk, '观荷').click()
  await press(desk, '开单')
  // a rule that this window did not know when it was opened
  await expect(dialog(desk, '消费开单')).toContainText('午后包段')
  await press(desk, '新增开单')
  await press(dialog(desk, '添加消费'), '关闭此对话框')
  // The dialog is closed and opened again after the clock moves, so that the amount is worked out
  // for the later time. The package costs 100 for 2 hours, and the 125.00 expected below has 25.00
  // on top for the time beyond them.
  await shop.clock(150)
  await press(dialog(desk, '观荷'), '关闭此对话框')
  await card(desk, '观荷').click()
  await expect(dialog(desk, '观荷').locator('.due')).toHaveText('应付：125.00元')
})

test('a rule is shown as it is stored, and what was entered waits apart', async ({ page, shop }) => {
  await openSettings(page)
  await tile(page, '包间包场').click()
  const detail = dialog(page, '计费设置详情')
  await expect(detail).toContainText('场次2：13点至18点,168元')
  await press(detail, '修改规则')
  const editor = dialog(page, '计费方式设置')
  await expect(editor.getByRole('tab', { name: '按包场计费' })).toHaveAttribute('aria-selected', 'true')
  // These changes are abandoned with 取消. The detail must go on showing 168元 until 18点, while the
  // editor keeps the draft for this rule.
  await editor.getByLabel('场次2价格').fill('188')
  await choose(editor, '场次2结束', '16 点')
  await press(editor, '取消')
  await expect(detail).toContainText('场次2：13点至18点,168元')

  // a new rule begins anew, and takes nothing from the shown one
  await press(detail, '新增规则')
  await expect(editor.getByRole('tab', { name: '按小时计费' })).toHaveAttribute('aria-selected', 'true')
  await press(editor, '取消')
  await expect(editor).toBeHidden()

  // The draft comes back even though a new rule was begun and cancelled in between, so the two
  // drafts must not share their place.
  await press(detail, '修改规则')
  await expect(editor.getByLabel('场次2价格')).toHaveValue('188')
  await press(editor, '保存')
  await expect(detail).toBeHidden()
  // The rule itself is sent as JSON in postdata, its sessions as a separate list. Taking the first
  // call apart fails if no save was sent.
  const [{ postdata, Packetsegmentlist: rows }] = await shop.calls('Setting/Save_Billing_Rule')
  expect(JSON.parse(postdata) as BillingRule).toMatchObject({ Id: 6, name: '包间包场', billing_type: 2 })
  // The sessions stay joined: only the end of the second was set to 16 点, and the start of the
  // third follows it. Hours chosen in the editor are written with a space, those left alone keep
  // their stored form without one.
  expect(rows.map(row => [row.market1_start, row.market1_end, row.market1_money])).toEqual([
    ['9点', '13点', 98],
    ['13点', '16 点', 188],
    ['16 点', '次日9点', 238]
  ])
  // A rule in use must not disappear; the refusal names the category that needs it.
  await press(page, '删除包间包场')
  await press(page, '确定')
  await expect(toast(page, '“听松包间”正在使用这条计费规则，不能删除')).toBeVisible()
})

test('a rule whose save or deletion is not answered is shown as it is stored', async ({ page }) => {
  await openSettings(page)
  await press(page, '新增计费规则')
  const editor = dialog(page, '计费方式设置')
  await editor.getByLabel('计费方式名称').fill('临时')
  await press(editor, '保存')
  await expect(editor).toBeHidden()

  await tile(page, '临时').click()
  await press(page, '修改规则')
  // The exact match keeps other labels that merely contain 每小时 out.
  await editor.getByLabel('每小时', { exact: true }).fill('25')
  // The server has stored the 25 although the window reports a failure. The second save then meets
  // a record that differs from the one the editor loaded, and must recognise its own change and
  // not blame somebody else.
  await loseAnswer(page, 'Setting/Save_Billing_Rule')
  await press(editor, '保存')
  await expect(toast(page, '网络连接失败')).toBeVisible()
  // nobody else has changed it
  await press(editor, '保存')
  await expect(editor).toBeHidden()

  // Here too the work is done and only the answer is missing, so the tile has to go without a
  // second attempt.
  await loseAnswer(page, 'Setting/Del_Billing_Rule')
  await press(page, '删除临时')
  await press(page, '确定')
  await expect(tile(page, '临时')).toHaveCount(0)
})

test('a category whose answers are lost is made once, with each of its tables', async ({ page, shop }) => {
  await openSettings(page)
  await press(page, '新增散座')
  const category = dialog(page, '新增散座')
  await category.getByLabel('散座分类名称').fill('廊下')
  await choose(category, '默认计费规则：', '散座小时计费')
  await category.getByLabel('散座名称1：').fill('C1')
  // The first pass loses the answer for the category, the second the one for its tables. The count
  // of calls is awaited before the toast, because the toast of the first pass could still be on
  // the screen during the second.
  for (const lost of ['Setting/SaveCateRoom', 'Setting/SaveRooms'] as const) {
    await loseAnswer(page, lost)
    await press(category, '保存')
    await expect.poll(() => shop.calls(lost)).toHaveLength(1)
    await expect(toast(page, '网络连接失败')).toBeVisible()
  }
  await press(category, '保存')
  await expect(category).toBeHidden()
  // Only the first save may go out without an Id. The later two carry the Id of the category that
  // was already made, so the server updates it and no second 廊下 appears.
  expect((await shop.calls('Setting/SaveCateRoom')).map(({ models }) => models.Id > 0)).toEqual([false, true, true])
  // The tables were stored before their answer was lost. The last save must notice this and not
  // send them again.
  expect(await shop.calls('Setting/SaveRooms')).toHaveLength(1)
  await expect(tile(page, '廊下')).toHaveCount(1)

  await tile(page, '廊下').click()
  const detail = dialog(page, '廊下详细信息')
  await press(detail, '新增散座')
  await page.getByLabel('包间名称').fill('C2')
  await page.getByLabel('标准人数').fill('4')
  await loseAnswer(page, 'Setting/saveroom')
  await press(page, '保存')
  await expect(toast(page, '保存成功')).toBeVisible()
  // C1 and C2 make two records; a table added twice after the lost answer would make three.
  await expect(detail).toContainText('共1页2条记录')
})

test('a category that was made without tables gets its first one', async ({ page }) => {
  await openSettings(page)
  await press(page, '新增散座')
  const category = dialog(page, '新增散座')
  await category.getByLabel('散座分类名称').fill('廊下')
  await choose(category, '默认计费规则：', '散座小时计费')
  // The name field for the first table is left empty, which must give a category with no table
  // instead of a refusal.
  await press(category, '保存')
  await expect(category).toBeHidden()
  await tile(page, '廊下').click()
  const detail = dialog(page, '廊下详细信息')
  await expect(detail).toContainText('共0页0条记录')
  await press(detail, '新增散座')
  await page.getByLabel('包间名称').fill('C1')
  await page.getByLabel('标准人数').fill('4')
  await press(page, '保存')
  await expect(detail).toContainText('共1页1条记录')
  await expect(detail).toContainText('C1')
})

test('a table gets its least consumption, its place and its code, and stays while guests sit there', async ({
  page
}) => {
  await openSettings(page)
  await tile(page, '岚山贵宾').click()
  const detail = dialog(page, '岚山贵宾详细信息')
  // The name is anchored to the start of the row, so a row that mentions it further on does not
  // match.
  const row = (name: string) => detail.getByRole('row', { name: new RegExp(`^${name}`) })
  await press(row('云栖'), '删除')
  await press(page, '确定')
  await expect(toast(page, '删除失败，该桌台正在使用')).toBeVisible()

  await press(row('龙井'), '修改')
  const form = dialog(page, '新增房间')
  // Zero and 12.5 are refused with different messages, and the form stays open for the whole
  // number 12.
  await form.getByLabel('标准人数').fill('0')
  await press(form, '保存')
  await expect(toast(page, '请输入标准人数！')).toBeVisible()
  await form.getByLabel('标准人数').fill('12.5')
  await press(form, '保存')
  await expect(toast(page, '“12.5”不是整数')).toBeVisible()
  await form.getByLabel('标准人数').fill('12')
  await form.getByLabel('累计最低消费金额').fill('800')
  // The flag is changed while the form is open, without a reload, so it must be read at the moment
  // the switch is clicked. The refused switch stays off.
  await page.evaluate(() => sessionStorage.setItem('IshaveLklPay', 'false'))
  await form.getByText('启用扫码预付').click()
  await expect(toast(page, '暂未开通线上支付,请联系开通')).toBeVisible()
  await expect(form.getByRole('switch', { name: '启用扫码预付' })).not.toBeChecked()
  await press(form, '保存')
  await expect(row('龙井')).toContainText('12')

  await press(row('龙井'), '排序')
  await page.getByRole('textbox', { name: '显示顺序' }).fill('0')
  await press(page, '确定')
  // Row 0 is the header, so nth(1) is the first table, where the order 0 must have put 龙井.
  await expect(detail.getByRole('row').nth(1)).toContainText('龙井')
  await press(row('龙井'), '管理二维码')
  await expect(dialog(page, '桌台二维码').getByRole('img', { name: '二维码' })).toBeVisible()
  await page.keyboard.press('Escape')
  await press(detail, '关闭')

  await page.goto('#/index3')
  await card(page, '龙井').click()
  await press(page, '开单')
  await press(page, '新增开单')
  await press(dialog(page, '添加消费'), '关闭此对话框')
  await press(dialog(page, '龙井'), '结账')
  // Nothing has been consumed yet, so the gap is the whole minimum entered above: 800 less 0.
  await expect(dialog(page, '结账').getByLabel('金额')).toContainText('最低消费差价:800.00元')
})
