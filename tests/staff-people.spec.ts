/*
 * Follows staff, roles and approval codes from the pages that edit them to the desks that feel the
 * change. The tests log in as the boss with `login`; most then carry on as another account,
 * through a second window, or with `ask`, which plays another desk under the same login. `leave`
 * and `enter` change the account within one window. Where the window can't prove how often
 * something was sent, the bodies that the shop has received do. Those counts hold because the shop
 * is reset before a test begins.
 */
import type { Locator, Page } from '@playwright/test'
import { ask, card, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

/**
 * Finds by a part of the row's text, so a role's name also finds the staff who have that role.
 * When several rows fit, `press` takes the last matching button among them, while `toContainText`
 * fails.
 */
const row = (page: Page, name: string) => page.getByRole('row').filter({ hasText: name })

/** The box itself is drawn around a hidden field. */
const tick = (within: Locator, name: string) => within.getByRole('checkbox', { name }).locator('..').click()

/** Leaves the session without a word; whoever logs in next starts anew. */
async function leave(page: Page) {
  // The session has to go before the reload, or the page would start up with the old login.
  await page.evaluate(() => sessionStorage.clear())
  await page.goto('#/login')
  // Going to another hash loads no new document, so what the page still holds in memory ends only
  // with this reload.
  await page.reload()
}

/** Logs in with an account that a journey has made. */
async function enter(page: Page, account: string, password: string) {
  await leave(page)
  await page.getByLabel('账号', { exact: true }).fill(account)
  await page.getByLabel('密码', { exact: true }).fill(password)
  await press(page, '进入收银')
  // Unlike `login`, this neither chooses a shop nor arranges an empty announcement. The first test
  // therefore answers announcements by a route that lasts through all its logins.
  await page.waitForURL(url => !url.hash.startsWith('#/login'))
}

test('a new operator sees what the role was given, and from the next login on what it was given since', async ({
  page,
  shop
}) => {
  // nothing has to be read before the desk can be seen
  await page.route('**/api/Announce/GetList', route => route.fulfill({ json: { code: '1', result: { rows: [] } } }))
  await login(page)
  await page.goto('#/masterroleindex')
  await press(page, '+新增角色')
  const role = dialog(page, '新增角色')
  // The refused form stays open, and the same dialog is filled in afterwards.
  await press(role, '提交')
  await expect(toast(page, '请输入角色名称')).toBeVisible()
  await role.getByLabel('角色名称').fill(' 夜班 ')
  await tick(role, '新增开单')
  await tick(role, '查看此单详情')
  await press(role, '账单')
  await tick(role, '账单概览')
  // what is made without an answer is found made
  await loseAnswer(page, 'MasterRole/Create')
  await press(role, '提交')
  await expect(toast(page, '新增角色成功')).toBeVisible()
  await expect(row(page, '夜班')).toBeVisible()

  await page.goto('#/masterindex')
  await press(page, '+新增员工')
  const staff = dialog(page, '新增员工')
  // Only the repetition is filled in, so 'x' stands against an empty password. The message shows
  // that this is complained of although account and name are missing too.
  await staff.getByLabel('确认密码').fill('x')
  await press(staff, '立即创建')
  await expect(toast(page, '两次密码不相同')).toBeVisible()
  // Ten digits that begin with 2, where a mobile number has eleven and begins with 1. The
  // complaint appears in the form itself.
  await staff.getByLabel('账号').fill('2380000999')
  await staff.getByLabel('姓名').fill('苏 禾')
  // Without `exact` the label 密码 also matches 确认密码, so the first of the two is meant.
  await staff.getByLabel('密码', { exact: false }).first().fill('night2027')
  await staff.getByLabel('确认密码').fill('night2027')
  await press(staff, '立即创建')
  await expect(staff).toContainText('手机号格式错误')
  // Well formed this time, but taken: the message about the number in use can only come once the
  // format has passed.
  await staff.getByLabel('账号').fill('13800000013')
  await staff.getByRole('combobox', { name: '角色' }).click({ force: true })
  await page.getByRole('option', { name: '夜班' }).click()
  await press(staff, '立即创建')
  await expect(toast(page, '该手机号已经有员工使用')).toBeVisible()
  await staff.getByLabel('账号').fill('13800009999')
  await loseAnswer(page, 'Master/Create')
  await staff.getByRole('button', { name: '立即创建' }).dblclick()
  await expect(staff).toBeHidden()
  await expect(row(page, '苏 禾')).toContainText('夜班')
  // One call is the refused number ending in 0013, the other the account that was made. The
  // unequal passwords and the bad format sent nothing, and neither the double click nor the lost
  // answer led to a further call.
  expect(await shop.calls('Master/Create')).toHaveLength(2)

  const tabs = page.locator('nav').first()
  await enter(page, '13800009999', 'night2027')
  // What must be there is awaited first, because the checks for absence below would also pass on a
  // navigation that is still empty.
  await expect(tabs).toContainText('账单')
  for (const other of ['会员', '库存', '设置']) await expect(tabs).not.toContainText(other)
  await card(page, 'A1').click()
  await expect(dialog(page, 'A1')).toBeVisible()
  await expect(dialog(page, 'A1').getByRole('button', { name: '设置关联会员' })).toHaveCount(0)

  await leave(page)
  await login(page)
  await page.goto('#/masterroleindex')
  const edit = dialog(page, '编辑角色')
  await press(row(page, '超级管理员'), '+配置')
  await press(edit, '设置')
  await tick(edit, '用户权限')
  await press(edit, '提交')
  await expect(toast(page, '不能取消自己角色的“配置权限”')).toBeVisible()
  // `tick` only clicks, so the second click puts back the right that the first one took away, and
  // the role can be saved as it was.
  await tick(edit, '用户权限')
  await press(edit, '提交')
  await expect(edit).toBeHidden()
  await press(row(page, '夜班'), '+配置')
  await press(edit, '账单')
  // This box was ticked when the role was made, so the click clears it, while 会员管理 is newly set.
  // After the next login the tabs must have swapped: 会员 is there and 账单 is gone.
  await tick(edit, '账单概览')
  await press(edit, '会员')
  await tick(edit, '会员管理')
  await press(edit, '提交')
  await expect(edit).toBeHidden()
  await enter(page, '13800009999', 'night2027')
  await expect(tabs).toContainText('会员')
  await expect(tabs).not.toContainText('账单')
})

test('nobody becomes an administrator by a preset, and a role without rights is asked about', async ({
  page,
  shop
}) => {
  await login(page)
  await page.goto('#/masterindex')
  // The administrator is the only role on offer here, so a form that picks the first or the only
  // entry by itself would be caught. The answer must be shaped before the form opens and asks for
  // the roles.
  await shop.next('Master/GetRoleByShopId', { body: { code: '1', result: [{ Id: 1, RoleName: '超级管理员' }] } })
  await press(page, '+新增员工')
  const staff = dialog(page, '新增员工')
  await staff.getByLabel('账号').fill('13800009998')
  await staff.getByLabel('姓名').fill('苏禾')
  for (const box of await staff.locator('input[type=password]').all()) await box.fill('night2027')
  await press(staff, '立即创建')
  // A single text expects exactly one matching element, so the missing role must be the only
  // complaint left.
  await expect(staff.locator('.el-form-item__error')).toHaveText('请选择角色')
  await press(staff, '取消')
  await press(page, '确定')

  await page.goto('#/masterroleindex')
  await press(page, '+新增角色')
  const role = dialog(page, '新增角色')
  await role.getByLabel('角色名称').fill('实习')
  await press(role, '提交')
  const question = page.getByRole('dialog').filter({ hasText: '没有勾选任何权限' })
  // Cancelling leads back to the form with the name still in it; the same dialog goes on below.
  await press(question, '取消')
  // nor do these open a page by themselves
  await press(role, '库存')
  await role.getByRole('button', { name: '库存管理' }).click()
  await tick(role, '商品入库')
  await tick(role, '商品出库')
  await press(role, '提交')
  await press(page.getByRole('dialog').filter({ hasText: '打不开任何页面' }), '取消')
  await press(role, '营业')
  await tick(role, '新增开单')
  await press(role, '提交')
  await expect(toast(page, '新增角色成功')).toBeVisible()
  // Three submissions, one call: the two whose question was cancelled never reached the shop.
  expect(await shop.calls('MasterRole/Create')).toHaveLength(1)
})

test('a bill says whose code approved it, and an emptied code approves nothing', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/masterindex')
  const code = page.getByLabel('顾青的授权码')
  const saveCode = () => press(row(page, '经理').filter({ has: code }), '保存')
  // the new code takes the place of the old one, which nobody can read
  await code.click()
  // `fill` would empty the field by itself. Only single keys after a click can show that typing
  // replaces what stood there.
  await code.pressSequentially('6666', { delay: 60 })
  await saveCode()
  await expect(toast(page, '该授权码已经有人使用')).toBeVisible()
  await code.fill(' 7788 ')
  // ' 7788 ' is typed but not saved, so leaving the page brings up a question. Staying must keep
  // the code, since the Enter below saves it without typing it again.
  await page.goto('#/masterroleindex')
  await press(page, '继续编辑')
  await code.press('Enter')
  await expect(toast(page, '授权码已保存')).toBeVisible()
  // The spaces are cut off before sending. The last call is looked at because the refused 6666 was
  // sent before it.
  expect((await shop.calls('Master/SaveAuthCode')).at(-1)).toEqual({ Id: 15, Code: '7788' })

  await page.getByLabel('沈岚的授权码').fill('')
  await press(row(page, '超级管理员').filter({ has: page.getByLabel('沈岚的授权码') }), '保存')
  // 6666, 7788 and the empty code make three. No message is awaited here, so the count is polled
  // until the last one has arrived; only then may the session be left.
  await expect.poll(() => shop.calls('Master/SaveAuthCode')).toHaveLength(3)

  await leave(page)
  await login(page, 'cashier')
  await card(page, '松风').click()
  await press(page, '修改')
  await press(page, '修改')
  const approval = page.getByLabel('授权码：')
  // Further up, 6666 was refused as somebody's code. Since 沈岚's code was emptied it must not
  // approve a change any more.
  await approval.fill('6666')
  await press(page, '确定')
  await expect(toast(page, '授权码不正确')).toBeVisible()
  await approval.fill('7788')
  await press(page, '确定')
  await expect(toast(page, '修改成功')).toBeVisible()
  await expect(dialog(page, '松风').first()).toContainText('改单授权：顾青（经理）')
})

