// A large house on the board: how fast it is drawn, and what ten changing rooms a second cost the cashier.
import { atDesk } from './atDesk.mjs'

const count = 300
const seconds = 60
const limits = { drawing: 2, push: 5, recount: 16, task: 50 }

/** The round that other work on the machine has disturbed least. */
const calmest = values => Math.min(...values)
const pause = milliseconds => new Promise(resolve => setTimeout(resolve, milliseconds))

export const bench = (browser, address) =>
  atDesk(browser, address, measure, async (page, steer) => {
    await steer('rooms', { count })
    await page.addInitScript(watchPage)
  })

async function measure({ page, context, steer }) {
  await page.waitForFunction(count => document.querySelectorAll('.room-card').length === count, count)
  await page.evaluate(() => localStorage.setItem('musicetop_up', '0'))

  const found = {
    drawing: await compareDrawing(page, await plainPage(context, page)),
    push: await onePush(page, steer),
    recount: await oneMinute(page, steer),
    ...(await busyMinute(page, steer))
  }
  return report(found)
}

/** Runs in the page before anything else: notes changed cards and what is called every minute. */
function watchPage() {
  Object.assign(window, { changedCards: new Set(), everyMinute: new Map() })
  const { setInterval, clearInterval } = window
  window.setInterval = (run, delay) => {
    const timer = setInterval(run, delay)
    if (delay === 60_000) window.everyMinute.set(timer, run)
    return timer
  }
  window.clearInterval = timer => {
    window.everyMinute.delete(timer)
    clearInterval(timer)
  }
  const watcher = new MutationObserver(changes => {
    for (const { target } of changes) {
      const card = (target.nodeType === 1 ? target : target.parentElement)?.closest('.room-card')
      if (card) window.changedCards.add(card)
    }
  })
  watcher.observe(document, { subtree: true, childList: true, characterData: true, attributes: true })
  /** Milliseconds from a first step until so many cards are painted. */
  window.drawn = async (begin, count) => {
    const started = performance.now()
    await begin()
    while (document.querySelectorAll('.room-card').length < count) await new Promise(resolve => setTimeout(resolve))
    await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
    return performance.now() - started
  }
}

