/*
 * Drives the account page in a real browser: its tabs, the change of password, notices,
 * announcements and two applications. Steps go through visible labels and toasts, while the shop
 * fixture works on the server's side. Its next call prepares an answer for a coming request and so
 * has to stand before the step that sends it; scene changes what the server holds, and calls tells
 * what was sent. Many waits are there to keep one step from overtaking the last.
 */
import type { Locator, Page } from '@playwright/test'
import { dialog, expect, login, loseAnswer, press, test, toast } from './shop'

/** The account page, on one of its tabs. */
async function open(page: Page, key: string) {
  // Login must have finished and left its own addresses first; a goto sent sooner could be
  // overtaken by the app's move to its start page.
  await expect(page.locator('header .user')).toBeVisible()
  await page.waitForURL(url => !url.hash.startsWith('#/login') && url.hash !== '#/')
  await page.goto(`#/accountdetail?key=${key}`)
}
const tabs = (page: Page) => page.getByRole('tab')

test('shows the tabs that the operator may see, and the one that is asked for', async ({ page }) => {
  await login(page)
  await open(page, '2')
  // A list given to toHaveText checks the number and the order of the tabs as well as their names.
  await expect(tabs(page)).toHaveText(['个人信息', '操作日志', '消息中心', '交班记录'])
  await expect(tabs(page).filter({ hasText: '操作日志' })).toHaveAttribute('aria-selected', 'true')
  await tabs(page).filter({ hasText: '个人信息' }).click()
  await expect(page.getByText('登录名 boss')).toBeVisible()
  // what is open over a tab goes with it, although the tab is kept
  await press(page, '修改密码')
  await expect(dialog(page, '修改登录密码')).toBeVisible()
  // Going back returns to the log tab, which must come up without the dialog of the tab that was
  // left.
  await page.goBack()
  await expect(dialog(page, '修改登录密码')).toHaveCount(0)
  await expect(page.getByText('操作日编号')).toBeVisible()
  // With embed=1 the same content stands alone, without the row of tabs.
  await page.goto('#/accountdetail?key=4&embed=1')
  await expect(page.getByText('本班开始时间')).toBeVisible()
  await expect(tabs(page)).toHaveCount(0)
})

test('an operator changes the password, and logs in with the new one', async ({ page, shop }) => {
  await login(page, 'cashier')
  await open(page, '1')
  await press(page, '修改密码')
  const form = dialog(page, '修改登录密码')
  // Fills all three fields each time, so no attempt depends on what the one before left behind.
  const change = async (old: string, password: string, again: string) => {
    await form.getByLabel('旧密码').fill(old)
    await form.getByLabel('新密码').fill(password)
    await form.getByLabel('再次输入').fill(again)
    await press(form, '保存')
  }
  // A single blank as the repeated password counts as empty.
  await change('demo1234', 'tea 2027', ' ')
  await expect(toast(page, '密码不得为空！')).toBeVisible()
  await change('demo1234', 'tea 2027', 'tea 2028')
  await expect(toast(page, '新密码不一致！')).toBeVisible()
  // Both mistakes so far were caught in the page, so nothing may have been sent.
  expect(await shop.calls('Master/EditMyPwd')).toEqual([])
  await change('demo12', 'tea 2027', 'tea 2027')
  await expect(toast(page, '旧密码不正确')).toBeVisible()
  await expect(form.getByLabel('旧密码')).toBeFocused()
  // The new password ends in a blank and its repetition does not, yet they match: blanks at the
  // ends are cut off, while the one inside stays. The login below uses the trimmed form.
  await change('demo1234', 'tea 2027 ', 'tea 2027')
  await expect(toast(page, '修改成功')).toBeVisible()
  await expect(form).toBeHidden()

  await page.locator('header .user').click()
  await page.getByRole('menuitem', { name: '退出登录' }).click()
  await page.waitForURL('**/#/login')
  await page.getByLabel('账号', { exact: true }).fill('cashier')
  await page.getByLabel('密码', { exact: true }).fill('tea 2027')
  await press(page, '进入收银')
  await expect(page.locator('header .user')).toBeVisible()
})

