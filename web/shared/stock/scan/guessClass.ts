import type { GoodsClass } from '../../../../contract'

/** Which class goods belong to, by words in their name or category; the first word that fits decides. */
const words: readonly (readonly [className: string, words: string])[] = [
  ['茶叶礼盒', '茶叶礼盒 礼盒'],
  ['红茶', '金骏眉 正山小种 祁门 红茶'],
  ['绿茶', '龙井 碧螺春 毛尖 毛峰 绿茶'],
  ['黄茶', '君山银针 黄茶'],
  ['白茶', '白牡丹 寿眉 白茶'],
  ['乌龙茶', '铁观音 大红袍 岩茶 乌龙'],
  ['普洱茶', '普洱'],
  ['茶具', '盖碗 紫砂 公道杯 茶壶 茶杯 茶具'],
  ['饮料', '可乐 雪碧 矿泉水 果汁 奶茶 咖啡 饮料'],
  ['酒水', '白酒 啤酒 红酒 葡萄酒'],
  ['香烟', '香烟 卷烟']
]

/** The class of the shop that goods from a public database seem to belong to. */
export function guessClass(name: string, category: string, classes: readonly GoodsClass[]): GoodsClass | undefined {
  // a name of one character, or a number, would be found in almost anything
  const usable = classes.filter(({ ClassName }) => ClassName.trim().length > 1 && !/^\d+$/.test(ClassName.trim()))
  const named = (wanted: string) => usable.find(({ ClassName }) => ClassName.trim() === wanted)
  const kind = category.trim()
  const own = kind && named(kind)
  if (own) return own

  for (const [className, list] of words) {
    const isMeant = list.split(' ').some(word => (kind + name).includes(word))
    const found = isMeant && named(className)
    if (found) return found
  }
  const within = usable.filter(({ ClassName }) => [name, kind].some(text => text.includes(ClassName.trim())))
  return within.sort((one, other) => other.ClassName.trim().length - one.ClassName.trim().length)[0]
}
