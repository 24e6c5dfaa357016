import type { Envelope } from './base'
import type { StaffRecord } from './frame'

export interface DutySetting {
  /** "09:00"; hours from 24 on are those of the next day. */
  StartTime: string
  EndTime: string
  /** 1: somebody is reminded, so many minutes before the duty. */
  State: 0 | 1
  AdvanceTime: number
  /** More minutes than these count as an hour. */
  OutTime: number
}
export interface DutyBook {
  Id: number
  StartTime: string
  EndTime: string
  /** 0: not started yet. */
  State: number
}
export interface StaffOnDuty {
  MasterName: string
}

export interface DutyEndpoints {
  'Duty/GetOneSet': { ask: { State: 0 }; answer: Envelope<DutySetting | null> }
  'Duty/SaveDuty': { ask: DutySetting; answer: Envelope<unknown> }
  'Duty/GetIsDuty': {
    ask: Record<string, never>
    answer:
      | Envelope<{ dt1?: StaffOnDuty[]; dt2: DutyBook } | DutyBook>
      /** The duty is not due yet. */
      | { code: '2'; result: string }
  }
  'Duty/GetFwMaster': {
    ask: Record<string, never>
    answer: Envelope<Required<Pick<StaffRecord, 'Id' | 'MasterName' | 'RoleId' | 'RoleName'>>[]>
  }
  /** Begins a duty. `MasterID` holds staff ids, joined by ",". */
  'Duty/SaveDutyBook': { ask: { Id: number; MasterID: string }; answer: Envelope<unknown> }
}
