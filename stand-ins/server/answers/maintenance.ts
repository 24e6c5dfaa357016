import type { MaintenanceEndpoints } from '../../../contract'
import { endMaintenance, maintain, runningMaintenance } from '../books/maintenance'
import { needs } from '../rights'
import { changed, done, refuse } from '../visit'
import type { Answers } from './types'

export const maintenanceAnswers: Answers<MaintenanceEndpoints> = {
  'Tea/SaveRoomMaintain': ({ roomid, opdate, memo, maintainuser }, visit) => {
    needs(visit, '0')
    changed(visit, maintain(visit, { roomid, opdate, memo, by: Number(maintainuser) }))
    return done(1)
  },
  'Tea/GetRoomMainTain': ({ roomid }, visit) => {
    const { shop } = needs(visit, '0')
    const record = runningMaintenance(shop, roomid)
    return done(record ? [record] : [])
  },
  'Tea/MainTainComplete': ({ Id }, visit) => {
    needs(visit, '0')
    changed(visit, endMaintenance(visit, Id))
    return done(1)
  },
  'Baoxiu/AddBaoxiu': ({ Problemdescription }, visit) => {
    const { push } = needs(visit, '0')
    if (!Problemdescription) refuse('请描述问题')
    push('BaoxiuMsg', 1)
    return done(1)
  }
}
