/*
 * Notes five faults and how far each has come. Accepting and finishing name no ticket, so the
 * times between the reports decide which ones they meet; the last report comes after them all and
 * stays open.
 */
import { acceptRepairs, cancelRepair, finishRepairs, rateRepair, reportFault } from '../books/repairs'
import { house } from '../books/rooms'
import { staffName } from '../company'
import type { Diary } from './diary'

const day = 24 * 60

/** Faults of these weeks: one for each state that a ticket can be in. */
export function noteRepairs({ shop, note }: Diary, at: Date, by: number) {
  const { rooms } = house(shop)
  // Gives back a function, as the id is known only once `play` has run the report.
  const report = (ago: number, room: string, problem: string) => {
    let Id = 0
    const roomid = rooms.find(({ name }) => name === room)!.Id
    note(at, -ago, by, deed => void ({ Id } = reportFault(deed, { roomid, by: staffName(by), problem })))
    return () => Id
  }
  const rated = report(24 * day, '松风', '麻将机升牌口卡住，每局都要重启')
  note(at, -23 * day, by, acceptRepairs)
  note(at, -22 * day, by, finishRepairs)
  note(at, -21 * day, by, deed =>
    rateRepair(deed, { Id: rated(), Score: 5, RepairsMoney: '80', Pingjia: '当天就来了，换了升牌电机' })
  )
  const cancelled = report(15 * day, '荷塘', '智能插座离线')
  // 40 minutes after the report, well before the next acceptance.
  note(at, 40 - 15 * day, by, deed => cancelRepair(deed, cancelled()))
  report(6 * day, '竹里', '洗牌时有异响')
  note(at, -5 * day, by, acceptRepairs)
  note(at, -4 * day, by, finishRepairs)
  report(2 * day, '兰亭', '空调插座通电后不工作')
  note(at, -day, by, acceptRepairs)
  report(150, '菊圃', '桌面净化灯不亮')
}
