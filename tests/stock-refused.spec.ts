/*
 * Hands testRefusals a table of stock, order, warranty and address actions. An entry holds an
 * endpoint, the name of a place, and steps that end with the press meant to call that endpoint.
 * The steps return a function and not a result, so the expectation runs when testRefusals calls
 * it: the row or dialog is still there, or the box keeps what was typed.
 */
import type { Page } from '@playwright/test'
import { testRefusals } from './refusals'
import { dialog, expect, press, test } from './shop'

const row = (page: Page, text: string) => page.locator('.el-table__row').filter({ hasText: text }).first()

// Both scenes are set one after the other before each test here, also before those that
// testRefusals registers.
test.beforeEach(async ({ shop }) => {
  for (const work of ['accept', 'repair']) await shop.scene(work)
})

testRefusals([
  [
    'StockInventory/SubmitStockOrder',
    'pandian',
    async page => {
      await press(row(page, '等待盘点'), '查看')
      await press(dialog(page, '盘点单详情'), '继续盘点')
      const count = dialog(page, '确定商品信息')
      await count.getByLabel('滇红金针盘点数').fill('3')
      await press(count, '执行盘点')
      return () => expect(count.getByLabel('滇红金针盘点数')).toHaveValue('3')
    }
  ],
  [
    'StockAppropriation/DelAllStock',
    'allocation',
    async page => {
      await press(row(page, '等待调出'), '取消')
      await press(dialog(page, '提示'), '确定')
      return () => expect(row(page, '等待调出')).toBeVisible()
    }
  ],
  [
    'GysStockIn/GysStockInAll',
    'sharedinvebtory',
    async (page, shop) => {
      // a bill whose lines are missing is opened and answered all the same
      const noLines = { body: { code: '1', result: null } }
      // Two answers are queued because the lines are needed twice: once for 详情 and once for 同意.
      for (const _ of ['opened', 'answered']) await shop.next('GoodsList/GetPurchasingrecords', noLines)
      await press(page, '云仓采购')
      await press(row(page, '1560'), '详情')
      await press(dialog(page, '补货详情'), '同意')
      return () => expect(dialog(page, '补货详情')).toBeVisible()
    }
  ],
  [
    'WareOrder/PayOrder',
    'scOrder',
    async page => {
      await press(page.locator('tbody.order').filter({ hasText: '正山小种250g' }), '订单详情')
      await press(dialog(page, '待付款'), '确认并支付')
      // Both dialogs have a button 确认并支付, so the second press is bound to the one with the code.
      const code = dialog(page, '请扫描二维码完成支付')
      await press(code, '确认并支付')
      return () => expect(code).toBeVisible()
    }
  ],
  [
    'Baoxiu/UpPingjia',
    'warrantyservice',
    async page => {
      // the area begins with its showcase
      await press(page, '报修服务')
      await press(page, '评价')
      await page.getByLabel('维修金额').fill('80')
      await press(page, '提交评论')
      return () => expect(page.getByLabel('维修金额')).toHaveValue('80')
    }
  ],
  [
    'WareAddress/Update',
    'myaddress',
    async page => {
      await page.locator('.tile').filter({ hasText: '林晓' }).getByText('修改').click()
      await page.getByLabel('详细地址').fill('龙井路 6 号')
      await press(page, '确认修改')
      return () => expect(page.getByLabel('详细地址')).toHaveValue('龙井路 6 号')
    }
  ]
])
