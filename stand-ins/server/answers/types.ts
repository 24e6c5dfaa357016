import type { Visit } from '../visit'

/** What answers each endpoint of a map: one without an answer doesn't compile. */
export type Answers<Map> = {
  [Path in keyof Map]: Map[Path] extends { ask: infer Ask; answer: infer Answer }
    ? (ask: Ask, visit: Visit) => Answer | Promise<Answer>
    : never
}
