/*
 * Submits forms whose request is refused, and checks that the refusal is told while the input
 * stays. A row hands testRefusals an endpoint, a page address and an attempt; that function logs
 * in, sets up the refusal, opens the page, runs the attempt, waits for the toast and then calls
 * the check that the attempt gave back. A row without a fourth element is refused with nested. The
 * last test stands apart: its reports are refused on opening, with nothing typed that could be
 * lost.
 */
import type { Endpoints } from '../contract'
import { below0, nested, reason, testRefusals, type Refusal } from './refusals'
import { tile } from './settings'
import { dialog, expect, login, press, test, toast } from './shop'

// The salary row becomes two tests, one refused with code '-1' and a plain text, the other with
// code '1' and a status of 0 inside the result. The annotated return type makes the literal a
// tuple.
testRefusals([
  ...[below0, nested].map((body): Refusal => [
    'Salary/UpdateSalaryList',
    'employeeExpensesbb',
    async page => {
      await press(page, '调整')
      await page.getByLabel('林晓 奖金', { exact: true }).fill('300.5')
      await press(page, '保存')
      // Given back as a function and not awaited here: before the refusal arrives the field holds
      // its value anyway, which would prove nothing.
      return () => expect(page.getByLabel('林晓 奖金', { exact: true })).toHaveValue('300.5')
    },
    body
  ]),
  [
    'Shareholder/AddShareholder',
    'boss',
    async page => {
      await page.getByRole('tab', { name: '门店支出' }).click()
      await press(page, '新增股东')
      const form = dialog(page, '新增股东')
      await form.getByLabel('股东姓名').fill('白石')
      await form.getByLabel('分红比例').fill('0.5')
      await press(form, '确定')
      return () => expect(page.getByLabel('股东姓名', { exact: true })).toHaveValue('白石')
    }
  ],
  [
    'Setting/SavePass',
    'setting',
    async page => {
      await page.getByRole('button', { name: /^授权密码/ }).click()
      const form = dialog(page, '授权密码')
      // Fields are filled by position: 0 takes the old code, 1 and 2 the new one twice. The check
      // then finds field 0 by its label.
      for (const [index, text] of ['6666', '7777', '7777'].entries())
        await form.getByRole('textbox').nth(index).fill(text)
      await press(form, '保存')
      return () => expect(page.getByLabel('原始授权密码')).toHaveValue('6666')
    }
  ],
  [
    'Master/SaveAuthCode',
    'masterindex',
    async page => {
      const code = page.getByLabel('顾青的授权码')
      await code.fill('7788')
      await code.press('Enter')
      return () => expect(code).toHaveValue('7788')
    }
  ],
  [
    'Printer/UpPrinter',
    'setting',
    async page => {
      await press(page, '设置打印机')
      const printers = dialog(page, '设置打印机')
      await tile(page, '其它A').click()
      await press(printers, '添加云打印机')
      await printers.getByLabel('打印机名称').fill('二楼云打印')
      await printers.getByLabel('SN编号').fill('555666777')
      await press(printers, '保存')
      return () => expect(tile(page, '其它A')).toContainText('二楼云打印')
    }
  ],
  [
    'Default/EwelinkLogin',
    'setting',
    async page => {
      await press(page, '添加智能设备')
      const plugs = dialog(page, '智能设备设置')
      await plugs.getByLabel('易微联账号').fill('shop@example.com')
      await plugs.getByLabel('密码').fill('demo1234')
      await press(plugs, '登录')
      return () => expect(plugs.getByLabel('易微联账号')).toHaveValue('shop@example.com')
    }
  ],
  [
    'ServiceHook/UploadLicense',
    'accountdetail',
    async page => {
      await press(page.getByRole('row', { name: '云仓供应商申请' }), '去申请')
      const form = dialog(page, '云仓供应商申请')
      // Playwright resolves this path against the working directory, so the run has to start where
      // web/ lies.
      await form.locator('input[type=file]').setInputFiles('web/shared/goods/pictures/images/7.jpg')
      // Here a refused picture must not appear as accepted. A count of 0 also holds before the
      // upload, so the check counts only after the toast.
      return () => expect(form.locator('.picture.there')).toHaveCount(0)
    }
  ],
  [
    'Master/EditMyPwd',
    'accountdetail',
    async page => {
      await press(page, '修改密码')
      const form = dialog(page, '修改登录密码')
      for (const [index, text] of ['demo1234', 'tea 2027', 'tea 2027'].entries())
        await form.getByRole('textbox').nth(index).fill(text)
      await press(form, '保存')
      return () => expect(form.getByLabel('旧密码')).toHaveValue('demo1234')
    }
  ],
  [
    'Tea/UpJiaoBan',
    'index3',
    async page => {
      await page.locator('header .user').click()
      await page.getByRole('menuitem', { name: '交班', exact: true }).click()
      await page.getByLabel('上缴现金').fill('616')
      await page.getByLabel('接班员工').click()
      await page.getByRole('option', { name: '顾青' }).click()
      await press(page, '保存')
      return () => expect(page.getByLabel('上缴现金')).toHaveValue('616')
    }
  ],
  [
    'BusinessAdjust/Memloss',
    'memberindex',
    async page => {
      const member = page.locator('.el-table__row').first()
      await member.getByRole('button', { name: '更多' }).click()
      await page.getByRole('menuitem', { name: '停用/启用' }).click()
      await press(dialog(page, '停用/启用'), '挂失')
      await press(dialog(page, '提示'), '确定')
      return () => expect(member).not.toContainText('挂失')
    }
  ]
])

test('a report that is refused says why', async ({ page, shop }) => {
  await login(page)
  const reports: [endpoint: keyof Endpoints, address: string][] = [
    ['Salary/GetSalaryListForMonth', 'employeeExpensesbb'],
    ['Report/Get_GoodsStock_Rpt', 'kc_kctj'],
    ['Report/Get_Employee_CZTJ_Detail', 'yg_cztj'],
    ['Monitor/Dividedstatistics', 'sp_fctj']
  ]
  for (const [endpoint, address] of reports) {
    // The endpoint in front makes the text different for each report, so a toast left over from
    // the previous round can't pass for this one.
    const body = { ...below0, result: `${endpoint}：${reason}` }
    await shop.next(endpoint, { body })
    await page.goto(`#/${address}`)
    // The reason may stand in a toast, in the page or in both; first() keeps two matches from
    // failing as ambiguous.
    await expect(toast(page, body.result).or(page.getByText(body.result)).first()).toBeVisible()
  }
})
