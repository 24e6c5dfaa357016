/*
 * Checks the lists of bookings, members and goods against the demo shop. The first two hand their
 * endpoint, first request and filters to `testList`, which runs the same journey over each. The
 * other tests follow what is particular: members going in and out as spreadsheets, when Enter asks
 * again, and rows that must keep their place while they are edited one after another. Where a real
 * answer would spoil the comparison, `shop.next` lays down the next answer of an endpoint
 * beforehand.
 */
import { readFile } from 'node:fs/promises'
import { read, utils, write } from '@e965/xlsx'
import { daysAgo, testList } from './lists'
import { dialog, expect, login, press, test, toast } from './shop'

const week = { from: daysAgo(7), to: daysAgo(0) }

// With no size field in `paging`, the step that changes the page size is left out. `keepsPage`
// makes the last search expect page 3, where the paging before it ended. The filters add up, so
// that search must carry all five at once, the phone number without its blanks.
testList('/ordermanage', {
  endpoint: 'OrderManage/Query',
  first: {
    staffid: 0,
    ordertype: '0',
    arrivate_start: week.from,
    arrivate_end: week.to,
    orderdate_start: week.from,
    orderdate_end: week.to,
    telphone: '',
    state: '0',
    pageindex: 1
  },
  filters: [
    ['创建员工', '林晓', { staffid: 13 }],
    ['预订方式', '普通预订', { ordertype: '10' }],
    ['预订时间起', daysAgo(332), { arrivate_start: daysAgo(332) }],
    ['创建时间止', daysAgo(1), { orderdate_end: daysAgo(1) }],
    ['联系电话', ' 1999 ', { telphone: '1999' }]
  ],
  paging: ['pageindex'],
  keepsPage: true
})

// At 20 to a page the pretended 95 rows make 5 pages (95 / 20 = 4.75, rounded up); then the size
// is changed to 10. `MemberTag` is missing from `first` because the first request is compared
// strictly and must not contain it. Dates are entered with hyphens and asked for without them.
testList('/memberindex', {
  endpoint: 'Member/GetMemList',
  first: {
    CardName: '',
    Level: '',
    CreateTime1: '',
    CreateTime2: '',
    PassDate1: '',
    PassDate2: '',
    Birthday1: '',
    Birthday2: '',
    State: '',
    page: 1,
    pagesize: 20
  },
  filters: [
    ['标签', '老茶客', { MemberTag: '老茶客' }],
    ['会员名/手机号/卡号', ' 王 ', { CardName: '王' }],
    ['生日起', '1990-05-01', { Birthday1: '19900501' }],
    ['生日止', '1990-05-31', { Birthday2: '19900531' }],
    ['创建时间起', '2026-02-03', { CreateTime1: '20260203' }],
    ['创建时间止', '2026-02-04', { CreateTime2: '20260204' }],
    ['选择等级', '雅茶会员', { Level: 2 }],
    ['选择状态', '停用', { State: '1' }]
  ],
  paging: ['page', 'pagesize']
})

