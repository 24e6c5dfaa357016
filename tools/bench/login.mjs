// What a cashier waits for before typing and after it, beside a bare page of the same framework and router.
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import { extname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import vue from '@vitejs/plugin-vue'
import { build } from 'vite'

const root = fileURLToPath(new URL('../..', import.meta.url))
const limits = { kilobytes: 80, times: 2, board: 6 }
const rounds = 15

const barePage = {
  'index.html': '<!doctype html><div id="app"></div><script type="module" src="./main.js"></script>',
  'main.js': `
    import { createApp, h } from 'vue'
    import { createRouter, createWebHashHistory, RouterView } from 'vue-router'
    const routes = [{ path: '/login', component: { render: () => h('input') } }]
    createApp(RouterView).use(createRouter({ history: createWebHashHistory(), routes })).mount('#app')`
}

/** Builds the bare page beside the packages that it is made of. */
async function buildBare() {
  const folder = join(root, '.tmp', `bare-${process.pid}`)
  mkdirSync(folder, { recursive: true })
  for (const [name, text] of Object.entries(barePage)) writeFileSync(join(folder, name), text)
  await build({ root: folder, base: './', configFile: false, plugins: [vue()], logLevel: 'error' })
  return folder
}

/** Serves a built page compressed, and adds up what its scripts and styles weigh. */
async function serve(folder) {
  const types = { '.html': 'text/html; charset=utf-8', '.js': 'text/javascript', '.css': 'text/css' }
  const files = new Map()
  const served = { bytes: 0 }
  const server = createServer((request, response) => {
    const { pathname } = new URL(request.url, 'http://page')
    const name = pathname === '/' ? '/index.html' : pathname
    const type = types[extname(name)]
    if (request.method !== 'GET' || !type) return response.writeHead(404).end()
    if (!files.has(name)) files.set(name, gzipSync(readFileSync(join(folder, name))))
    const body = files.get(name)
    if (!name.endsWith('.html')) served.bytes += body.length
    response.writeHead(200, { 'Content-Type': type, 'Content-Encoding': 'gzip' }).end(body)
  })
  await new Promise(resolve => server.listen(0, '127.0.0.1', resolve))
  return Object.assign(served, { server, address: `http://127.0.0.1:${server.address().port}/#/login` })
}

/**
 * Opens a page with an empty cache: milliseconds until its first field takes a text, and all that it loads. One that is
 * `weighed` never comes to rest, and so fetches nothing that it does not need itself.
 */
async function open(browser, served, weighed) {
  const context = await browser.newContext({ viewport: { width: 1360, height: 800 } })
  const page = await context.newPage()
  if (weighed) await page.addInitScript(() => (window.requestIdleCallback = () => 0))
  served.bytes = 0
  const started = performance.now()
  await page.goto(served.address, { waitUntil: 'commit' })
  await page.locator('input').first().fill('boss')
  const milliseconds = performance.now() - started
  await page.waitForLoadState('networkidle')
  await context.close()
  return { milliseconds, kilobytes: served.bytes / 1024 }
}

/** Milliseconds from the press that logs in until the board stands. Whoever types leaves the page a moment. */
async function enter(browser, address) {
  const context = await browser.newContext({ viewport: { width: 1360, height: 800 } })
  const page = await context.newPage()
  await page.goto(`${address}#/login`, { waitUntil: 'networkidle' })
  await page.getByLabel('账号', { exact: true }).fill('cashier')
  await page.getByLabel('密码', { exact: true }).fill('demo1234')
  const started = performance.now()
  await page.getByRole('button', { name: '进入收银' }).click()
  await page.locator('.room-card').first().waitFor()
  const milliseconds = performance.now() - started
  await context.close()
  return milliseconds
}

const median = values => values.toSorted((a, b) => a - b)[values.length >> 1]

export async function bench(browser, address) {
  const bareFolder = await buildBare()
  const pages = { bare: await serve(join(bareFolder, 'dist')), login: await serve(join(root, 'dist/web')) }
  try {
    const times = { bare: [], login: [], board: [] }
    const weights = {}
    // in turns, and compared turn by turn: a busy moment of the machine falls on both
    for (let round = 0; round <= rounds; round++) {
      for (const name of ['bare', 'login']) {
        const { milliseconds, kilobytes } = await open(browser, pages[name], !round)
        if (round) times[name].push(milliseconds)
        else weights[name] = Math.round(kilobytes)
      }
      const milliseconds = await enter(browser, address)
      if (round) times.board.push(milliseconds)
    }
    const timesBare = name => median(times[name].map((time, round) => time / times.bare[round]))
    const [ratio, boardRatio] = [timesBare('login'), timesBare('board')]
    const [bare, login, board] = [median(times.bare), median(times.login), median(times.board)].map(Math.round)
    const passed = weights.login <= limits.kilobytes && ratio <= limits.times && boardRatio <= limits.board
    console.log(
      `Script and style: ${weights.login} KB, a bare page ${weights.bare} KB (at most ${limits.kilobytes} KB)`
    )
    console.log(`Usable: ${login} ms, a bare page ${bare} ms; ${ratio.toFixed(2)} times (at most ${limits.times})`)
    console.log(`Press until the board: ${board} ms; ${boardRatio.toFixed(2)} times (at most ${limits.board})`)
    return passed
  } finally {
    for (const { server } of Object.values(pages)) server.close()
    rmSync(bareFolder, { recursive: true })
  }
}
