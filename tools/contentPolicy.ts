import type { Plugin } from 'vite'
import { pictureSources, type Settings } from '../settings.ts'

/** The hub of a server speaks over a web socket. */
const serverAndHub = (address: string) => {
  const { origin } = new URL(address)
  return `${origin} ${origin.replace(/^http/, 'ws')}`
}

/**
 * What the built page may load and whom it may ask. It holds wherever the page comes from: a server, or the shell.
 * Whoever adds an address that the page itself sends something to adds it to `connect-src`.
 */
function contentPolicy(settings: Settings) {
  const { staticServer, demoServer, pictureUpload } = settings
  const rules = {
    'default-src': "'self'",
    // the page's own files are asked for too: templates to fill in
    'connect-src': `'self' ${serverAndHub(staticServer || demoServer)} ${pictureUpload && new URL(pictureUpload).origin}`,
    // charts, the kit and everything that is printed carry styles inside their elements
    'style-src': "'self' 'unsafe-inline'",
    // goods, brands and announcements show pictures whose address only the server knows
    'img-src': `'self' data: blob: https: ${[...new Set(pictureSources(settings))].join(' ')}`,
    'font-src': "'self' data:",
    'media-src': "'self' blob:",
    'object-src': "'none'",
    'base-uri': "'none'",
    'form-action': "'none'"
  }
  return Object.entries(rules)
    .map(rule => rule.join(' '))
    .join('; ')
}

/** Writes the policy into the built page, before anything that it holds for. */
export const withContentPolicy = (settings: Settings): Plugin => ({
  name: 'content-policy',
  apply: 'build',
  transformIndexHtml: () => [
    {
      tag: 'meta',
      attrs: { 'http-equiv': 'Content-Security-Policy', content: contentPolicy(settings) },
      injectTo: 'head-prepend'
    },
    // no picture's owner learns where it is looked at
    { tag: 'meta', attrs: { name: 'referrer', content: 'no-referrer' }, injectTo: 'head-prepend' }
  ]
})
