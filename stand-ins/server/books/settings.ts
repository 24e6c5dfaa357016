import type { DutySetting } from '../../../contract'
import { kept, type Shop } from '../company'

/** The settings of a shop; most of them travel with a login. */
export const shopSettings = kept(shop => ({
  /** 0: receipts go silently through the shell; 1: through the page's own print dialog. */
  Isjingmo: 0,
  Irounding: true,
  // the other shops have yet to apply for it
  IshaveLklPay: shop === shop.company.shops[0],
  IsScancode: true,
  // it has no help videos
  videoFlag: false,
  Isgiftmember: true,
  IsMessage: true,
  theme: '',
  duty: { StartTime: '09:00', EndTime: '22:00', State: 0, AdvanceTime: 15, OutTime: 15 } as DutySetting,
  /** 授权密码 */
  approvalPassword: '6666'
}))

/** The shop's own password for whatever undoes recorded business. The code of a manager is another thing. */
export const isApprovalPassword = (shop: Shop, typed: string) => typed === shopSettings(shop).approvalPassword
