import type { Depositor, DepositorChecks } from '../../contract'

/** How a depositor is asked to prove who he is, as both forms edit it: by a password, by an SMS code, or not at all. */

const noPasswords = { security_password: '', security_confirmpassword: '' }

export function checksFrom({
  security_verify,
  security_password
}: Pick<Depositor, 'security_verify'> & { security_password: string }): DepositorChecks {
  const chosen = security_verify ?? ''
  return {
    opensecurity: chosen !== '',
    openpass: chosen.includes('密码'),
    opensms: chosen.includes('短信'),
    security_password,
    security_confirmpassword: security_password
  }
}

/** Turns a check on or off. One of the two goes when the other comes. */
export function switched(checks: DepositorChecks, which: 'opensecurity' | 'openpass' | 'opensms', on: boolean) {
  const next: DepositorChecks = { openpass: false, opensms: false, ...noPasswords, ...checks, [which]: on }
  if (which === 'opensecurity') return { ...next, openpass: on, opensms: false, ...noPasswords }
  if (which === 'opensms') return on ? { ...next, openpass: false } : next
  return on ? { ...next, opensms: false } : { ...next, ...noPasswords }
}

/** Both passwords count only while a password is asked for. */
export const differ = ({ openpass, security_password, security_confirmpassword }: DepositorChecks) =>
  !!openpass && security_password !== security_confirmpassword

/** As the server takes them. What was typed for a password is kept only with the check that asks for it. */
export const checksToSave = (checks: DepositorChecks) => ({
  ...checks,
  ...(checks.opensecurity !== undefined && !checks.openpass && noPasswords),
  security_verify: `${checks.openpass ? '密码 ' : ''}${checks.opensms ? '短信 ' : ''}`
})
