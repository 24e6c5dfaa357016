/*
 * Gives a shop its activities, saved as of 90 days before the deed: discounts, gifts and prices of
 * the mall, some without dates, some yet to begin, some over and some cancelled. `plain` makes the
 * fields they share; `discount`, `gift` and `mall` add their own and save. The order of the calls
 * counts, since a cancellation picks whatever stands last in the list.
 */
import { flatTimes, noTimes, writeTimes, type Ask, type GiftLine, type TimeRule } from '../../../contract'
import { activities, cancelActivity, mallActivities, saveActivity, saveMallActivity } from '../books/marketing'
import { goodsOf } from '../books/stock'
import { dayText, minutesLater } from '../clock'
import type { Deed } from '../visit'

const day = 24 * 60
const everyDay: TimeRule = { ...noTimes(), weekdays: [1, 2, 3, 4, 5, 6, 7] }
const weekends: TimeRule = { ...everyDay, hours: { isOn: true, start: 14, end: 18 }, weekdays: [6, 7] }

/**
 * What the shop has set up before these books were opened: something on each tab. Nothing of it changes the prices, the
 * cards or the coupons that journeys know, but for the cake at a fifth less.
 */
export function setUpActivities(deed: Deed, now: Date) {
  const { shop } = deed
  // With the deed at `now`, the saving falls five days before the earliest start below, at -85.
  const before: Deed = { ...deed, at: minutesLater(deed.at, -90 * day) }

  // Without `from` there are no dates and `OverTime` is 1. Otherwise both numbers are days counted
  // from `now`: 10 and 40 lie ahead, -85 and -60 are over.
  const plain = (ActName: string, from?: number, to = 0) => ({
    Id: 0,
    ActName,
    Role: '0' as const,
    OverTime: from === undefined ? (1 as const) : (0 as const),
    StartTime: from === undefined ? '' : dayText(minutesLater(now, from * day)),
    EndTime: from === undefined ? '' : dayText(minutesLater(now, to * day)),
    Online: 1 as const,
    Offline: 1 as const,
    State: 0 as 0 | 1,
    Coups: '{"Bili":10,"CoupCount":"1"}',
    type: [] as [],
    checkAll: true,
    isIndeterminate: false
  })
  type Plain = ReturnType<typeof plain>
  const names = (ids: number[]) => ids.map(id => goodsOf(shop, id).GoodsName).join(',')

  // `value2` and `value3` carry the same goods, once as names and once as ids, so [1, 2, 3] is
  // written as '1,2,3'. With `Sendway` 0 the value '8' leaves eight tenths of the price, the
  // cake's fifth less.
  const discount = (
    about: Plain,
    Sendway: 0 | 1,
    value: string,
    ids: number[],
    more: { Role?: '1'; times?: TimeRule }
  ) =>
    saveActivity(before, {
      ...about,
      Role: more.Role ?? '0',
      ActType: 9,
      Sendway,
      ActTime: writeTimes(more.times ?? everyDay),
      ActInfo: JSON.stringify([{ value1: value, value2: names(ids), value3: ids.join(',') }])
    })
  discount(plain('桂花糕八折'), 0, '8', [9], { Role: '1' })
  discount(plain('会员下午茶立减'), 1, '20', [16], {})
  discount(plain('周末品茗', 10, 40), 0, '9.5', [1, 2, 3], { Role: '1', times: weekends })
  discount(plain('开业酬宾'), 1, '5', [5], {})
  // Means the activity saved just above, and counts on `saveActivity` adding at the end of the
  // list.
  cancelActivity(activities(shop), activities(shop).at(-1)!.Id)
  discount(plain('中秋茶会', -85, -60), 0, '9', [6, 7], { Role: '1' })

  // Kind 7 is saved with `noTimes`, the other two with all seven weekdays.
  const gift = (about: Plain, ActType: 6 | 7 | 8, lines: GiftLine[]) =>
    saveActivity(before, {
      ...about,
      ActType,
      Sendway: 1,
      ActTime: writeTimes(ActType === 7 ? noTimes() : everyDay),
      ActInfo: JSON.stringify(lines)
    })
  const line = (value1: string | number, value2: number, value3: number): GiftLine => ({ value1, value2, value3 })
  const kinds: [6 | 7 | 8, current: string, off: string, gone: string, lines: GiftLine[]][] = [
    [6, '消费满三千有礼', '周年庆消费礼', '开业消费礼', [line('3000', 2, 3)]],
    [7, '企业客户入会礼', '新年入会礼', '开业入会礼', [line(5, 2, 1)]],
    [8, '充值满五千有礼', '周年庆充值礼', '开业充值礼', [line('5000', 2, 3), line('8000', 1, 2)]]
  ]
  // The cancelling has to follow straight on the activity it means: with `off` or `current` saved
  // in between, that one would be cancelled instead.
  for (const [kind, current, off, gone, lines] of kinds) {
    gift(plain(gone), kind, lines)
    cancelActivity(activities(shop), activities(shop).at(-1)!.Id)
    gift({ ...plain(off), State: 1 }, kind, lines)
    gift(plain(current), kind, lines)
  }
  // these two gave many of the coupons of the last weeks
  gift(plain('暖冬消费礼', -42, -7), 6, [line('300', 1, 1)])
  gift(plain('暖冬充值礼', -21, -7), 8, [line('1000', 2, 1)])

  // 'true' in place of ids goes into both `ActInfo2` and `ActInfo3` and stands for the whole mall.
  // The times are spread into the request as fields by `flatTimes`, where the activities above use
  // `writeTimes`.
  const mall = (about: Plain, value: string, ids: number[] | 'true', times = everyDay) => {
    const ask: Ask<'Activitymall/SaveActivitymall'> = {
      ...about,
      ...flatTimes(times),
      ActType: 9,
      Sendway: 0,
      ActInfo1: value,
      ActInfo2: ids === 'true' ? ids : names(ids),
      ActInfo3: ids === 'true' ? ids : ids.join(',')
    }
    saveMallActivity(before, ask)
  }
  mall(plain('商城全场九五折'), '9.5', 'true')
  mall(plain('商城茶点周末价', 10, 40), '8.5', [9, 10], weekends)
  mall(plain('商城开业价'), '8', [1])
  cancelActivity(mallActivities(shop), mallActivities(shop).at(-1)!.Id)
  mall(plain('商城中秋价', -85, -60), '9', [6, 7], { ...everyDay, days: { isOn: true, start: 1, end: 15 } })
}
