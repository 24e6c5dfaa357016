import { dayText, minutesLater } from '../clock'
import type { Shop } from '../company'
import { openCard } from '../books/cards'
import { giveCoupon } from '../books/coupons'
import { memberOf, register, setCardState } from '../books/members'
import type { Deed } from '../visit'

/** The tea that 王清和 takes home now and then, for this much of the card; what the card has now is relied on. */
export const takenHome = { times: 3, price: 79 }
/** What 李明月 puts on the card, with what it earns. */
export const topUp = { money: 1000, bonus: 150, points: 50 }

/** Men and women in turn. */
const names =
  '陈思远 林若溪 黄子轩 张雨桐 刘景行 杨晓岚 吴振邦 徐婉清 马一诺 孙书瑶 朱怀瑾 郭玉洁 胡一鸣 罗文静 高云飞 梁诗涵 郑凯旋 宋佳宁 ' +
  '谢东升 许慧敏 唐宇航 邓丽华 韩建国 彭欣怡 曹俊杰 肖雅琴 曾国强 董海燕 田志明 袁梦琪 潘家豪 蒋玉兰 蔡少华 杜若兰 余成龙 叶知秋 ' +
  '于晓东 苏锦绣 程立新 丁香凝 魏子墨 卢静怡 吕思齐 姚木兰 任天行 沈青禾 姜尚志 钟灵秀'
const tags = ['', '爱喝绿茶', '商务宴请#and#包间', '老顾客', '', '爱喝岩茶#and#少糖']
const days = (count: number) => count * 24 * 60

/** The shop's members, in every state, as they were when these books were opened. */
export function fillCards(deed: Deed) {
  const { at } = deed
  const has = (
    Id: number,
    CardName: string,
    Mobile: string,
    Level: number,
    card: Partial<Parameters<typeof register>[1]> = {}
  ) => register(deed, { Id, CardName, Mobile, Level, ...card })
  const { times, price } = takenHome
  const spent = times * price
  const first = has(1, '王清和', '13900000001', 2, { Sex: 1, MemberTag: '老顾客' })
  openCard(deed, first, { money: 860 + spent, gift: 100, points: 5200 - spent, earned: 8200 - spent })
  openCard(deed, has(2, '李明月', '13900000002', 3, { YzType: 1 }), {
    money: 3200 - topUp.money,
    gift: 300 - topUp.bonus,
    points: 12000 - topUp.points
  })
  openCard(deed, has(3, '赵松', '13900000003', 1, { Sex: 1 }), { money: 20, points: 300 })
  openCard(deed, has(4, '钱多多', '13900000004', 4), { points: 80 })
  openCard(deed, has(5, '孙过期', '13900000005', 1, { PassDate: 20200101 }), { money: 66 })
  for (const coupon of [1, 2, 3]) giveCoupon(deed, first, coupon)
  openCard(deed, has(6, '湖畔设计院', '13900000006', 5, { Remark: '月结单位' }), { money: 3000 })

  for (const [index, name] of names.split(' ').entries()) {
    const lasts = index % 9 === 4 ? days(index - 10) : index % 9 === 8 ? days(400) : 0
    const card = has(7 + index, name, `1390000${String(1007 + index)}`, 1 + ((index * 7) % 3), {
      Sex: index % 2 ? 0 : 1,
      BirthdayYear: index % 4 ? 1966 + ((index * 5) % 38) : 0,
      BirthdayMonth: index % 4 ? 1 + (index % 12) : 0,
      BirthdayDay: index % 4 ? 1 + ((index * 7) % 28) : 0,
      MemberTag: tags[index % tags.length],
      PassDate: lasts ? Number(dayText(minutesLater(at, days(42) + lasts)).replaceAll('-', '')) : 0,
      Reminderdays: lasts ? 7 : 0,
      created: minutesLater(at, -days(((index * 37) % 500) + 1))
    })
    openCard(deed, card, { money: 200 + ((index * 130) % 1800), gift: (index % 5) * 20, points: (index * 170) % 4000 })
  }
}

/** Some cards were stopped or lost since. */
export function stopCards(deed: Deed) {
  for (const [id, state] of [
    [17, 1],
    [29, 2],
    [41, 1]
  ] as const)
    setCardState(deed, memberOf(deed.shop, id)!, state)
}

/** Members who come again and again; each shop has its own. */
export const regularOf = ({ id }: Shop, number: number) => 7 + ((number * 5 + id) % 47)
