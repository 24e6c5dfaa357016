import type { Envelope } from './base'
import type { StaffRecord } from './frame'

export interface DutySetting {
  StartTime: string
  EndTime: string
  State: 0 | 1
  AdvanceTime: number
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
  'Duty/SaveDutyBook': { ask: { Id: number; MasterID: string }; answer: Envelope<unknown> }
}
