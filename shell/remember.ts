import { createHash } from 'node:crypto'
import { readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { app, safeStorage } from 'electron'
import type { RememberedLogin } from '../contract/bridge'
import { resolveCashier } from './cashier'
import { replaceFile } from './replaceFile'

/** Each page that is opened from an address has a file of its own: what was typed on one is not told to another. */
function rememberFile() {
  const { kind, value } = resolveCashier()
  const page = kind === 'url' && createHash('sha256').update(new URL('.', value).href).digest('hex').slice(0, 16)
  return join(app.getPath('userData'), page ? `remember-${page}.json` : 'remember.json')
}

export async function readRemember(): Promise<RememberedLogin> {
  let record: { username?: unknown; password?: unknown } | null = null
  try {
    record = JSON.parse(readFileSync(rememberFile(), 'utf8'))
  } catch {
    // no file, or none of ours: nothing is remembered
  }
  return { vipname: asText(record?.username), vippass: await unsealed(asText(record?.password)) }
}

/** Sealing takes its time where the system asks its user first: what was asked last holds. */
let changes = 0

export async function writeRemember(username: string, password: string) {
  const change = ++changes
  const sealed = password && (await safeStorage.encryptStringAsync(password)).toString('base64')
  if (change !== changes) return
  replaceFile(rememberFile(), JSON.stringify({ username, password: sealed }))
}

export function clearRemember() {
  changes++
  try {
    rmSync(rememberFile())
  } catch {
    // nothing was remembered
  }
}

/** Sealed by another account or on another machine, it can't be read here. */
async function unsealed(password: string) {
  try {
    return password && (await safeStorage.decryptStringAsync(Buffer.from(password, 'base64'))).result
  } catch {
    return ''
  }
}

export const asText = (value: unknown) => (typeof value === 'string' ? value : '')
