import type { Page } from '@playwright/test'
import { askedGoods, noFilters } from '../web/shared/stock/goods/query'
import { comeToDesk } from './desk'
import { testList } from './lists'
import { ask, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const all = askedGoods(noFilters, 1, 20)
const first = { ...all, goodsInfo: { ...all.goodsInfo, GoodsClass: -1 }, ishare: '1' as const }

testList('/sharedinvebtory', {
  endpoint: 'GoodsList/GetList',
  first,
  filters: [
    ['操作员工', '沈岚', {}],
    ['商品分类', '茶点小食', {}],
    ['商品类型', '普通商品', {}],
    [
      '商品条码，简码，名称',
      ' 松子 ',
      { goodsInfo: { ...first.goodsInfo, MasterID: 12, GoodsClass: 4, GoodsType: '1', GoodsName: '松子' } }
    ]
  ],
  paging: ['page', 'rows'],
  query: '搜索'
})

const row = (page: Page, text: string) => page.locator('.el-table__row').filter({ hasText: text })

const bills = (page: Page) => dialog(page, '云仓采购')

test('a replenishment is heard of, read and accepted once, whatever becomes of the answer', async ({ page, shop }) => {
  await comeToDesk(page)
  await shop.scene('replenish')
  await page.getByText('供应商已经为您发起补货，请注意查收').click()
  await expect(row(page, '云仓松子')).toContainText('山岚供应链')
  await expect(row(page, '云仓松子')).toContainText('￥2860袋￥1680.00￥48')
  await press(page, '云仓采购')
  await expect(bills(page).locator('.el-table__row')).toHaveCount(3)

  // the first bill's goods come late: what is accepted is what is shown
  await shop.next('GoodsList/GetPurchasingrecords', { delay: 1500 })
  await press(row(page, '-144'), '详情')
  await press(row(page, '448'), '详情')
  const note = dialog(page, '补货详情')
  await expect(note.getByRole('row', { name: '总计' })).toHaveText('总计22448.00')
  await expect(note).toContainText('客户名称:山岚茶舍·湖滨店')
  await loseAnswer(page, 'GysStockIn/GysStockInAll')
  await note.getByRole('button', { name: '同意' }).dblclick()
  await expect(toast(page, '入库成功！')).toBeVisible()
  await expect(note).toBeHidden()
  await expect(dialog(page, '回货详情')).toBeHidden()
  expect(await shop.calls('GysStockIn/GysStockInAll')).toHaveLength(1)
  await expect(bills(page).locator('.el-table__row')).toHaveCount(2)
  await press(row(page, '-144'), '详情')
  // it arrives when nobody waits for it any more: what is still open for it closes
  await page.route('**/api/GysStockIn/Refuse', route => route.abort())
  await press(page, '拒绝')
  await expect(toast(page, '可能还在保存')).toBeVisible()
  const { rows } = await ask(page, 'GoodsList/Purchasingrecords', { page: 1, rows: 20 })
  await ask(page, 'GysStockIn/Refuse', { Id: rows.find(({ PurTotalMoney }) => PurTotalMoney === -144)!.Id })
  await expect(toast(page, '已拒绝！')).toBeVisible()
  await expect(dialog(page, '回货详情')).toBeHidden()
  await expect(bills(page).locator('.el-table__row')).toHaveCount(1)
  await press(bills(page), '关闭')
  await expect(row(page, '云仓松子')).toContainText('￥2870袋￥1960.00')

  await press(page, '采购记录')
  const records = dialog(page, '采购记录')
  await choose(records, '请选择供应商', '山岚供应链')
  await press(records, '搜索')
  await expect(records.locator('.el-table__row').first()).toContainText('22448')
  await press(records, '关闭')
  await press(page, '采购记录')
  const [days] = (await shop.calls('GoodsList/Purchasingrecordsed')).slice(-1)
  expect(days).toMatchObject({
    ShopID: 9,
    Billcode: '',
    page: 1,
    rows: 20,
    sdt: expect.stringMatching(/^\d{4}-\d\d-\d\d$/)
  })

  await page.goto('#/receiptIssusDetails')
  await expect(row(page, '云仓松子').first()).toContainText('云仓补货入库')
})

test('goods go back as far as they are there, and what another desk has answered is no longer open', async ({
  page,
  shop
}) => {
  await comeToDesk(page)
  await shop.scene('takeback')
  const notice = page.getByText('供应商已经向您发起回货调整，请注意查看')
  await notice.click()
  await press(page, '云仓采购')
  // another one comes while the list is open
  await expect(row(page, '-70')).toBeVisible()
  await shop.scene('replenish')
  await expect(row(page, '448')).toBeVisible()
  await press(bills(page), '关闭')
  await expect(notice).toBeVisible()
  await press(page, '云仓采购')
  await press(row(page, '-70'), '详情')
  const note = dialog(page, '回货详情')
  await expect(note).toContainText('花生酥180g')
  // nobody agrees to other goods than those that they have read
  const other = [{ GoodsCode: '6900000000015', GoodsName: '花生酥180g', Number: -50, GoodsPrice: 14 }]
  await shop.next('GoodsList/GetPurchasingrecords', { body: { code: '1', result: other } })
  for (const amount of ['-700.00', '-70.00']) {
    await press(note, '同意')
    await expect(note.getByRole('row', { name: '总计' })).toContainText(amount)
  }
  await expect(toast(page, '供应商刚才改过这张单据')).toBeVisible()
  expect(await shop.calls('GysStockIn/GysStockInAll')).toEqual([])
  await shop.next('GysStockIn/GysStockInAll', { body: { code: '0', result: '云仓花生酥库存不足' } })
  await press(note, '同意')
  await expect(toast(page, '云仓花生酥库存不足')).toBeVisible()
  await shop.next('GysStockIn/GysStockInAll', { body: { code: '0', result: '' } })
  await press(note, '同意')
  await expect(toast(page, '请设置收货地址')).toBeVisible()
  // it closes, whatever becomes of the list behind it
  await shop.next('GoodsList/Purchasingrecords', { status: 500 })
  await press(note, '同意')
  await expect(toast(page, '入库成功！')).toBeVisible()
  await expect(note).toBeHidden()

  await press(row(page, '-144'), '详情')
  await expect(note).toContainText('桂花米酒500ml')
  const { rows } = await ask(page, 'GoodsList/Purchasingrecords', { page: 1, rows: 20 })
  await ask(page, 'GysStockIn/Refuse', { Id: rows.find(({ PurTotalMoney }) => PurTotalMoney === -144)!.Id })
  await press(note, '同意')
  await expect(toast(page, '单据已处理，请刷新')).toBeVisible()
  await expect(note).toBeHidden()

  // a request that arrives when everything is closed: the list shows what it brought
  await press(row(page, '1560'), '详情')
  await page.route('**/api/GysStockIn/GysStockInAll', route => route.abort())
  await press(dialog(page, '补货详情'), '同意')
  await expect(toast(page, '可能还在保存')).toBeVisible()
  await press(dialog(page, '补货详情'), '关闭')
  await press(bills(page), '关闭')
  await expect(row(page, '云仓花生酥')).toContainText('￥1455盒')
  await expect(row(page, '云仓米酒')).toContainText('￥2460瓶')
  await ask(page, 'GysStockIn/GysStockInAll', { data: rows.find(({ PurTotalMoney }) => PurTotalMoney === 1560)!.Id })
  await expect(row(page, '高山乌龙300g')).toContainText('￥7820盒')
})

test('new goods get a class and a price, and are sold; a package costs what it holds', async ({ page }) => {
  await login(page)
  await page.goto('#/sharedinvebtory')
  await press(page, '云仓采购')
  await press(row(page, '1560'), '详情')
  await press(dialog(page, '补货详情'), '同意')
  await expect(dialog(page, '补货详情')).toBeHidden()
  await press(bills(page), '关闭')

  await press(row(page, '高山乌龙300g'), '编辑')
  const form = dialog(page, '修改商品')
  await expect(form.getByLabel('入库单价：')).toBeDisabled()
  await expect(form.getByText('配品', { exact: true })).toBeVisible()
  await press(form, '保存')
  await expect(toast(page, '请选择商品分类')).toBeVisible()
  await choose(form, '商品分类：', '乌龙红茶')
  await form.getByLabel('零售价格：').fill('77.9')
  await press(form, '保存')
  await expect(toast(page, '零售价格不能小于入库单价')).toBeVisible()
  await form.getByLabel('零售价格：').fill('138')
  await press(form, '保存')
  await expect(form).toBeHidden()
  await expect(row(page, '高山乌龙300g')).toContainText('乌龙红茶普通商品是￥7820盒￥1560.00￥138')

  await press(row(page, '云仓茶点双拼'), '编辑')
  await press(form, '移除云仓松子*1')
  await expect(form.getByLabel('入库单价：')).toHaveValue('14')
  await press(form, '保存')
  await expect(row(page, '云仓茶点双拼')).toContainText('￥14')

  await page.goto('#/index3')
  await press(page, '商品销售')
  await dialog(page, '商品销售').getByLabel('商品名称').fill('高山乌龙')
  await press(page, '添加高山乌龙300g')
  await press(page, '点单完成')
  const pay = dialog(page, '消费结账')
  await pay.getByLabel('请输入现金').fill('138')
  await press(pay, '结账')
  await expect(dialog(page, '结账成功')).toContainText('￥138')
  await page.goto('#/accountdetail?key=1')
  await expect(page.getByText('1362.00')).toBeVisible()

  // the same list in the cloud warehouse, where goods are deleted too
  await page.goto('#/microIndex')
  await press(page, '云仓服务')
  await page.getByRole('tab', { name: '云仓库存' }).click()
  await expect(row(page, '高山乌龙300g')).toContainText('￥7819盒')
  await expect(page.getByText('供应商', { exact: true })).toBeHidden()
  await press(row(page, '高山乌龙300g'), '删除')
  await press(page, '确定')
  await expect(toast(page, '还有库存19盒')).toBeVisible()
  await press(row(page, '云仓茶点双拼'), '删除')
  await press(page, '确定')
  await expect(toast(page, '删除成功')).toBeVisible()
  await expect(row(page, '云仓茶点双拼')).toBeHidden()
  await press(row(page, '云仓米酒'), '图库')
  await press(dialog(page, '图库'), '使用图片7')
  await expect(row(page, '云仓米酒').getByRole('button', { name: '查看云仓米酒的图片' })).toBeVisible()
})
