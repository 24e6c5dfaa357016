/*
 * Notes which goods customers leave with the shop and when they fetch some of them. A person is
 * known by phone number: the first deposit adds them and later ones find them again. Each pick-up
 * names the `Id` that its goods were left under, so it has to lie after that deposit in time, and
 * it asks for no more than was left.
 */
import { addDepositor, depositorBy, deposit, pickUp, type NewDeposit } from '../books/deposits'
import type { Diary } from './diary'
import { passingVisits } from './visits'

const day = 24 * 60

/** What customers left with the shop in these weeks, and have taken of it since. */
export function noteDeposits({ note }: Diary, start: Date, by: number) {
  function leave(
    after: number,
    [name, telphone, security_verify = '']: [name: string, telphone: string, checks?: string],
    goods: [Id: number, goodsname: string, qty: number, stockplace: string, days: number][]
  ) {
    note(start, after * day, by, deed => {
      // A password is set only where the checks include 密码; 短信 alone leaves it empty.
      const security_password = security_verify.includes('密码') ? '1234' : ''
      const person =
        depositorBy(deed.shop, telphone) ?? addDepositor(deed, { name, telphone, security_verify, security_password })
      for (const [Id, goodsname, qty, stockplace, days] of goods)
        deposit(deed, person, { Id, goodsname, qty, unit: '份', stockplace, days })
    })
  }
  /** In the afternoon, to a table in use. */
  const take = (after: number, telphone: string, orderid: number, qty: number) =>
    note(start, after * day + 15 * 60, by, deed => {
      // Looked up when the entry runs; with no table in use, the pick-up names none.
      const [table] = passingVisits(deed.shop)
      pickUp(deed, depositorBy(deed.shop, telphone)!, [{ orderid, qty }], table?.Id)
    })

  leave(
    3,
    ['王清和', '13900000001', '密码'],
    [
      [11, '武夷大红袍 250g', 3, 'A-02', 400],
      [12, '紫砂壶', 1, 'B-11', 580]
    ]
  )
  leave(5, ['冯远', '13900000009', '密码,短信'], [[13, '陈年普洱饼', 5, 'A-07', 760]])
  leave(9, ['何小满', '13900000010'], [[14, '明前龙井 100g', 2, 'C-01', 150]])
  leave(12, ['陈思远', '13900001007'], [[15, '滇红金针 200g', 2, 'C-04', 0]])
  leave(14, ['黄子轩', '13900001009', '短信'], [[16, '碧螺春 100g', 1, 'C-05', 16]])
  /** Within this week: the lists open on it. */
  const lately = (after: number, [name, telphone]: [string, string], goods: Omit<NewDeposit, 'unit'>) =>
    note(start, after * day + 16 * 60, by, deed => {
      // Day 38 adds a depositor whom day 39, with the same number, finds again.
      const person = depositorBy(deed.shop, telphone) ?? addDepositor(deed, { name, telphone })
      deposit(deed, person, { ...goods, unit: '份' })
    })
  const zhang: [string, string] = ['张雨桐', '13900001010']
  const liu: [string, string] = ['刘景行', '13900001011']
  lately(37, zhang, { Id: 17, goodsname: '正山小种 100g', qty: 2, stockplace: 'C-06', days: 3 })
  lately(38, liu, { Id: 18, goodsname: '陈年普洱饼', qty: 4, stockplace: 'A-08', days: 180 })
  lately(39, liu, { Id: 19, goodsname: '桂花糕礼盒', qty: 1, stockplace: 'D-01', days: 7 })
  lately(40, zhang, { Id: 20, goodsname: '白瓷盖碗', qty: 1, stockplace: 'B-12' })
  // What stays after these: 2 of 3 for `Id` 11, 3 of 5 for 13, none of 15, 3 of 4 for 18, none of
  // 19.
  take(20, '13900000001', 11, 1)
  take(24, '13900000009', 13, 2)
  take(26, '13900001007', 15, 2)
  take(40, '13900001011', 18, 1)
  take(41, '13900001011', 19, 1)
}
