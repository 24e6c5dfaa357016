import { shallowRef } from 'vue'
import { understood } from '../../core/accepted'
import { readDate, timeBetween } from '../../core/dates'
import { roundMoney } from '../../core/money'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { shopNow } from '../../core/shopTime'
import type { RoomVisit } from '../visit'
import CalculatorDialog from './CalculatorDialog.vue'

/** What a bill will come to: the whole, and by how much its time will have grown. */
interface Forecast {
  total: number
  service: number
  room: number
  growth: number
}

function makeCalculator(visit: RoomVisit) {
  /** "YYYY-MM-DD HH:mm:ss", or nothing while no time is chosen. */
  const end = shallowRef<string | null>(null)
  const duration = shallowRef('')
  /** Nothing while what has been consumed so far is shown. */
  const forecast = shallowRef<Forecast>()

  const ask = newest((et: string) => post('Tea/CaculateJisuanqi', { billid: visit.bill.Id, et }))

  async function choose(et: string | null) {
    end.value = et
    if (!et || readDate(et) <= shopNow()) {
      ask.drop()
      forecast.value = undefined
      return
    }
    duration.value = timeBetween(visit.bill.orderdate, et)
    const fees = await understood(ask(et), ([found]) => found)
    if (!fees) {
      // the figures of another end time would be wrong here
      forecast.value = undefined
      return
    }
    // as it is by now: its due is
    const { bill } = visit
    const service = Number(fees.Column1)
    const room = Number(fees.Column2)
    const growth = service + room - Number(bill.serviceMoney) - Number(bill.roomMoney)
    forecast.value = { total: roundMoney(visit.due + growth), service, room, growth: roundMoney(growth) }
  }

  return { end, duration, forecast, choose }
}

export type Calculator = ReturnType<typeof makeCalculator>
const calculators = new WeakMap<RoomVisit, Calculator>()

/** Opens the charge calculator. While the room stays open it remembers the end time that was chosen last. */
export function calculate(visit: RoomVisit) {
  const calculator = calculators.get(visit) ?? makeCalculator(visit)
  calculators.set(visit, calculator)
  calculator.forecast.value = undefined
  return visit.desk.dialogs.open(CalculatorDialog, { visit, calculator }, visit.room.roomid)
}
