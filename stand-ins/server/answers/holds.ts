import type { HoldsEndpoints } from '../../../contract'
import { goOn, stopAt } from '../books/stops'
import { timeOf } from '../clock'
import { needs } from '../rights'
import { changed, done } from '../visit'
import type { Answers } from './types'

export const holdsAnswers: Answers<HoldsEndpoints> = {
  'Tea/UpYujiezhangBillCheck': ({ Id, yudate }, visit) => {
    needs(visit, '0:2:5')
    changed(visit, stopAt(visit, Id, timeOf(yudate), false).roomid)
    return done(1)
  },
  'Tea/DelYujiezhangBillCheck': ({ Id }, visit) => {
    needs(visit, '0:2:5')
    changed(visit, goOn(visit, Id).roomid)
    return done(1)
  },
  'Tea/UpYujiezhangBill': ({ Id, yudate }, visit) => {
    needs(visit, '0:1:3')
    changed(visit, stopAt(visit, Id, timeOf(yudate), true).roomid)
    return done(1)
  },
  'Tea/DelYujiezhangBill': ({ Id }, visit) => {
    needs(visit, '0:1:3')
    changed(visit, goOn(visit, Id).roomid)
    return done(1)
  }
}