test('notices are handled while the bell counts down', async ({ page, shop }) => {
  await login(page)
  await expect(page.locator('.room-card').first()).toBeVisible()
  const bell = page.locator('header').getByTitle('消息通知')
  // A count of 0 expects no digit at all. The pattern is anchored at both ends, so 1 does not pass
  // for 12.
  const rings = (count: number) => expect(bell).toHaveText(new RegExp(`^\\s*消息通知\\s*${count || ''}\\s*$`))
  await bell.click()
  const notices = page.locator('.notice-list > ul > li')
  await expect(notices.first()).toBeVisible()
  // Read from the list, so the test does not depend on how many notices the server starts with.
  const count = await notices.count()
  await rings(count)

  const call = notices.filter({ hasText: 'A1 呼叫服务员' })
  const handle = async (within: Page | Locator, name: string) => {
    await press(within, name)
    await press(page, '确定')
  }
  // The first try gets a failing answer, and the same notice must still offer its button for the
  // second.
  await shop.next('Tea/UpdateSmsList', { body: { code: '0', result: null } })
  await handle(call, '确认处理')
  await expect(toast(page, '异常')).toBeVisible()
  await handle(call, '确认处理')
  // it stays in sight until the list is read again
  await expect(call.getByRole('button')).toHaveCount(0)
  await rings(count - 1)
  await page.getByText('呼叫通知').click()
  // Waiting for another notice proves that the new list has arrived; without it, the missing call
  // could merely mean an empty list.
  await expect(notices.filter({ hasText: '客户呼叫结账' })).toBeVisible()
  await expect(call).toHaveCount(0)

  // a guest calls meanwhile
  await shop.scene('call')
  // One was handled and one came in, so the bell is back at the first count.
  await rings(count)
  await page.locator('.notice').getByRole('button').click()
  await handle(page, '一键处理')
  await expect(page.getByText('暂无数据')).toBeVisible()
  await rings(0)
})

test('announcements show what they may bring, and nothing else', async ({ page, shop }) => {
  // Each pair holds what the server sends and the inner HTML expected on the page. Plain text gets
  // its line break and an escaped sign. Event handlers, styles and classes go, and so do a script
  // address split by an encoded line break and a data address of an image. A frame, a form and a
  // drawing vanish with their contents, whereas a section or font leaves its text behind.
  const contents: [content: string, shown: string][] = [
    ['第一行\n1 < 2', '第一行<br>1 &lt; 2'],
    [
      '<img src="https://a.example/b.png" onerror="x()" style="left: 0" width="20">',
      '<img src="https://a.example/b.png" width="20">'
    ],
    ['<a href="java&#10;script:x()" title="t">文字</a>', '<a title="t">文字</a>'],
    ['<a href="mailto:a@b.cn">写信</a>', '<a href="mailto:a@b.cn">写信</a>'],
    ['<p><img src="data:image/png;base64,AA" alt="图"></p>', '<p><img alt="图"></p>'],
    ['<h2>标题</h2><iframe>a</iframe><form><b>b</b></form><svg><a>c</a></svg>', '<h2>标题</h2>'],
    ['<section><font color="red">红</font></section>', '红'],
    [
      '<table class="x"><tbody><tr><td colspan="2">1</td></tr></tbody></table>',
      '<table><tbody><tr><td colspan="2">1</td></tr></tbody></table>'
    ]
  ]
  const rows = contents.map(([Content], Id) => ({ Id, Title: `公告${Id}`, Content, CreateDate: '', Publisher: '' }))
  await login(page)
  await expect(page.locator('.room-card').first()).toBeVisible()
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows } } })
  await open(page, '3')
  // Prepared a second time, because choosing the announcements reads the list again after the tab
  // has opened.
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows } } })
  await page.getByText('系统公告', { exact: true }).click()
  await expect(page.locator('article')).toHaveCount(contents.length)
  const shown = await page.locator('article > .text').evaluateAll(texts => texts.map(text => text.innerHTML))
  expect(shown).toEqual(contents.map(([, text]) => text))
  await expect(page.getByRole('button', { name: '一键处理' })).toBeHidden()
})

