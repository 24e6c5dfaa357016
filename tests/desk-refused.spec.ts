import type { Page } from '@playwright/test'
import { testRefusals } from './refusals'
import { card, choose, dialog, expect, login, press, test, toast } from './shop'

/** From the card of 王清和: a button beside one of its sums, which asks for the approval password. */
async function approve(page: Page, sum: string, button: string, password: string) {
  await page.getByPlaceholder('会员名/手机号/卡号').fill('王清和')
  await press(page, '查询')
  await page.getByText('13900000001').click()
  await press(dialog(page, '会员详细信息').locator('dl > div').filter({ hasText: sum }), button)
  await dialog(page, '授权密码验证').getByLabel('授权密码').fill(password)
  await press(dialog(page, '授权密码验证'), '确定')
}

testRefusals([
  [
    'Tea/AddSelGoods',
    'index3',
    async page => {
      await card(page, '松风').click()
      await press(page, '增加消费')
      const picker = dialog(page, '添加消费')
      await press(picker, '添加桂花糕')
      await press(picker, '点单完成')
      return () => expect(picker.getByText('桂花糕', { exact: true }).last()).toBeVisible()
    }
  ],
  [
    'Tea/UpYujiezhangBillCheck',
    'index3',
    async page => {
      await card(page, '松风').click()
      await press(page, '预结账')
      await press(page, '确定')
      return () => expect(dialog(page, '松风').getByRole('button', { name: '预结账', exact: true })).toBeVisible()
    }
  ],
  [
    'Tea/UP_Bill',
    'index3',
    async page => {
      await card(page, '松风').click()
      await press(page, '修改')
      const form = dialog(page, '修改消费单')
      await form.getByLabel('备注信息').fill('靠窗')
      await press(form, '修改')
      return () => expect(form.getByLabel('备注信息')).toHaveValue('靠窗')
    }
  ],
  [
    'Tea/deliverNewSaleBill',
    'index3',
    async page => {
      await press(page, '商品销售')
      await press(dialog(page, '商品销售'), '添加绿豆酥')
      await press(dialog(page, '商品销售'), '点单完成')
      const pay = dialog(page, '消费结账')
      await pay.getByLabel('请输入现金').fill('16')
      await press(pay, '结账')
      return () => expect(pay.getByLabel('请输入现金')).toHaveValue('16')
    }
  ],
  [
    'Tea/SaveBillDestory',
    'gdreport',
    async page => {
      await page.getByRole('row', { name: '李明月' }).getByRole('button').first().click()
      await press(dialog(page, '兰亭'), '销账')
      const form = dialog(page, '销账')
      await form.getByPlaceholder('请输入现金').fill('209.6')
      await press(form, '销账')
      return () => expect(form.getByPlaceholder('请输入现金')).toHaveValue('209.6')
    }
  ],
  [
    'deposit/savedepositpeople',
    'deposit3',
    async page => {
      await page.getByRole('row', { name: '王清和' }).getByRole('button', { name: '编辑' }).click()
      const form = dialog(page, '编辑寄存人')
      await form.getByLabel('手机号：').fill('13900000019')
      await press(form, '保存')
      return () => expect(form.getByLabel('手机号：')).toHaveValue('13900000019')
    }
  ],
  [
    'Member/submitbackmoney',
    'memberindex',
    async page => {
      await approve(page, '会员余额', '退款', '6666')
      const refund = dialog(page, '会员余额退款')
      await refund.getByLabel('退款金额：').fill('60')
      await choose(refund, '退款方式：', '现金')
      await press(refund, '确定退款')
      return () => expect(refund.getByLabel('退款金额：')).toHaveValue('60')
    }
  ],
  [
    'Duty/SaveDuty',
    'setting',
    async page => {
      await press(page, '值班设置')
      const form = dialog(page, '值班设置')
      for (const [name, time] of [
        ['起始时间', '08:30'],
        ['结束时间', '17:45']
      ] as const) {
        await form.getByRole('combobox', { name }).pressSequentially(time, { delay: 60 })
        await page.keyboard.press('Enter')
      }
      await form.getByLabel('超过分钟').fill('25')
      await press(form, '保存')
      return async () => {
        await expect(form.getByLabel('超过分钟')).toHaveValue('25')
        await expect(form).toContainText(/08:30.*17:45/s)
      }
    }
  ]
])

test('a wrong approval password is answered with a 0, and opens nothing', async ({ page, shop }) => {
  await login(page)
  await shop.next('Master/Checkpassword', { body: { code: '1', result: 0 } })
  await page.goto('#/memberindex')
  await approve(page, '会员积分', '赠送', '1234')
  await expect(toast(page, '密码错误！')).toBeVisible()
  await expect(dialog(page, '手动赠送积分')).toBeHidden()
})

test('a missing list inside a record is an empty one', async ({ page, shop }) => {
  await login(page)
  await shop.next('Tea/GetUsedRooms', { body: { code: '1', result: { cates: null, rooms: null } } })
  await card(page, '松风').click()
  await press(page, '合并账单')
  await expect(toast(page, '暂无可合并账单')).toBeVisible()
  await page.keyboard.press('Escape')

  const nothing = { jb: null, realdata: null, Yjgoods: null, Wjgoods: null }
  await shop.next('Tea/GetJiaoBan', { body: { code: '1', result: nothing } })
  await page.locator('header .user').click()
  await page.getByRole('menuitem', { name: '交班', exact: true }).click()
  await expect(page.getByText('本班已结账商品')).toBeVisible()
})
