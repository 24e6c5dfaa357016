/*
 * Shapes the answer with today's member figures into titled sections with tiles. The figures stand
 * in the first row of `ds`; the values taken from that row pass through `show`, with `amount` or
 * `count` around it to format money and sums. The rows of `ds1` add one tile each to the first
 * section. Nothing is kept between calls.
 */
import type { MemberFigures, Result } from '../../../contract'
import { roundMoney, summed } from '../../core/money'
import type { IconName } from '../../shared/kit/icons'

export type Today = Result<'Member/GetTodayMemberData'>

interface Tile {
  title: string
  icon: IconName
  /**
   * Money is text with two decimals and a count is a number; an empty text stands for figures that
   * are not there.
   */
  value: string | number
  unit: string
  /** How far its bar is filled, in percent. */
  share?: number
  isBad?: boolean
}
interface Section {
  title: string
  value: string | number
  unit: string
  tiles: Tile[]
}

const levelIcons: Record<string, IconName> = { 顶级会员: 'trophy', 普通会员: 'user', 散客: 'members' }
/**
 * Names are compared exactly, and one that is not listed gets the medal.
 */
const levelIcon = (name: string) => levelIcons[name] ?? 'medal'

/**
 * `|| 0` also catches NaN, which a difference becomes when one of its figures is undefined, so
 * that `0.00` is shown.
 */
const money = (amount: number) => roundMoney(amount || 0).toFixed(2)

/** What the overview shows of today's figures. */
export function sectionsOf(today: Today): Section[] {
  const figures = today.ds?.[0]
  // Keeps a missing row, shown as an empty text, apart from a row whose figure is 0.
  const show = <Value>(of: (figures: MemberFigures) => Value) => (figures ? of(figures) : '')
  const amount = (of: (figures: MemberFigures) => number) => show(each => money(of(each)))
  // a shop without members has no sums of them
  const count = (of: (figures: MemberFigures) => number) => show(each => summed(of(each)))
  // Normal and stopped members together are the total, and also the whole that the bars are
  // measured against.
  const all = summed(figures?.statenum, figures?.stateerrornum)
  // With 30 normal and 10 stopped members the shares are 75 and 25. A total of 0 gives 0 instead
  // of dividing by it, and the default stands in for an undefined part.
  const share = (part = 0) => (all ? (100 * part) / all : 0)
  return [
    {
      title: '会员总数',
      value: show(() => all),
      unit: '个',
      tiles: [
        {
          title: '正常会员',
          icon: 'user',
          value: count(({ statenum }) => statenum),
          unit: '个',
          share: share(figures?.statenum)
        },
        {
          title: '停用会员',
          icon: 'lock',
          value: count(({ stateerrornum }) => stateerrornum),
          unit: '个',
          share: share(figures?.stateerrornum),
          isBad: true
        },
        ...(today.ds1 ?? []).map(({ LevelName, Column1 }) => ({
          title: LevelName,
          icon: levelIcon(LevelName),
          value: Column1,
          unit: '个'
        }))
      ]
    },
    {
      title: '今日新增会员总数',
      value: count(({ addmemcount }) => addmemcount),
      unit: '个',
      tiles: [
        { title: '微信新增', icon: 'phone', value: '0', unit: '个' },
        { title: '手动新增', icon: 'edit', value: count(({ addmemcount }) => addmemcount), unit: '个' }
      ]
    },
    {
      title: '会员总余额',
      value: amount(({ yemoney }) => yemoney),
      unit: '元',
      tiles: [
        { title: '今日充值金额', icon: 'finance', value: amount(({ PayMoneys }) => PayMoneys), unit: '元' },
        { title: '今日充值次数', icon: 'refresh', value: count(({ rechargecount }) => rechargecount), unit: '次' },
        {
          title: '今日赠送金额',
          icon: 'gift',
          value: amount(({ RealMoneys, PayMoneys }) => RealMoneys - PayMoneys),
          unit: '元'
        },
        { title: '今日使用金额', icon: 'card', value: amount(({ paymoney }) => paymoney), unit: '元' },
        { title: '今日消费次数', icon: 'cart', value: count(({ paycount }) => paycount), unit: '次' }
      ]
    },
    {
      title: '会员卡券总数',
      value: count(({ couponcount }) => couponcount),
      unit: '张',
      tiles: [
        { title: '今日赠送数量', icon: 'gift', value: count(({ zscouponcount }) => zscouponcount), unit: '次' },
        { title: '今日使用数量', icon: 'check', value: count(({ usecouponcount }) => usecouponcount), unit: '次' }
      ]
    }
  ]
}
