/*
 * Answers what the counter and the member pages ask for: finding, registering, editing and
 * deleting members, importing and exporting them, and changing their balances, points, coupons and
 * card state. An answer checks the right with needs, looks the member up, and leaves the change to
 * the books, passing the visit along. Lookups that must succeed go through memberOf, which refuses
 * the request when there is no such member. The import goes its own way: the whole sheet is
 * checked before the first member is registered.
 */
import { payTypes, type ListedMember, type MemberRecharge, type MembersEndpoints } from '../../../contract'
import { billsOf } from '../books/bills'
import { exchangePoints, openCard, payOut, recharge, rechargeSlip, setPoints } from '../books/cards'
import { couponFault, coupons, couponsOf, givableCoupons, giveCoupon, issuedCoupon } from '../books/coupons'
import { owed } from '../books/debts'
import { levels } from '../books/levels'
import {
  deleteMember,
  editMember,
  memberRecord,
  members,
  register,
  setCardState,
  typedCard,
  type Member,
  type NewCard
} from '../books/members'
import { giveFor } from '../books/marketing'
import { pointsRules } from '../books/points'
import { isApprovalPassword } from '../books/settings'
import { sum } from '../books/sums'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done, refuse, type Visit } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { refusedSheet, sheetIn, type SheetRow } from './sheets'

/**
 * Ids arrive as numbers or as texts, so they are compared as numbers; a text that is no number
 * becomes NaN and matches nobody. refuse does not return, which is why the result is a member and
 * never undefined.
 */
const memberOf = (shop: Shop, id: number | string) =>
  members(shop).find(({ Id }) => Id === Number(id)) ?? refuse('会员不存在')

/**
 * The recharge has to be booked before its slip can be made, and the push comes last, when both
 * are done. Both recharge answers use this and differ only in how they wrap the list with the one
 * slip.
 */
function saveRecharge(ask: MemberRecharge, visit: Visit) {
  const slip = rechargeSlip(visit.shop, recharge(visit, ask))
  visit.push('RealTeaDataMsg', '')
  return [slip]
}

/** What a member still owes on hung bills, one by one. */
const debts = (shop: Shop, { Id }: Member) =>
  billsOf(shop)
    .filter(({ memberId, mergedInto }) => memberId === Id && !mergedInto)
    .map(owed)
    .filter(Boolean)

/**
 * Makes the handler for one card state, so that unlocking, locking and reporting a loss share the
 * same right and lookup.
 */
const setState = (State: Member['State']) => (ask: { id: number }, visit: Visit) => {
  needs(visit, '会员停用/启用')
  return done({ status: setCardState(visit, memberOf(visit.shop, ask.id), State) ? '1' : '0' })
}

/** Nothing where no day can be read. */
function birthdayIn(text: string) {
  // Takes any single character that is not a digit between the parts, so 1990/5/1 works like
  // 1990-05-01. Text that does not match leaves all three parts at 0.
  const [year = 0, month = 0, day = 0] = /^(\d{4})\D(\d{1,2})\D(\d{1,2})$/.exec(text)?.slice(1).map(Number) ?? []
  // Date rolls impossible days over into another month: 30 February becomes a day in March, the
  // month no longer agrees, and the result is undefined. Month 0 or 13 and day 0 fail the same
  // way.
  return new Date(year, month - 1, day).getMonth() === month - 1 && day ? ([year, month, day] as const) : undefined
}

/** A line of the import's template: the card, and what was on it in the books before these. */
function enteredCard(shop: Shop, { text, figure }: SheetRow) {
  // Does not refuse anything itself. An unreadable birthday becomes zeros and an unknown level 0,
  // and cardFault finds the reason afterwards, going back to the sheet's own text where the card
  // no longer shows it.
  const [year, month, day] = birthdayIn(text('生日')) ?? [0, 0, 0]
  const card = {
    CardName: text('会员姓名'),
    Mobile: text('手机号码'),
    Level: levels(shop).find(({ LevelName }) => LevelName === text('会员等级'))?.Id ?? 0,
    Sex: text('性别') === '男' ? 1 : 0,
    BirthdayYear: year,
    BirthdayMonth: month,
    BirthdayDay: day,
    Remark: text('备注')
  } satisfies NewCard
  return { card, has: { money: figure('余额'), gift: figure('赠送余额'), points: figure('积分') } }
}

