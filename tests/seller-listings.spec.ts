/*
 * Follows the goods of a seller from the editor through review to the mall, where a second window
 * logged in as a tea house sees the result. The three lists are handed to `testList` as tables of
 * filters and expected requests; the longer journeys share the small helpers below, which find
 * rows and dialogs by their text. Reviews are decided by `shop.scene`, so a journey has to hand a
 * listing in before it calls one. Besides the screen, the requests are compared, to show that lost
 * answers and refusals leave neither duplicates nor half-made changes.
 */
import type { Locator, Page } from '@playwright/test'
import type { MallListing } from '../contract'
import { testList } from './lists'
import { ask, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

// The status has no expectation of its own; its `State` is checked together with the name in the
// next entry. The blanks around the name must not reach the request.
testList('/warehouseList', {
  account: 'ware',
  endpoint: 'WareGoodsList/WareGetList',
  first: { page: 1, rows: 20, Field1: null, GoodsName: '' },
  filters: [
    ['状态', '审核中', {}],
    ['请输入商品名称', ' 红茶 ', { Field1: 'State', FValue1: '3', GoodsName: '红茶' }]
  ],
  paging: ['page', 'rows']
})

// The same endpoint as above, but here the state is fixed from the first request on, and as a
// number, whereas the filter above sends the text '3'.
testList('/reviewed', {
  account: 'ware',
  endpoint: 'WareGoodsList/WareGetList',
  first: { page: 1, rows: 20, Field1: 'State', FValue1: 3, GoodsName: '' },
  filters: [['请输入商品名称', ' 红茶 ', { Field1: 'State', FValue1: 3, GoodsName: '红茶' }]],
  paging: ['page', 'rows']
})

testList('/warehouseModule', {
  account: 'ware',
  endpoint: 'WareTemplate/WareGetTemplateList',
  first: { searchKey: '', page: 1, rows: 20 },
  filters: [['输入关键字搜索', ' 春茶 ', { searchKey: '春茶' }]],
  paging: ['page', 'rows'],
  query: '搜索'
})

/**
 * A relative path, taken from the directory in which the tests are run.
 */
const picture = (number: number) => `web/shared/goods/pictures/images/${number}.jpg`
/**
 * Matches by part of the text, so `first` keeps it to a single row. It can still be counted as 0
 * when no row fits.
 */
const row = (page: Page, listing: string) => page.locator('.el-table__row').filter({ hasText: listing }).first()
const tick = (page: Page, listing: string) => row(page, listing).locator('.el-checkbox').click()
/**
 * The goods form and the forms for the texts bear the same title, so this one locator serves both.
 */
const editor = (page: Page) => dialog(page, '上架商品')
/**
 * The menu is opened from the row, but its entries are sought on the whole page, since they need
 * not lie inside the row.
 */
async function pressMore(listing: Locator, choice: string) {
  await press(listing, '更多')
  await listing.page().getByRole('menuitem', { name: choice }).click()
}

/** Another window, in which a tea house looks at the mall. */
async function openBuyer(page: Page) {
  // The new tab shares the context but has a `sessionStorage` of its own, so the rights that the
  // buyer's login puts there do not replace the seller's.
  const buyer = await page.context().newPage()
  await login(buyer)
  return buyer
}
async function search(buyer: Page, name: string) {
  await buyer.goto('#/shopList')
  await buyer.getByPlaceholder('请输入关键字搜索').fill(name)
  await press(buyer, '搜索')
  return buyer.getByRole('article').filter({ hasText: name })
}

/** Writes behind what the text of a dialog holds, and saves it. */
async function write(page: Page, text: string) {
  const box = page.getByRole('textbox', { name: '展示模板' })
  await box.click()
  // The click may put the caret anywhere in the text, so it is moved to the end. Typing key by key
  // then adds to the text, where `fill` would replace it.
  await box.press('ControlOrMeta+End')
  await box.pressSequentially(text)
  await press(editor(page), '保存')
  await expect(editor(page)).toBeHidden()
}

test('a listing is made once with two variants, and gets its pictures and a cover', async ({ page, shop }) => {
  await login(page, 'ware')
  await press(page, '更多')
  await page.getByText('卖家中心').click()
  await press(page, '添加商品')
  await press(editor(page), '保存')
  await expect(editor(page)).toContainText('请填写商品名称')
  await editor(page).getByLabel('商品名称', { exact: true }).fill('秋茶双味')
  await choose(editor(page), '商品类别', '白茶')
  await press(editor(page), '添加')
  // Goods without stock are refused one by one; the picker stays open, and the two that follow are
  // taken.
  await press(page, '添加滇红金针200g')
  await expect(toast(page, '库存不足')).toBeVisible()
  await press(page, '添加安吉白茶200g')
  await press(page, '添加洞庭碧螺春250g')
  await press(page, '确认')
  await editor(page).getByLabel('安吉白茶200g规格名称').fill('白茶 小罐')
  // The commission comes filled in, so it is emptied to see that it is required.
  await editor(page).getByLabel('佣金比列').fill('')
  await press(editor(page), '保存')
  await expect(editor(page)).toContainText('请填写佣金比列')
  await editor(page).getByLabel('佣金比列').fill('8')
  // made once, though no answer came
  await loseAnswer(page, 'WareGoodsList/WareSaveEidt')
  await press(editor(page), '保存')
  await expect(editor(page)).toBeHidden()
  await expect(page.getByRole('cell', { name: '秋茶双味' })).toHaveCount(1)
  // Exactly one request, in spite of the lost answer. Id 0 makes a new listing, and both variants
  // are additions; the second is known by its `DesId` because it was not renamed.
  expect(await shop.calls('WareGoodsList/WareSaveEidt')).toMatchObject([
    {
      Id: 0,
      GoodClass: '白茶',
      Yongjin: 8,
      delId: '',
      upId: [],
      addId: [{ GoodsNameCopy: '白茶 小罐' }, { DesId: 903 }]
    }
  ])

  // The listing exists by now but has no picture, which stops both the review and another save.
  await tick(page, '秋茶双味')
  await press(page, '审核上架')
  await expect(toast(page, '秋茶双味未设置图片')).toBeVisible()
  await press(row(page, '秋茶双味'), '编辑商品')
  await press(editor(page), '保存')
  await expect(toast(page, '请上传商品图片并设置封面图片')).toBeVisible()
  const files = editor(page).getByLabel('上传图片')
  // The covers set so far, oldest first; each is a JSON string, which `shows` parses before it
  // compares the last part of the path.
  const covers = () => shop.calls('GoodsList/UpdateCoverImage').then(calls => calls.map(({ keys }) => keys))
  const shows = (cover?: string) =>
    expect(row(page, '秋茶双味').locator('img')).toHaveAttribute(
      'src',
      new RegExp(`${(JSON.parse(cover!) as string).split('/').at(-1)}$`)
    )
  // a slow one arrives when the editor has been closed
  await shop.next('GoodsList/UpdateImagesList', { delay: 1000 })
  await files.setInputFiles(picture(7))
  // Closing the form does not call off the upload: the picture still arrives, becomes the cover
  // and appears in the row.
  await press(editor(page), '取消')
  await expect(toast(page, '已设置为封面')).toBeVisible()
  await shows((await covers())[0])
  await press(row(page, '秋茶双味'), '编辑商品')
  await files.setInputFiles([picture(9), picture(16)])
  // One picture from before and two new ones make 3.
  await expect(toast(page, '上传成功3')).toBeVisible()
  // the next one takes the place of a cover that goes
  await editor(page).getByRole('button', { name: '删除7.jpg' }).click()
  // Taking the cover away must set another one without being asked, which is the second request.
  await expect.poll(async () => (await covers()).length).toBe(2)
  const [first, second] = await covers()
  expect(second).not.toBe(first)
  // The picture that was removed is deleted from the storage too, and no other.
  await expect.poll(() => shop.calls('GoodsList/delQiniufile')).toHaveLength(1)
  await press(editor(page), '保存')
  await expect(editor(page)).toBeHidden()
  // Saving the form keeps the new cover and does not bring back an older one.
  await shows(second)
})

test('both texts are written, the listing is reviewed, and a shop reads it as it was meant', async ({ page, shop }) => {
  await login(page, 'ware')
  await page.goto('#/warehouseList')
  await page.getByPlaceholder('请输入商品名称').fill('祁门红茶250g')
  await press(page, '查询')
  const listing = row(page, '祁门红茶250g')
  await pressMore(listing, '详情模板')
  // The template comes first, as the sentence is written behind its text.
  await choose(editor(page), '选择模板', '春茶上新')
  await write(page, '今年“祁红”到货')
  await pressMore(listing, '订购须知')
  await write(page, '满十罐起订')
  // both buttons lead to the same text, and no save wraps it once more
  await pressMore(listing, '售后模板')
  await write(page, '。')
  const calls = await shop.calls('WareGoodsList/WareSaveEidtTemplate_copy')
  // The text is a JSON string inside the request, so it is parsed once more.
  const [first, second] = calls.map(({ Template_copy }) => JSON.parse(Template_copy) as string)
  // The words typed last sit inside the closing element and not behind it.
  expect(first).toMatch(/^<h3>.*满十罐起订<.*>$/)
  // The full stop may be the sole difference. Any further wrapping by the second save would show
  // up here.
  expect(second).toBe(first!.replace('起订', '起订。'))

  await tick(page, '祁门红茶250g')
  await press(page, '审核上架')
  await expect(listing).toContainText('审核中')
  // Without a box, a listing under review cannot be picked for the actions on several rows.
  await expect(listing.getByRole('checkbox')).toBeHidden()
  const buyer = await openBuyer(page)
  // Handing in is not enough: the mall shows the listing only after the approval below.
  await expect(await search(buyer, '祁门红茶250g')).toHaveCount(0)
  await shop.scene('approve')
  await (await search(buyer, '祁门红茶250g')).getByRole('button').first().click()
  await expect(buyer.getByRole('button', { name: /^图片\d/ })).toHaveCount(2)
  await expect(buyer.getByText('今年“祁红”到货')).toBeVisible()
  await buyer.getByRole('tab', { name: '订购须知' }).click()
  await expect(buyer.getByText('满十罐起订。')).toBeVisible()
})

test('a refused listing is taken down, mended and handed in again; what is on sale goes on', async ({ page, shop }) => {
  await login(page, 'ware')
  await page.goto('#/warehouseList')
  // all that have a box
  await page.locator('th .el-checkbox').click()
  await expect(page.locator('td .el-checkbox.is-checked').first()).toBeVisible()
  await press(page, '审核上架')
  // The choice holds listings that fail for different reasons, and either may be told. One unfit
  // listing holds back the whole batch, as the empty list of requests shows.
  await expect(toast(page, /未设置规格|已上架商品不能重新上架/)).toBeVisible()
  // Clears the choice again, since otherwise the next action would take in those rows as well.
  await page.locator('th .el-checkbox').click()
  expect(await shop.calls('WareGoodsList/WarShangjia')).toEqual([])

  await tick(page, '茉莉花茶 七窨')
  await press(page, '批量下架')
  await press(dialog(page, '提示'), '确定')
  await expect(row(page, '茉莉花茶 七窨')).toContainText('未上架')
  await press(row(page, '茉莉花茶 七窨'), '编辑商品')
  await editor(page).getByLabel('茉莉花茶250g规格名称').fill('七窨 250克')
  await press(editor(page), '添加')
  await press(page, '添加茉莉花茶250g')
  await expect(toast(page, '已存在此商品')).toBeVisible()
  await press(page, '添加安吉白茶200g')
  await press(page, '确认')
  // Both answers carry code '1' and still mean a refusal, which stands in `result`. The editor has
  // to tell the reason and keep what was entered, as the third save sends it unchanged.
  for (const [result, told] of [
    [{ result: 0 }, '库存数量不足，请重新分配数量'],
    [{ status: 0, msg: '类目已停用' }, '类目已停用']
  ] as const) {
    await shop.next('WareGoodsList/WareSaveEidt', { body: { code: '1', result } })
    await press(editor(page), '保存')
    await expect(toast(page, told)).toBeVisible()
  }
  await press(editor(page), '保存')
  await expect(editor(page)).toBeHidden()
  const save = (await shop.calls('WareGoodsList/WareSaveEidt')).at(-1)
  // The renamed variant is an update, the new one an addition, and nothing is deleted. The
  // duplicate that was turned away is not among them.
  expect(save).toMatchObject({ delId: '', upId: [{ GoodsNameCopy: '七窨 250克' }], addId: [{ DesId: 902 }] })

  await tick(page, '茉莉花茶 七窨')
  await press(page, '审核上架')
  await page.getByRole('tab', { name: '待审核商品' }).click()
  // Withdrawn by the seller before a decision, so the refusal that follows does not touch this
  // listing: it is back to not being on sale, while another one is shown as refused.
  await press(row(page, '茉莉花茶 七窨'), '取消审核')
  await expect(dialog(page, '提示')).toContainText('“茉莉花茶 七窨”')
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '取消成功')).toBeVisible()
  await expect(row(page, '茉莉花茶 七窨')).toHaveCount(0)
  await shop.scene('refuse')
  await press(page, '查询')
  await expect(page.getByText('暂无数据')).toBeVisible()
  await page.getByRole('tab', { name: '商品列表' }).click()
  await expect(row(page, '茉莉花茶 七窨')).toContainText('未上架')
  await expect(row(page, '祁门红茶 秋季预售')).toContainText('审核未通过')

  // sold until now: it keeps what it was
  await tick(page, '江南绿茶系列')
  // The filter takes the chosen row out of sight but not out of the choice, and the question has
  // to say so.
  await page.getByPlaceholder('请输入商品名称').fill('祁门')
  await press(page, '查询')
  await expect(row(page, '江南绿茶系列')).toHaveCount(0)
  await press(page, '批量下架')
  await expect(dialog(page, '提示')).toContainText('是否下架商品?（已选1个，其中1个不在当前列表中）')
  await press(dialog(page, '提示'), '取消')
  await page.getByPlaceholder('请输入商品名称').fill('江南绿茶')
  await press(page, '查询')
  await press(page, '批量下架')
  // With the row back in the list, the remark about hidden ones is gone.
  await expect(dialog(page, '提示')).toContainText('是否下架商品?（已选1个）')
  await press(dialog(page, '提示'), '确定')
  await expect(row(page, '江南绿茶系列')).toContainText('已下架')
  const buyer = await openBuyer(page)
  await expect(await search(buyer, '江南绿茶系列')).toHaveCount(0)
})

