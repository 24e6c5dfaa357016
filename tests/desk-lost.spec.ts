import type { Page } from '@playwright/test'
import type { Endpoints } from '../contract'
import { ask, card, dialog, expect, login, press, stopClock, test as base, toast } from './shop'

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
  await expect(card(page, 'A2')).toContainText('预订')
  await card(page, 'A2').click()
  await lose('Tea/CancelRoomBook', '取消预订', '取消预订成功')

  await card(page, '荷塘').click()
  await press(page, '维护')
  await lose('Tea/SaveRoomMaintain', '开始维护', '维护操作成功')
  await expect(card(page, '荷塘')).toContainText('维护中')
  await card(page, '荷塘').click()
  await lose('Tea/MainTainComplete', '完成维护', '完成维护操作成功')
  await expect(card(page, '荷塘')).toContainText('空闲')
})

test('while nobody can tell what became of an order, the next press asks', async ({ page, shop, lost }) => {
  await page.clock.install()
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

  // the line is back: the bill has the goods, and nobody wants them twice; the page is not to find that by itself before
  await expect(page.getByRole('button', { name: '点单完成', exact: true })).toBeEnabled()
  await stopClock(page)
  lost.always.clear()
  await press(page, '点单完成')
  await expect(dialog(page, '提示')).toContainText('已经保存。还要再提交')
  await page.clock.resume()
  await press(page, '取消')
  await expect(picker).toBeHidden()
  expect(await shop.calls('Tea/AddSelGoods')).toHaveLength(1)
})

/** Sells one piece of goods for cash, up to the press that settles it. */
async function sell(page: Page, goods: string) {
  await press(page, '商品销售')
  const picker = dialog(page, '商品销售')
  await picker.getByRole('button', { name: `添加${goods}` }).click()
  await press(picker, '点单完成')
  const pay = dialog(page, '消费结账')
  await press(pay, '现金')
  await pay.getByLabel('付款').getByRole('textbox').fill('100')
  await press(pay, '结账')
}

test('a restart forgets no sale without an answer, and the next customer is served all the same', async ({
  page,
  context,
  shop
}) => {
  await login(page)
  // the window closes before the answer comes
  await shop.next('Tea/deliverNewSaleBill', { delay: 500 })
  await sell(page, '桂花糕')
  await expect.poll(() => shop.calls('Tea/deliverNewSaleBill')).toHaveLength(1)
  await page.close()

  const next = await context.newPage()
  await login(next)
  await sell(next, '武夷大红袍')
  const question = dialog(next, '提示')
  await expect(question).toContainText(/\d+月\d+日\d\d:\d\d提交的“商品销售\d+元”没有收到回复/)
  await press(question, '已经保存，继续本单')
  await press(next.getByRole('dialog', { name: '结账成功' }), '确定')
  await sell(next, '桂花糕')
  await expect(next.getByRole('dialog', { name: '结账成功' })).toBeVisible()
  expect(await shop.calls('Tea/deliverNewSaleBill')).toHaveLength(3)
})

test('a sale that is saved while the next customer pays is told beside that, and not over it', async ({ page }) => {
  await page.clock.install()
  await login(page)
  let arrive = () => {}
  const isLate = new Promise<void>(resolve => (arrive = resolve))
  await page.route('**/api/Tea/deliverNewSaleBill', route => isLate.then(() => route.fallback()))
  await sell(page, '武夷大红袍')
  await page.clock.runFor(20_000)
  await expect(toast(page, '商品销售88元：没有收到服务器的回复')).toBeVisible()
  for (const form of ['消费结账', '商品销售']) {
    await press(dialog(page, form), '关闭此对话框')
    await press(dialog(page, '提示'), '确定')
    await expect(dialog(page, form)).toBeHidden()
  }
  await press(page, '商品销售')
  await dialog(page, '商品销售').getByRole('button', { name: '添加桂花糕' }).click()
  await press(page, '点单完成')
  await expect(dialog(page, '消费结账')).toContainText('桂花糕')
  arrive()
  await expect(toast(page, '商品销售88元：已经保存')).toBeVisible()
  await expect(page.getByRole('dialog', { name: '结账成功' })).toHaveCount(0)
  await expect(dialog(page, '消费结账')).toContainText('桂花糕')
})

test('what the server does long after the desk was let go is found, closes its form, and is done once', async ({
  page,
  shop
}) => {
  await page.clock.install()
  await login(page)
  await page.goto('#/memberindex')
  await page.getByPlaceholder('会员名/手机号/卡号').fill('王清和')
  await press(page, '查询')
  await page.getByRole('row', { name: '王清和' }).getByText('13900000001').click()
  const detail = dialog(page, '会员详细信息')
  await detail.locator('dl > div', { hasText: '会员余额' }).getByRole('button', { name: '退款' }).click()
  await dialog(page, '授权密码验证').getByLabel('授权密码').fill('6666')
  await press(dialog(page, '授权密码验证'), '确定')
  const refund = dialog(page, '会员余额退款')
  await refund.getByLabel('退款金额：').fill('60')

  let arrive = () => {}
  const isLate = new Promise<void>(resolve => (arrive = resolve))
  await page.route('**/api/Member/submitbackmoney', async route => {
    await isLate
    await route.fetch()
    await route.abort()
  })
  const sent = page.waitForRequest('**/api/Member/submitbackmoney')
  await press(refund, '确定退款')
  await sent
  await page.clock.runFor(20_000)
  await expect(toast(page, '王清和余额退款60元：没有收到服务器的回复，可能还在保存')).toBeVisible()

  // nobody takes the desk's own change for somebody else's, and nothing is paid out twice
  await press(refund, '确定退款')
  await expect(dialog(page, '提示')).toContainText('现在还查不到，但可能还在保存')
  await press(dialog(page, '提示'), '取消')
  arrive()
  await expect.poll(async () => (await ask(page, 'Member/GetMemCardById', { id: 1 }))[0]!.Money).toBe(800)
  await expect(async () => {
    await page.clock.runFor(8000)
    await expect(refund).toBeHidden({ timeout: 500 })
  }).toPass()
  await expect(detail).toContainText('800.00元')
  expect(await shop.calls('Member/submitbackmoney')).toHaveLength(1)
})

test('a silent server holds a checkout for 20 seconds in all', async ({ page }) => {
  await page.clock.install()
  await login(page)
  await card(page, 'A1').click()
  await press(dialog(page, 'A1'), '结账')
  const pay = dialog(page, '结账').getByLabel('付款')
  await press(pay, '现金')
  await pay.getByLabel('请输入现金').fill('150')
  await page.route('**/api/**', () => {})
  const sent = page.waitForRequest('**/api/Tea/SaveBill')
  await press(dialog(page, '结账'), '结账')
  await sent
  await page.clock.runFor(20_000)
  await press(dialog(page, '错误信息1，请联系管理员'), '确定')
  await pay.getByRole('button', { name: '其它' }).click({ timeout: 8000 })
})

test('a question opens also when the line has gone since the login', async ({ page }) => {
  await login(page)
  await press(page, '商品销售')
  const picker = dialog(page, '商品销售')
  await picker.getByRole('button', { name: '添加桂花糕' }).click()
  await page.route('**/*', route => route.abort())
  await page.keyboard.press('Escape')
  await expect(dialog(page, '提示')).toContainText('还没有保存')
})
