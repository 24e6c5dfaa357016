import { isAbsolute, join, relative, sep } from 'node:path'
import { pathToFileURL } from 'node:url'
import { net, protocol } from 'electron'
import { pageScheme } from '../contract/bridge'

/** Before the application is ready: a page of this scheme has the rights of one from a server, and not one more. */
export function claimScheme() {
  const privileges = { standard: true, secure: true, supportFetchAPI: true, stream: true }
  protocol.registerSchemesAsPrivileged([{ scheme: pageScheme, privileges }])
}

/** Answers the page's own scheme with the files of its folder, and with no other file of this computer. */
export function serveOwnPage() {
  const folder = join(__dirname, 'web')
  protocol.handle(pageScheme, ({ url }) => {
    const file = fileIn(folder, url)
    return file ? net.fetch(pathToFileURL(file).href) : Response.error()
  })
}

/** The file that an address names; nothing where it lies elsewhere. */
export function fileIn(folder: string, address: string) {
  const file = join(folder, decodeURIComponent(new URL(address).pathname))
  const path = relative(folder, file)
  return path.split(sep)[0] === '..' || isAbsolute(path) ? undefined : file
}
