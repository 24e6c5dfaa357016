import type { ActionResult, ActivityState, Envelope } from '../../../contract'
import { carryOut } from '../../core/carryOut'
import { RequestFailure } from '../../core/requests'
import { madeOnce } from '../../shared/form/madeOnce'

interface Activity {
  Id: number
  ActName: string
  State: ActivityState
}
/** The activities of all tabs, as the server has them now. */
type ReadAll<Row extends Activity = Activity> = () => Promise<Row[]>

/** An activity as another desk may have left it meanwhile. */
export async function readAgain<Row extends Activity>(readAll: ReadAll<Row>, { Id }: Activity) {
  const found = (await readAll()).find(row => row.Id === Id)
  if (!found) throw new RequestFailure(200, { message: '活动已删除，请刷新列表' })
  return found
}

/** One that is made twice gives its coupons, or takes its discount off, twice. */
export const makeActivity = <Answer>(
  readAll: ReadAll,
  name: string,
  { StartTime, EndTime }: { StartTime: string; EndTime: string },
  send: () => Promise<Answer>
) =>
  madeOnce(
    { about: '新增活动', name: `活动“${name}”`, shown: [StartTime, EndTime], listedIn: '活动管理' },
    send,
    async () => {
      const all = await readAll().catch(() => undefined)
      return all?.filter(({ ActName }) => ActName === name).length
    }
  )

/** Asks first. Gives something only when the activity is cancelled; `late` hears of it when that was given up. */
export const cancelActivity = (
  readAll: ReadAll,
  { Id, ActName }: Activity,
  send: () => Promise<Envelope<null>>,
  late: () => unknown,
  success?: string
) =>
  carryOut({
    question: '此操作将取消活动, 是否继续?',
    send,
    success,
    late,
    booking: {
      about: `取消活动 ${Id} ${ActName}`,
      name: `取消活动“${ActName}”`,
      isOnly: true,
      arrived: async () => (await readAll()).some(row => row.Id === Id && Number(row.State) === 2)
    }
  })

export const deleteActivity = (
  readAll: ReadAll,
  { Id, ActName }: Activity,
  send: () => Promise<Envelope<ActionResult>>,
  late: () => unknown
) =>
  carryOut({
    question: `此操作将删除活动, 是否继续? “${ActName}”`,
    send,
    doneBy: 'result 1',
    instead: '删除失败！',
    success: '删除成功！',
    late,
    booking: {
      about: `删除活动 ${Id} ${ActName}`,
      name: `删除活动“${ActName}”`,
      isOnly: true,
      arrived: async () => (await readAll()).every(row => row.Id !== Id)
    }
  })
