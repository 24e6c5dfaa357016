/*
 * Plays through the micro-service area in a browser: fault tickets, the showcase, the store's
 * switch with its pictures, and the video lessons. openArea gets there by the menu, and menu and
 * ticket find what is pressed or read. The shop fixture plays the service's side: scene moves
 * things on, next prepares an answer, calls tells what was asked. Within a test the steps build on
 * one another, so their order matters.
 */
import type { Page } from '@playwright/test'
import { comeToDesk } from './desk'
import { card, dialog, expect, login, press, test, toast } from './shop'

async function openArea(page: Page) {
  await press(page, '更多')
  await page.getByText('微服务', { exact: true }).click()
}
const menu = (page: Page) => page.getByRole('navigation', { name: '功能菜单' })
/**
 * Looked up anew at each use, so one locator follows its ticket from 未受理 to the finished tab. The
 * text matches as a part, so a problem must occur in one ticket alone.
 */
const ticket = (page: Page, problem: string) => page.getByRole('listitem').filter({ hasText: problem })

test('a fault that the desk reports is accepted, repaired and rated', async ({ page, browser, shop }) => {
  const desk = await (await browser.newContext()).newPage()
  await login(desk, 'cashier')
  await card(desk, '竹里').click()
  await press(desk, '设备报修')
  await desk.getByPlaceholder(/请填写问题描述/).fill('洗牌卡住')
  await desk.getByPlaceholder('联系电话').fill('13800000000')
  await press(desk, '提交报修')
  await expect(toast(desk, '已提交')).toBeVisible()
  await desk.context().close()

  await comeToDesk(page)
  await openArea(page)
  await press(menu(page), '报修服务')
  const own = ticket(page, '洗牌卡住')
  await expect(own).toContainText('听松包间-竹里')
  await expect(own).toContainText('未受理')
  const lamp = ticket(page, '桌面净化灯不亮')
  const number = (await lamp.innerText()).match(/工单号:\d+/)![0]
  await press(lamp, '取消报修')
  await expect(page.getByText(`此操作将取消报修, 是否继续? “${number}”`)).toBeVisible()
  await press(page, '确定')
  await expect(toast(page, '已取消!')).toBeVisible()
  await expect(ticket(page, '桌面净化灯不亮')).toContainText('已取消')

  // the service is faster than the one who cancels
  await shop.scene('accept')
  // Awaiting the notice makes sure that the service has accepted before 取消报修 is pressed. The
  // button can still be pressed then, so the refusal has to come from the attempt itself.
  await expect(toast(page, '维修单已受理')).toBeVisible()
  await press(own, '取消报修')
  await press(page, '确定')
  await expect(toast(page, '维修单已受理，不能取消')).toBeVisible()
  await expect(own).toContainText('维修中')
  await shop.scene('repair')
  await expect(toast(page, '维修单已完成')).toBeVisible()
  await press(menu(page), '概览')
  await press(menu(page), '报修服务')

  await page.getByRole('tab', { name: '已完成' }).click()
  await press(own, '评价')
  const form = dialog(page, '维修评价')
  await form.getByRole('slider').press('ArrowRight')
  await form.getByLabel('维修金额').pressSequentially('约80')
  await press(form, '关闭')
  await expect(form).toBeHidden()
  await press(own, '评价')
  await expect(form.getByLabel('维修金额')).toHaveValue('约80')
  // Meant for the first submission, which must leave the form open, so that the review text can be
  // added and the same form sent again.
  await shop.next('Baoxiu/UpPingjia', { body: { code: '2', result: '' } })
  await press(form, '提交评论')
  await expect(toast(page, '提交失败')).toBeVisible()
  await form.getByLabel('评价', { exact: true }).fill('很快')
  await press(form, '提交评论')
  await expect(form).toBeHidden()
  await expect(own.getByRole('button')).toHaveCount(0)
  const sent = await shop.calls('Baoxiu/UpPingjia')
  expect(sent.at(-1)).toMatchObject({ Score: 1, RepairsMoney: '约80', Pingjia: '很快' })
})

test('the area begins with its showcase, and shows nobody what they may not see', async ({ page, shop }) => {
  await login(page)
  await expect(page.locator('.room-card').first()).toBeVisible()
  // This changes the part after # alone, so the page is not loaded again and the login stands.
  // Though the address names the collection, the overview must be the current entry.
  await page.goto('#/cloudwarehouse/collection')
  await expect(page.getByText('微信会员卡')).toBeVisible()
  await expect(menu(page).locator('[aria-current]')).toHaveText('概览')
  expect(await shop.calls('Monitor/Get_Income'), 'pages that are left at once ask nothing').toEqual([])
  await page.getByRole('button', { name: '查看' }).nth(4).click()
  await expect(dialog(page, '微信预订').getByRole('listitem')).toHaveCount(4)
  await page.goBack()
  await expect(page.locator('.room-card').first()).toBeVisible()

  await page.evaluate(() => sessionStorage.clear())
  await login(page, 'cashier')
  await expect(page.locator('.room-card').first()).toBeVisible()
  await page.goto('#/mstore/joboff')
  await expect(page.getByText('无权限')).toBeVisible()
  // A count of zero is also true of a page that has not been drawn yet, so 无权限 is awaited first.
  await expect(menu(page).getByRole('button')).toHaveCount(0)
})

