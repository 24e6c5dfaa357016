import type { Envelope, PageRows, PageRowsQuery } from './base'

/** A room that nobody can use for a time. */
export interface Maintenance {
  roomid: number
  /** When it begins. */
  opdate: string
  /** The room's smart switch is on meanwhile (通电), or not. */
  maintainitem: '通电' | ''
  memo: string
  /** Who does it: a staff id, and the name. */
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

/** A fault of a room's devices, as the service that repairs them has it. */
export interface RepairTicket {
  Id: number
  catename: string
  roomname: string
  CreateTime: string
  /** Who reported it. */
  Baoxiuren: string
  Problemdescription: string
  /** 0 not accepted yet, 1 under repair, 2 repaired and open for a rating, 3 rated, 5 cancelled. */
  State: number
  /** Stars, from 1 to 5. */
  Score: number | null
  /** What was paid for it, as it was typed. */
  RepairsMoney: string | null
  /** The rating in words. */
  Pingjia: string | null
}
/** What is typed of it. */
export interface RepairRating {
  Id: number
  Score: number
  RepairsMoney: string
  Pingjia: string
}

export interface MaintenanceEndpoints {
  'Tea/SaveRoomMaintain': { ask: Maintenance; answer: Envelope<null> }
  'Tea/GetRoomMainTain': { ask: { roomid: number }; answer: Envelope<OpenMaintenance[]> }
  'Tea/MainTainComplete': { ask: { Id: number; roomid: number }; answer: Envelope<null> }
  'Baoxiu/AddBaoxiu': {
    ask: {
      jimadevice: string
      smartdevice: string
      Problemdescription: string
      MaintenanceStaff: string
      Mobile: string
      roomid: number
    }
    answer: Envelope<null>
  }
  /** The last two narrow nothing. */
  'Baoxiu/GetBaoxiuList': {
    ask: PageRowsQuery & { CatelogId: 0; searchKey: '' }
    answer: Envelope<PageRows<RepairTicket>>
  }
  'Baoxiu/CancelBaoxiu': { ask: { Id: number }; answer: Envelope<null> }
  'Baoxiu/UpPingjia': { ask: RepairRating; answer: Envelope<null> }
}
