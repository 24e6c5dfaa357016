import { readFile } from 'node:fs/promises'
import { extname } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Protocol } from 'electron'

type Handler = Parameters<Protocol['handle']>[1]

let own: { scheme: string; handler: Handler } | undefined

export const protocol = {
  registerSchemesAsPrivileged() {},
  handle(scheme: string, handler: Handler) {
    own = { scheme, handler }
  }
}

// The browser learns no new scheme. It knows the pages of the shell's own one as those of a server on this machine,
// which have the same rights.
export const toBrowser = (text: string) => (own ? text.replaceAll(`${own.scheme}://`, 'http://') : text)
export const fromBrowser = (address: string) =>
  own ? address.replace(/^http:(?=\/\/[\w-]+\.localhost\/)/, `${own.scheme}:`) : address

/** What an address that no server answers holds: one of the shell's own scheme, or a file that names such. */
export async function answerOf(address: string): Promise<Response | undefined> {
  if (own && address.startsWith(`${own.scheme}:`)) return own.handler({ url: address } as never) as never
  if (address.startsWith('file:')) {
    const file = await net.fetch(address)
    return new Response(toBrowser(await file.text()), file)
  }
}

const kinds: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.svg': 'image/svg+xml'
}

export const net = {
  async fetch(address: string) {
    const file = fileURLToPath(address)
    return new Response(await readFile(file), {
      headers: { 'Content-Type': kinds[extname(file)] ?? 'application/octet-stream' }
    })
  }
}