test('a listing that another desk has renamed keeps its new name, whatever is changed here', async ({ page, shop }) => {
  await login(page, 'ware')
  await page.goto('#/warehouseList')
  await tick(page, '茉莉花茶 七窨')
  await press(page, '批量下架')
  await press(dialog(page, '提示'), '确定')
  // The form is opened before the other desk saves, so it holds the old name from here on.
  await press(row(page, '茉莉花茶 七窨'), '编辑商品')
  const form = editor(page)
  await form.getByText('预付款', { exact: true }).click()
  await form.getByLabel('预付款金额').fill('')
  await press(form, '保存')
  await expect(toast(page, '请填写预付款金额')).toBeVisible()
  await form.getByLabel('预付款金额').fill('30')

  const found = await ask(page, 'WareGoodsList/WareGetList', {
    page: 1,
    rows: 9,
    Field1: null,
    GoodsName: '七窨'
  } as never)
  const { Id, Class, GoodClass, Brand } = (found as unknown as { rows: MallListing[] }).rows[0]!
  const { Sort, Yongjin } = await ask(page, 'WareGoodsList/GetWareGood', { gId: Id })
  // The endpoint takes the whole listing, so the present values are read first and sent back with
  // a new name.
  const renamed = { Id, Class, GoodClass, Brand, Sort, Yongjin, GoodsName: '茉莉花茶 九窨' }
  const links = { Isyufu: false, Yufumoney: 0, delId: '', addId: [], upId: [] }
  await ask(page, 'WareGoodsList/WareSaveEidt', { ...renamed, ...links } as never)
  await press(form, '保存')
  // The first save stops to tell of the foreign change. The second goes through with the new name
  // and not with the one the form was opened with.
  await expect(toast(page, '刚才有人改过')).toContainText('茉莉花茶 九窨')
  await press(form, '保存')
  await expect(form).toBeHidden()
  expect((await shop.calls('WareGoodsList/WareSaveEidt')).at(-1)).toMatchObject({ Id, GoodsName: '茉莉花茶 九窨' })
})

