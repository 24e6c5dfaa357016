import type { MemberReportsEndpoints, MemberSummary, PayTypeCode, RechargeWays } from '../../../contract'
import { cents } from '../books/fees'
import { levelOf, memberOf, members, type Member } from '../books/members'
import { daysOf, type Period, type Stretch } from '../books/periods'
import { grouped, isAnything, total } from '../books/sums'
import { businessPeriods, sales, standingRecharges, type Sale } from '../books/turnover'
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
const isMeant = (shop: Shop, member: Member, { levelname, vipname }: MembersAsk) =>
  (!levelname || levelOf(shop, member).LevelName === levelname) &&
  has([member.CardName, member.Mobile, member.CardID], vipname)

const about = (shop: Shop, member: Member) => ({
  vipname: member.CardName,
  cardid: member.CardID,
  mobile: member.Mobile,
  levelname: levelOf(shop, member).LevelName
})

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

/** The members who paid for something, each with what it came to. */
const consumers = (shop: Shop, stretch: Stretch, ask: MembersAsk) =>
  grouped(sales(shop, stretch), ({ settlement }) => settlement.charged.memberId).flatMap(([id, sold]) => {
    const member = memberOf(shop, id)
    const sums = consumed(sold)
    return member && isMeant(shop, member, ask) && isAnything(sums) ? [{ member, sold, sums }] : []
  })

type Recharge = ReturnType<typeof standingRecharges>[number]
function recharged(made: Recharge[]) {
  const [money, zsmoney] = [total(made, ({ money }) => money), total(made, ({ bonus }) => bonus)]
  return { realmoney: cents(money + zsmoney), zsmoney, czcount: made.length, avgmoney: cents(money / made.length) }
}
const rechargers = (shop: Shop, stretch: Stretch, ask: MembersAsk) =>
  grouped(standingRecharges(shop, stretch), ({ member }) => member).filter(([member]) => isMeant(shop, member, ask))

function waysIn(shop: Shop, period: Period): RechargeWays {
  const made = standingRecharges(shop, period)
  const by = (code: PayTypeCode) => {
    const parts = made.map(({ paid }) => paid[code] ?? 0).filter(Boolean)
    return [total(parts, part => part), parts.length] as const
  }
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
    const { shop } = needs(visit, '3:2:0')
    const days = daysOf(shop, ask)
    const everybody = { vipname: '' }
    const consumption = new Map(consumers(shop, days, everybody).map(({ member, sums }) => [member, sums]))
    const recharges = new Map(rechargers(shop, days, everybody))
    const { data, recordcount } = pageOf(
      members(shop).filter(member => isMeant(shop, member, ask)),
      ask
    )
    const realdata = data.map((member): MemberSummary => {
      const { vipname: cardname, ...card } = about(shop, member)
      const { gdmoney = 0, realphrasemoney = 0, xfcount = 0 } = consumption.get(member) ?? {}
      const made = recharges.get(member) ?? []
      return {
        ...card,
        cardname,
        money: cents(member.Money + member.GiftMoney),
        point: member.Point,
        gdmoney,
        czmoney: total(made, ({ money }) => money),
        zsmoney: total(made, ({ bonus }) => bonus),
        czcount: made.length,
        xfmoney: realphrasemoney,
        xfcount
      }
    })
    return done({ realdata, recordcount })
  },

  'Report/GetMemCardXF_TJ': (ask, visit) => {
    const { shop } = needs(visit, '3:2:1')
    const realdata = consumers(shop, daysOf(shop, ask), ask).map(({ member, sold, sums }) => {
      const last = sold.findLast(({ bill, settlement }) => bill.settled === settlement)
      return { ...about(shop, member), ...sums, lastcheckoutdate: last ? timeText(last.at) : '' }
    })
    return done({ realdata })
  },
  'Report/GetMemCardXF_MX': (ask, visit) => {
    const { shop } = needs(visit, '3:2:1')
    const rowsIn = (period: Stretch) =>
      consumers(shop, period, ask).map(({ member, sums }) => ({ vipcard: member.Id, ...about(shop, member), ...sums }))
    return periodPage(shop, ask, ({ vipcard }) => vipcard, rowsIn)
  },

  'Report/GetMemCardCZ_TJ': (ask, visit) => {
    const { shop } = needs(visit, '3:2:2')
    const realdata = rechargers(shop, daysOf(shop, ask), ask).map(([member, made]) => ({
      ...about(shop, member),
      ...recharged(made),
      paymoney: total(made, ({ money }) => money),
      lastcreatetime: timeText(made.at(-1)!.at)
    }))
    return done({ realdata })
  },
  'Report/GetMemCardCZ_MX': (ask, visit) => {
    const { shop } = needs(visit, '3:2:2')
    const rowsIn = (period: Stretch) =>
      rechargers(shop, period, ask).map(([member, made]) => ({
        vipcard: member.Id,
        ...about(shop, member),
        ...recharged(made)
      }))
    return periodPage(shop, ask, ({ vipcard }) => vipcard, rowsIn)
  },
  'Report/GetMemCardCZFS': (ask, visit) => {
    const { shop } = needs(visit, '3:2:3')
    return done({ realdata: businessPeriods(shop, ask).map(period => waysIn(shop, period)) })
  }
}
