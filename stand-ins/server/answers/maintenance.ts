/*
 * Covers two matters of a room: maintenance that takes it up for a while, and faults reported for
 * repair. Both check rights first and leave the records to their own books. Starting and ending
 * maintenance also report to changed what the book returns, while the repair answers do not.
 */
import type { MaintenanceEndpoints } from '../../../contract'
import { endMaintenance, maintain, runningMaintenance } from '../books/maintenance'
import { cancelRepair, rateRepair, repairs, reportFault } from '../books/repairs'
import { needs } from '../rights'
import { changed, done } from '../visit'
import { pageOf } from './paging'
import type { Answers } from './types'

export const maintenanceAnswers: Answers<MaintenanceEndpoints> = {
  'Tea/SaveRoomMaintain': ({ roomid, opdate, memo, maintainuser }, visit) => {
    needs(visit, '营业')
    changed(visit, maintain(visit, { roomid, opdate, memo, by: Number(maintainuser) }))
    return done(null)
  },
  'Tea/GetRoomMainTain': ({ roomid }, visit) => {
    const { shop } = needs(visit, '营业')
    const record = runningMaintenance(shop, roomid)
    // The answer is a list even though one record at most is found: the record alone, or an empty
    // list.
    return done(record ? [record] : [])
  },
  'Tea/MainTainComplete': ({ Id }, visit) => {
    needs(visit, '营业')
    changed(visit, endMaintenance(visit, Id))
    return done(null)
  },

  'Baoxiu/AddBaoxiu': ({ roomid, MaintenanceStaff, Problemdescription }, visit) => {
    needs(visit, '营业')
    reportFault(visit, { roomid, by: MaintenanceStaff, problem: Problemdescription })
    return done(null)
  },
  'Baoxiu/GetBaoxiuList': (ask, visit) => {
    const { shop } = needs(visit, '报修服务/报修服务')
    // Reversed on a copy before paging, so page one starts with the last entry of the book.
    return done(pageOf(repairs(shop).toReversed(), ask))
  },
  'Baoxiu/CancelBaoxiu': ({ Id }, visit) => {
    // The book gets what needs returns, so the rights check is done before cancelRepair starts.
    cancelRepair(needs(visit, '报修服务/报修服务'), Id)
    return done(null)
  },
  'Baoxiu/UpPingjia': (rating, visit) => {
    rateRepair(needs(visit, '报修服务/报修服务'), rating)
    return done(null)
  }
}
