import { session } from 'electron'
import { pictureSources, settings } from '../settings'
import { addressOf, resolveCashier } from './cashier'
import { isPublic } from './publicHost'

/** Where pictures may come from whatever network that stands in. */
export function ownSources() {
  const { protocol, host } = new URL(addressOf(resolveCashier()))
  return [`${protocol}//${host}`, ...pictureSources(settings)]
}

/**
 * Texts and listings of others name pictures by any address, and to ask for one is enough to reach a router or a
 * receipt printer. A redirect is asked about like its first address.
 */
export function guardPictures() {
  const filter = { urls: ['http://*/*', 'https://*/*'], types: ['image' as const] }
  session.defaultSession.webRequest.onBeforeRequest(filter, ({ url }, answer) => {
    const isFine = (url.startsWith('https:') && isPublic(url)) || ownSources().includes(new URL(url).origin)
    answer({ cancel: !isFine })
  })
}
