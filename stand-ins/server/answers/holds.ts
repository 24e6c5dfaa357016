import type { HoldsEndpoints } from '../../../contract'
import { goOn, stopAt } from '../books/stops'
import { timeOf } from '../clock'
import { changed, done } from '../visit'
import type { Answers } from './types'

export const holdsAnswers: Answers<HoldsEndpoints> = {
  'Tea/UpYujiezhangBillCheck': ({ Id, yudate }, visit) => {
    changed(visit, stopAt(visit, Id, timeOf(yudate), false).roomid)
    return done(1)
  },
  'Tea/DelYujiezhangBillCheck': ({ Id }, visit) => {
    changed(visit, goOn(visit, Id).roomid)
    return done(1)
  },
  'Tea/UpYujiezhangBill': ({ Id, yudate }, visit) => {
    changed(visit, stopAt(visit, Id, timeOf(yudate), true).roomid)
    return done(1)
  },
  'Tea/DelYujiezhangBill': ({ Id }, visit) => {
    changed(visit, goOn(visit, Id).roomid)
    return done(1)
  }
}