test('the store’s switch brings self-service to the board; pictures keep to their kinds', async ({ page }) => {
  await login(page)
  await card(page, 'B1').click()
  await expect(dialog(page, 'B1')).not.toContainText('线上自助')
  await page.keyboard.press('Escape')
  await openArea(page)
  await press(menu(page), '开放平台')
  const turn = page.getByRole('switch', { name: '店铺开关' })
  await expect(turn).not.toBeChecked()
  // The one press on the switch in this test. It is answered with a demand for the basic settings;
  // once tags and a picture are added, the switch is expected to be on without another press.
  await turn.locator('..').click()
  await expect(toast(page, '请先完成店铺的基本设置在进行开启')).toBeVisible()

  await press(page, '+ 增加')
  await page.keyboard.type('休闲')
  await page.keyboard.press('Enter')
  await press(page, '+ 增加')
  await page.keyboard.type('安静')
  await page.keyboard.press('Enter')
  await expect(page.locator('.el-tag')).toHaveText(['棋牌', '休闲', '餐饮', '安静'])

  await press(page, '上传图片')
  const pictures = dialog(page, '图库').getByRole('listitem')
  await expect(pictures).toHaveCount(3)
  await press(dialog(page, '图库'), '选择图片')
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'
  // The fourth member is the refusal expected for a file; a.gif has none and must be accepted.
  // b.svg fails by its kind, c.png by its 3,000,000 bytes against 2 × 1024 × 1024 = 2,097,152,
  // d.png because its content is not what its name and type say, and e.jpg because it is empty.
  const files: [name: string, mimeType: string, buffer: Buffer, fault?: string][] = [
    ['a.gif', 'image/gif', Buffer.from('R0lGODlhAQABAIAAAAAAAP///ywAAAAAAQABAAACAUwAOw==', 'base64')],
    ['b.svg', 'image/svg+xml', Buffer.from(svg), '只支持JPG、PNG、GIF格式'],
    ['c.png', 'image/png', Buffer.alloc(3_000_000), '图片不能超过2MB'],
    ['d.png', 'image/png', Buffer.from(svg), '文件不是图片，或者已经损坏'],
    ['e.jpg', 'image/jpeg', Buffer.alloc(0), '文件不是图片，或者已经损坏']
  ]
  await page.getByLabel('选择图片').setInputFiles(files.map(([name, mimeType, buffer]) => ({ name, mimeType, buffer })))
  for (const [name, , , fault] of files) if (fault) await expect(toast(page, `${name}：${fault}`)).toBeVisible()
  await expect(page.getByAltText('已上传的图片')).toHaveCount(1)
  await press(dialog(page, '上传图片'), '上传')
  await expect(pictures).toHaveCount(4)
  await press(dialog(page, '图库'), '确定')

  await press(page, '营业')
  await card(page, 'B1').click()
  await expect(dialog(page, 'B1')).toContainText('线上自助')
  await page.keyboard.press('Escape')
  await openArea(page)
  await press(menu(page), '开放平台')
  await expect(turn).toBeChecked()
})

test('videos are played where this computer has them, and pages of samples say so', async ({ page }) => {
  // Must stand before login: the script runs ahead of the page's own ones, so the bridge is there
  // when they look for it. It is sent to the browser as text and can use nothing from outside its
  // body.
  await page.addInitScript(() => {
    const film = (title: string) => ({ title, fileDataType: 'img', fileData: 'data:,' })
    const folder = {
      title: '收银',
      children: [film('开单mp4'), film('点单mp4'), { title: '说明txt', fileDataType: 'txt' }]
    }
    const invoke = async (channel: string, name: string) => {
      if (channel.endsWith('getTree')) return [folder]
      // The text 'error' stands for a film that is not on this computer, here whatever is not 开单.
      // Nine zero bytes are enough, as the test looks for the player and not for a picture.
      if (channel.endsWith('getVideo')) return name === '开单' ? { video: new Uint8Array(9), img: '' } : 'error'
    }
    Object.assign(window, { qlIpc: { invoke } })
  })
  await login(page)
  await openArea(page)
  await press(menu(page), '视频教程')
  await page.getByText('收银', { exact: true }).click()
  await expect(page.getByRole('listitem')).toHaveText(['开单', '点单'])
  await press(page, '点单')
  await expect(toast(page, '视频不存在！请重新下载视频插件包！')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await press(page, '开单')
  await expect(dialog(page, '开单').locator('video')).toBeVisible()
  await press(page, '关闭')
  await page.getByRole('treeitem', { name: '说明txt' }).click()
  await expect(page.getByText('暂无视频，是否下载？')).toBeVisible()

  const sample = page.getByText('示例', { exact: true }).first()
  for (const [entry, ...tabs] of [
    ['微点单'],
    ['开放平台', '招聘信息', '转让信息'],
    ['智能设备', '运营统计']
  ] as const) {
    await press(menu(page), entry)
    await expect(sample).toBeVisible()
    for (const name of tabs) {
      await page.getByRole('tab', { name }).click()
      // The sample mark of the tab before would satisfy the next check at once, so the change of
      // tab is awaited first.
      await expect(page.getByRole('tab', { name })).toHaveAttribute('aria-selected', 'true')
      await expect(sample).toBeVisible()
    }
  }
  await expect(page.getByRole('tab', { name: '关于智能设备' })).toHaveClass(/is-disabled/)
})
