// A busy day of pushes on one open page: the memory comes back, and no push holds up the cashier.
import { setTimeout as pause } from 'node:timers/promises'
import { atDesk, settledMemory } from './atDesk.mjs'

const count = 2000
/** A trace of them all would be too large to read. */
const tracedCount = 400
/** Milliseconds between two pushes: far denser than a shop's worst minute, and still each one drawn. */
const pace = 25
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
  const pages = new Set(
    events.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain').map(thread)
  )
  const tasks = events.filter(event => event.name === 'RunTask' && pages.has(thread(event)))
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000
}

export const bench = (browser, address) =>
  atDesk(browser, address, async ({ page, context, steer }) => {
    await page.evaluate(closeNoticesAsTheyCome)
    // the kit keeps a notice that closes under the mouse until its time is over
    await page.mouse.move(0, 0)

    const send = async count => {
      for (let index = 0; index < count; index++) {
        const [method, ...payloads] = pushes[index % pushes.length](index)
        await steer('push', { method, arguments: payloads })
        await pause(pace)
      }
      await page.waitForFunction(() => !document.querySelector('.notice, .el-message'))
    }
    const memory = await settledMemory(context, page)
    const heap = async () => (await memory()).usedSize

    // what is loaded, compiled and remembered once belongs to the page, not to the pushes
    await send(500)
    const before = await heap()
    const closedBefore = await page.evaluate(() => window.noticesClosed)
    await send(count)
    const after = await heap()
    const closed = (await page.evaluate(() => window.noticesClosed)) - closedBefore
    // fewer would mean that the pushes have not arrived
    if (closed < count / 4) throw new Error(`Only ${closed} notices came`)

    await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline'] })
    await send(tracedCount)
    const task = longestTask(JSON.parse(String(await browser.stopTracing())).traceEvents)

    const growth = (after / before - 1) * 100
    const [from, to] = [before, after].map(bytes => `${(bytes / 1e6).toFixed(1)} MB`)
    console.log(`${count} pushes, ${closed} notices: memory ${from}, then ${to} (at most ${limits.growth} % more)`)
    console.log(`Longest task: ${Math.round(task)} ms (at most ${limits.task} ms)`)
    return growth <= limits.growth && task <= limits.task
  })

/** Runs in the page. */
function closeNoticesAsTheyCome() {
  localStorage.setItem('musicetop_up', '0')
  window.noticesClosed = 0
  const close = notice => {
    const button = notice.querySelector?.('button')
    if (button) window.noticesClosed++
    button?.click()
  }
  new MutationObserver(changes => {
    for (const { addedNodes } of changes) addedNodes.forEach(notice => setTimeout(close, 100, notice))
  }).observe(document.querySelector('.notices'), { childList: true })
}
