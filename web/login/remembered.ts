import { ipcInvoke } from '../core/bridge'
import { readCookie, writeCookie } from '../core/cookies'

export interface Account {
  UserName: string
  Password: string
}

const DAYS = 30

// The password itself lies in the shell's file alone, sealed by the system; without the shell only the account is kept.
export function writeRemembered({ UserName, Password }: Account) {
  writeCookie('account', UserName, DAYS)
  writeCookie('remember', '1', DAYS)
  ipcInvoke('SetCookie', { username: UserName, password: Password }).catch(() => {})
}

export function clearRemembered() {
  for (const name of ['account', 'password', 'remember']) writeCookie(name, '', -1)
  ipcInvoke('ClearCookie', { username: '', password: '' }).catch(() => {})
}

export const rememberedAccount = () => readCookie('account')

/** What the shell remembers; empty texts when there is nothing, or no shell. */
export async function rememberedByShell(): Promise<Account> {
  const answer = await ipcInvoke('GetCookie', '').catch(() => undefined)
  return { UserName: answer?.vipname || '', Password: answer?.vippass || '' }
}
