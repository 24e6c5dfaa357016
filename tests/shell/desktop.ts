import { spawn, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { chmodSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createServer, type RequestListener } from 'node:http'
import type { AddressInfo } from 'node:net'
import { dirname, join } from 'node:path'
import { createInterface } from 'node:readline'
import { fileURLToPath } from 'node:url'
import { test as base, chromium, expect, type Browser, type Page } from '@playwright/test'
import { channelNames, type ChannelName } from '../../contract/bridge'
import type { DesktopOptions } from '../../stand-ins/desktop/options'
import { findBrowser } from '../../tools/browser.mjs'
import { buildShell } from '../../tools/buildShell.mjs'

const cache = fileURLToPath(new URL('../../node_modules/.cache', import.meta.url))

interface Start extends Partial<DesktopOptions> {
  environment?: Record<string, string>
  /** What stands behind the program's name. */
  args?: string[]
}

/** The built shell in a folder of its own, started as often as a test likes. */
export class Desktop {
  readonly folder: string
  private readonly lines: string[] = []
  private process?: ChildProcess
  private browser?: Browser

  constructor() {
    mkdirSync(cache, { recursive: true })
    this.folder = mkdtempSync(join(cache, 'desktop-'))
  }

  /** Puts a file beside the shell's own. */
  write(path: string, text: string, mode?: number) {
    const file = join(this.folder, path)
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(file, text)
    if (mode) chmodSync(file, mode)
    return file
  }

  build = (environment: Record<string, string> = {}) => buildShell(this.folder, { standIn: true, environment })

  start(given?: Start) {
    this.lines.length = 0
    this.process = this.launch(given)
    createInterface({ input: this.process.stdout! }).on('line', line => this.lines.push(line))
  }

  /** Starts it once more while it runs; gives the code with which the second copy ended. */
  async startAgain(given?: Start) {
    const [code] = await once(this.launch(given), 'exit')
    return code as number | null
  }

  private launch({ environment, args = [], ...given }: Start = {}) {
    const options: DesktopOptions = {
      browser: findBrowser(),
      headless: true,
      folder: join(this.folder, 'user'),
      version: '5.0.4',
      ...given
    }
    const env = { ...process.env, ...environment, QL_DESKTOP: JSON.stringify(options) }
    return spawn(process.execPath, [join(this.folder, 'shell.cjs'), ...args], {
      env,
      stdio: ['pipe', 'pipe', 'inherit']
    })
  }

  /** Types an entry of the tray's menu, or what else a hand does outside the windows. */
  type = (text: string) => void this.process!.stdin!.write(`${text}\n`)

  /** What the desktop told last under this name. */
  told = (what: string) => this.lines.findLast(line => line.startsWith(`${what}: `))?.slice(what.length + 2)

  /** The open windows. */
  windows = () =>
    this.browser!.contexts()[0]
      .pages()
      .filter(page => !page.url().startsWith('about:'))

  async page(matching: (page: Page) => boolean = () => true): Promise<Page> {
    await expect.poll(() => this.told('browser'), { timeout: 15_000 }).toBeTruthy()
    if (!this.browser?.isConnected()) this.browser = await chromium.connectOverCDP(this.told('browser')!)
    await expect.poll(() => this.windows().some(matching), { timeout: 10_000 }).toBe(true)
    return this.windows().find(matching)!
  }

  /** The code with which the application ended. */
  async ended() {
    const running = this.process!
    if (running.exitCode === null) await once(running, 'exit')
    return running.exitCode
  }

  async quit() {
    this.type('退出')
    return this.ended()
  }

  read = (path: string) => readFileSync(join(this.folder, path), 'utf8')

  async remove() {
    if (this.process && this.process.exitCode === null) {
      this.process.kill()
      await this.ended()
    }
    rmSync(this.folder, { recursive: true, force: true, maxRetries: 5 })
  }
}

/** Asks the shell from inside the page. */
export const invoke = (page: Page, name: ChannelName, payload?: unknown) =>
  page.evaluate(
    ([channel, payload]) =>
      (window as unknown as { qlIpc: { invoke(...asked: unknown[]): Promise<unknown> } }).qlIpc.invoke(
        channel,
        payload
      ),
    [channelNames[name], payload] as const
  )

export const test = base.extend<{ desktop: Desktop; serve: (answer: RequestListener) => Promise<string> }>({
  desktop: async ({}, use) => {
    const desktop = new Desktop()
    await use(desktop)
    await desktop.remove()
  },
  /** Starts a server on this machine and gives its address. */
  serve: async ({}, use) => {
    const servers: ReturnType<typeof createServer>[] = []
    await use(async answer => {
      const server = createServer(answer)
      servers.push(server)
      await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
      return `http://127.0.0.1:${(server.address() as AddressInfo).port}`
    })
    for (const server of servers) {
      server.closeAllConnections()
      server.close()
    }
  }
})

export { expect }
