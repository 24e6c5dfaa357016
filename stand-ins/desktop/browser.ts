import { spawn } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { setTimeout as wait } from 'node:timers/promises'
import { chromium, type Browser, type Frame, type Page } from 'playwright-core'
import { options, tell } from './options'
import { road } from './preload'

/** Who answers what a page's preload asks. */
export const roads = new WeakMap<Page, (frame: Frame, channel: string, payload: unknown) => Promise<unknown>>()

let running: Promise<{ browser: Browser; ended: Promise<void> }> | undefined

/**
 * Started by hand and not through Playwright: its own profile then lives on, and tests can look into the windows
 * at the address that is told.
 */
async function start() {
  const child = spawn(
    options.browser,
    [
      '--remote-debugging-port=0',
      `--user-data-dir=${join(options.folder, 'profile')}`,
      '--autoplay-policy=no-user-gesture-required',
      '--no-first-run',
      '--no-default-browser-check',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--hide-crash-restore-bubble',
      '--disable-features=Translate',
      // the browser doesn't start as root without the first, and warns of it in the page without the second
      ...(process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : []),
      ...(options.headless ? ['--headless', 'about:blank'] : [`--app=${first}`])
    ],
    { stdio: ['ignore', 'ignore', 'pipe'] }
  )
  // no browser stays behind when the shell breaks down
  process.once('exit', () => child.kill())
  const ended = new Promise<void>(resolve => {
    child.once('exit', () => {
      running = undefined
      resolve()
    })
  })
  const address = await new Promise<string>((resolve, reject) => {
    child.on('error', reject)
    child.on('exit', code => reject(new Error(`the browser ended with ${code}`)))
    createInterface({ input: child.stderr! }).on('line', line => {
      const found = line.match(/^DevTools listening on (.+)$/)
      if (found) resolve(found[1])
    })
  })
  const browser = await chromium.connectOverCDP(address)
  // once for all pages: Playwright fails to give a page its own while another one is closing
  await browser.contexts()[0].exposeBinding(road, ({ page, frame }, channel: string, payload: unknown) => {
    const answer = roads.get(page)
    if (!answer) throw new Error('this page has no bridge')
    return answer(frame, channel, payload)
  })
  tell('browser', address)
  return { browser, ended }
}

/** A window without address bar, that the browser opens with; the first BrowserWindow takes it. */
const first = 'data:text/html,<title>...</title>'

export interface WindowShape {
  width?: number
  height?: number
  hidden: boolean
}

export async function openPage(shape: WindowShape): Promise<Page> {
  running ??= start()
  const { browser, ended } = await running
  try {
    return await newPage(browser, shape)
  } catch (error) {
    if (browser.isConnected()) throw error
    // it was ending with its last window
    await ended
    return openPage(shape)
  }
}

async function newPage(browser: Browser, { width, height, hidden }: WindowShape) {
  const [context] = browser.contexts()
  const waiting = hidden ? undefined : context.pages().find(page => page.url() === first)
  if (waiting) {
    await sized(waiting, width, height)
    return waiting
  }
  const url = `about:blank#${randomUUID()}`
  const session = await browser.newBrowserCDPSession()
  await session.send('Target.createTarget', { url, width, height, newWindow: true, background: hidden })
  await session.detach()
  while (browser.isConnected()) {
    const page = context.pages().find(page => page.url() === url)
    if (page) return page
    await wait(20)
  }
  throw new Error('the browser has ended')
}

async function sized(page: Page, width?: number, height?: number) {
  const session = await page.context().newCDPSession(page)
  const { windowId } = await session.send('Browser.getWindowForTarget')
  await session.send('Browser.setWindowBounds', { windowId, bounds: { width, height } })
  await session.detach()
}

/** Lets the browser write down what pages have stored. */
export async function closeBrowser() {
  const open = await running?.catch(() => undefined)
  if (!open) return
  const session = await open.browser.newBrowserCDPSession()
  await session.send('Browser.close').catch(() => {})
  await open.ended
}