test('somebody who has left is offered nowhere and works no longer', async ({ page, shop, browser, baseURL }) => {
  // A page from `browser` gets a context of its own, and so a session of its own beside the boss.
  // It needs the base URL handed over, isn't watched by the `faults` fixture and is closed by
  // hand.
  const other = await browser.newPage({ baseURL })
  await login(other, 'cashier')
  await login(page)
  await page.goto('#/masterindex')
  await press(row(page, '收银员'), '删除')
  // Code '1' with status 0 is still a refusal: the page has to read the status as well and show
  // its message.
  await shop.next('Master/DelMaster', { body: { code: '1', result: { status: 0, msg: '还有未交的班' } } })
  await press(page, '确定')
  await expect(toast(page, '还有未交的班')).toBeVisible()
  // the list tells what became of it, where the answer doesn't
  await loseAnswer(page, 'Master/DelMaster')
  await press(row(page, '收银员'), '删除')
  await press(page, '确定')
  await expect(row(page, '收银员')).toHaveCount(0)
  // The names are also kept in the session's storage, so the deleted person must vanish there and
  // not only from the table.
  await expect.poll(() => page.evaluate(() => sessionStorage.getItem('stafflist'))).not.toContain('林晓')
  // This window logged in before the deletion and still holds its token; its next step at the
  // board must be turned away.
  await card(other, 'A1').click()
  await expect(other.getByText('登录已失效，请重新登录')).toBeVisible()
  await other.close()
})