/** A page without a framework, with the same styles, which writes the same cards as one text. */
async function plainPage(context, desk) {
  const parts = await desk.evaluate(() => ({
    styles: [...document.styleSheets].flatMap(sheet => [...sheet.cssRules].map(rule => rule.cssText)).join('\n'),
    cards: document.querySelector('.desk').outerHTML,
    token: sessionStorage.getItem('SessionKey')
  }))
  const page = await context.newPage()
  await page.addInitScript(watchPage)
  await page.goto(new URL('stand-in/calls', desk.url()).href)
  await page.evaluate(({ styles, cards, token }) => {
    document.documentElement.innerHTML = `<head><style>${styles}</style></head><body><div id="plain"></div></body>`
    const plain = document.getElementById('plain')
    plain.style.height = '744px'
    window.clear = () => (plain.innerHTML = '')
    window.write = async () => {
      const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` }
      const body = JSON.stringify({ state: -1, catetype: 0 })
      await (await fetch('/api/Default/GetRoom', { method: 'POST', headers, body })).json()
      plain.innerHTML = cards
    }
  }, parts)
  return page
}

/** How many times longer the desk takes than the plain page. In turns, so that a busy moment falls on both. */
async function compareDrawing(desk, plain) {
  const times = { desk: [], plain: [] }
  for (let round = 0; round < 12; round++) {
    await desk.bringToFront()
    await desk.evaluate(() => (location.hash = '#/nofind'))
    await desk.waitForFunction(() => !document.querySelector('.room-card'))
    await pause(100)
    times.desk.push(await desk.evaluate(count => window.drawn(() => (location.hash = '#/index3'), count), count))
    await plain.bringToFront()
    await plain.evaluate(() => window.clear())
    await pause(100)
    times.plain.push(await plain.evaluate(count => window.drawn(window.write, count), count))
  }
  await plain.close()
  await desk.bringToFront()
  await untilStored()
  const [ours, theirs] = [calmest(times.desk), calmest(times.plain)]
  return { ours, theirs, times: ours / theirs }
}

/** What the page's own thread does during an action. Its times are the processor's, so that other programs don't count. */
async function traced(page, categories, action) {
  const browser = page.context().browser()
  await browser.startTracing(page, { categories })
  await action()
  const { traceEvents } = JSON.parse(String(await browser.stopTracing()))
  const threads = traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
  const own = new Set(threads.map(({ pid, tid }) => `${pid}:${tid}`))
  return traceEvents.filter(({ ph, pid, tid }) => ph === 'X' && own.has(`${pid}:${tid}`)).sort((a, b) => a.ts - b.ts)
}

/** Milliseconds of script that an action costs, also after the answers of its requests. */
async function scriptOf(page, action) {
  let spent = 0
  let end = 0
  for (const { name, ts, dur, tdur } of await traced(page, ['devtools.timeline', 'v8', 'v8.execute'], action)) {
    // what runs inside another script is counted with it
    if (ts < end || !['FunctionCall', 'EvaluateScript', 'RunMicrotasks'].includes(name)) continue
    end = ts + dur
    spent += tdur
  }
  if (!spent) throw new Error('The trace holds no script')
  return spent / 1000
}

const rows = page =>
  page.evaluate(() => JSON.parse(localStorage.getItem('roomDatas')).flatMap(category => category.rooms))

/** The desk keeps its board on the workstation a while after a change; that is no part of what is measured next. */
const untilStored = () => pause(4000)

/** Five rooms change one after the other; what one of them costs. */
async function onePush(page, steer) {
  const used = (await rows(page)).filter(({ state }) => state === 1)
  const times = []
  let cards = 0
  for (let round = 0; round < 8; round++) {
    await untilStored()
    const script = await scriptOf(page, async () => {
      for (const each of used.slice(round * 5, round * 5 + 5)) {
        const room = { ...each, phrase: each.phrase + 7000 }
        await steer('next', { endpoint: 'Default/GetRoomById', body: { code: '1', result: [room] } })
        await page.evaluate(() => window.changedCards.clear())
        await steer('push', { method: 'SendToGroupss', arguments: [String(room.roomid)] })
        await pause(150)
        const changed = await page.evaluate(() => [...window.changedCards].map(card => card.textContent))
        if (!changed[0]?.includes(room.phrase.toFixed(2))) throw new Error('A push has not reached its card')
        cards = Math.max(cards, changed.length)
      }
    })
    times.push(script / 5)
  }
  return { script: calmest(times), cards }
}

async function oneMinute(page, steer) {
  const rounds = []
  for (let round = 0; round < 8; round++) {
    await steer('clock', { minutes: 1 })
    await untilStored()
    await page.evaluate(() => window.changedCards.clear())
    const script = await scriptOf(page, async () => {
      await page.evaluate(() => window.everyMinute.forEach(run => run()))
      await pause(300)
    })
    rounds.push({ script, cards: await page.evaluate(() => window.changedCards.size) })
  }
  // the desk's own clock may have come first in one of them and left nothing to change
  const cards = Math.max(...rounds.map(({ cards }) => cards))
  return { script: calmest(rounds.filter(round => round.cards === cards).map(({ script }) => script)), cards }
}

/** Ten pushes a second for a minute. */
async function busyMinute(page, steer) {
  const ids = (await rows(page)).map(({ roomid }) => roomid)
  let requests = 0
  page.on('request', request => (requests += /GetRoom/.test(request.url()) ? 1 : 0))
  const pushes = seconds * 10
  const push = async () => {
    const started = Date.now()
    for (let index = 0; index < pushes; index++) {
      await steer('push', { method: 'SendToGroupss', arguments: [String(ids[(index * 7) % ids.length])] })
      await pause(started + (index + 1) * 100 - Date.now())
    }
    await pause(1500)
  }
  const tasks = (await traced(page, ['disabled-by-default-devtools.timeline'], push))
    // one that was cut off by the end of the trace has no time of its own
    .filter(({ name, tdur }) => name === 'RunTask' && tdur !== undefined)
    .map(({ tdur }) => tdur / 1000)
  if (!tasks.length) throw new Error('The trace holds no tasks')
  return { pushes, requests, longest: tasks.reduce((one, other) => Math.max(one, other)) }
}

function report({ drawing, push, recount, pushes, requests, longest }) {
  const checks = [
    [
      `First drawing of ${count} rooms: ${drawing.ours.toFixed(0)} ms, ${drawing.times.toFixed(2)} times a plain page's ${drawing.theirs.toFixed(0)} ms (at most ${limits.drawing})`,
      drawing.times <= limits.drawing
    ],
    [
      `A push for one room: ${push.script.toFixed(1)} ms of script (under ${limits.push}), ${push.cards} card changed`,
      push.script < limits.push && push.cards === 1
    ],
    [
      `The minute's recount: ${recount.script.toFixed(1)} ms of script for ${recount.cards} cards (under ${limits.recount})`,
      recount.script < limits.recount && recount.cards > count / 2
    ],
    [
      `${pushes} pushes in a minute: ${requests} requests, longest task ${longest.toFixed(0)} ms (at most ${limits.task})`,
      requests <= pushes && longest <= limits.task
    ]
  ]
  for (const [text, passed] of checks) console.log(`${passed ? 'ok  ' : 'SLOW'} ${text}`)
  return checks.every(([, passed]) => passed)
}
