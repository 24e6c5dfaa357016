import type { Server } from 'node:http'
import { relative } from 'node:path'
import { runnerImport, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'

type Shop = typeof import('../stand-ins/server/http')
const load = async () => (await runnerImport<Shop>('./stand-ins/server/http.ts')).module
const isAsked = (url = '') => /^\/(api|stand-in)\//.test(url)
const isOurs = (file: string) => /^(stand-ins.server|contract)[\\/].*\.ts$/.test(relative(process.cwd(), file))

/** The demo shop answers in the same process as the page, in development and on the built page alike. */
export function demoShop(port: number): Plugin {
  async function open(host: ViteDevServer | PreviewServer) {
    const server = host.httpServer as Server | null
    if (!server) return
    let shop = (await load()).openShop(server)
    let isEdited = false
    let renewal = Promise.resolve()
    /** An edited shop takes the old one's place; one that can't be read or opened leaves it there. */
    async function renew() {
      try {
        shop = (await load()).openShop(server!, shop)
      } catch (problem) {
        host.config.logger.error(`The edited demo shop does not open: ${(problem as Error).message}`)
      }
    }
    host.middlewares.use((request, response, next) => {
      // on one machine packing costs more than it saves
      delete request.headers['accept-encoding']
      if (!isAsked(request.url)) return shop.handle(request, response, next)
      // whoever asks nothing pays nothing for the edits of others
      if (isEdited) renewal = renewal.then(renew)
      isEdited = false
      void renewal.then(() => shop.handle(request, response, next))
    })
    if ('watcher' in host) {
      host.watcher.add(['stand-ins/server', 'contract']).on('all', (_event, file) => (isEdited ||= isOurs(file)))
    }
    server.once('listening', () =>
      console.log(
        `\n  The demo shop is open at http://localhost:${port}/\n` +
          '  Accounts: boss (everything, two shops), lead (floor lead), cashier (front desk), ware (warehouse)\n' +
          '  Password demo1234, SMS code 123456, picture text 8888, approval code 6666\n'
      )
    )
  }
  return { name: 'demo-shop', configureServer: open, configurePreviewServer: open }
}
