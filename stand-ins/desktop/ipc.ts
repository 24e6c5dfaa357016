/**
 * Keeps one handler per channel, a later registration replacing the earlier, and answers a page's
 * request through it; an unregistered channel rejects.
 */
type Handler = (event: object, payload: unknown) => unknown

const handlers = new Map<string, Handler>()

export const ipcMain = {
  handle: (channel: string, handler: Handler) => void handlers.set(channel, handler)
}

export async function answer(channel: string, event: object, payload: unknown) {
  const handler = handlers.get(channel)
  if (!handler) throw new Error(`No handler registered for '${channel}'`)
  return handler(event, payload)
}
