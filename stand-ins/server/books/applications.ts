/*
 * Holds a shop's merchant, sales and supplier applications and checks each form before keeping it.
 * The merchant one can be saved as a draft, then submitted, and a separate decision accepts or
 * rejects it. Acceptance switches on the shop's payment setting, and while that is on, further
 * saves are refused.
 */
import {
  blankApplication,
  type Ask,
  type MerchantApplication,
  type MerchantPictureKind,
  type SalesApplication,
  type SupplierApplication
} from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse } from '../visit'
import { shopSettings } from './settings'

/** What a shop has applied for, and the pictures that came with it, as sources for the page. */
export const applications = kept(() => ({
  merchant: { ...blankApplication },
  pictures: new Map<MerchantPictureKind, string>(),
  sales: undefined as SalesApplication | undefined,
  supplier: undefined as Omit<SupplierApplication, 'HasLicense'> | undefined,
  license: undefined as string | undefined
}))

/** A shop that takes payments online has been through it. */
export function merchantApplication(shop: Shop): MerchantApplication {
  const { merchant, pictures } = applications(shop)
  return { ...merchant, Files: [...pictures.keys()], Opened: shopSettings(shop).IshaveLklPay }
}

const needed: MerchantPictureKind[] = ['idfront', 'idback', 'door', 'inside', 'cashier', 'bank']

export function saveMerchant(shop: Shop, { Submit, ...form }: Ask<'LakalaMer/Save'>) {
  const { merchant, pictures } = applications(shop)
  if (shopSettings(shop).IshaveLklPay) refuse('支付接口已开通')
  if (Submit && !needed.every(kind => pictures.has(kind))) refuse('照片不完整，请重新上传')
  // These are read before the form is merged and written back after it, so the form cannot
  // overwrite them. A rejected application, state 2, keeps its state and reason through a draft
  // save.
  const { State, OrderNo, RejectReason } = merchant
  Object.assign(merchant, form, { State: Math.max(0, State), OrderNo, RejectReason })
  // Submitting again after a rejection keeps the order number given before and clears the reason.
  if (Submit) Object.assign(merchant, { State: 1, OrderNo: OrderNo || `JJ${nextId()}`, RejectReason: '' })
}

/** What the payment provider decides about an application that waits. */
export function decideMerchant(shop: Shop, isAccepted: boolean) {
  const { merchant } = applications(shop)
  // Only a submitted application can be decided, so repeating a decision changes nothing.
  if (merchant.State !== 1) return
  if (isAccepted) {
    merchant.State = 3
    shopSettings(shop).IshaveLklPay = true
  } else Object.assign(merchant, { State: 2, RejectReason: '门头照看不清店名，请重新拍摄' })
}

export function saveSales(shop: Shop, form: Ask<'ServiceHook/SaveSales'>) {
  if (!form.PersonName) refuse('请填写姓名')
  if (!form.Wechat && !form.Mobile) refuse('微信和手机号至少填一个')
  applications(shop).sales = { ...form, State: 1 }
}

export function saveSupplier(shop: Shop, { LicenseName, LicenseNo }: SupplierApplication) {
  if (!LicenseName || !LicenseNo) refuse('请填写执照名称和执照号')
  // The picture is kept apart from the form and has to be there first.
  if (!applications(shop).license) refuse('请上传营业执照')
  applications(shop).supplier = { LicenseName, LicenseNo, State: 1 }
}
