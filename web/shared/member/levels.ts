import { computed, shallowRef } from 'vue'
import type { MemberLevel } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { inForm, withNumbers } from '../../core/inForm'
import { jsonText } from '../../core/json'
import { post, RequestFailure } from '../../core/requests'
import { say } from '../../core/say'
import { session } from '../../core/session'
import type { Codes } from '../list/columns'

/** The shop's member levels: the session keeps them, and the server is asked while it holds none. */
export async function memberLevels(): Promise<MemberLevel[]> {
  const kept = jsonText<MemberLevel[]>(session.get('memlevels'), [])
  return Array.isArray(kept) && kept.length ? kept : freshLevels()
}

/** What is compared; some servers write it as texts. */
const codes = [
  'Id',
  'IsValueCard',
  'IsTimeCard',
  'TimeCardType',
  'IsDiscountCard',
  'IsPointCard',
  'IsCountCard',
  'isRec',
  'isCash',
  'UpLevelType',
  'UpLevelID'
] as const

export const readLevel = (level: MemberLevel) => withNumbers(inForm(level, { isDefault: false }), codes)

let last = 0

/** The levels as the server has them now. Whoever changes one reads them by this, so that every choice knows it. */
export async function freshLevels(): Promise<MemberLevel[]> {
  const mine = ++last
  const found = await resultOf(post('MemLevel/LevelSelectList', { hasInit: false }))
  if (!Array.isArray(found)) throw new RequestFailure(200, { message: '会员等级没有加载出来' })
  const levels = found.map(readLevel)
  if (mine === last) session.set('memlevels', JSON.stringify(levels))
  return levels
}

/** The same for a choice: `ChoiceFilter` and columns take it as it is. */
export function useLevels() {
  const levels = shallowRef<MemberLevel[]>([])
  memberLevels().then(list => (levels.value = list), say.failure)
  return computed((): Codes<number> => levels.value.map(({ Id, LevelName }) => [Id, LevelName]))
}

/** One of them, for its form: as it is now, or the reason why there is none. */
export async function freshLevel(id: number) {
  const level = (await freshLevels()).find(({ Id }) => Id === id)
  if (!level) throw new RequestFailure(200, { message: '没有找到这个会员等级' })
  return level
}