/**
 * Gives the first fault found, or undefined for a good line. Sex and birthday are read from the
 * row and not from the card, because there a wrong entry looks the same as an empty one. Both may
 * be left empty.
 */
function cardFault({ CardName, Mobile, Level }: NewCard, { text }: SheetRow) {
  if (!CardName) return '没有会员姓名'
  // Eleven digits, beginning with 1 and then 3 to 9, with no spaces or country code.
  if (!/^1[3-9]\d{9}$/.test(Mobile)) return '手机号码不正确'
  if (!Level) return '没有这个会员等级'
  if (!['男', '女', ''].includes(text('性别'))) return '性别请填写男或女'
  return !text('生日') || birthdayIn(text('生日')) ? undefined : '生日请这样填写：1990-05-01'
}

/** Whether the birthday comes round between two days, whatever the year of birth. */
function hasBirthday({ BirthdayMonth, BirthdayDay }: ListedMember, from: string, to: string) {
  // Month 0 stands for an unknown birthday, which lies in no range.
  if (!BirthdayMonth) return false
  // Month and day as one number: 5 January is 105. Put behind a year it can be compared with a
  // limit written as eight digits.
  const day = BirthdayMonth * 100 + BirthdayDay
  // An open end borrows the year of the other one, so a range with only a start runs to the end of
  // that year.
  const years = [from || to, to || from].map(text => Number(text.slice(0, 4)))
  const within = (year: number) =>
    (!from || year * 10000 + day >= Number(from)) && (!to || year * 10000 + day <= Number(to))
  // From 20231220 to 20240110, a birthday of 105 fails as 20230105 but fits as 20240105, so both
  // years are tried. With more than one year between the ends, a full year lies inside and every
  // known birthday comes round.
  return years.some(within) || years[1]! - years[0]! > 1
}

