import type { Page } from '@playwright/test'
import type { Endpoints } from '../contract'
import { dialog, expect, login, press, test, toast } from './shop'

const reason = '本月已结算'
/** The forms in which the server refuses. */
const below0 = { code: '-1', result: reason }
const nested = { code: '1', result: { status: 0, msg: reason } }

/** What is typed and sent, and gives the box in which it has to stay. */
const saves: [
  endpoint: keyof Endpoints,
  body: object,
  address: string,
  send: (page: Page) => Promise<[string, string]>
][] = [
  ...[below0, nested].map((body): (typeof saves)[number] => [
    'Salary/UpdateSalaryList',
    body,
    'employeeExpensesbb',
    async page => {
      await press(page, '调整')
      await page.getByLabel('林晓 奖金', { exact: true }).fill('300.5')
      await press(page, '保存')
      return ['林晓 奖金', '300.5']
    }
  ]),
  [
    'Shareholder/AddShareholder',
    nested,
    'boss',
    async page => {
      await page.getByRole('tab', { name: '门店支出' }).click()
      await press(page, '新增股东')
      const form = dialog(page, '新增股东')
      await form.getByLabel('股东姓名').fill('白石')
      await form.getByLabel('分红比例').fill('0.5')
      await press(form, '确定')
      return ['股东姓名', '白石']
    }
  ],
  [
    'Setting/SavePass',
    nested,
    'setting',
    async page => {
      await page.getByRole('button', { name: /^授权密码/ }).click()
      const form = dialog(page, '授权密码')
      for (const [index, text] of ['6666', '7777', '7777'].entries())
        await form.getByRole('textbox').nth(index).fill(text)
      await press(form, '保存')
      return ['原始授权密码', '6666']
    }
  ]
]

for (const [endpoint, body, address, send] of saves)
  test(`${endpoint} refused with ${JSON.stringify(body)} is told, and what was typed stays`, async ({ page, shop }) => {
    await login(page)
    await page.goto(`#/${address}`)
    await shop.next(endpoint, { body })
    const [label, text] = await send(page)
    await expect(toast(page, reason)).toBeVisible()
    await expect(page.getByLabel(label)).toHaveValue(text)
  })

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
