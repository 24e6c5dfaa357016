import type { Endpoints } from '../contract'
import { below0, nested, reason, testRefusals, type Refusal } from './refusals'
import { dialog, expect, login, press, test, toast } from './shop'

testRefusals([
  ...[below0, nested].map((body): Refusal => [
    'Salary/UpdateSalaryList',
    'employeeExpensesbb',
    async page => {
      await press(page, '调整')
      await page.getByLabel('林晓 奖金', { exact: true }).fill('300.5')
      await press(page, '保存')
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
      for (const [index, text] of ['6666', '7777', '7777'].entries())
        await form.getByRole('textbox').nth(index).fill(text)
      await press(form, '保存')
      return () => expect(page.getByLabel('原始授权密码')).toHaveValue('6666')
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
    const body = { ...below0, result: `${endpoint}：${reason}` }
    await shop.next(endpoint, { body })
    await page.goto(`#/${address}`)
    await expect(toast(page, body.result).or(page.getByText(body.result)).first()).toBeVisible()
  }
})
