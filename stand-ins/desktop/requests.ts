import type { CDPSession } from 'playwright-core'
import { answerOf, fromBrowser } from './protocol'
import { session as desktopSession } from './session'

/**
 * Asks about each request of a window as the desktop framework does: before its own frame goes to another page, before
 * a picture is fetched, and for what stands under the shell's own scheme.
 */
export async function guardRequests(
  session: CDPSession,
  allows: (event: 'will-navigate' | 'will-redirect', url: string) => boolean
) {
  const { frameTree } = await session.send('Page.getFrameTree')
  session.on('Fetch.requestPaused', ({ requestId, frameId, request, resourceType, redirectedRequestId }) => {
    const url = fromBrowser(request.url)
    const refuse = (errorReason: 'Aborted' | 'BlockedByClient' | 'Failed') =>
      session.send('Fetch.failRequest', { requestId, errorReason })
    async function decide() {
      const isPage = resourceType === 'Document' && frameId === frameTree.frame.id
      if (isPage && !allows(redirectedRequestId ? 'will-redirect' : 'will-navigate', url)) return refuse('Aborted')
      if (resourceType === 'Image' && desktopSession.defaultSession.webRequest.refuses(url))
        return refuse('BlockedByClient')
      const answer = await answerOf(url).catch(() => Response.error())
      if (!answer) return session.send('Fetch.continueRequest', { requestId })
      if (answer.type === 'error') return refuse('Failed')
      return session.send('Fetch.fulfillRequest', {
        requestId,
        responseCode: answer.status,
        responseHeaders: [...answer.headers].map(([name, value]) => ({ name, value })),
        body: Buffer.from(await answer.arrayBuffer()).toString('base64')
      })
    }
    decide().catch(() => {}) // the window was closed
  })
  await session.send('Fetch.enable', { patterns: [{}] })
}
