/** How the depositor proves who he is at a pick-up. */
export interface Proof {
  /** What he has chosen: 1 password, 2 SMS code. */
  checks: (1 | 2)[]
  /** What is asked of him now; 0 where he has chosen nothing. */
  yztype: 0 | 1 | 2
  password: string
  smsverifycode: string
}

/** The checks that a depositor has chosen; the first of them is asked for unless the cashier takes the other. */
export function proofOf(security_verify: string | null | undefined): Proof {
  const checks: Proof['checks'] = []
  if (security_verify?.includes('密码')) checks.push(1)
  if (security_verify?.includes('短信')) checks.push(2)
  return { checks, yztype: checks[0] ?? 0, password: '', smsverifycode: '' }
}
