import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { pageHost, pageScheme } from '../contract/bridge'
import { settings } from '../settings'

export interface Cashier {
  kind: 'file' | 'url'
  /** The path of the file, or the address. */
  value: string
}

const given = process.env.QL_CASHIER_URL
const REMOTE_CASHIER_URL = given || settings.remoteCashier

/** The one that the page asks. */
export const server = settings.staticServer || settings.demoServer

export function resolveCashier(): Cashier {
  const page = join(__dirname, 'web/index.html')
  return !given && existsSync(page) ? { kind: 'file', value: page } : { kind: 'url', value: REMOTE_CASHIER_URL }
}

/** Where the window finds it: the page beside the shell has an address of its own and not that of its file. */
export const addressOf = ({ kind, value }: Cashier) =>
  kind === 'file' ? `${pageScheme}://${pageHost}/index.html` : value

/** Whether an address is the cashier page itself, whatever stands behind its "?" or "#". */
export function isCashierPage(cashier: Cashier, address: string) {
  try {
    const asked = new URL(address)
    const page = new URL(addressOf(cashier))
    return (
      asked.protocol === page.protocol &&
      asked.host === page.host &&
      asked.pathname.startsWith(new URL('.', page).pathname)
    )
  } catch {
    return false
  }
}
