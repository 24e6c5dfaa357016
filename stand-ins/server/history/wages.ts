import { daysLater } from '../clock'
import { company, type Staff } from '../company'
import { saveShareholder } from '../books/shareholders'
import { changeWages, markDay, monthsOf, wagesIn } from '../books/wages'
import type { Deed } from '../visit'
import type { Diary } from './diary'

/** Who was there, and what the owner set right at the end of each month. */

/** Everybody has one day off a week, and now and then something comes between. */
function codeOf({ Id }: Staff, number: number) {
  if ((number + Id) % 7 === 0) return '4'
  if ((number * 5 + Id) % 41 === 0) return '2'
  return (number * 3 + Id) % 37 === 0 ? '3' : '1'
}

function settleMonth(deed: Deed) {
  const month = `${deed.at.getFullYear()}-${String(deed.at.getMonth() + 1).padStart(2, '0')}`
  const rows = monthsOf(deed.shop, month, month).flatMap(period => wagesIn(deed.shop, period))
  changeWages(
    deed,
    rows
      .filter(({ Dixin }) => Dixin)
      .map((row, place) => ({
        ...row,
        Socialsecurity: 386.5,
        Subsidy: place % 2 ? 150 : 0,
        Fine: place % 4 === 3 ? 20 : 0
      }))
  )
}

export function noteWages({ note, shop }: Diary, start: Date, days: number, owner: number) {
  for (let number = 0; number < days; number++) {
    const day = daysLater(start, number)
    note(day, 21 * 60, owner, deed => markDay(deed, staff => codeOf(staff, number)))
    if (daysLater(day, 1).getDate() === 1) note(day, 21 * 60 + 30, owner, settleMonth)
  }
  if (shop === company.shops[0])
    note(start, 10, owner, deed => saveShareholder(deed.shop, { Id: 0, Name: '陆川', Bili: 30 }))
}
