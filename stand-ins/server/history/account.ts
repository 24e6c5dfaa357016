/*
 * Writes the wallet and the notices of the past weeks into the diary, as deeds set some minutes
 * before or after a given time. `noteWallet` adds a bank card, tops up week by week, evens out the
 * balance at the end and files withdrawals to that card. `noteCalls` sends notices and then deals
 * with those older than a day.
 */
import { handleNotices, notify } from '../books/notices'
import { fullName, house } from '../books/rooms'
import { addBankCard, askForTopUp, balance, decideWithdrawals, payTopUp, withdraw } from '../books/wallet'
import { minutesLater } from '../clock'
import type { Diary } from './diary'

const day = 24 * 60

/** The wallet: filled every week, emptied now and then. The last withdrawal still waits. */
export function noteWallet({ note }: Diary, start: Date, at: Date, owner: number) {
  let card = 0
  note(start, 0, owner, deed => {
    card = addBankCard(deed, { CardID: '6222 0212 0200 8899 001', IsDefault: true }).Id
  })
  for (let week = 0; week < 6; week++) {
    note(start, week * 7 * day + 9 * 60, owner, deed => {
      // Fills up to at least 3500 in steps of 100: a balance of 1440 lacks 2060 and asks for 2100.
      askForTopUp(deed, Math.ceil((3500 - balance(deed.shop)) / 100) * 100)
      payTopUp(deed)
    })
  }
  // the balance as the journeys find it
  note(at, 0, owner, deed => {
    const missing = 1440 - balance(deed.shop)
    if (missing <= 0) return
    askForTopUp(deed, missing)
    payTopUp(deed)
  })
  const withdrawals: [ago: number, money: number, isAccepted?: boolean][] = [
    [25 * day, 500, true],
    [11 * day, 300, false],
    [5 * day, 260, true],
    [3 * 60, 200]
  ]
  for (const [ago, money, isAccepted] of withdrawals) {
    // `card` is read when the deed runs, so the deed that adds the card has to run before this
    // one.
    note(at, -ago, owner, deed => withdraw(deed, money, card))
    // Decided 20 hours after it was asked for. `false` is a decision too, so only `undefined`
    // leaves a withdrawal waiting.
    if (isAccepted !== undefined) note(at, 20 * 60 - ago, owner, deed => decideWithdrawals(deed, isAccepted))
  }
}

/** What the tables have sent since yesterday; whatever is older has been seen to. */
export function noteCalls({ shop, note }: Diary, at: Date, by: number) {
  const rooms = house(shop).rooms.map(fullName)
  const sent: [ago: number, type: 3 | 4 | 8, text: string][] = [
    [900, 8, '供应商已发起补货：高山乌龙 20 盒，请注意查收'],
    [640, 4, `${rooms[3]} 呼叫服务员`],
    [210, 3, `${rooms[1]}已扫码点单;桂花糕,龙井`],
    [95, 4, `${rooms[6]} 客户呼叫结账`],
    [18, 4, `${rooms[0]} 呼叫服务员`]
  ]
  for (const [ago, type, text] of sent) note(at, -ago, by, deed => notify(deed, type, text))
  note(at, 0, by, () => handleNotices(shop, minutesLater(at, -day)))
}
