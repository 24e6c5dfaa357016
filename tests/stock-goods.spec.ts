/*
 * Covers goods from the list to the stock: the editor, packages, classes, pictures, import and
 * export, and scanning in and out. The tests work the pages as a person does and then compare the
 * bodies that the shop received, or the stock shown in the list. `ask` stands for another desk
 * that changes goods while a form is open. 桂花糕 serves several tests as the yardstick: its stock
 * starts at 60, and since the shop is reset before a test, the sums never carry over.
 */
import { readFile, writeFile } from 'node:fs/promises'
import { read, utils, write } from '@e965/xlsx'
import type { Locator, Page } from '@playwright/test'
import { readPackage, writeStockIn } from '../contract'
import { askedGoods, noFilters } from '../web/shared/stock/goods/query'
import { testList } from './lists'
import { ask, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const picture = (number: number) => `web/shared/goods/pictures/images/${number}.jpg`
/**
 * The request without any filter. The expected bodies below copy it and replace only what a filter
 * changes.
 */
const { goodsInfo } = askedGoods(noFilters, 1, 20)

// The first three filters expect no change by themselves; their values show up together in the
// request after the last one. The name arrives without its spaces. Unlike the older list below,
// this one also sends `ishare`.
testList('/goodslist', {
  endpoint: 'GoodsList/GetList',
  first: { ...askedGoods(noFilters, 1, 20), ishare: '0' },
  filters: [
    ['操作员工', '沈岚', {}],
    ['分类名称', '茶点小食', {}],
    ['商品类型', '普通商品', {}],
    [
      '商品条码，简码，名称',
      ' GH ',
      { goodsInfo: { ...goodsInfo, MasterID: 12, GoodsClass: 4, GoodsType: '1', GoodsName: 'GH' } }
    ]
  ],
  paging: ['page', 'rows'],
  query: '搜索'
})

testList('/activity', {
  endpoint: 'GoodsList/GetList',
  first: askedGoods(noFilters, 1, 20),
  filters: [
    ['是否是礼品', '否', {}],
    ['产品属性', '计次产品', { goodsInfo: { ...goodsInfo, IsGift: '1', GoodsType: '4' } }]
  ],
  paging: ['page'],
  query: '搜索'
})

const row = (page: Page, goods: string) => page.getByRole('row').filter({ hasText: goods })

/** Fills in what goods need at least. */
async function describe(form: Locator, name: string, word = '商品') {
  // The two editors label their fields differently: the newer one says 商品, the older one 产品. The
  // other labels are the same in both, so only this word is handed in.
  await form.getByLabel(`${word}名称：`).fill(name)
  await choose(form, `${word}分类：`, '茶点小食')
  await form.getByLabel('计量单位：').fill('份')
  await form.getByLabel('零售价格：').fill('20')
}

/**
 * Opens the editor from the list and gives back its dialog. It waits until the barcode has the
 * focus, so a test can't start typing before the form is ready.
 */
async function openNew(page: Page) {
  await page.goto('#/goodslist')
  await press(page, '+添加商品')
  const form = dialog(page, '添加商品')
  // a barcode can be scanned at once
  await expect(form.getByLabel('商品条码：')).toBeFocused()
  return form
}

test('a package with a picture and prices by level is sold at the desk at once', async ({ page, shop }) => {
  await login(page)
  const form = await openNew(page)
  await form.getByText('套餐商品').click()
  await describe(form, '春日茶点')
  // Nobody types the short code: it comes from the first letters of the name's pinyin, Chun Ri Cha
  // Dian.
  await expect(form.getByLabel('商品简码：')).toHaveValue('CRCD')

  await form.getByRole('button', { name: '+添加' }).first().click()
  const parts = page.getByRole('region', { name: '可选商品' })
  // the Enter of a search saves no half-made package below it
  await parts.getByLabel('商品名称').fill('桂花糕')
  await parts.getByLabel('商品名称').press('Enter')
  await press(page, '添加桂花糕')
  await parts.getByLabel('商品名称').fill('')
  // Pressed a second time, the same goods count twice instead of making a second line; the saved
  // package must hold a quantity of 2. The search was emptied before, so that 绿豆酥 is listed as
  // well.
  await press(page, '添加桂花糕')
  await press(page, '添加绿豆酥')
  await press(page, '确认')
  // The cost adds up from the parts: two 桂花糕 at 5 and one 绿豆酥 at 5 make 15. Without the 绿豆酥 it
  // falls to 10.
  await expect(form.getByLabel('入库单价：')).toHaveValue('15')
  await press(form, '移除绿豆酥*1')
  await expect(form.getByLabel('入库单价：')).toHaveValue('10')
  // The second of the two buttons adds to the sides, not to the components, as the saved package
  // shows further down.
  await form.getByRole('button', { name: '+添加' }).nth(1).click()
  await press(page, '添加枸杞')
  await press(page, '确认')
  await form.getByText('另设价格').click()
  await form.getByLabel('雅茶会员：').fill('15.5')
  await press(form, '保存')
  await expect(toast(page, '操作成功')).toBeVisible()

  const [save, ...others] = await shop.calls('GoodsList/SaveEidt')
  // There was one save in all, so the Enter in the search field sent nothing.
  expect(others).toEqual([])
  // Level 2 has its own 15.5; the levels left alone carry the retail price of 20.
  expect(save).toMatchObject({ t: 1, models: { MemberZk: '1:20,2:15.5,3:20,4:20,5:20', PrintModel: '结账台' } })
  // No barcode was typed, so the package goes out with a generated one of sixteen hexadecimal
  // digits.
  expect(save!.models.GoodsID).toMatch(/^[0-9A-F]{16}$/)
  expect(readPackage(save!.packageList)).toMatchObject({
    components: [{ GoodsName: '桂花糕', quantity: 2 }],
    sides: [{ GoodsName: '枸杞', quantity: 1 }]
  })

  await press(row(page, '春日茶点'), '图库')
  await press(dialog(page, '图库'), '使用图片7')
  await expect(dialog(page, '图库')).toBeHidden()
  await expect(row(page, '春日茶点').getByRole('button', { name: '查看春日茶点的图片' })).toBeVisible()

  await page.goto('#/index3')
  await press(page, '商品销售')
  await dialog(page, '商品销售').getByLabel('商品名称').fill('春日茶点')
  await press(page, '添加春日茶点')
  await press(page, '点单完成')
  const pay = dialog(page, '消费结账')
  await pay.getByPlaceholder('请输入会员手机号').fill('王清和')
  await page.getByRole('option', { name: '王清和' }).click()
  await press(pay, '会员余额')
  // The chosen member pays the price of the level, 15.5, not the 20 on the label. The sale must
  // carry both.
  await pay.getByLabel('请输入余额').fill('15.5')
  await press(pay, '结账')
  await expect(dialog(page, '结账成功')).toBeVisible()
  const [sale] = await shop.calls('Tea/deliverNewSaleBill')
  expect(JSON.parse(sale!.str)).toMatchObject([{ price: 20, DiscountPrice: 15.5, quantity: 1 }])
  await page.goto('#/goodslist')
  // Selling the package takes its parts from the stock: 60 - 2 = 58.
  await expect(row(page, '桂花糕')).toContainText('58')
})

test('the editor says what is missing, in its order, and saves once', async ({ page, shop }) => {
  await login(page)
  const form = await openNew(page)
  // Enter in the name field submits the form. A test step repairs just the fault named last, so
  // the next message shows which check follows.
  const refused = async (text: string) => {
    await form.getByLabel('商品名称：').press('Enter')
    await expect(toast(page, text)).toBeVisible()
  }
  await refused('商品名称不能为空')
  await form.getByLabel('商品名称：').fill('山楂|糕')
  await refused('商品名称不能有特殊符号┃')
  // The bar is refused but a comma is allowed, and the name must come through saving unharmed with
  // it.
  await form.getByLabel('商品名称：').fill('山楂,糕')
  await refused('请选择商品分类')
  await choose(form, '商品分类：', '茶点小食')
  await refused('计量单位不能为空')
  await form.getByLabel('计量单位：').fill('份')
  await refused('请输入零售价格')
  await form.getByLabel('零售价格：').fill('9.9')
  await form.getByLabel('入库单价：').fill('10')
  // 9.9 is below a cost of 10. Setting the cost to 4 clears the last complaint, and the form could
  // be saved from here on.
  await refused('零售价格不能小于入库单价')
  await form.getByLabel('入库单价：').fill('4')

  // the end of a scanned barcode saves nothing half-made
  await form.getByLabel('商品条码：').fill('6912345678903')
  // The form is complete by now, so only the rule for this field keeps the Enter from saving.
  await form.getByLabel('商品条码：').press('Enter')
  expect(await shop.calls('GoodsList/SaveEidt')).toEqual([])

  // other goods have this code: a refusal that never comes is no success
  await form.getByLabel('商品条码：').fill('6900000000003')
  await loseAnswer(page, 'GoodsList/SaveEidt')
  // The server has refused, but the page can't know: it neither reports success nor gives up. The
  // next Enter therefore asks first, and only the confirmed second submission brings the real
  // refusal.
  await refused('可能还在保存')
  await form.getByLabel('商品名称：').press('Enter')
  await press(page, '没有保存，再次提交')
  await expect(toast(page, '商品条码已经存在')).toBeVisible()
  await expect(form.getByLabel('商品名称：')).toHaveValue('山楂,糕')
  await form.getByLabel('商品条码：').fill('6912345678903')
  // an answer that is lost after the goods were made makes no second ones
  await loseAnswer(page, 'GoodsList/SaveEidt')
  await form.getByLabel('商品名称：').press('Enter')
  await expect(toast(page, '操作成功')).toBeVisible()
  await expect(form).toBeHidden()
  await expect(row(page, '山楂,糕')).toHaveCount(1)
  // Three calls: the refusal that was lost, the refusal that arrived, and the save whose answer
  // was lost. The last one was not sent again, and the list holds one row.
  expect(await shop.calls('GoodsList/SaveEidt')).toHaveLength(3)
})

test('what others did to the goods meanwhile is neither undone nor in the way', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/goodslist')
  await press(row(page, '双人下午茶'), '编辑')
  const form = dialog(page, '修改商品')
  await expect(form.getByLabel('商品条码：')).toBeDisabled()
  // Goods that exist keep their type: only their own is offered, and the barcode is locked.
  await expect(form.getByRole('radiogroup', { name: '商品类型' }).getByRole('radio')).toHaveCount(1)
  await form.getByLabel('零售价格：').fill('138')

  // a delivery changes the stock of what the package holds, which nobody types here
  const [cake] = (await ask(page, 'GoodsList/GetList', askedGoods({ ...noFilters, GoodsName: '桂花糕' }, 1, 20))).rows
  const data = writeStockIn([{ ...cake!, quantity: 5 }])
  // `q` and `m` are the sums of the delivery: 5 pieces at a cost of 5 make 25.
  await ask(page, 'StockIn/StockOrder', { data, SupplierNo: 0, q: 5, m: 25, Remark: '' })
  // The stock of a part has changed since the form was opened, yet this must save at the first
  // press, without a warning.
  await press(form, '保存')
  await expect(toast(page, '操作成功')).toBeVisible()
  await expect(row(page, '双人下午茶')).toContainText('￥138.00')

  await press(row(page, '桂花糕'), '编辑')
  const cakes = dialog(page, '修改商品')
  await cakes.getByLabel('零售价格：').fill('19')
  const { GoodsClass, ...record } = await ask(page, 'GoodsList/getGoods', { gId: cake!.Id })
  const models = { ...record, GoodsClass, MeasureUnit: '盒' }
  // The other desk sends the whole record with only the unit changed. `t` is 2 for goods that
  // exist, where a new package was sent with 1.
  await ask(page, 'GoodsList/SaveEidt', { t: 2, packageList: '', models })
  await press(cakes, '保存')
  await expect(toast(page, '刚才有人改过这项内容')).toBeVisible()
  // The first press only warned. The second keeps the other desk's unit 盒 and adds the price of 19
  // typed here.
  await press(cakes, '保存')
  await expect(cakes).toBeHidden()
  expect((await shop.calls('GoodsList/SaveEidt')).at(-1)!.models).toMatchObject({ MeasureUnit: '盒', Price: 19 })
  // 60 + 5 from the delivery: saving the goods has not written back the stock from before.
  await expect(row(page, '桂花糕')).toContainText('65')
})

