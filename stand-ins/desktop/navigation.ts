import type { CDPSession } from 'playwright-core'

/** Asks before the window's own frame goes to another page, as the desktop framework does. */
export async function guardNavigation(
  session: CDPSession,
  allows: (event: 'will-navigate' | 'will-redirect', url: string) => boolean
) {
  const { frameTree } = await session.send('Page.getFrameTree')
  session.on('Fetch.requestPaused', ({ requestId, frameId, request, redirectedRequestId }) => {
    const event = redirectedRequestId ? 'will-redirect' : 'will-navigate'
    const goes = frameId !== frameTree.frame.id || allows(event, request.url)
    const decided = goes
      ? session.send('Fetch.continueRequest', { requestId })
      : session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' })
    decided.catch(() => {}) // the window was closed
  })
  await session.send('Fetch.enable', { patterns: [{ resourceType: 'Document' }] })
}
