/*
 * Checks goods that customers leave with the shop, from taking them in through handing them out to
 * deleting the record. leave and take fill in the two dialogs and return them without waiting for
 * the outcome, so a test can look at a refusal, correct a field and press again. The same deposit
 * is then read in several lists, whose totals have to agree with what was handed out and put back.
 * Some tests lose an answer or act for another desk through ask, to see that the page finds out
 * the real state.
 */
import type { Locator, Page } from '@playwright/test'
import { daysAgo } from './lists'
import { ask, card, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

/**
 * Each text narrows the rows further, so a row must contain all of them; without texts it stands
 * for all rows. Several rows may remain, and a click needs first or last then.
 */
const row = (page: Page, ...texts: string[]) =>
  texts.reduce((rows: Locator, hasText) => rows.filter({ hasText }), page.locator('.el-table__body tr'))
const tab = (page: Page, name: string) => page.getByRole('tab', { name }).click()

/**
 * Without phone the name is taken from the suggestions, so it must belong to somebody already
 * known. Without check the goods can be fetched with no proof.
 */
interface Left {
  name: string
  phone?: string
  goods: string
  count: string
  check?: '密码验证' | '短信验证'
}

/** Leaves goods in the shop's keeping. */
async function leave(page: Page, { name, phone, goods, count, check }: Left) {
  await press(page, '+新增寄存')
  const form = dialog(page, '新增寄存')
  await form.getByLabel('寄存人姓名').fill(name)
  if (phone) await form.getByLabel('手机号：').fill(phone)
  else await page.getByRole('option', { name }).click()
  if (check) {
    await form.getByText('开启').click()
    // The password is the way preselected after 开启, so just the text message needs a click. The
    // labels are matched exactly because 密码： is also part of 确认密码：.
    if (check === '短信验证') await form.getByText(check).click()
    else for (const field of ['密码：', '确认密码：']) await form.getByLabel(field, { exact: true }).fill('2468')
  }
  await form.getByLabel('商品名称：').fill(goods)
  await form.getByLabel('单位：').fill('饼')
  await form.getByLabel('寄存数量：').fill(count)
  await press(form, '添加到已选')
  // The focus returns to the goods' name once the item is on the list. Waiting for that keeps 确认寄存
  // from being pressed too early.
  await expect(form.getByLabel('商品名称：')).toBeFocused()
  await press(form, '确认寄存')
  return form
}

/**
 * proof is the placeholder of the field to fill and the text for it; leave it out to test a
 * missing password or goods that need none.
 */
async function take(page: Page, goods: string, count: string, proof?: [field: string, text: string]) {
  await row(page, goods).getByRole('button', { name: '取货' }).click()
  const form = dialog(page, '取货')
  await form.getByLabel('领取数量：').fill(count)
  if (proof) await form.getByPlaceholder(proof[0]).fill(proof[1])
  await press(form, '确认领取')
  return form
}

// The tea is followed through all lists: 5 left, 2 handed out here, 1 at a table, then the 2 put
// back. That ends at 1 taken and 4 remaining.
test('goods are left, handed out in parts here and at the desk, and put back; all lists agree', async ({
  page,
  shop
}) => {
  await login(page)
  await press(page, '寄存管理')
  const form = await leave(page, {
    name: '周小满',
    phone: '13900000009',
    goods: '老白茶',
    count: '5',
    check: '密码验证'
  })
  // The refused dialog stays open with its entries, so changing the phone and pressing again is
  // enough.
  await expect(toast(page, '该手机号码已经存在')).toBeVisible()
  // any number reaches somebody
  await form.getByLabel('手机号：').fill('0571-87000001')
  await press(form, '确认寄存')
  await expect(toast(page, '新增寄存成功')).toBeVisible()
  // a member who has left nothing yet: only the code that is sent to the phone counts
  await leave(page, { name: '李明月', goods: '新会陈皮', count: '2', check: '短信验证' })
  await expect(row(page, '新会陈皮')).toContainText(/饼\s*2\s*0\s*2/)
  await leave(page, { name: '王清和', goods: '竹茶则', count: '1' })
  // Exactly four requests are expected, the refused one included, which the empty object stands
  // for. Polling is needed because leave returns before the last one has to be out.
  await expect
    .poll(() => shop.calls('deposit/savedepositorder'))
    .toMatchObject([
      {},
      {
        model: {
          ...{ Id: 0, name: '周小满', telphone: '0571-87000001' },
          ...{ security_verify: '密码 ', security_password: '2468', createuer: 12 }
        }
      },
      { model: { Id: 0, name: '李明月', security_verify: '短信 ', security_password: '' } },
      { model: { name: '王清和', telphone: '13900000001' }, goods: [{ goodsid: 0, qty: '1', days: 0, leftqty: '1' }] }
    ])

  await row(page, '老白茶').getByRole('button', { name: '查看详情' }).click()
  await expect(page.getByRole('tab', { name: '寄存商品明细' })).toHaveAttribute('aria-selected', 'true')
  await expect(row(page, '老白茶')).toContainText('无期限')
  // Wrong in two ways, 6 of 5 pieces and no password, to fix the order of the checks: first the
  // empty password, then the quantity, and last whether the password is right.
  const taking = await take(page, '老白茶', '6')
  await expect(toast(page, '密码不能为空！')).toBeVisible()
  await taking.getByPlaceholder('请输入密码').fill('1111')
  await press(taking, '确认领取')
  await expect(toast(page, '数量错误！')).toBeVisible()
  await taking.getByLabel('领取数量：').fill('2')
  // somebody else brings it
  await choose(taking, '领取员工：', '陈茗')
  await press(taking, '确认领取')
  await expect(toast(page, '领取密码错误')).toBeVisible()
  await taking.getByPlaceholder('请输入密码').fill('2468')
  await loseAnswer(page, 'deposit/deliverreceive')
  await press(taking, '确认领取')
  await expect(toast(page, '领取成功'), 'the deposit tells').toBeVisible()
  await expect(row(page, '老白茶')).toContainText(/5\s*2\s*3/)
  // Empties the filter on the goods' name, so that 新会陈皮 is listed for the next pickup.
  await page.getByPlaceholder('请输入商品名称').fill('')
  await press(page, '查询')
  await take(page, '新会陈皮', '2', ['输入手机验证码', '123456'])
  await expect(row(page, '新会陈皮')).toContainText('已取完')
  // With nothing left there is no 取货 any more; deleting is the one action that remains.
  await expect(row(page, '新会陈皮').getByRole('button')).toHaveText(['删除'])

  // at a table
  await page.goto('#/index3')
  await card(page, 'A1').click()
  await press(dialog(page, 'A1'), '领取寄存')
  const pickup = dialog(page, '领取寄存')
  await pickup.getByPlaceholder('姓名、手机或卡号').fill('周小满')
  await page.getByRole('option', { name: '周小满' }).click()
  await pickup.getByLabel('取货数量').fill('1')
  await pickup.getByPlaceholder('请输入密码').fill('2468')
  await choose(pickup, '员工', '何雨')
  await press(page, '确认领取')
  await expect(toast(page, '领取成功')).toBeVisible()

  await page.goto('#/deposit5')
  // Two pickups of the tea, the one at the table above the earlier one. The last row is therefore
  // the 2 pieces that 陈茗 brought.
  await expect(row(page, '老白茶')).toHaveText([/何雨/, /陈茗/])
  await row(page, '老白茶', '3').first().getByRole('button', { name: '打印' }).click()
  await expect(dialog(page, '打印取货单')).toContainText('老白茶')
  await page.keyboard.press('Escape')
  await row(page, '老白茶').last().getByRole('button', { name: '取消' }).click()
  const approval = dialog(page, '取消')
  await approval.getByLabel('授权密码：').fill('1111')
  await press(approval, '确定')
  await expect(toast(page, '授权密码错误')).toBeVisible()
  // The dialog survives the wrong password. The locator is looked up anew at each use, so approval
  // also serves the next cancellation below.
  await approval.getByLabel('授权密码：').fill('6666')
  await press(approval, '确定')
  await expect(toast(page, '取消成功')).toBeVisible()
  await expect(row(page, '老白茶')).toHaveCount(1)
  // also after its table was paid
  await row(page, '桂花糕礼盒').getByRole('button', { name: '取消' }).click()
  await approval.getByLabel('授权密码：').fill('6666')
  await press(approval, '确定')
  await expect(row(page, '桂花糕礼盒')).toBeHidden()
  await tab(page, '寄存记录')
  await expect(row(page, '老白茶')).toContainText('5')
  await tab(page, '寄存商品总览')
  // Cancelling gave back 2 of the 3 pieces taken, hence 5 left, 1 taken and 4 remaining.
  await expect(row(page, '老白茶')).toContainText(/饼\s*5\s*1\s*4/)
})

test('a phone that is typed while a name is searched for is not taken away', async ({ page, shop }) => {
  await login(page)
  await press(page, '寄存管理')
  await press(page, '+新增寄存')
  const form = dialog(page, '新增寄存')
  const [name, phone] = [form.getByLabel('寄存人姓名'), form.getByLabel('手机号：')]
  // Holds the search open for 1.5 seconds, time enough to type the phone before the answer
  // arrives.
  await shop.next('deposit/GetSearchdepositpeopleAndmember', { delay: 1500 })
  const found = page.waitForResponse(/GetSearchdepositpeopleAndmember/)
  await name.fill('李明月')
  await name.press('Enter')
  await phone.fill('0571-87000002')
  await found
  // The response alone does not mean that the form has dealt with it; the check of the phone
  // counts only after the busy mark is gone.
  await expect(form.locator('.busy')).toHaveCount(0)
  await name.press('ArrowDown')
  await expect(page.getByRole('option', { name: '李明月' })).toBeVisible()
  await expect(phone).toHaveValue('0571-87000002')
  // whoever is chosen now is meant
  await name.press('Enter')
  // Choosing a suggestion is a deliberate act, unlike an answer that comes in late, and so it may
  // replace the typed phone.
  await expect(phone).not.toHaveValue('0571-87000002')
})

test('what another desk has handed out is told, and only the rest can be taken', async ({ page }) => {
  await login(page)
  await page.goto('#/deposit2')
  await row(page, '陈年普洱饼').getByRole('button', { name: '取货' }).click()
  const form = dialog(page, '取货')
  // The dialog proposes what remained when it was opened. It stays open while 2 of the 3 are taken
  // behind its back, so its 3 is out of date at the press.
  await expect(form.getByLabel('领取数量：')).toHaveValue('3')
  const from = { goodsname: '陈年普洱饼', operuser: '0', state: '-1', telphone: '', expiredays: '0' }
  const days = { startdate: daysAgo(7), enddate: daysAgo(0) }
  const { rows } = await ask(page, 'deposit/GetDepositOrder', { ...from, ...days, pageindex: 1, pagesize: 10 })
  const proof = { yztype: 0, password: '', smsverifycode: '' } as const
  // Hands out goods with a direct call, as another desk would, without the page hearing of it.
  await ask(page, 'deposit/deliverreceive', { orderid: rows[0]!.Id, staffid: 13, recieveqty: 2, memo: '', ...proof })

  await press(form, '确认领取')
  await expect(toast(page, '陈年普洱饼刚才在别处领取过，现在剩余1')).toBeVisible()
  // The refused press took nothing but corrected the quantity to 3 - 2 = 1, so the next press can
  // succeed unchanged.
  await expect(form.getByLabel('领取数量：')).toHaveValue('1')
  await press(form, '确认领取')
  await expect(row(page, '陈年普洱饼')).toContainText('已取完')
  await loseAnswer(page, 'deposit/Del_Order')
  await row(page, '陈年普洱饼').getByRole('button', { name: '删除' }).click()
  await press(page, '确定')
  await expect(toast(page, '删除成功！')).toBeVisible()
  await expect(row(page, '陈年普洱饼')).toHaveCount(0)
})

test('a depositor is corrected, and stays as long as there are goods', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/deposit3')
  await row(page, '王清和').getByRole('button', { name: '编辑' }).click()
  const form = dialog(page, '编辑寄存人')
  await form.getByLabel('确认密码：').fill('9')
  await press(form, '保存')
  await expect(toast(page, '两次输入的密码不一致！')).toBeVisible()
  // Switching to the text message drops the password check, so the lone 9 no longer stands in the
  // way, and the password is sent empty.
  await form.getByText('短信验证').click()
  await form.getByLabel('手机号：').fill('13900000010')
  await press(form, '保存')
  await expect(toast(page, '该手机号码已经存在')).toBeVisible()
  await form.getByLabel('手机号：').fill('13900000019')
  await press(form, '保存')
  await expect(toast(page, '操作成功')).toBeVisible()
  await expect(row(page, '王清和')).toContainText('13900000019')
  // Looks at the last request because the attempt with the phone already in use may have been sent
  // as well.
  expect((await shop.calls('deposit/savedepositpeople')).at(-1)).toMatchObject({
    security_verify: '短信 ',
    security_password: ''
  })
  await row(page, '王清和').getByRole('button', { name: '删除' }).click()
  await press(page, '确定')
  await expect(toast(page, '该用户存在寄存信息，不能删除')).toBeVisible()
  await row(page, '王清和').getByRole('button', { name: '查看详情' }).click()
  // The details are opened with the depositor's phone as the search text, and it has to be the
  // corrected one.
  await expect(page.getByPlaceholder('姓名/手机号')).toHaveValue('13900000019')
})

