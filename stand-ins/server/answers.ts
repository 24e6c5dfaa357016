import type { Endpoints } from '../../contract'
import { frame } from './frame'
import { login } from './login'
import type { Visit } from './visit'

/** What answers each endpoint of a map: one without an answer doesn't compile. */
export type Answers<Map> = {
  [Path in keyof Map]: Map[Path] extends { ask: infer Ask; answer: infer Answer }
    ? (ask: Ask, visit: Visit) => Answer | Promise<Answer>
    : never
}

export const answers: Answers<Endpoints> = { ...login, ...frame }