test('classes are named once, and the filter knows them at once', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/goodslist')
  await press(page, '商品分类')
  const classes = dialog(page, '商品分类')
  const name = classes.getByPlaceholder('输入分类名称')
  await name.fill('套餐')
  await name.press('Enter')
  await expect(toast(page, '不能有相同分类名称！')).toBeVisible()
  await expect(name).toBeEmpty()
  await name.fill('节令礼品')
  await press(classes, '确定')
  await expect(toast(page, '操作成功')).toBeVisible()

  // typed one after another, each is one
  for (const each of ['春茶', '夏茶', '秋茶']) {
    // The keys go to whatever has the focus, not to a named field. This works only if the focus is
    // back in the name field after each save, even for somebody who types straight on.
    await page.keyboard.type(each, { delay: 60 })
    await page.keyboard.press('Enter')
  }
  for (const each of ['春茶', '夏茶', '秋茶'])
    await expect(classes.getByRole('cell', { name: each, exact: true })).toBeVisible()

  const own = classes.getByRole('row').filter({ hasText: '节令礼品' })
  await press(own, '修改')
  const edited = classes.getByRole('textbox', { name: '分类名称', exact: true })
  await edited.fill('套餐')
  // The line being edited has its own 确定, and so has the line for a new class; the first one
  // belongs to the edit.
  const sure = classes.getByRole('button', { name: '确定' }).first()
  await sure.click()
  // The 1 at the end tells this message from the one that the line for a new class gives.
  await expect(toast(page, '不能有相同分类名称！1')).toBeVisible()
  await edited.fill('端午礼品')
  // what is wrong in the line for a new one holds up that one alone
  const rank = classes.getByLabel('新分类的排行')
  await rank.fill('1.5')
  // Status 0 is a failure in spite of code '1'. The typed name must stay, so that a second press
  // is enough to save it.
  await shop.next('goodsclass/Update', { body: { code: '1', result: { status: 0 } } })
  await sure.click()
  await expect(toast(page, '操作失败')).toBeVisible()
  await expect(edited).toHaveValue('端午礼品')
  await sure.click()
  await expect(classes.getByRole('row').filter({ hasText: '端午礼品' })).toContainText('0种商品')
  await name.fill('茶具')
  await name.press('Enter')
  // The 1.5 still standing there now counts, since the new line itself is submitted; the focus
  // shows what to correct.
  await expect(rank).toBeFocused()
  await press(classes, '清空')

  await press(classes.getByRole('row').filter({ hasText: '茶点小食' }), '删除')
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '该分类下还有8种商品')).toBeVisible()
  await press(classes, '关闭')
  await expect(classes).toBeHidden()
  // The filter lies outside the dialog and was loaded before the renaming, but must offer the new
  // name without a reload.
  await page.getByRole('combobox', { name: '分类名称' }).click({ force: true })
  await expect(page.getByRole('option', { name: '端午礼品' })).toBeVisible()
})