test('templates in use stay, and the shop’s page shows the new sign and words of its supplier', async ({
  page,
  shop
}) => {
  await login(page, 'ware')
  await page.goto('#/warehouseModule')
  await press(page, '新增模板')
  const form = dialog(page, '新增产品介绍模板')
  await press(form, '确定')
  await expect(toast(page, '模板名称不能为空')).toBeVisible()
  await form.getByLabel('标题名称').fill(' 冬日暖茶 ')
  await form.getByRole('textbox', { name: '展示模板' }).pressSequentially('围炉煮茶')
  await loseAnswer(page, 'WareTemplate/WareSaveTemplate')
  await press(form, '确定')
  await expect(form).toBeHidden()
  await expect(row(page, '冬日暖茶')).toBeVisible()
  // Had the lost answer led to a second save, there would be five.
  expect(await ask(page, 'WareTemplate/WareGetTemplate', undefined)).toHaveLength(4)
  await press(row(page, '冬日暖茶'), '编辑')
  await expect(form.getByRole('textbox', { name: '展示模板' })).toHaveText('围炉煮茶')
  await press(form, '取消')
  // The template in use must survive its deletion, and the unused one made above must go.
  for (const [name, said] of [
    ['茶楼装系列', '模板正在被使用删除失败'],
    ['冬日暖茶', '删除成功']
  ] as const) {
    await press(row(page, name), '删除')
    await press(dialog(page, '提示'), '确定')
    await expect(toast(page, said)).toBeVisible()
  }

  await page.getByRole('tab', { name: '商城设置' }).click()
  const sign = page.getByLabel('上传图片')
  // The old sign goes first, because the field for a new one is there only while there is none.
  await page.getByRole('button', { name: '删除logo-shanlan.svg' }).click()
  await sign.setInputFiles({ name: '动图.gif', mimeType: 'image/gif', buffer: Buffer.from('GIF') })
  await expect(toast(page, '上传文件只能是 jpg, jpeg, png格式!')).toBeVisible()
  await sign.setInputFiles(picture(9))
  await expect(toast(page, '上传成功')).toBeVisible()
  await expect(sign).toHaveCount(0)
  const logos = (await shop.calls('Warehouse/SaveCompListLogo')).map(({ Logo }) => JSON.parse(Logo) as object[])
  // One save for the removal, with an empty list, and one for the new sign. The GIF was turned
  // away before any request.
  expect(logos).toMatchObject([[], [{ name: '9.jpg' }]])
  await page.getByLabel('店铺名称').fill('山岚春仓')
  await press(page, '保存')
  // the template has said "保存成功" as well
  await expect.poll(() => shop.calls('Warehouse/SaveCompList')).toMatchObject([{ CompName: '山岚春仓' }])

  const buyer = await openBuyer(page)
  await (await search(buyer, '安吉白茶200g')).getByRole('button', { name: '山岚供应链' }).first().click()
  await expect(buyer.getByText('山岚春仓')).toBeVisible()
  // The sign is served under a stored name of 36 characters, not under the name of the file that
  // was uploaded.
  await expect(buyer.locator('.logo img')).toHaveAttribute('src', /pictures\/[0-9a-f-]{36}$/)
})
