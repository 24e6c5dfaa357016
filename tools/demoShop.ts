import type { Server } from 'node:http'
import { relative } from 'node:path'
import { runnerImport, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'

type Shop = typeof import('../stand-ins/server/http')
const load = async () => (await runnerImport<Shop>('./stand-ins/server/http.ts')).module
const isOurs = (file: string) => /^(stand-ins.server|contract)[\\/].*\.ts$/.test(relative(process.cwd(), file))

/** The demo shop answers in the same process as the page, in development and on the built page alike. */
export function demoShop(port: number): Plugin {
  async function open(host: ViteDevServer | PreviewServer) {
    const server = host.httpServer as Server | null
    if (!server) return
    let shop = (await load()).openShop(server)
    host.middlewares.use((...request) => shop.handle(...request))
    server.once('listening', () =>
      console.log(
        `\n  The demo shop is open at http://localhost:${port}/\n` +
          '  Accounts: boss (everything, two shops), cashier (front desk), ware (warehouse); password demo1234\n' +
          '  SMS code 123456, picture text 8888, approval code 6666\n'
      )
    )
    if (!('watcher' in host)) return

    // an edited shop takes the old one's place; one that can't be read or opened leaves it there
    let edits = 0
    host.watcher.add(['stand-ins/server', 'contract']).on('all', async (_event, file) => {
      if (!isOurs(file)) return
      const edit = ++edits
      await new Promise(resolve => setTimeout(resolve, 100))
      try {
        const next = edit === edits && (await load())
        if (next && edit === edits) shop = next.openShop(server, shop)
      } catch (problem) {
        host.config.logger.error(`The edited demo shop does not open: ${(problem as Error).message}`)
      }
    })
  }
  return { name: 'demo-shop', configureServer: open, configurePreviewServer: open }
}