/** A photo with some noise in it. */
const photo = (page: Page) =>
  page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 60, height: 40 })
    canvas.getContext('2d')!.fillRect(5, 5, 20, 20)
    // Keeps the part after the comma, the bare base64 that Buffer.from decodes in the tests.
    return canvas.toDataURL('image/png').split(',')[1]!
  })

test('a shop applies for online payments, is refused, mends its photo, and is opened', async ({ page, shop }) => {
  // Triples the time limit, as this test walks through the whole form more than once.
  test.slow()
  await login(page)
  await expect(page.locator('.room-card').first()).toBeVisible()
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows: [] } } })
  await page.getByRole('button', { name: '切换店铺' }).click()
  await page.getByRole('menuitem', { name: '山岚茶舍·龙井店' }).click()
  // The new name and the room cards show that the switch is complete; the application belongs to
  // the shop that is current.
  await expect(page.getByRole('button', { name: '切换店铺' })).toHaveText('山岚茶舍·龙井店')
  await expect(page.locator('.room-card').first()).toBeVisible()
  await open(page, '1')

  const row = page.getByRole('row', { name: '支付接口申请' })
  const form = dialog(page, '支付接口申请')
  const png = { name: 'a.png', mimeType: 'image/png', buffer: Buffer.from(await photo(page), 'base64') }
  // Labels are matched exactly, since a short one such as 市 could also be found inside a longer
  // one.
  const fill = async (texts: Record<string, string>) => {
    for (const [label, text] of Object.entries(texts)) await form.getByLabel(label, { exact: true }).fill(text)
  }
  const add = (label: string) => form.getByLabel(label, { exact: true }).setInputFiles(png)

  // a failed load is no empty application
  await expect(row).toContainText('未申请')
  // After this error the draft cannot be saved until a reload succeeds, so an empty form never
  // replaces what the server holds.
  await shop.next('LakalaMer/Get', { status: 500 })
  await press(row, '去申请')
  await expect(form.getByRole('button', { name: '保存草稿' })).toBeDisabled()
  await press(form, '重新加载')

  await press(form, '下一步')
  await press(form, '下一步')
  await expect(toast(page, '请选择经营内容')).toBeVisible()
  // Forced, which skips Playwright's check that nothing else would receive the click.
  await form.getByLabel('经营内容').click({ force: true })
  await page.getByRole('option', { name: '茶饮' }).click()
  await fill({ 省: '浙江', 市: '杭州', 区县: '西湖区', 区划代码: '330106', 详细地址: '龙井路 6' })
  // whoever saves a draft goes on writing meanwhile
  await shop.next('LakalaMer/Save', { delay: 500 })
  await press(form, '保存草稿')
  // Typed while the save is still waiting for its delayed answer. The focus must have stayed in
  // the address, and the answer must not put the older text back.
  await page.keyboard.type(' 号')
  await expect(toast(page, '草稿已保存')).toBeVisible()
  await expect(form.getByLabel('详细地址')).toHaveValue('龙井路 6 号')
  await fill({ 联系人: '方圆', 手机号: '13800000018', 邮箱: 'fang@shanlan.cn' })
  await press(form, '下一步')
  await expect(form.getByLabel('经营者姓名')).toBeFocused()
  await fill({ 经营者姓名: '方圆', 身份证号: '33010619900101123x', 证件有效期起始: '2020-01-01' })
  await page.keyboard.press('Tab')
  await form.getByText('长期').click()
  for (const label of ['身份证人像面', '身份证国徽面', '店内照', '收银台照']) await add(label)
  // All four uploads have to be finished before the failing answer is prepared, or one of them
  // would take it.
  await expect(form.locator('.picture.there')).toHaveCount(4)
  await shop.next('LakalaMer/Upload', { body: { code: '0', message: '看不清' } })
  await add('门头照')
  await expect(toast(page, '看不清')).toBeVisible()
  // The refused photo counts as missing, so the step does not move on.
  await press(form, '下一步')
  await expect(toast(page, '请上传门头、店内和收银台照片')).toBeVisible()
  // on the way while the next step is asked for
  await shop.next('LakalaMer/Upload', { delay: 500, body: { code: '1' } })
  await add('门头照')
  await press(form, '下一步')
  await fill({ 开户名: '方圆', 银行卡号: '6222 0212', 开户银行: '工商银行', 联行号: '102331002345' })
  await fill({ 开户支行: '西湖支行' })
  await add('银行卡照片')
  // A double click must move on by one step and no more.
  await form.getByRole('button', { name: '下一步' }).dblclick()
  await expect(form).toContainText('注册名商户_方圆')
  // The one call is the draft saved earlier; stepping through the form has sent none.
  expect(await shop.calls('LakalaMer/Save')).toHaveLength(1)
  await press(form, '提交申请')
  // the answer to that upload was made up: the server has no such photo
  await expect(toast(page, '照片不完整，请重新上传')).toBeVisible()
  // Back to the step with the photos, where a real upload now replaces the made-up one.
  await press(form, '证件')
  await add('门头照')
  await press(form, '下一步')
  await press(form, '下一步')
  await press(form, '提交申请')
  await expect(form).toBeHidden()
  await expect(row).toContainText('已提交，待进件')

  await shop.scene('refuse')
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows: [] } } })
  // The page is loaded anew to pick up the refusal that the scene set on the server.
  await page.reload()
  await expect(page.locator('.room-card').first()).toBeVisible()
  await open(page, '1')
  await press(row, '修改重提')
  await expect(form).toContainText('驳回原因：门头照看不清店名')
  await press(form, '下一步')
  // a draft that was saved without an answer is not handed in yet
  await fill({ 邮箱: 'yuan@shanlan.cn' })
  await loseAnswer(page, 'LakalaMer/Save')
  await press(form, '保存草稿')
  await expect(toast(page, '网络连接失败')).toBeVisible()
  // The form has five steps: one press above led to the second, and these three lead to the last,
  // where it can be handed in.
  for (let step = 1; step < 4; step++) await press(form, '下一步')
  await press(form, '提交申请')
  await expect(row).toContainText('已提交，待进件')
  // The approval happens behind the page's back, so the row still offers the old button. Opening
  // the form finds the new state, and the row follows once it is closed.
  await shop.scene('approve')
  await press(row, '查看资料')
  await expect(form).toContainText('本店支付接口已开通，不用再次申请。')
  await press(form, '关闭')
  await expect(row).toContainText('已开通')
})

