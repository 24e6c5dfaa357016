/*
 * Joins the handlers of the separate areas into one table, from an endpoint's path to the function
 * that answers it.
 */
import type { Endpoints } from '../../contract'
import { bookingAnswers } from './bookings'
import { checkoutAnswers } from './checkout'
import { depositAnswers } from './deposits'
import { deskAnswers } from './desk'
import { frame } from './frame'
import { goods } from './goods'
import { login } from './login'
import { maintenanceAnswers } from './maintenance'
import { memberAnswers } from './members'
import { tableAnswers } from './tables'
import { receipts } from './receipts'
import type { Visit } from './visit'

/** What answers each endpoint of a map: one without an answer doesn't compile. */
export type Answers<Map> = {
  [Path in keyof Map]: Map[Path] extends { ask: infer Ask; answer: infer Answer }
    ? (ask: Ask, visit: Visit) => Answer | Promise<Answer>
    : never
}

/**
 * Later maps win: were a path in two of them, the lower one would answer without any error, so
 * each path belongs in one map.
 */
export const answers: Answers<Endpoints> = {
  ...login,
  ...frame,
  ...receipts,
  ...deskAnswers,
  ...tableAnswers,
  ...bookingAnswers,
  ...depositAnswers,
  ...maintenanceAnswers,
  ...goods,
  ...memberAnswers,
  ...checkoutAnswers
}