test('pictures are stored one by one and saved together; what is removed stands for nothing', async ({
  page,
  shop
}) => {
  await login(page)
  await page.goto('#/goodslist')
  const gallery = dialog(page, '图库')
  // another desk has deleted the goods
  await shop.next('GoodsList/GetImagesList', { body: { code: '1', result: [] } })
  await press(row(page, '话梅'), '图库')
  await expect(toast(page, '商品已删除，请刷新列表')).toBeVisible()
  await expect(gallery).toBeHidden()
  // Only one answer was shaped, so the second opening gets the real album.
  await press(row(page, '话梅'), '图库')
  const files = gallery.getByLabel('上传图片')
  // a name makes no picture
  const file = (name: string, text: string) => ({ name, mimeType: 'image/png', buffer: Buffer.from(text) })
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'
  // All three claim to be PNG. One has the wrong ending, one is empty and one holds an SVG; a
  // single message has to count them as 3.
  await files.setInputFiles([file('动图.gif', 'GIF'), file('空.png', ''), file('图标.png', svg)])
  await expect(toast(page, '上传文件只能是 jpg, jpeg, png格式!')).toContainText('3')
  // an album that can't be read is not changed
  await shop.next('GoodsList/GetImagesList', { drop: true })
  await files.setInputFiles(picture(7))
  await expect(toast(page, '网络连接失败')).toBeVisible()
  // Saving sends an album as a whole. Had it been written without being read first, the pictures
  // already in it could be lost.
  expect(await shop.calls('GoodsList/UpdateImagesList')).toEqual([])
  // one of three does not arrive
  let sent = 0
  // `sent` is 0 for the first upload, which is cut off; the later ones see 1 and 2 and go through.
  // Which picture comes first doesn't matter.
  await page.route('**/pictures', route => (sent++ ? route.continue() : route.abort()))
  await files.setInputFiles([picture(7), picture(9), picture(16)])
  // The anchors keep out 没有上传成功, which contains the same words. Two pictures arrive but make one
  // message, and one save of the album.
  await expect(toast(page, /^上传成功$/)).toHaveCount(1)
  await expect(toast(page, '没有上传成功')).toBeVisible()
  const own = gallery.getByRole('button', { name: '设为封面' })
  await expect(own).toHaveCount(2)
  expect(await shop.calls('GoodsList/UpdateImagesList')).toHaveLength(1)
  await own.first().click()
  await expect(gallery).toBeHidden()
  const cover = row(page, '话梅').locator('img')
  await expect(cover).toHaveAttribute('src', /pictures\/[0-9a-f-]{36}$/)

  await press(row(page, '话梅'), '图库')
  const remove = gallery.getByRole('button', { name: /^删除/ }).first()
  await shop.next('GoodsList/UpdateImagesList', { body: { code: '0', result: '图库正在维护' } })
  await remove.click()
  await expect(toast(page, '图库正在维护')).toBeVisible()
  await expect(own).toHaveCount(2)
  // The album is changed first and the file deleted after it. As the album was refused, the file
  // must stay, or the album would point to a picture that is gone.
  expect(await shop.calls('GoodsList/delQiniufile')).toEqual([])
  const other = await own.last().boundingBox()
  await remove.click()
  await expect(own).toHaveCount(1)
  // a press that is still meant for the first one hits no other
  expect(await own.boundingBox()).toEqual(other)
  await expect.poll(() => shop.calls('GoodsList/delQiniufile')).toHaveLength(1)
  // The removed picture was the cover, so the list must show none afterwards.
  await expect(cover).toHaveCount(0)

  // a slow upload belongs to the goods that it was chosen for, whatever is shown by then
  await page.route('**/pictures', async route => {
    // Of several routes that fit, Playwright asks the newest first, and `continue` sends the
    // request on without asking the older one. The wait leaves time to close this gallery and open
    // another.
    await new Promise(resolve => setTimeout(resolve, 1500))
    await route.continue()
  })
  await files.setInputFiles(picture(12))
  await press(gallery, '关闭')
  await press(row(page, '绿豆酥'), '图库')
  await expect(toast(page, /^上传成功$/)).toBeVisible()
  // The gallery of 绿豆酥 must stay without the late picture, while the last album saved is that of
  // the goods it was chosen for.
  await expect(own).toHaveCount(0)
  expect((await shop.calls('GoodsList/UpdateImagesList')).at(-1)).toMatchObject({ Id: 14 })
})

