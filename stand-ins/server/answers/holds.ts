/*
 * Sets and lifts stops on bills, in two pairs of requests that share `stopAt` and `goOn` and
 * differ in the right they need. After each change the bill's room is reported through `changed`.
 */
import type { HoldsEndpoints } from '../../../contract'
import { goOn, stopAt } from '../books/stops'
import { timeOf } from '../clock'
import { needs } from '../rights'
import { changed, done } from '../visit'
import type { Answers } from './types'

export const holdsAnswers: Answers<HoldsEndpoints> = {
  'Tea/UpYujiezhangBillCheck': ({ Id, yudate }, visit) => {
    needs(visit, '结账/结账')
    // The flag is false here and true in UpYujiezhangBill; it is what tells the two kinds of stop
    // apart.
    changed(visit, stopAt(visit, Id, timeOf(yudate), false).roomid)
    return done(null)
  },
  'Tea/DelYujiezhangBillCheck': ({ Id }, visit) => {
    needs(visit, '结账/结账')
    changed(visit, goOn(visit, Id).roomid)
    return done(null)
  },
  'Tea/UpYujiezhangBill': ({ Id, yudate }, visit) => {
    needs(visit, '修改消费单')
    changed(visit, stopAt(visit, Id, timeOf(yudate), true).roomid)
    return done(null)
  },
  'Tea/DelYujiezhangBill': ({ Id }, visit) => {
    needs(visit, '修改消费单')
    changed(visit, goOn(visit, Id).roomid)
    return done(null)
  }
}
