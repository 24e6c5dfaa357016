import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { expect, invoke, test } from './desktop'

test('a receipt goes to the printer meant, with the pictures of the page and without running scripts', async ({
  desktop,
  serve
}) => {
  const asked: string[] = []
  const shop = await serve(({ url = '' }, answer) => {
    asked.push(url)
    answer.writeHead(200, { 'Content-Type': 'text/html' }).end('<!doctype html><title>desk</title>')
  })
  await desktop.build()
  desktop.start({ platform: 'win32', environment: { QL_CASHIER_URL: `${shop}/cashier/` } })
  const window = await desktop.page(page => page.url().startsWith(shop))

  const html = `<p>茶 ￥38</p><img src="logo.png"><script>new Image().src = 'ran.png'</script>`
  const began = Date.now()
  const answers = Promise.all([
    invoke(window, 'PrinterModel2', { html, printname: ' 厨房 ' }),
    invoke(window, 'PrinterModel', { html, printname: '' }),
    invoke(window, 'PrinterModel3', { html, printname: 'Nowhere' }),
    invoke(window, 'PrinterModel4', { printname: 'Receipt_80' })
  ])
  expect(await answers).toEqual([
    { success: true },
    { success: true },
    { success: false, message: 'Invalid deviceName provided' },
    { success: false, message: '没有要打印的内容' }
  ])
  // a job window that closes sooner takes its job with it
  expect(Date.now() - began).toBeGreaterThan(4400)
  const printed = readdirSync(join(desktop.folder, 'user/printed'))
  expect(printed.map(name => name.replace(/^[\d-]+/, '')).sort()).toEqual(['Kitchen_80.pdf', 'Receipt_80.pdf'])
  expect(asked).toContain('/cashier/logo.png')
  expect(asked).not.toContain('/cashier/ran.png')
  await expect.poll(() => readdirSync(join(desktop.folder, 'user/temp'))).toEqual([])
  await expect.poll(() => desktop.windows()).toEqual([window])
})
