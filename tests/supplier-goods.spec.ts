/*
 * Checks the supplier's goods pages: first the requests of the list with its filters, then two
 * long walks through the dialogs. The first walk builds on itself: the class made at the start is
 * chosen for the package, and goods are then taken in and out. Several answers are lost on
 * purpose, and the recorded calls show what was really sent. The second walk covers refusals, a
 * message that comes with a save, and deleting.
 */
import type { Page } from '@playwright/test'
import { askedGoods, noFilters } from '../web/shared/stock/goods/query'
import { testList } from './lists'
import { choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

/**
 * The expected request comes from the same function that the web code offers for it, here for page
 * 1 with 20 rows.
 */
const first = askedGoods(noFilters, 1, 20)

// The first three filters expect no change of their own; the last entry holds the values of all
// four together. goodsInfo is spread because the nested object is given as a whole, and its other
// fields have to stay. The name is typed with blanks around it and expected without them.
testList('/waregoodslist', {
  account: 'ware',
  endpoint: 'WareGoodsList/WareGetList',
  first,
  filters: [
    ['操作员工', '周仓', {}],
    ['商品分类', '罐装红茶', {}],
    ['商品属性', '普通商品', {}],
    [
      '请输入商品名称',
      ' 红茶 ',
      { goodsInfo: { ...first.goodsInfo, MasterID: 14, GoodsClass: 92, GoodsType: '1', GoodsName: '红茶' } }
    ]
  ],
  paging: ['page', 'rows'],
  query: '搜索'
})

const row = (page: Page, goods: string) => page.locator('.el-table__row').filter({ hasText: goods })

/** Types over what a box holds, as fast as a hand. */
async function type(page: Page, label: string, text: string) {
  // Nothing here empties the box, unlike fill: the old text goes only if the click selects it.
  await page.getByLabel(label, { exact: true }).click()
  await page.keyboard.type(text, { delay: 80 })
}

async function openMore(page: Page, line: string) {
  await press(page, '更多')
  // The entry may be a button or a menu item, and either is accepted. If both were shown at once,
  // the click would fail as ambiguous.
  await page
    .getByRole('button', { name: line })
    .or(page.getByRole('menuitem', { name: line }))
    .click()
}

test('the keeper makes a class and a package, takes in a delivery and takes out what is damaged', async ({
  page,
  shop
}) => {
  await login(page, 'ware')
  await openMore(page, '仓库库存')
  // the page before has an entry of this name too
  await expect(page).toHaveURL(/warerealgoods/)
  await press(page, '库存管理')

  await press(page, '商品类别')
  const classes = dialog(page, '商品类别')
  for (const name of ['新茶上市', '中秋月饼']) {
    await press(classes, '添加分类')
    // The keys go to whatever has the focus, so the new line must have taken it after 添加分类.
    await page.keyboard.type(name)
  }
  // made once without an answer, and what is typed in the other line stays
  await loseAnswer(page, 'Waregoodsclass/WareAdd')
  await classes.getByRole('button', { name: '确定' }).first().click()
  await expect(classes.getByLabel('分类名称')).toHaveCount(1)
  await expect(classes.getByLabel('分类名称')).toHaveValue('中秋月饼')
  // One call means that the lost answer has not led to a second class of the same name.
  expect(await shop.calls('Waregoodsclass/WareAdd')).toHaveLength(1)
  await press(classes.getByRole('row', { name: '罐装红茶' }), '删除')
  await press(dialog(page, '提示'), '取消')
  await expect(toast(page, '已取消删除')).toBeVisible()
  await press(classes, '关闭')
  // 中秋月饼 is still typed in but not saved, and closing brings up a question that has to be
  // confirmed.
  await press(dialog(page, '提示'), '确定')

  await press(page, '+添加商品')
  const form = dialog(page, '添加商品')
  await form.getByText('套餐商品').click()
  await form.getByLabel('商品名称：').fill('春茶双拼')
  await form.getByRole('button', { name: '+添加' }).first().click()
  await press(page, '添加明前龙井250g')
  await press(page, '添加安吉白茶200g')
  await press(page, '确认')
  await expect(page.getByRole('region', { name: '可选商品' })).toBeHidden()
  await choose(form, '商品分类：', '新茶上市')
  await form.getByLabel('计量单位：').fill('套')
  await type(page, '零售价格：', '400.05')
  await form.getByText('另设价格').click()
  await type(page, '签约茶楼：', '380')
  // goods without a code are known by their name
  await expect(form.getByLabel('商品条码：')).toHaveValue(/^[0-9A-F]{16}$/)
  await form.getByLabel('商品条码：').fill('')
  await loseAnswer(page, 'WareGoodsList/WareSaveEidt')
  await press(form, '保存')
  await expect(toast(page, '保存成功')).toBeVisible()
  await expect(row(page, '春茶双拼')).toContainText('新茶上市套餐商品否0套￥0￥0￥400.05')
  const saves = await shop.calls('WareGoodsList/WareSaveEidt')
  // The array must have exactly one entry, so the save was not repeated. In MemberZk the first
  // price is the 380 typed for 签约茶楼; the second is 400.05, the same as the retail price.
  expect(saves).toMatchObject([{ t: 1, models: { GoodsID: '', MemberZk: '911:380,912:400.05' } }])

  await press(page, '商品入库')
  const coming = dialog(page, '商品入库')
  await press(coming, '包装配件')
  await press(coming, '添加密封茶罐')
  await type(page, '密封茶罐数量', '100')
  await type(page, '采购单价', '0.125')
  // 100 pieces at 0.125 make 12.50.
  await expect(coming).toContainText('共100件，总计：12.50元')
  await loseAnswer(page, 'WareStockIn/WareStockOrder')
  await press(coming, '确认入库')
  // Unlike the save of goods above, a delivery without an answer is not reported as done: the
  // keeper is told to look it up first.
  await expect(toast(page, '请先在“调拨管理”中核实')).toBeVisible()
  await press(coming, '移除')
  await press(coming, '关闭')
  await expect(row(page, '密封茶罐')).toContainText('160个￥0.125￥20')

  // the same account's other stockroom knows nothing of it
  await page.goto('#/goodslist')
  // the page before has a button of this name too
  await expect(page.getByRole('button', { name: '商品类别' })).toBeHidden()
  await press(page, '商品入库')
  await press(page, '添加安吉白茶200g')
  await press(page, '确认入库')
  await expect(toast(page, '入库成功!')).toBeVisible()

  await page.goto('#/waregoodslist')
  await expect(page.getByRole('button', { name: '商品类别' })).toBeVisible()
  await press(page, '商品出库')
  const going = dialog(page, '商品出库')
  await press(going, '添加安吉白茶200g')
  await type(page, '安吉白茶200g数量', '2')
  await press(going, '确认出库')
  await expect(toast(page, '出库成功!')).toBeVisible()
  await expect(going.getByRole('row', { name: '安吉白茶200g' })).toContainText('59罐')
  // Exactly one order is expected. Its data begins with a comma and ends with price and quantity,
  // and m is their product: 92.5 × 2 = 185.
  expect(await shop.calls('WareStockAppropriation/WareAppropriationOrder')).toEqual([
    { data: ',902,6900000000902,安吉白茶200g,92.5,2', q: 2, m: 185, OutShop: 0, InShop: 0, Remark: '' }
  ])
})

test('the seller’s page refuses a cost of 0, says what comes with a save, and deletes pictures with their goods', async ({
  page,
  shop
}) => {
  await login(page, 'ware')
  await openMore(page, '卖家商品')
  await expect(row(page, '生普沱茶100g')).toContainText('下架')

  await press(row(page, '花生酥180g'), '编辑')
  const form = dialog(page, '修改商品')
  await form.getByLabel('商品名称：').fill('')
  await form.getByLabel('入库单价：').fill('0')
  await press(form, '保存')
  // Name and cost are both wrong at this point, but only the cost is complained about. The name's
  // turn comes once the cost is 9.5.
  await expect(toast(page, '请输入入库单价')).toBeVisible()
  await form.getByLabel('入库单价：').fill('9.5')
  await press(form, '保存')
  // the server decides about the name
  await expect(toast(page, '商品名称不能为空')).toBeVisible()
  await form.getByLabel('商品名称：').fill('花生酥')
  const body = { code: '1', result: { status: 2, msg: '商城里的价格没有变' } }
  // The prepared answer has code 1 and a message of its own: the message has to be shown, and the
  // form has to close as after any save.
  await shop.next('WareGoodsList/WareSaveEidt', { body })
  await press(form, '保存')
  await expect(toast(page, '商城里的价格没有变')).toBeVisible()
  await expect(form).toBeHidden()

  await page.getByPlaceholder('请输入商品名称').fill('龙井')
  await press(page, '搜索')
  await press(row(page, '明前龙井250g'), '删除')
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '包含该商品，不能删除')).toBeVisible()
  // The default keeps the destructuring from throwing when no call was made; the comparison below
  // then fails with a readable difference. Two keys are expected, separated by a comma.
  const [{ ID, keys } = { ID: 0 }] = await shop.calls('WareGoodsList/WareDelete')
  expect([ID, keys?.split(',').length]).toEqual([901, 2])
})
