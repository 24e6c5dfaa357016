import type { DutySetting } from '../../contract'
import { kept } from './company'

/** The settings of a shop that travel with a login. */
export const shopSettings = kept(() => ({
  /** 0: receipts go silently through the shell; 1: through the page's own print dialog. */
  Isjingmo: 0,
  Irounding: true,
  IshaveLklPay: true,
  IsScancode: true,
  videoFlag: true,
  Isgiftmember: true,
  IsMessage: true,
  theme: '',
  duty: { StartTime: '09:00', EndTime: '22:00', State: 0, AdvanceTime: 15, OutTime: 15 } as DutySetting
}))