test('a supplier’s application takes its licence along', async ({ page, shop }) => {
  await login(page)
  await expect(page.locator('.room-card').first()).toBeVisible()
  await open(page, '1')
  const row = page.getByRole('row', { name: '云仓供应商申请' })
  const form = dialog(page, '云仓供应商申请')
  await press(row, '去申请')
  await form.getByLabel('执照名称').fill('山岚茶业')
  await form.getByLabel('执照号').fill('91330106')
  // The texts alone are not enough; a licence photo has to be there too.
  await press(form, '提交申请')
  await expect(toast(page, '请上传营业执照')).toBeVisible()
  const picture = { name: 'a.png', mimeType: 'image/png', buffer: Buffer.from(await photo(page), 'base64') }
  await form.getByLabel('上传营业执照').setInputFiles(picture)
  await press(form, '提交申请')
  await expect(form).toBeHidden()
  await expect(row).toContainText('已提交')
  // Opened again to see that both the text and the picture are still there.
  await press(row, '查看')
  await expect(form.getByLabel('执照名称')).toHaveValue('山岚茶业')
  await expect(form.locator('img')).toBeVisible()

  // the server keeps the photo that it has
  await shop.next('ServiceHook/UploadLicense', { body: { code: '0', message: '今天不收照片' } })
  await form.getByLabel('上传营业执照').setInputFiles(picture)
  await expect(toast(page, '今天不收照片')).toBeVisible()
  // The new photo was refused, but an earlier one is stored, so handing in still works.
  await press(form, '提交申请')
  await expect(form).toBeHidden()
  // Looks at the latest save, which must still report a licence despite the failed upload.
  expect((await shop.calls('ServiceHook/SaveSupplier')).at(-1)).toMatchObject({ HasLicense: true })
})