test('without the rights there is neither a list of goods nor a way to take some in', async ({ page }) => {
  await login(page, 'lead')
  // Takes the rights of one group away in the stored tree. The parsed tree is a copy, so it must
  // be written back, and before the page with the tabs is opened.
  await page.evaluate(() => {
    const tree = JSON.parse(sessionStorage.getItem('LOGIN_USER_BUTTON_AUTH')!)
    for (const right of tree[0].ChildPermissionCategoryList[6].PermissionList) right.IsSelected = 0
    sessionStorage.setItem('LOGIN_USER_BUTTON_AUTH', JSON.stringify(tree))
  })
  await page.goto('#/deposit3')
  // A list of texts also fixes number and order of the tabs, so 寄存商品明细 and 寄存商品总览 must both be
  // missing.
  await expect(page.getByRole('tab')).toHaveText(['寄存人管理', '寄存记录', '领取记录'])
  await expect(page.getByRole('button', { name: '+新增寄存' })).toBeHidden()
})

test('goods are left once, also when nobody hears that they were taken in', async ({ page, shop }) => {
  await login(page)
  await press(page, '寄存管理')
  // The deposit is saved but the page never gets the answer. It must find the deposit by itself
  // and close the dialog, since sending again would take the goods in twice.
  await loseAnswer(page, 'deposit/savedepositorder')
  const form = await leave(page, { name: '王清和', goods: '竹茶则', count: '1' })
  await expect(toast(page, '新增寄存成功')).toBeVisible()
  await expect(form).toBeHidden()
  expect(await shop.calls('deposit/savedepositorder')).toHaveLength(1)
})
