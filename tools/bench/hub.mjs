// A busy day of pushes on one open page: the memory comes back, and no push holds up the cashier.
// node tools/bench/hub.mjs [address]; without an address it opens the built page itself.
import { setTimeout as pause } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { findBrowser } from '../browser.mjs'

const count = 2000
/** Milliseconds between two pushes: far denser than a shop's worst minute, and still each one drawn. */
const pace = 15
const limits = { growth: 10, task: 50 }

const room = index => 311 + (index % 6)
const order = index => ({
  catename: '临湖散座',
  roomname: `A${index}`,
  roomid: room(index),
  goodlist: [1, 9, 11].map(goods_id => ({ goods_id, discountprice: 18, quantity: 1, memo: `茶点 ${goods_id}` })),
  goodids: '1,9,11,'
})
const goods = JSON.stringify([{ Id: 9, GoodsName: '桂花糕', quantity: 2 }])

/** Everything that a day brings, but what ends the session. */
const pushes = [
  index => ['SendToGroupss', String(room(index))],
  index => ['Callservice', { text: `临湖散座-A${index} 呼叫服务员`, roomid: room(index) }],
  index => ['SendToWxDiandan', order(index)],
  index => ['Callservice', { text: '这桌刚叫过', roomid: room(index), kind: 'wait' }],
  () => ['PrintGoods', { goodlist: goods, goodids: '9,', printlogo: '', roomid: 311, roomname: 'A1', is_print: 1 }],
  index => ['MemRegister', { text: `临湖散座-A${index}`, roomid: room(index), level: '银卡会员' }],
  index => ['Jiezhang', room(index)],
  () => ['UpdateSms'],
  () => ['UpateRooms'],
  () => ['UpUnhandledorderList'],
  () => ['SendToDioabo', 2],
  () => ['SysAnnounce'],
  index => ['Printbill', { id: index, types: 0 }],
  () => ['BaoxiuMsg', 1]
]

/** The longest task of the page's thread in ms of its own work, whatever else the machine is busy with. */
function longestTask(events) {
  const thread = ({ pid, tid }) => `${pid} ${tid}`
  const pages = new Set(events.filter(({ args }) => args?.name === 'CrRendererMain').map(thread))
  const tasks = events.filter(event => event.name === 'RunTask' && pages.has(thread(event)))
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000
}

export async function hub(address) {
  const steer = (name, body) =>
    fetch(new URL(`stand-in/${name}`, address), {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body)
    })
  const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] })
  try {
    const page = await browser.newPage({ viewport: { width: 1360, height: 800 } })
    await page.goto(`${address}#/login`)
    await page.getByLabel('账号', { exact: true }).fill('cashier')
    await page.getByLabel('密码', { exact: true }).fill('demo1234')
    await page.getByRole('button', { name: '进入收银' }).click()
    await page.getByRole('button', { name: '知道了' }).click()
    await page.evaluate(() => {
      localStorage.setItem('musicetop_up', '0')
      const column = document.querySelector('.notice-column') ?? document.body
      const close = notice => notice.querySelector?.('.el-notification__closeBtn')?.click()
      new MutationObserver(changes => {
        for (const { addedNodes } of changes) addedNodes.forEach(notice => setTimeout(close, 100, notice))
      }).observe(column, { childList: true, subtree: true })
    })

    const send = async (from, to) => {
      for (let index = from; index < to; index++) {
        const [method, ...payloads] = pushes[index % pushes.length](index)
        await steer('push', { method, arguments: payloads })
        await pause(pace)
      }
      await page.waitForFunction(() => !document.querySelector('.el-notification, .el-message'))
    }
    const client = await page.context().newCDPSession(page)
    const heap = async () => {
      await client.send('HeapProfiler.collectGarbage')
      return (await client.send('Runtime.getHeapUsage')).usedSize
    }

    // what is loaded and remembered once belongs to the page, not to the pushes
    await send(0, 10 * pushes.length)
    const before = await heap()
    await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline', '__metadata'] })
    const started = Date.now()
    await send(0, count)
    const seconds = (Date.now() - started) / 1000
    const longest = longestTask(JSON.parse(await browser.stopTracing()).traceEvents)
    const after = await heap()
    return { before, after, growth: (after / before - 1) * 100, longest, seconds }
  } finally {
    await browser.close()
  }
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const server = process.argv[2] ? undefined : await preview({ root: fileURLToPath(new URL('../..', import.meta.url)) })
  const { before, after, growth, longest, seconds } = await hub(process.argv[2] ?? server.resolvedUrls.local[0])
  const size = bytes => `${(bytes / 1e6).toFixed(1)} MB`
  console.log(`${count} pushes in ${seconds.toFixed(1)} s`)
  console.log(
    `Memory: ${size(before)} before, ${size(after)} after (${growth.toFixed(1)} %, at most ${limits.growth} %)`
  )
  console.log(`Longest task: ${Math.round(longest)} ms (at most ${limits.task} ms)`)
  await server?.close()
  process.exit(growth <= limits.growth && longest <= limits.task ? 0 : 1)
}
