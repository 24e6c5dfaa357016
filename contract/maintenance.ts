import type { Envelope } from './base'

export interface Maintenance {
  roomid: number
  opdate: string
  maintainitem: '通电' | ''
  memo: string
  maintainuser: number | ''
  maintainusername: string
  state: 2
}
export interface OpenMaintenance {
  id: number
  roomid: number
  opdate: string
  maintainusername: string
  memo: string
  smartdevice: string | null
  jimadevice: string | null
}

export interface MaintenanceEndpoints {
  'Tea/SaveRoomMaintain': { ask: Maintenance; answer: Envelope<unknown> }
  'Tea/GetRoomMainTain': { ask: { roomid: number }; answer: Envelope<OpenMaintenance[]> }
  'Tea/MainTainComplete': { ask: { Id: number; roomid: number }; answer: Envelope<unknown> }
  'Baoxiu/AddBaoxiu': {
    ask: {
      jimadevice: string
      smartdevice: string
      Problemdescription: string
      MaintenanceStaff: string
      Mobile: string
      roomid: number
    }
    answer: Envelope<unknown>
  }
}
