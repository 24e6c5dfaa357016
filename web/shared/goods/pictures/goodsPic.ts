import { shownText } from '../../../core/text'
import { pictureHost, shownAddress } from '../../picture/store'
import { teaIcon } from './builtIn'

const folder = '固定茶叶图片'

/** How goods remember that a built-in picture stands for them. */
export const teaStoredUrl = (number: number) => `https://${pictureHost}/${folder}/${number}.png`

const builtIn = new RegExp(`(?:${folder}|${encodeURIComponent(folder)})/(\\d+)\\.png`, 'i')

/** The built-in picture that shows what a name speaks of; the first row that knows a word of it counts. */
const shows: readonly (readonly [picture: number, words: string])[] = [
  [22, '小青柑 柑普 新会柑'],
  [6, '白毫银针 银针'],
  [5, '白牡丹 寿眉 白茶'],
  [20, '杭白菊 胎菊 贡菊 菊花'],
  [10, '玫瑰'],
  [24, '柠檬'],
  [4, '果盘 水果拼 西瓜 哈密瓜 鲜果'],
  [3, '拿铁 卡布奇诺 卡布 摩卡'],
  [11, '咖啡 美式 浓缩 澳白'],
  [17, '铁观音 大红袍 肉桂 水仙 岩茶 乌龙'],
  [18, '普洱 熟普 生普'],
  [8, '金骏眉 正山小种 祁门 滇红 红茶'],
  [14, '洛神 玫瑰茄 水果茶 花果'],
  [15, '龙井 碧螺春'],
  [1, '毛尖 雀舌 竹叶青 毛峰 绿茶'],
  [23, '工夫茶'],
  [21, '白开水 矿泉水 纯净水'],
  [2, '蜂蜜茶 柚子茶 花草茶']
]

/** The address of the picture to show for goods: their own, or one that fits their name; an empty text for none. */
export function goodsPic(stored: string | null | undefined, name: string | null): string {
  const address = shownText(stored).trim()
  if (address && !['null', 'undefined'].includes(address) && !address.includes('ava.jpg'))
    return teaIcon(Number(builtIn.exec(address)?.[1])) || shownAddress(address)
  const [picture = 0] = shows.find(([, words]) => words.split(' ').some(word => shownText(name).includes(word))) ?? []
  return teaIcon(picture)
}
