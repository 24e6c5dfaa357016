/*
 * Builds the member reports from sales and recharges. Sales from earned and rows from recharges
 * are grouped by member, summed by consumed or recharged, and joined with the card's details from
 * about. The statistics answers do this once for the whole range, the detail answers hand the same
 * steps to periodPage as a function of a stretch, and the summary puts both sides next to each
 * member. The report on ways of payment goes by period and pay type instead of by member.
 */
import type { MemberReportsEndpoints, MemberSummary, PayTypeCode, RechargeWays } from '../../../contract'
import { billsOf } from '../books/bills'
import { owed } from '../books/debts'
import { cents } from '../books/fees'
import { levelOf, memberOf, members, type Member } from '../books/members'
import { daysOf, liesIn, type Period, type Stretch } from '../books/periods'
import { grouped, isAnything, sum, total } from '../books/sums'
import { businessPeriods, earned, recharges, type Recharged, type Sale } from '../books/turnover'
import { timeText } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import { pageOf, periodPage } from './paging'
import { has } from './search'
import type { Answers } from './types'

interface MembersAsk {
  levelname?: string
  vipname: string
}
/**
 * An empty or missing levelname means any level; otherwise the level's name has to match exactly.
 * Both groupings and the summary filter through this, so the same ask picks the same members in
 * each report.
 */
const isMeant = (shop: Shop, member: Member, { levelname, vipname }: MembersAsk) =>
  (!levelname || levelOf(shop, member).LevelName === levelname) &&
  has([member.CardName, member.Mobile, member.CardID], vipname)

const about = (shop: Shop, member: Member) => ({
  vipname: member.CardName,
  cardid: member.CardID,
  mobile: member.Mobile,
  levelname: levelOf(shop, member).LevelName
})

/**
 * Adds up one member's sales. discount puts the three reductions spyh, fhyh and fwyh together,
 * while the other reductions keep a column each.
 */
const consumed = (sold: Sale[]) => ({
  phrasemoney: total(sold, ({ spje }) => spje),
  roommoney: total(sold, ({ bjje }) => bjje),
  servicemoney: total(sold, ({ fwje }) => fwje),
  discount: total(sold, ({ spyh, fhyh, fwyh }) => spyh + fhyh + fwyh),
  discountpoint: total(sold, ({ jfdx }) => jfdx),
  djqmoney: total(sold, ({ djq }) => djq),
  yhmoney: total(sold, ({ sdyh }) => sdyh),
  discountactivity: total(sold, ({ hdyh }) => hdyh),
  mdmoney: total(sold, ({ mdje }) => mdje),
  gdmoney: total(sold, ({ gdje }) => gdje),
  realphrasemoney: total(sold, ({ turnover }) => turnover),
  xfcount: total(sold, ({ jzds }) => jzds)
})

/** The members who had or paid something, each with what it came to. */
const consumers = (shop: Shop, stretch: Stretch, ask: MembersAsk) =>
  grouped(earned(shop, stretch), ({ settlement }) => settlement.charged.memberId).flatMap(([id, sold]) => {
    // Sales are grouped by the memberId they were charged to, so those without a member form a
    // group too. memberOf finds nobody for it and the group drops out here.
    const member = memberOf(shop, id)
    return member && isMeant(shop, member, ask) ? [{ member, sold, sums: consumed(sold) }] : []
  })

function recharged(rows: Recharged[]) {
  // count is negative on a row that takes a recharge back, so a recharge and its undoing in the
  // same stretch come to 0. The average is then 0 instead of a division by zero. With 300 paid in
  // 2 recharges it is 150.
  const czcount = total(rows, ({ count }) => count)
  const [paymoney, zsmoney] = [total(rows, ({ money }) => money), total(rows, ({ bonus }) => bonus)]
  return {
    paymoney,
    realmoney: cents(paymoney + zsmoney),
    zsmoney,
    czcount,
    avgmoney: czcount && cents(paymoney / czcount)
  }
}
/** The members whose cards were charged, or lost such a charge again, each with what it came to. */
const rechargers = (shop: Shop, stretch: Stretch, ask: MembersAsk) =>
  grouped(recharges(shop, stretch), ({ member }) => member)
    .map(([member, rows]) => ({ member, rows, sums: recharged(rows) }))
    .filter(({ member, sums }) => isMeant(shop, member, ask) && isAnything(sums))

function waysIn(shop: Shop, period: Period): RechargeWays {
  const made = recharges(shop, period)
  const by = (code: PayTypeCode) => {
    // Math.sign makes a count out of the amounts: 1 for money taken, 0 where this way was not
    // used, -1 for money given back. Amounts of 100, -100 and 50 give a sum of 50 and a count of
    // 1.
    const parts = made.map(({ paid }) => paid[code] ?? 0)
    return [sum(parts), sum(parts.map(Math.sign))] as const
  }
  // The pairs are taken by position, so the order of the calls has to follow the order of the
  // names.
  const [[paycash, cashcount], [payunion, unioncount], [paywx, wxcount], [payzfb, zfbcount]] = [
    by(0),
    by(1),
    by(2),
    by(3)
  ]
  return { dt: period.label, paycash, cashcount, payunion, unioncount, paywx, wxcount, payzfb, zfbcount }
}