test('goods and their stock come in by the template and go out in the export', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/goodsImport')
  // The wait begins before the press, as a download that starts at once would otherwise be missed.
  const download = page.waitForEvent('download')
  await press(page, '下载')
  expect((await download).suggestedFilename()).toBe('库存导入模板.xls')
  const book = read(await readFile(await (await download).path()))
  const goods = [
    ['6911111111111', '手剥山核桃', '茶点小食', '包', 28, 12, 30],
    ['6900000000009', '桂花糕', '茶点小食', '份', 18, 6, 10]
  ]
  // Origin 1 is the second row, counted from 0, so the header of the template stays.
  utils.sheet_add_aoa(book.Sheets[book.SheetNames[0]!]!, goods, { origin: 1 })
  // The good file is written now, because the sheet is overwritten further down for the bad one.
  // It is uploaded last.
  const buffer = write(book, { bookType: 'biff8', type: 'buffer' }) as Buffer
  const chooser = page.getByLabel('浏览')
  // The content and type are right here; the ending of the name alone has to be refused.
  await chooser.setInputFiles({ name: '到货.exe', mimeType: 'application/vnd.ms-excel', buffer })
  await expect(toast(page, '上传文件只能是 xls, xlsx格式!')).toBeVisible()
  // from the disk: ten megabytes take a busy machine too long on their way through the browser's protocol
  const all = test.info().outputPath('全部.xlsx')
  // One byte above the limit of 10 × 1024 × 1024.
  await writeFile(all, Buffer.alloc(10 * 1024 * 1024 + 1))
  await chooser.setInputFiles(all)
  await expect(toast(page, '文件大小不能超过10M')).toBeVisible()
  await expect(page.getByText('全部.xlsx')).toBeHidden()
  const upload = async (buffer: Buffer) => {
    await chooser.setInputFiles({ name: '到货.xls', mimeType: 'application/vnd.ms-excel', buffer })
    await press(page, '立即上传')
  }
  // Two different names under one barcode. They stand in rows 2 and 3 below the header, so the
  // message must name row 3 and the goods it collides with.
  const two = [goods[0]!, [goods[0]![0], '手剥松子', ...goods[0]!.slice(2)]]
  utils.sheet_add_aoa(book.Sheets[book.SheetNames[0]!]!, two, { origin: 1 })
  // The first four bytes of a ZIP archive, as an xlsx file begins, and nothing behind them: name
  // and size pass, and only opening it fails.
  await upload(Buffer.from('PK\x03\x04'))
  await expect(toast(page, '文件打不开')).toBeVisible()
  await upload(write(book, { bookType: 'biff8', type: 'buffer' }) as Buffer)
  await expect(page.getByText('第3行：商品条码和“手剥山核桃”相同')).toBeVisible()
  await upload(buffer)
  await expect(toast(page, '成功导入2种商品')).toBeVisible()
  // a second press would book them again
  await expect(page.getByText('再次上传请重新选择文件')).toBeVisible()
  await expect(page.getByRole('button', { name: '立即上传' })).toHaveCount(0)

  await page.goto('#/goodslist')
  await expect(row(page, '手剥山核桃')).toContainText('30')
  // Goods that exist are not made again; the delivery is added to their stock: 60 + 10 = 70.
  await expect(row(page, '桂花糕')).toContainText('70')
  // In place of a file comes a refusal as JSON. The page has to show its text and not offer it as
  // a download.
  await shop.next('GoodsList/ExportToExcel_Goods', { body: { code: '0', result: '没有导出权限' } })
  await press(page, '批量导出')
  await expect(toast(page, '没有导出权限')).toBeVisible()
  const sheet = page.waitForEvent('download')
  await press(page, '批量导出')
  expect((await sheet).suggestedFilename()).toBe('商品列表.xlsx')
})

