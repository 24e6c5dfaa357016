import { existsSync } from 'node:fs'
import { join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import { settings } from '../settings'

export interface Cashier {
  kind: 'file' | 'url'
  /** The path of the file, or the address. */
  value: string
}

const given = process.env.QL_CASHIER_URL
const REMOTE_CASHIER_URL = given || settings.remoteCashier

export function resolveCashier(): Cashier {
  const page = join(__dirname, 'web/index.html')
  return !given && existsSync(page) ? { kind: 'file', value: page } : { kind: 'url', value: REMOTE_CASHIER_URL }
}

/** Whether an address is the cashier page itself, whatever stands behind its "?" or "#". */
export function isCashierPage({ kind, value }: Cashier, address: string) {
  try {
    const asked = new URL(address)
    if (kind === 'file') return asked.protocol === 'file:' && relative(fileURLToPath(asked), value) === ''
    const page = new URL(value)
    return asked.origin === page.origin && asked.pathname.startsWith(new URL('.', page).pathname)
  } catch {
    return false
  }
}
