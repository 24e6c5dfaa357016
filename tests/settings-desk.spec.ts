/*
 * Changes a setting and then checks its effect where the work is done: a discount limit at the
 * checkout, printers when goods are ordered, tags in the ordering dialog, a plug when a room is
 * opened. Each test opens the settings itself, tries input that must be refused, saves, and only
 * then turns to the desk, in a second page or by going to #/index3. The desk steps therefore
 * depend on the save before them.
 */
import { withPrinters } from './printers'
import { openSettings, tile } from './settings'
import { card, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

/** What is set here is at work on the desk. */

test('a limit for a role holds at the checkout of another window', async ({ page, context, shop }) => {
  await openSettings(page)
  await press(page, '手动优惠幅度设置')
  const list = dialog(page, '手动优惠设置')
  await list.getByRole('row', { name: '99999元' }).getByRole('button', { name: '修改' }).click()
  const edit = dialog(page, '修改手动优惠区间')
  // A start of 100 collides with an interval that exists, while 100.5 is accepted, so starts are
  // compared with their fractions. The 50 typed before the refusal must survive it, because it is
  // not typed again.
  await edit.getByLabel('开始值').fill('100')
  await edit.getByLabel('优惠值').fill('50')
  await press(edit, '修改')
  await expect(toast(page, '已经存在该区间的设置。')).toBeVisible()
  await edit.getByLabel('开始值').fill('100.5')
  await edit.getByLabel('开始值').press('Enter')
  await expect(edit).toBeHidden()
  await expect(list.getByRole('row', { name: '100.5元' })).toContainText('50元')

  await press(list, '新增')
  const added = dialog(page, '新增手动优惠幅度')
  await press(added, '保存')
  await expect(toast(page, '请选择角色！')).toBeVisible()
  await choose(added, '角色：', '经理')
  await press(added, '新增区间')
  // last() is the interval just added. The first one keeps the values it was offered with, and
  // both go out in the call below as 1 to 2 and 3 to 999.
  await added.getByLabel('开始值').last().fill('3')
  await added.getByLabel('结束值').last().fill('')
  await press(added, '保存')
  await expect(toast(page, '请填写')).toBeVisible()
  await added.getByLabel('结束值').last().fill('999')
  // The answer is lost, but the dialog must still close after a single call. The attempts without
  // a role and without an end value must not have reached the server either, as toEqual allows one
  // entry.
  await loseAnswer(page, 'Setting/Save_Yhqj')
  await press(added, '保存')
  await expect(added).toBeHidden()
  expect((await shop.calls('Setting/Save_Yhqj')).map(({ listitems }) => listitems)).toEqual([
    [
      { type: '1', roletype: 3, startnum: 1, endnum: 2, yhnum: 5 },
      { type: '1', roletype: 3, startnum: 3, endnum: 999, yhnum: 5 }
    ]
  ])
  await expect(list.getByRole('row', { name: '经理' })).toContainText('2元')

  const desk = await context.newPage()
  await login(desk, 'cashier')
  await card(desk, '松风').click()
  await press(desk, '结账')
  const checkout = dialog(desk, '结账')
  // The limit is checked when the field is left, hence the blur. The 60 typed here is above the 50
  // that was set in the other window.
  await checkout.getByRole('textbox', { name: '手动优惠' }).fill('60')
  await checkout.getByRole('textbox', { name: '手动优惠' }).blur()
  await expect(toast(desk, '手动优惠金额超过了授权范围:50元')).toBeVisible()
})

test('tickets come out of the printers that were set for their places', async ({ page, shop }) => {
  // papers gathers what the two local printers put out and is read at the end of the test.
  const papers = await withPrinters(page, '前台小票', '新厨房打印机')
  await openSettings(page)
  await press(page, '设置打印机')
  const printers = dialog(page, '设置打印机')
  await expect(printers.getByRole('radio', { name: '云打印机' })).toHaveCount(0)
  // The choice for 后厨 is not sent when it is made. It waits for 保存, together with the cloud
  // printer of 其它A.
  await tile(page, '后厨').click()
  await choose(printers, '打印机列表：', '新厨房打印机')
  // only to look
  await printers.getByText('云打印机', { exact: true }).click()

  // Having only looked at the cloud printers does not count as a change: leaving 后厨 raises no
  // question, and it is later saved with its local printer and an empty sn.
  await tile(page, '其它A').click()
  await expect(printers.getByRole('radio', { name: '云打印机' })).toBeChecked()
  await press(printers, '添加云打印机')
  await printers.getByLabel('打印机名称').fill('二楼云打印')
  // With a cloud printer half entered, both ways of leaving it, to another place and to the local
  // printers, must ask first. 继续编辑 then keeps the name and the chosen kind.
  for (const other of [tile(page, '其它B'), printers.getByText('本地打印机', { exact: true })]) {
    await other.click()
    await press(page, '继续编辑')
  }
  await expect(printers.getByRole('radio', { name: '云打印机' })).toBeChecked()
  await printers.getByLabel('SN编号').fill('12')
  await press(printers, '保存')
  await expect(toast(page, '打印机SN编码无效!请重新输入')).toBeVisible()
  // One bad number holds back the whole save: 后厨 was ready, but nothing is sent for it until the
  // number of 其它A is accepted.
  expect(await shop.calls('Printer/UpPrinter')).toEqual([])
  await expect(printers.getByLabel('打印机名称')).toHaveValue('二楼云打印')
  await printers.getByLabel('SN编号').fill('555666777')
  await press(printers, '保存')
  await expect(printers).toBeHidden()
  expect((await shop.calls('Printer/UpPrinter')).map(({ name, printname, sn }) => [name, printname, sn])).toEqual([
    ['后厨', '新厨房打印机', ''],
    ['其它A', '二楼云打印', '555666777']
  ])

  // goodlist travels as a JSON string inside the message, so the lines are built here and
  // serialised below.
  const line = (Id: number, GoodsName: string) => ({ Id, GoodsName, quantity: 1 })
  await shop.push('PrintGoods', {
    roomid: 311,
    roomname: 'A1',
    goodids: '9,1,',
    goodlist: JSON.stringify([line(9, '桂花糕'), line(1, '明前龙井')]),
    printlogo: '',
    is_print: 1
  })
  // One message must print in two places. The list of papers has a single entry, so 前台小票 stays
  // silent, and the cloud ticket goes out through Printer/print. Both are polled because printing
  // follows the message with a delay.
  await expect.poll(() => papers.map(({ printname }) => printname)).toEqual(['新厨房打印机'])
  await expect.poll(async () => (await shop.calls('Printer/print')).map(({ sn }) => sn)).toEqual(['555666777'])
})

test('a new tag is offered where goods are ordered', async ({ page }) => {
  await openSettings(page)
  await press(page, '点单标签')
  await tile(page, '浓淡').click()
  const category = dialog(page, '分类详情')
  await press(category, '新增标签')
  const name = dialog(page, '新增/更新子标签')
  // These are 13 characters, one more than the limit of 12.
  await name.getByLabel('标签名称').fill('一二三四五六七八九十一二三')
  await press(name, '确定')
  await expect(toast(page, '长度不能超过12个字符')).toBeVisible()
  await name.getByLabel('标签名称').fill('特浓')
  await name.getByLabel('标签名称').press('Enter')
  await expect(category.getByRole('row', { name: '特浓' })).toBeVisible()
  await category.getByRole('row', { name: '淡茶' }).getByRole('button', { name: '删除' }).click()
  await press(dialog(page, '提示'), '确定')
  await expect(category.getByRole('row', { name: '淡茶' })).toHaveCount(0)
  // what is typed takes the place of the old name
  await press(category, '修改标签分类')
  await expect(dialog(page, '点单标签分类').getByLabel('分类名称')).toBeFocused()
  // The keys go to whatever has the focus. The old name has to be selected as well, otherwise the
  // heading would contain both names and the exact match below would fail.
  await page.keyboard.type('口味')
  await page.keyboard.press('Enter')
  await expect(category.getByRole('heading', { name: '口味', exact: true })).toBeVisible()
  await press(category, '关闭')
  // The tile lists the tags that are left in their order, with the new one last and 淡茶 gone.
  await expect(tile(page, '口味')).toContainText('正常、浓茶、特浓')
  await press(dialog(page, '点单标签设置'), '确定')

  await page.goto('#/index3')
  await card(page, 'A1').click()
  await press(page, '增加消费')
  await press(page, '添加明前龙井')
  await press(page, '更多')
  await page.getByRole('menuitem', { name: '标签' }).click()
  const labels = dialog(page, '选择标签')
  await expect(labels.getByRole('button', { name: '特浓' })).toBeVisible()
  await expect(labels.getByRole('button', { name: '淡茶' })).toHaveCount(0)
})

test('a plug that is bound to a room is switched on when the room is opened', async ({ page, shop }) => {
  await openSettings(page)
  await press(page, '添加智能设备')
  const plugs = dialog(page, '智能设备设置')
  await plugs.getByLabel('易微联账号').fill('shop@example.com')
  await plugs.getByLabel('密码').fill('wrong')
  await press(plugs, '登录')
  await expect(toast(page, '易微联账号或密码不正确，请重新登录')).toBeVisible()
  // A failed login empties the password but keeps the account, which is why only the password is
  // typed again.
  await expect(plugs.getByLabel('密码')).toHaveValue('')
  await plugs.getByLabel('密码').fill('demo1234')
  await plugs.getByLabel('密码').press('Enter')
  await expect(plugs).toContainText('已登录 shop@example.com')

  // When the control centre fails, the switch must stay off instead of showing a state the plug
  // does not have.
  await shop.next('Default/EwelinkSwitch', { status: 500 })
  await plugs.getByText('备用插座').click()
  await expect(toast(page, '控制中心未连接')).toBeVisible()
  await expect(plugs.getByRole('switch', { name: '备用插座' })).not.toBeChecked()

  await tile(page, 'A2').click()
  const bind = dialog(page, 'A2')
  await choose(bind, '开关', '松风插座')
  await press(bind, '确定')
  // A plug that already belongs to 松风 is bound to A2 all the same; the message is a warning and
  // not a refusal.
  await expect(toast(page, '松风也绑定了这个开关，设备出现重复绑定会被关联操作')).toBeVisible()
  await expect(tile(page, 'A2')).toContainText('松风插座')
  await page.keyboard.press('Escape')

  await page.goto('#/index3')
  await card(page, 'A2').click()
  await press(page, '开单')
  await press(page, '新增开单')
  await expect(toast(page, '智能设备开启成功')).toBeVisible()
})