test('scanned goods that are not booked yet are lost by no way off the page unasked', async ({ page }) => {
  await login(page)
  await page.goto('#/goodslist')
  await press(page, '扫码出入库')
  const scan = dialog(page, '扫码出入库')
  await scan.getByPlaceholder('商品条码或店内编号').fill('6900000000003')
  await page.keyboard.press('Enter')
  await press(scan, '加入入库清单')
  const question = page.getByRole('dialog').filter({ hasText: '扫码清单里的商品还没有入库或出库' })
  const stay = async () => {
    await press(question, '继续编辑')
    // The question must be gone before the next press, or it would still lie over the page.
    await expect(question).toBeHidden()
  }
  await press(scan, '去绑定扫码枪')
  await stay()
  await expect(scan.getByRole('row', { name: '碧螺春' })).toBeVisible()
  // it only closes: the list waits for the next opening
  await press(scan, '关闭')
  await expect(scan).toBeHidden()
  // The dialog is closed, but its list still holds goods, so changing the section must ask as
  // well.
  await page.getByRole('button', { name: '会员', exact: true }).click()
  await stay()
  await press(page, '扫码出入库')
  await press(scan, '确认入库')
  await expect(toast(page, '入库成功')).toBeVisible()
  // The same way out as before, now unasked: with the booking done, nothing is left to lose.
  await press(scan, '去绑定扫码枪')
  await expect(page).toHaveURL(/setting/)
})