test('members go in by the template and come out in the export', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/memberImport')
  const saved = async (button: string) => {
    // The wait has to begin before the press, or a quick download would be over before anybody
    // listens.
    const download = page.waitForEvent('download')
    await press(page, button)
    const file = await download
    return { name: file.suggestedFilename(), book: read(await readFile(await file.path())) }
  }
  const template = await saved('下载')
  expect(template.name).toBe('会员导入模板.xls')
  const [name] = template.book.SheetNames
  const last = page.getByRole('region', { name: '上次导入' })
  const upload = async (...rows: unknown[][]) => {
    // Origin 1 counts from zero, so the rows start in the second line, below the headings. The
    // book is the same for every upload: cells written once stay until they are written over.
    utils.sheet_add_aoa(template.book.Sheets[name!]!, rows, { origin: 1 })
    const buffer = write(template.book, { bookType: 'biff8', type: 'buffer' }) as Buffer
    await page.getByLabel('浏览').setInputFiles({ name: '新会员.xls', mimeType: 'application/vnd.ms-excel', buffer })
    await press(page, '立即上传')
  }
  await upload()
  await expect(toast(page, '表格里没有会员')).toBeVisible()
  const member = ['柳如烟', '13811112222', '清茶会员', '女', '']
  await upload([...member, '1,280.50'], ['王小茶', '1381111'])
  await expect(toast(page, /^没有导入任何会员$/)).toBeVisible()
  await expect(last).toContainText('导入失败新会员.xls')
  await expect(last).toContainText('第2行：余额“1,280.50”不是数字\n第3行：手机号码不正确', { useInnerText: true })
  await upload([...member, 88], ['', ''])
  await expect(toast(page, '成功导入1位会员')).toBeVisible()
  await expect(last).toContainText('导入成功')
  // Nothing new is written, so the same member goes up a second time and meets the number just
  // imported.
  await upload()
  await expect(last).toContainText('第2行：手机号码已经存在')

  await page.goto('#/memberindex')
  // The refusal is used up by the first press, which must show its text; the second press gets the
  // real file.
  await shop.next('Member/ExportToExcel', { body: { code: '0', result: '今天不能导出' } })
  await press(page, '导出')
  await expect(toast(page, '今天不能导出')).toBeVisible()
  const list = await saved('导出')
  expect(list.name).toBe('会员列表.xlsx')
  const rows = utils.sheet_to_json(list.book.Sheets.Sheet1!)
  expect(rows).toContainEqual(
    expect.objectContaining({
      手机号码: '13811112222',
      余额: 88,
      创建时间: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)
    })
  )
})

test('Enter asks anew wherever the cursor stands, but not for a dialog', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/memberindex')
  // Counts all requests since the login: one on opening, one for Enter with no field in use, one
  // for Enter in a filter. The Enter pressed inside the drawer must add none, hence 3 at the end.
  const asked = async () => (await shop.calls('Member/GetMemList')).length
  await expect.poll(asked).toBe(1)
  await page.keyboard.press('Enter')
  await expect.poll(asked).toBe(2)
  await page.locator('header .user').click()
  await page.getByRole('menuitem', { name: '交班', exact: true }).click()
  const drawer = page.getByRole('dialog', { name: '交接班' })
  await expect(drawer).toBeVisible()
  await page.keyboard.press('Enter')
  await page.keyboard.press('Escape')
  await expect(drawer).toBeHidden()
  await page.getByPlaceholder('标签').press('Enter')
  await expect.poll(asked).toBe(3)
})

