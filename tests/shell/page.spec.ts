/*
 * Builds the real page with Vite, loads it in the shell and walks one path through it: login,
 * choice of a shop, a pushed ticket that gets printed, a template download and a request that must
 * be stopped. A preview server plays the shop, and its address has to be known before the build,
 * so it starts first. Later steps lean on the login and the open socket.
 */
import { statSync } from 'node:fs'
import { join } from 'node:path'
import { build, preview, type InlineConfig } from 'vite'
import { expect, test } from './desktop'

test('the built page reaches its shop and the printers, and runs no scripts but its own', async ({
  desktop,
  serve
}) => {
  // it builds the whole page first
  test.slow()
  // The empty file makes the output folder exist for the preview server, which starts before the
  // build has filled it.
  desktop.write('web/index.html', '')
  const config: InlineConfig = { logLevel: 'error', build: { outDir: join(desktop.folder, 'web') } }
  const shop = await preview({ ...config, preview: { port: 0 } })
  const address = shop.resolvedUrls!.local[0]
  // Has to be set before the build runs. Port 0 lets the system choose, so the address is known
  // only now.
  process.env.QL_DEMO_SERVER = address
  await build(config)
  expect(desktop.read('web/licenses.md')).toContain('Apache ECharts')
  await desktop.build()
  desktop.start()

  const page = await desktop.page()
  await page.getByLabel('账号', { exact: true }).fill('boss')
  await page.getByLabel('密码', { exact: true }).fill('demo1234')
  await page.getByRole('button', { name: '进入收银' }).click()
  // The wait begins before the click, or a socket that opens at once would be missed. A ticket
  // pushed before it is open would find no listener.
  const connected = page.waitForEvent('websocket')
  await page.getByRole('button', { name: '湖滨店' }).click()
  await connected

  const order = { goodids: '9,', goodlist: JSON.stringify([{ Id: 9, GoodsName: '桂花糕', quantity: 2, Remark: '' }]) }
  const ticket = { catename: '临湖散座', roomname: 'A1', roomid: 311, ...order, printlogo: '', is_print: 1 }
  await expect
    .poll(async () => {
      await page.request.post(`${address}stand-in/push`, { data: { method: 'PrintGoods', arguments: [ticket] } })
      return desktop.told('printed')
    })
    .toContain('Kitchen_80')

  await page.evaluate(() => void (location.hash = '#/goodsImport'))
  // a browser that others look into tells nobody of its downloads
  const saved = page.evaluate(
    () =>
      new Promise(resolve => {
        // Catches the file at the moment the page offers it; the promise stays pending until then,
        // so it is awaited only after the click.
        URL.createObjectURL = file => {
          resolve((file as Blob).size)
          return 'blob:'
        }
      })
  )
  // the day's announcement may lie over it
  await page.getByRole('button', { name: '下载' }).dispatchEvent('click')
  expect(await saved).toBe(statSync('web/public/static/goodstemp.xls').size)

  const asked: string[] = []
  // The header allows other origins, so a failed fetch can't be put down to this server's refusal.
  const elsewhere = await serve(({ url }, answer) => {
    asked.push(url!)
    answer.writeHead(200, { 'Access-Control-Allow-Origin': '*' }).end()
  })
  await page.evaluate(async elsewhere => {
    const script = document.createElement('script')
    script.textContent = `document.title = 'ran'`
    document.body.append(script)
    await fetch(`${elsewhere}/told`).catch(() => {})
  }, elsewhere)
  expect(await page.title()).toBe('栖岚智慧管理系统')
  expect(asked).toEqual([])
  await shop.close()
})
