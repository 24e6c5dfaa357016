import { readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { app, safeStorage } from 'electron'
import type { RememberedLogin } from '../contract/bridge'

const rememberFile = () => join(app.getPath('userData'), 'remember.json')

export function readRemember(): RememberedLogin {
  let record: { username?: unknown; password?: unknown } | null = null
  try {
    record = JSON.parse(readFileSync(rememberFile(), 'utf8'))
  } catch {
    // no file, or none of ours: nothing is remembered
  }
  return { vipname: asText(record?.username), vippass: unsealed(asText(record?.password)) }
}

export function writeRemember(username: string, password: string) {
  const sealed = password && safeStorage.encryptString(password).toString('base64')
  writeFileSync(rememberFile(), JSON.stringify({ username, password: sealed }))
}

export function clearRemember() {
  try {
    rmSync(rememberFile())
  } catch {
    // nothing was remembered
  }
}

/** Sealed by another account or on another machine, it can't be read here. */
function unsealed(password: string) {
  try {
    return password && safeStorage.decryptString(Buffer.from(password, 'base64'))
  } catch {
    return ''
  }
}

export const asText = (value: unknown) => (typeof value === 'string' ? value : '')