test('a list stays where it is after an edit, a recharge and a deletion', async ({ page, shop }) => {
  await login(page)
  const rows = page.locator('.el-table__body tr')
  const second = page.locator('.el-pager').getByText('2', { exact: true })
  // Waits for page 2 to be the current one before reading, since reading the cells does not wait
  // by itself. It thereby also checks, at the end, that the list has not jumped back to page 1.
  async function names() {
    await expect(second).toHaveClass(/is-active/)
    return rows.locator('td:first-child').allTextContents()
  }
  await page.goto('#/memberindex')
  await second.click()
  const listed = await names()
  const [edited, charged, deleted] = listed
  // whoever is deleted may have unpaid bills
  const done = { body: { code: '1', result: { status: 1 } } }

  await press(rows.nth(0), '编辑')
  await expect(dialog(page, '编辑会员')).toHaveAccessibleName(`编辑会员 ${edited}`)
  await press(dialog(page, '编辑会员'), '确定')
  await expect(toast(page, '编辑会员成功')).toBeVisible()
  await press(rows.nth(1), '充值')
  const recharge = dialog(page, '会员充值')
  await expect(recharge).toHaveAccessibleName(`会员充值 ${charged}`)
  await recharge.getByText('打印充值单').click()
  await recharge.getByLabel('请输入现金').fill('100')
  await press(recharge, '确定')
  await press(dialog(page, '收款成功'), '确定')
  // The prepared answer stands in for the deletion, so the member remains in the shop and the
  // names can be compared with the same list as before.
  await shop.next('Member/MemDelete', done)
  await press(rows.nth(2), '更多')
  await page.getByRole('menuitem', { name: '删除' }).click()
  await expect(dialog(page, '提示')).toContainText(`真的要删除会员吗? “${deleted}`)
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '删除成功')).toBeVisible()
  await expect(page.locator('.el-loading-mask')).toBeHidden()
  expect(await names()).toEqual(listed)

  await page.goto('#/goodslist')
  await expect(rows.filter({ hasText: '龙井' }).first()).toBeVisible()
  await page.getByRole('combobox').last().click({ force: true })
  await page.getByRole('option', { name: '10条/页' }).click()
  await second.click()
  // Page 1 would show 10 rows, so 9 of them prove that the second page has arrived and that row 3
  // is read from there.
  await expect(rows).toHaveCount(9)
  const goods = (await rows.nth(3).locator('td').nth(1).textContent())!
  await press(rows.nth(3), '编辑')
  await press(dialog(page, `修改商品 ${goods}`), '保存')
  await expect(toast(page, '操作成功')).toBeVisible()
  await shop.next('GoodsList/Delete', done)
  await press(rows.nth(3), '删除')
  await expect(dialog(page, '提示')).toContainText(`确定删除商品吗? “${goods}”`)
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '删除成功')).toBeVisible()
  await expect(page.locator('.el-loading-mask')).toBeHidden()
  await expect(second).toHaveClass(/is-active/)
  await expect(rows.nth(3)).toContainText(goods)
})

test('row after row is saved as meant, whatever was typed over the list and sorts it', async ({ page }) => {
  await login(page)
  const rows = page.locator('.el-table__body tr')
  await page.goto('#/memberindex')
  const search = page.getByPlaceholder('会员名/手机号/卡号')
  await search.fill('1390000103')
  await search.press('Enter')
  await expect(rows).toHaveCount(10)
  const members = await rows.locator('td:first-child').allTextContents()
  // Emptied but not searched for: the reloads after each recharge must go on using the number that
  // was last asked for, or the second and third row would be other members.
  await search.fill('')
  const recharge = dialog(page, '会员充值')
  for (const place of [0, 1, 2]) {
    await press(rows.nth(place), '充值')
    await expect(recharge).toHaveAccessibleName(`会员充值 ${members[place]}`)
    if (!place) await recharge.getByText('打印充值单').click()
    await recharge.getByLabel('请输入现金').fill('100')
    await press(recharge, '确定')
    await press(dialog(page, '收款成功'), '确定')
  }
  await expect(page.locator('.el-loading-mask')).toBeHidden()
  expect(await rows.locator('td:first-child').allTextContents()).toEqual(members)

  await page.goto('#/goodslist')
  const price = page.getByRole('columnheader', { name: '商品售价' })
  await price.click()
  await expect(price).toHaveAttribute('aria-sort', 'ascending')
  const names = rows.locator('td:nth-child(2)')
  const goods = await names.allTextContents()
  // The list is sorted by the very price that is changed. If a row moved as soon as it cost 500,
  // the next place would hold other goods than those noted in `goods`, and the dialog's name would
  // not fit.
  for (const place of [0, 1, 2]) {
    await press(rows.nth(place), '编辑')
    const form = dialog(page, `修改商品 ${goods[place]}`)
    await form.getByLabel('零售价格：').fill('500')
    await press(form, '保存')
    await expect(rows.nth(place)).toContainText('500.00')
  }
  expect(await names.allTextContents()).toEqual(goods)
  // Only a new search may sort again, and then the dear goods go to the end of the ascending list.
  await press(page, '搜索')
  await expect(rows.last()).toContainText('500.00')
})