test('the older list leaves the checks to the server and keeps a barcode that was typed', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/activity')
  // The code comes as bare text, in small letters and half a second late. The form must show it in
  // capitals, and it has to be there before the scan is typed.
  await shop.next('GoodsList/GuidTo16String', { body: 'abcd1234abcd1234', delay: 500 })
  await press(page, '+添加商品')
  const form = dialog(page, '添加商品')
  // what is scanned takes the place of the code that new goods come with
  await expect(form.getByLabel('商品条码：')).toHaveValue('ABCD1234ABCD1234')
  // The line break at the end is the Enter that a scanner sends; it must not submit the form or
  // change the code.
  await page.keyboard.type('6922222222222\n')
  await expect(form.getByLabel('商品条码：')).toHaveValue('6922222222222')
  await form.getByLabel('产品名称：').press('Enter')
  await press(form, '保存')
  await expect(toast(page, '商品名称不能为空')).toBeVisible()
  // Changing the type brings up another refusal, for a package without parts. Afterwards the form
  // goes back to ordinary goods and can still be saved.
  await form.getByText('套餐商品').click()
  await press(form, '保存')
  await expect(toast(page, '套餐产品没设置产品组合')).toBeVisible()
  await form.getByText('普通商品').click()
  await describe(form, '柿饼', '产品')
  await press(form, '保存')
  await expect(toast(page, '保存成功')).toBeVisible()
  await expect(row(page, '柿饼')).toContainText('222222')
  // The older editor has no such field and must leave it out, where the newer one sends a value.
  expect((await shop.calls('GoodsList/SaveEidt')).at(-1)!.models).not.toHaveProperty('PrintModel')

  await press(row(page, '柿饼'), '删除')
  await press(page, '确定')
  await expect(toast(page, '删除成功')).toBeVisible()
  await expect(row(page, '柿饼')).toHaveCount(0)
})