export const membersAnswers: Answers<MembersEndpoints> = {
  'Member/GetMemList': (ask, visit) => {
    const { shop, at } = needs(visit, '会员管理')
    // Compares days as texts, which gives the right order only while both sides are written as
    // year, month and day in the same eight digits. An empty limit leaves that side open.
    const between = (day: string, from: string, to: string) => (!from || day >= from) && (!to || day <= to)
    // Each empty field of the ask switches its filter off. The order of the books is reversed at
    // the end, before the page is cut.
    const found = members(shop)
      .map(member => memberRecord(shop, member, at))
      .filter(card => [card.CardName, card.Mobile, card.CardID].some(text => text.includes(ask.CardName)))
      .filter(card => !ask.Level || card.Level === Number(ask.Level))
      .filter(card => !ask.State || String(card.State) === ask.State)
      .filter(card => !ask.MemberTag || card.MemberTag?.includes(ask.MemberTag))
      .filter(card => between(card.CreateTime.slice(0, 8), ask.CreateTime1, ask.CreateTime2))
      .filter(card => (!ask.Birthday1 && !ask.Birthday2) || hasBirthday(card, ask.Birthday1, ask.Birthday2))
      .reverse()
    return done(pageOf(found, ask))
  },
  'Member/ExportToExcel': (_ask, visit) => {
    needs(visit, '会员导出')
    const { shop, at } = visit
    // Name, mobile, level, both balances and points go out under the same headings that
    // enteredCard reads on import, so renaming one here parts the two.
    return done(
      members(shop)
        .map(member => memberRecord(shop, member, at))
        .map(card => ({
          会员姓名: card.CardName,
          手机号码: card.Mobile,
          会员卡号: card.CardID,
          会员等级: card.LevelName,
          余额: card.Money,
          赠送余额: card.GiftMoney,
          积分: card.Point,
          创建时间: card.CreateTime
        }))
    )
  },
  'UpLoad/ImportUser': async (form, visit) => {
    needs(visit, '会员导入')
    const { shop } = visit
    const rows = await sheetIn(form)
    if (!rows) return { code: '0', message: '请选择要导入的文件' }
    // Grows while the lines are checked, so it catches a mobile that is already in the books and
    // also one that stands twice in the sheet.
    const known = new Set(members(shop).map(card => card.Mobile))
    // Stays parallel to rows: the check below finds the card of a line by its index.
    const entries = rows.map(row => enteredCard(shop, row))
    const refused = refusedSheet(rows, '会员', ['余额', '赠送余额', '积分'], (row, index) => {
      const { card } = entries[index]!
      const fault = cardFault(card, row) ?? (known.has(card.Mobile) ? '手机号码已经存在' : undefined)
      // Has to come after the fault is worked out; added earlier, each line would clash with its
      // own number.
      known.add(card.Mobile)
      return fault
    })
    // Leaves before anything is written, so a sheet with a refused line registers nobody.
    if (refused) return refused
    for (const { card, has } of entries) {
      // openCard is called just for cards that bring a balance, gift or points with them; for the
      // others the extra text stays empty as well.
      const brings = has.money || has.gift || has.points
      const member = register(
        visit,
        card,
        brings ? `，带入余额${has.money}元、赠送余额${has.gift}元、积分${has.points}` : ''
      )
      if (brings) openCard(visit, member, has)
    }
    return { code: '1', message: `成功导入${entries.length}位会员` }
  },
  'Member/GetSearchMemList': ({ key }, visit) => {
    const { shop } = needs(visit, '营业', '会员', '报表', '账单')
    // An empty key matches everybody, since every text includes the empty one.
    const rows = members(shop)
      .filter(({ CardName, Mobile, CardID }) => [CardName, Mobile, CardID].some(text => text.includes(key.trim())))
      .map(({ Id, CardID, CardName, Mobile }) => ({ Id, CardID, CardName, Mobile }))
    return done({ rows, total: rows.length })
  },
  'Member/GetSearchMemListForOne': ({ id }, visit) => {
    const { shop, at } = needs(visit, '营业')
    return done([memberRecord(shop, memberOf(shop, id), at)])
  },
  'Member/GetMemCardById': ({ id }, visit) => {
    const { shop, at } = needs(visit, '营业', '会员', '账单')
    // An unknown id gives an empty list here, whereas the answer above refuses it through
    // memberOf.
    return done(
      members(shop)
        .filter(({ Id }) => Id === Number(id))
        .map(member => memberRecord(shop, member, at))
    )
  },
  'Member/SaveMemRegister': (form, visit) => {
    // the counter lets every cashier register somebody
    if (form.Id) needs(visit, '编辑会员')
    else needs(visit, '营业', '新增会员')
    const { shop, at } = visit
    // The member being edited is left out of the comparison and may so keep the same number. This
    // has to run before register, which would otherwise have added the card already.
    if (members(shop).some(({ Id, Mobile }) => Mobile === form.Mobile && Id !== form.Id))
      return done({ status: 0 as const, msg: '手机号已注册' })
    const card = typedCard(form)
    // A new member is registered with the password as part of the card, while an edit hands it
    // over on its own.
    const member = form.Id ? memberOf(shop, form.Id) : register(visit, { ...card, password: form.PassWord })
    // Gifts are tied to registering, so editing a member never gives them again.
    if (form.Id) editMember(visit, member, card, form.PassWord)
    else giveFor(visit, 7, member, member.Id, level => member.Level === level)
    // Read last, so that the record already shows the edit or what was given.
    return done({ status: 1 as const, data: [memberRecord(shop, member, at)] })
  },
  'Member/Getmemberdetail': ({ Id }, visit) => {
    const { shop, at } = needs(visit, '营业', '会员')
    const member = memberOf(shop, Id)
    // The count goes out as st and the sum as ed: hung bills owing 30 and 50 give 2 and 80.
    const hung = debts(shop, member)
    return done({
      dt: [memberRecord(shop, member, at)],
      dt2: { ds: [{ st: hung.length, ed: sum(hung) }] },
      dt3: couponsOf(shop, member, at).length
    })
  },
  'Member/MemDelete': ({ id }, visit) => {
    needs(visit, '删除会员')
    const member = memberOf(visit.shop, id)
    // Two things block a deletion: a bill still in state 0, and a hung bill with something owed,
    // which debts finds.
    const isUsed = billsOf(visit.shop).some(({ memberId, state }) => memberId === id && state === 0)
    if (isUsed || debts(visit.shop, member).length) return done({ status: 0 as const, msg: '会员还有没结清的账单' })
    deleteMember(visit, member)
    return done({ status: 1 as const })
  },

  'Master/Checkpassword': ({ password }, visit) => {
    const { shop } = needs(visit, '会员', '授权密码')
    return done(isApprovalPassword(shop, password) ? 1 : 0)
  },
  'Member/submitbackmoney': ({ memID, backmoney, backway }, visit) => {
    needs(visit, '扣除余额')
    // The page sends the label of the pay type, and the books need its code. An unknown label is
    // refused before any money moves.
    const way = payTypes.find(({ label }) => label === backway) ?? refuse('请选择退款方式')
    payOut(visit, memberOf(visit.shop, memID), Number(backmoney), way.code)
    visit.push('RealTeaDataMsg', '')
    return done(null)
  },
  'Member/submitbacksongmoney': ({ memID, backmoney }, visit) => {
    needs(visit, '扣除余额')
    // Passing 'gift' in place of a pay type takes the amount from the gift account.
    payOut(visit, memberOf(visit.shop, memID), Number(backmoney), 'gift')
    return done(null)
  },
  'BusinessAdjust/UpdateMemPoint': ({ id, index, point }, visit) => {
    needs(visit, '赠送/扣除积分')
    // Written as a negation so that NaN is refused along with 0 and negative numbers.
    if (!(point > 0)) refuse('积分必须大于0')
    // id can hold several ids with commas between them; empty parts, as in 3,,5, are left out. An
    // index of 1 adds the points and any other takes them off.
    for (const each of id.split(',').filter(Boolean))
      setPoints(visit, memberOf(visit.shop, each), index === 1 ? point : -point)
    return done({ status: 1 as const })
  },
  'BusinessAdjust/Jifenbl': (_ask, visit) => {
    const { shop } = needs(visit, '营业', '积分兑换')
    const { CashPercent, CashMaxNum } = pointsRules(shop)
    return done({ jifenbl: Number(CashPercent), CashMaxNum: Number(CashMaxNum) })
  },
  'BusinessAdjust/Yuejfdh': ({ jf, mid }, visit) => {
    needs(visit, '营业', '积分兑换')
    exchangePoints(visit, memberOf(visit.shop, mid), Number(jf))
    return done(1)
  },
  'BusinessAdjust/CouponSelectList': (_ask, visit) => {
    const { shop, at } = needs(visit, '赠送卡券', '活动管理')
    return done({ data: givableCoupons(shop, at) })
  },
  'BusinessAdjust/SendCoupForMember': ({ id, CoupId, Count }, visit) => {
    needs(visit, '赠送卡券')
    giveCoupon(visit, memberOf(visit.shop, id), CoupId, Number(Count))
    return done({ status: 1 as const })
  },
  'Member/GetCoupList': ({ memID }, visit) => {
    const { shop, at } = needs(visit, '会员管理')
    return done({ rows: { ds: couponsOf(shop, memberOf(shop, memID), at).map(issuedCoupon) } })
  },
  'BusinessAdjust/MemUnlock': setState(0),
  'BusinessAdjust/Memlock': setState(1),
  'BusinessAdjust/Memloss': setState(2),

  'RechargeMoney/SaveRechargeMoney': (ask, visit) => {
    // This answer puts the slip list under Result, the one for scanned payments directly under
    // data; callers depend on the difference.
    needs(visit, '营业', '会员充值')
    return done({ status: 1 as const, data: { Result: saveRecharge(ask, visit) } })
  },
  'Tea/ScanMoneySaveRechargeMoney': (ask, visit) => {
    needs(visit, '营业', '会员充值')
    return done({ status: 1 as const, data: saveRecharge(ask, visit) })
  },

  'Coupon/GetUserCouponListById': ({ MemID }, visit) => {
    const { shop, at } = needs(visit, '营业')
    return done({ ds: couponsOf(shop, memberOf(shop, MemID), at).map(issuedCoupon) })
  },
  'SystemSetup/getUserCashSys': (_ask, visit) => {
    const { shop } = needs(visit, '营业')
    return done({ ...pointsRules(shop), RefPoint: 0 })
  },
  'Coupon/FormTable': ({ BillCode, CardId }, visit) => {
    const { shop, at } = needs(visit, '营业')
    // The code alone is not enough: the coupon must also be in state 2 and belong to the card
    // presented.
    const coupon = coupons(shop).find(
      ({ BatchCode, StateType, member }) => BatchCode === BillCode && StateType === 2 && member.CardID === CardId
    )
    // The caller can tell three outcomes apart: rows is null when there is no such coupon, empty
    // when couponFault objects, and holds the coupon when it can be used. obj carries the reason
    // in the first two cases.
    if (!coupon) return done({ rows: null, obj: '优惠券不存在' })
    const fault = couponFault(shop, coupon, at)
    return done(fault ? { rows: [], obj: fault } : { rows: [issuedCoupon(coupon)], obj: '' })
  }
}
