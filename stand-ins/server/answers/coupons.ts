/*
 * Manages coupon definitions and the coupons made from them. Definitions are listed, saved,
 * deleted, and their issue is stopped or started; coupons are listed by definition or across the
 * shop, and can be revoked. The books keep coupons that a member has apart from blank ones that
 * nobody has yet, so couponsIn has to join the two, and revoking looks into both to tell why it
 * fails. Two record shapes describe the same coupon, couponRecord for the shop's list and
 * couponOfDefinition for that of one definition.
 */
import type { CouponOfDefinition, CouponRecord, CouponsEndpoints } from '../../../contract'
import { billById } from '../books/bills'
import {
  blankCoupons,
  couponDefinitions,
  coupons,
  definitionRecord,
  deleteDefinition,
  issueCoupons,
  revokeCoupon,
  saveDefinition,
  type Coupon
} from '../books/coupons'
import { timeDigits } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done, nested, refuse } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { latestFirst } from './search'

/**
 * A time that is not set stays undefined, so a coupon that was not used or revoked has no such
 * time in its record.
 */
const digits = (time: Date | undefined) => time && timeDigits(time)
/**
 * The bill is looked up in the shop where the coupon was used, which may be another than the one
 * it belongs to.
 */
const billOf = ({ billId, usedIn }: Coupon) => (usedIn && billId ? billById(usedIn, billId).billcode : undefined)

function couponRecord(coupon: Coupon): CouponRecord {
  const { Id, BatchCode, definition, member, StateType, GiveType, ends } = coupon
  const { CouponName, CouponType, CouponValue } = definition
  // ShopName is the shop of use once there is one, and the coupon's own shop until then. An empty
  // end becomes undefined.
  return {
    ...{ Id, BatchCode, CouponName, CouponType, CouponValue, StateType, GiveType },
    CardName: member.CardName,
    Mobile: member.Mobile,
    ShopName: (coupon.usedIn ?? coupon.shop).name,
    cSendTime: timeDigits(coupon.sent),
    cUseTime: digits(coupon.used),
    CancelTime: digits(coupon.revoked),
    ListEndTime: ends || undefined,
    billcode: billOf(coupon)
  }
}

/**
 * Days written with dashes lose them and get a time of day: 000000 for the first and 235959 for
 * the last, so the last day is covered whole. An empty day stays empty instead of becoming a bare
 * time.
 */
const couponOfDefinition = (coupon: Coupon): CouponOfDefinition => ({
  Id: coupon.Id,
  BillCode: coupon.BatchCode,
  CardName: coupon.member.CardName,
  cOrderNo: billOf(coupon),
  StateType: coupon.StateType,
  cSendTime: digits(coupon.sent),
  cUseTime: digits(coupon.used),
  BeginTime: coupon.begins && `${coupon.begins.replaceAll('-', '')}000000`,
  EndTime: coupon.ends && `${coupon.ends.replaceAll('-', '')}235959`,
  CancelTime: digits(coupon.revoked)
})

/** The coupons of a definition, the last one first; numbers that nobody has yet come at the end. */
function couponsIn(shop: Shop, code: string): CouponOfDefinition[] {
  // The code is matched with the BillCode of the definition, whereas the BillCode in the rows
  // holds the BatchCode of the coupon.
  const blanks = blankCoupons(shop).filter(({ definition }) => definition.BillCode === code)
  const given = coupons(shop).filter(({ definition }) => definition.BillCode === code)
  return [
    ...given.map(couponOfDefinition).reverse(),
    ...blanks.map(({ Id, BatchCode }) => ({ Id, BillCode: BatchCode, StateType: 1 as const }))
  ]
}

export const couponsAnswers: Answers<CouponsEndpoints> = {
  'Coupon/Table': ({ BillCode, type, ...ask }, visit) => {
    const { shop } = needs(visit, '卡券管理')
    // What arrives as BillCode is looked for as a part of the coupon's name, and an empty one lets
    // all through. The type comes as text, hence the String.
    const found = couponDefinitions(shop)
      .filter(({ CouponName, CouponType }) => CouponName.includes(BillCode) && (!type || String(CouponType) === type))
      .reverse()
    // The page is cut before the records are made, so definitionRecord runs only for the rows that
    // are sent, while total counts all that were found.
    const { rows, total } = pageOf(found, ask)
    return done({ rows: rows.map(definition => definitionRecord(shop, definition)), total })
  },
  'Coupon/Create': ({ coupon }, visit) => {
    // An Id of 0 means a new definition, and the right that is needed follows from that.
    needs(visit, coupon.Id ? '编辑优惠券' : '添加优惠券')
    saveDefinition(visit, coupon)
    return done(null)
  },
  'Coupon/Stop': ({ id }, visit) => {
    needs(visit, '暂停发放')
    return nested(() => issueCoupons(visit, id, false))
  },
  'Coupon/Start': ({ id }, visit) => {
    needs(visit, '查看优惠券列表')
    return nested(() => issueCoupons(visit, id, true))
  },
  'Coupon/Delete': ({ ID }, visit) => {
    needs(visit, '删除优惠券')
    return done(deleteDefinition(visit, ID) ? 1 : 0)
  },
  'Coupon/ListTable': ({ BillCode, statetype, ...ask }, visit) => {
    const { shop } = needs(visit, '卡券管理')
    // A statetype of 0 lets every state through. Blank coupons carry state 1, so they also show
    // when 1 is asked for.
    return done(
      pageOf(
        couponsIn(shop, BillCode).filter(({ StateType }) => !statetype || StateType === statetype),
        ask
      )
    )
  },
  'Coupon/Receivingrecord': ({ Key, CouponName, CouponType, GiveType, StateType, ...ask }, visit) => {
    const { shop } = needs(visit, '卡券管理')
    // Empty or zero filters let everything through. Key may be part of the name, phone or card
    // number of the member; CouponName may be part of the coupon's name but has to match a
    // BatchCode in full.
    const found = coupons(shop)
      .filter(coupon => !StateType || coupon.StateType === StateType)
      .filter(coupon => !GiveType || String(coupon.GiveType) === GiveType)
      .filter(({ definition }) => !CouponType || String(definition.CouponType) === CouponType)
      .filter(({ member }) => [member.CardName, member.Mobile, member.CardID].some(text => text.includes(Key)))
      .filter(({ definition, BatchCode }) => definition.CouponName.includes(CouponName) || BatchCode === CouponName)
    // The list is ordered by the event that its state is about: revoking for 4, use for 3, and
    // sending otherwise or where that time is not set.
    const when = ({ revoked, used, sent }: Coupon) =>
      (StateType === 4 ? revoked : StateType === 3 ? used : sent) ?? sent
    // Sorting is stable, so the reverse beforehand puts the later entry first where two times are
    // equal. It turns round only the new array from filter, not the books.
    const sorted = found.reverse().sort(latestFirst(when))
    const { rows, total } = pageOf(sorted, ask)
    return done({ rows: rows.map(couponRecord), total })
  },
  'Coupon/CancelSendCoupForMember': ({ id }, visit) => {
    needs(visit, '撤销优惠券')
    const isMine = ({ Id }: { Id: number }) => Id === id
    // A blank coupon has an Id as well but no member to take it from, so it gets a message of its
    // own.
    const why = blankCoupons(visit.shop).some(isMine) ? '优惠券还没有发送' : '优惠券不存在'
    return nested(() => revokeCoupon(visit, coupons(visit.shop).find(isMine) ?? refuse(why)))
  }
}