test('an edit undoes nothing of another desk, also where somebody who has left has moved the pages', async ({
  page
}) => {
  await login(page)
  const [{ Id: ShopID } = { Id: 0 }] = await ask(page, 'Master/GetShops', undefined)
  const person = { Sex: '0', RoleId: 2, RoleName: '收银员', Address: '', Email: '', Remark: '' } as const
  // Twenty more people with accounts from 13600001001 to 13600001020 fill a second page. The
  // numbers differ because an account in use is refused.
  for (let number = 1; number <= 20; number++) {
    const [MasterName, account] = [`店员${number}`, String(13600001000 + number)]
    const named = { MasterName, MasterAccount: account, Phone: account, Mobile: account }
    await ask(page, 'Master/Create', { ...person, ...named, Password: 'tea2027', ShopID, Type: 0 })
  }
  const read = async () => (await ask(page, 'Master/MasterTable', { rows: 100, page: 1, Type: 0 })).rows
  const staff = await read()
  // Index 20 is the 21st person, the first on page 2. Deleting the one at index 19 below moves
  // this person to page 1 while the form is still open.
  const { Id, MasterName } = staff[20]!

  await page.goto('#/masterindex')
  await page.getByRole('listitem', { name: '第 2 页' }).click()
  await press(row(page, MasterName), '编辑')
  const form = dialog(page, '修改员工')
  await form.getByLabel('地址').fill('湖滨')
  // The other desk changes the role and leaves the address empty, while the open form has only the
  // address changed. Neither side knows of the other's edit.
  await ask(page, 'Master/Edit', { ...person, Id, MasterName, RoleId: 4, RoleName: '茶艺师' })
  await ask(page, 'Master/DelMaster', { Id: staff[19]!.Id })
  await press(form, '立即修改')
  await expect(toast(page, '刚才有人改过这项内容')).toBeVisible()
  await press(form, '立即修改')
  await expect(form).toBeHidden()
  // Both edits survive: the role from the other desk and the address from this form. The first
  // press only warned, the second saved.
  expect((await read()).find(person => person.Id === Id)).toMatchObject({ RoleName: '茶艺师', Address: '湖滨' })
})
