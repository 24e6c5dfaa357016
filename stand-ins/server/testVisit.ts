import type { Envelope } from '../../contract'
import { company, type Shop } from './company'
import type { Visit } from './visit'

/** Unit tests ask the shop's answers with these. */

export const visitOf = (shop: Shop, operator = company.staff[0]!, at = new Date()): Visit => ({
  shop,
  operator,
  at,
  token: '',
  push() {}
})

/** What was answered; a refusal fails the test with its reason. */
export async function resultOf<Result>(asked: Envelope<Result> | Promise<Envelope<Result>>) {
  const answer = await asked
  if (answer.code !== '1') throw new Error(String(answer.result))
  return answer.result
}