export const memberReportsAnswers: Answers<MemberReportsEndpoints> = {
  'Report/Get_VIP_HZ': (ask, visit) => {
    const { shop } = needs(visit, '查看会员报表')
    const days = daysOf(shop, ask)
    // Both maps are built for everybody, because the ask is applied once, to the member list
    // below. They are keyed by the member object itself, so the lookups work only while the books
    // hand out the same object each time.
    const everybody = { vipname: '' }
    const consumption = new Map(consumers(shop, days, everybody).map(({ member, sums }) => [member, sums]))
    const onCards = new Map(rechargers(shop, days, everybody).map(({ member, sums }) => [member, sums]))
    // owed is asked first: settled! is read just for bills that still owe something, which
    // therefore have been settled. The day that counts is the day of settlement.
    const hung = billsOf(shop).filter(bill => owed(bill) && liesIn(bill.settled!.at, days))
    const { data, recordcount } = pageOf(
      members(shop).filter(member => isMeant(shop, member, ask)),
      ask
    )
    // Runs for the members of the page only. Somebody who neither paid nor recharged in these days
    // still gets a row, with zeros from the defaults. money and point are what the member has now,
    // whatever days were asked for.
    const realdata = data.map((member): MemberSummary => {
      const { vipname: cardname, ...card } = about(shop, member)
      const { realphrasemoney = 0, xfcount = 0 } = consumption.get(member) ?? {}
      const { paymoney = 0, zsmoney = 0, czcount = 0 } = onCards.get(member) ?? {}
      return {
        ...card,
        cardname,
        money: cents(member.Money + member.GiftMoney),
        point: member.Point,
        // what is still owed of it
        gdmoney: total(hung, bill => (bill.memberId === member.Id ? owed(bill) : 0)),
        czmoney: paymoney,
        zsmoney,
        czcount,
        xfmoney: realphrasemoney,
        xfcount
      }
    })
    return done({ realdata, recordcount })
  },

  'Report/GetMemCardXF_TJ': (ask, visit) => {
    const { shop } = needs(visit, '查看消费统计')
    const realdata = consumers(shop, daysOf(shop, ask), ask).map(({ member, sold, sums }) => {
      // Takes the last row in the order earned gives them, passing over rows whose jzds is 0. This
      // is the latest date only as long as those rows run from old to new.
      const last = sold.findLast(({ jzds }) => jzds)
      return { ...about(shop, member), ...sums, lastcheckoutdate: last ? timeText(last.at) : '' }
    })
    return done({ realdata })
  },
  'Report/GetMemCardXF_MX': (ask, visit) => {
    const { shop } = needs(visit, '查看消费统计')
    const rowsIn = (period: Stretch) =>
      consumers(shop, period, ask).map(({ member, sums }) => ({ vipcard: member.Id, ...about(shop, member), ...sums }))
    // The rows are keyed by the member's Id, since two members may have the same name.
    return periodPage(shop, ask, ({ vipcard }) => vipcard, rowsIn)
  },

  'Report/GetMemCardCZ_TJ': (ask, visit) => {
    const { shop } = needs(visit, '会员报表/查看充值统计')
    const realdata = rechargers(shop, daysOf(shop, ask), ask).map(({ member, rows, sums }) => {
      // An undoing carries the same made as the recharge it takes back, so both are skipped. For
      // recharges A and B and the undoing of B, undone holds B's made and last is A. If nothing
      // else remains, the time is an empty text.
      const undone = rows.flatMap(({ made, count }) => (count < 0 ? made : []))
      const last = rows.findLast(({ made }) => !undone.includes(made))
      return { ...about(shop, member), ...sums, lastcreatetime: last ? timeText(last.at) : '' }
    })
    return done({ realdata })
  },
  'Report/GetMemCardCZ_MX': (ask, visit) => {
    const { shop } = needs(visit, '会员报表/查看充值统计')
    const rowsIn = (period: Stretch) =>
      rechargers(shop, period, ask).map(({ member, sums }) => ({ vipcard: member.Id, ...about(shop, member), ...sums }))
    return periodPage(shop, ask, ({ vipcard }) => vipcard, rowsIn)
  },
  'Report/GetMemCardCZFS': (ask, visit) => {
    const { shop } = needs(visit, '查看充值方式统计')
    // Gives one row for each business period, even when nothing was recharged in it; the sums and
    // counts are then 0.
    return done({ realdata: businessPeriods(shop, ask).map(period => waysIn(shop, period)) })
  }
}
