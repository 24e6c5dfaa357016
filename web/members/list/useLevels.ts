/*
 * Supplies member levels as pairs of `Id` and name, from the session or else from a request whose
 * answer is then kept there.
 */
import { shallowRef } from 'vue'
import type { MemberLevel } from '../../../contract'
import { accepted } from '../../core/accepted'
import { jsonText } from '../../core/json'
import { post } from '../../core/requests'
import { session } from '../../core/session'
import type { Codes } from '../../shared/list/columns'

type Level = Pick<MemberLevel, 'Id' | 'LevelName'>

/** The shop's member levels, for a choice; the server is asked when the session holds none. */
export function useLevels() {
  const codes = (levels: Level[]): Codes<number> => levels.map(({ Id, LevelName }) => [Id, LevelName])
  const kept = jsonText<Level[]>(session.get('memlevels'), [])
  const levels = shallowRef(codes(kept))
  // An empty list in the session counts as none, so the next call asks again.
  if (!kept.length) {
    void accepted(post('MemLevel/LevelSelectList', { hasInit: false })).then(answer => {
      if (!answer) return
      levels.value = codes(answer.result)
      session.set('memlevels', JSON.stringify(answer.result))
    })
  }
  // Returned without waiting: after a request the ref starts empty, and it stays so if no answer
  // is accepted.
  return levels
}
