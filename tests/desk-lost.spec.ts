import type { Page } from '@playwright/test'
import type { Endpoints } from '../contract'
import { card, dialog, expect, login, press, test as base, toast } from './shop'

type Path = keyof Endpoints

/** Requests whose answers never come, though the server does what they ask: once, or every time. */
const test = base.extend<{ lost: { once: Set<Path>; always: Set<Path> }; lose: Lose }>({
  async lost({ page }, use) {
    const once = new Set<Path>()
    const always = new Set<Path>()
    await page.route('**/api/**', async route => {
      const path = new URL(route.request().url()).pathname.replace(/^.*\/api\//, '') as Path
      if (!once.delete(path) && !always.has(path)) return route.continue()
      await route.fetch()
      await route.abort()
    })
    await use({ once, always })
  },
  // pressed once and answered never, it is done all the same, and not done twice
  lose: async ({ page, shop, lost }, use) =>
    use(async (path, button, success) => {
      const before = (await shop.calls(path)).length
      lost.once.add(path)
      await press(page, button)
      await expect(toast(page, success)).toBeVisible()
      expect(await shop.calls(path)).toHaveLength(before + 1)
    })
})
type Lose = (path: Path, button: string, success: string) => Promise<void>

async function order(page: Page, goods: string) {
  await press(page, '增加消费')
  const picker = dialog(page, '添加消费')
  await picker.getByLabel('商品名称').fill(goods)
  await picker.getByRole('button', { name: `添加${goods}` }).click()
  return picker
}

test('a table or a clock that changed without an answer is found changed, and not changed twice', async ({
  page,
  lose
}) => {
  await login(page)
  await card(page, '松风').click()
  await press(page, '合并账单')
  await dialog(page, '合并账单').getByRole('checkbox', { name: '云栖' }).check()
  await lose('Tea/mergebill', '确定', '合并成功')

  await card(page, '松风').click()
  await press(page, '暂停计时')
  await lose('Tea/deliverpauseTime', '确定', '暂停成功')
  await expect(card(page, '松风')).toContainText('剩余暂停时长')

  await card(page, 'B2').click()
  await press(page, '更换桌台')
  await dialog(page, '更换台桌').getByRole('radio', { name: '临湖散座' }).check()
  await dialog(page, '更换台桌').getByRole('radio', { name: 'A2' }).check()
  await lose('Tea/Trans', '确定', '转台成功')
  await expect(page.getByText('桌台已转走')).toBeHidden()
  await expect(dialog(page, 'A2')).toBeVisible()
  await page.keyboard.press('Escape')

  await card(page, '菊圃').click()
  await press(page, '开单')
  await lose('Tea/deliverNewBill', '新增开单', '开单成功')
  await dialog(page, '添加消费').getByRole('button', { name: '关闭此对话框' }).click()
  await press(page, '取消消费单')
  await lose('Tea/CloseRoom', '确定', '取消桌台成功')
  await expect(card(page, '菊圃')).toContainText('空闲')
})

test('the same holds for goods and deposits', async ({ page, lose }) => {
  await login(page)
  await card(page, '松风').click()
  const line = (goods: string) => page.getByRole('row', { name: goods }).last()
  const picker = await order(page, '冰糖')
  await lose('Tea/AddSelGoods', '点单完成', '点单成功')
  await expect(picker).toBeHidden()
  await expect(line('冰糖')).toContainText('1份')

  await line('冰糖').getByRole('button', { name: '转赠' }).click()
  await lose('Tea/Zhuanpei', '确定', '转赠成功')
  await line('时令果盘').getByRole('button', { name: '转台' }).click()
  await dialog(page, '消费商品转台').getByLabel('A5').check()
  await lose('Tea/deliverTranGoods', '确定转台', '转台成功')

  await press(page, '领取寄存')
  await dialog(page, '领取寄存').getByRole('textbox', { name: '取货数量' }).first().fill('1')
  await dialog(page, '领取寄存').getByPlaceholder('请输入密码').fill('1234')
  await lose('deposit/deliverreceivelist', '确认领取', '领取成功')
  await page.getByRole('tab', { name: '领取记录(1)' }).click()
  await page.getByRole('tabpanel', { name: '领取记录' }).getByRole('button', { name: '取消' }).click()
  await page.getByLabel('授权密码：').fill('6666')
  await lose('deposit/delorder', '确定', '取消成功')
  await expect(page.getByRole('tab', { name: /领取记录/ })).toBeHidden()
})

test('and for bookings and maintenance', async ({ page, lose }) => {
  await login(page)
  await card(page, '兰亭').click()
  await press(page, '修改')
  await dialog(page, '修改预订').getByLabel('预订人数').fill('9')
  await lose('Tea/deliverbook', '确定预订', '修改成功')
  await press(page, '转台')
  await dialog(page, '更换台桌').getByRole('radio', { name: '临湖散座' }).check()
  await dialog(page, '更换台桌').getByRole('radio', { name: 'A2' }).check()
  await lose('Tea/Trans', '确定', '转台成功')
  await card(page, 'A2').click()
  await lose('Tea/CancelRoomBook', '取消预订', '取消预订成功')

  await card(page, '荷塘').click()
  await press(page, '维护')
  await lose('Tea/SaveRoomMaintain', '开始维护', '维护操作成功')
  await card(page, '荷塘').click()
  await lose('Tea/MainTainComplete', '完成维护', '完成维护操作成功')
  await expect(card(page, '荷塘')).toContainText('空闲')
})

test('while nobody can tell what became of an order, the next press asks', async ({ page, shop, lost }) => {
  await login(page)
  await card(page, 'A1').click()
  const picker = await order(page, '碧螺春')
  lost.once.add('Tea/AddSelGoods')
  lost.always.add('Tea/GetRoomBill')
  await press(page, '点单完成')
  await expect(toast(page, 'A1点单碧螺春等1件，共58元：没有收到服务器的回复，可能已经保存')).toBeVisible()

  await press(page, '点单完成')
  await expect(dialog(page, '提示')).toContainText('没有收到回复，可能已经保存。请先核实')
  await press(page, '取消')

  // the line is back: the bill has the goods, and nobody wants them twice
  lost.always.clear()
  await press(page, '点单完成')
  await expect(dialog(page, '提示')).toContainText('已经保存。还要再提交')
  await press(page, '取消')
  await expect(picker).toBeHidden()
  expect(await shop.calls('Tea/AddSelGoods')).toHaveLength(1)
})
