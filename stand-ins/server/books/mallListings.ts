import { mallCategory, type Json, type MallListing, type MallShopProfile, type StoredPicture } from '../../../contract'
import { company, keptTogether, nextId, kept, type Shop } from '../company'
import { picture } from '../pictures'
import { refuse } from '../visit'
import { cents } from './fees'
import { isInForce, mallActivities } from './marketing'
import { goodsOf, stockroom } from './stock'

/** What suppliers offer in the mall, and what their shops there say of them. */

/** Goods of the supplier under a name for buyers. */
export interface Offer {
  /** Of the link between both. */
  Id: number
  goods_id: number
  name: string
  /** What the supplier gets for each unit that is sold on shared terms; none: it has to be bought. */
  ShareMoney?: number
}

export interface Listing extends Pick<
  MallListing,
  'Id' | 'GoodsName' | 'Class' | 'GoodClass' | 'Brand' | 'State' | 'CoverImage' | 'ImagesList'
> {
  shop: Shop
  created: Date
  /** Its place among the listings. */
  Sort: number
  /** Per cent of the price. */
  Yongjin: number
  /** What of each unit is paid at first; none: all of it. */
  Yufumoney?: number
  /** HTML: the description, and the notes on ordering. */
  text: string
  notes: string
  /** The templates that they came from. */
  from: { text?: number; notes?: number }
  offers: Offer[]
}

interface Profile extends Omit<MallShopProfile, 'Logo'> {
  logo: StoredPicture[]
  /** The names of its categories. */
  categories: string[]
  Brand: string
  Ascription: string
  province: string
  city: string
}

export const usualNotes =
  '<h3>订购须知</h3><ul><li>现货24小时内发货，全国包邮</li><li>签收时请当面验货，破损请在两天内申请售后</li></ul>'

const profiles: Record<number, () => Profile> = {
  9: () => ({
    CompName: '山岚供应链',
    Title: '产区直采，茶楼专供',
    Introduction: '十二个产区的当季好茶，配齐茶点、礼盒与包装',
    Detailed:
      '<h2>关于我们</h2><p>每年春天在<strong>狮峰、桐木关、凤凰山</strong>驻点收茶，先试泡再入库。</p><ul><li>每批附检测报告</li><li>开封不满意可退</li></ul>',
    logo: [picture('logo-shanlan')],
    categories: ['茶类', '百货', '服务'],
    Brand: '山岚',
    Ascription: '杭州',
    province: '浙江省',
    city: '杭州市'
  }),
  10: () => ({
    CompName: '清窑茶器',
    Title: '景德镇手作茶器',
    Introduction: '日常好用的壶、杯与茶台',
    Detailed: '<p>自有柴窑，一器一检。</p>',
    logo: [],
    categories: ['茶具'],
    Brand: '清窑',
    Ascription: '景德镇',
    province: '江西省',
    city: '景德镇市'
  }),
  11: () => ({
    CompName: '合木空间',
    Title: '茶楼整店配齐',
    Introduction: '麻将机、家具、设备，到设计与施工',
    Detailed: '',
    logo: [],
    categories: ['装修', '麻将机', '家具', '设备', '百货', '服务', '二手回收'],
    Brand: '合木',
    Ascription: '湖州',
    province: '浙江省',
    city: '湖州市'
  })
}

/** How a supplier shows itself; none for a tea house. */
export const profileOf = kept(({ id }) => profiles[id]?.())

type Offered = [Class: string, GoodClass: string, goods: string[], more?: Partial<Listing> & { name?: string }]

const prepaid = (Yufumoney: number) => ({ Yufumoney })
const pictured = (key: string) => ({
  CoverImage: JSON.stringify(picture(`${key}-1`).url),
  ImagesList: JSON.stringify([picture(`${key}-1`), picture(`${key}-2`)])
})

/** The names of goods, each a variant; a listing without a name of its own has that of its goods. */
const offered: Record<number, () => Offered[]> = {
  9: () => [
    [
      '茶类',
      '绿茶',
      ['明前龙井250g'],
      {
        text: '<h2>狮峰明前</h2><p>清明前采摘，豆香明显，<strong>三泡仍甜</strong>。</p><ol><li>水温85度</li><li>先注水后投茶</li></ol>',
        CoverImage: JSON.stringify(picture('longjing-cover').url),
        ImagesList: JSON.stringify([picture('longjing-1'), picture('longjing-2')])
      }
    ],
    [
      '茶类',
      '绿茶',
      ['安吉白茶200g'],
      {
        ...prepaid(60),
        // as other editors write
        text: '<div>白叶一号，<span style="color:#c00">今年新茶</span></div><div>附检测报告</div><table><tbody><tr><td>产地</td><td>安吉溪龙</td></tr></tbody></table><script>document.title="x"</script>'
      }
    ],
    ['茶类', '绿茶', ['洞庭碧螺春250g']],
    ['茶类', '绿茶', ['黄山毛峰250g']],
    ['茶类', '花茶', ['茉莉花茶250g']],
    ['茶类', '红茶', ['正山小种250g'], prepaid(50)],
    ['茶类', '红茶', ['滇红金针200g']],
    ['茶类', '红茶', ['祁门红茶250g'], { State: 2, ...pictured('qimen') }],
    ['茶类', '乌龙茶', ['高山乌龙300g']],
    ['茶类', '乌龙茶', ['武夷大红袍250g'], prepaid(0)],
    ['茶类', '乌龙茶', ['凤凰单丛250g']],
    ['茶类', '乌龙茶', ['安溪铁观音500g']],
    ['茶类', '白茶', ['福鼎白牡丹350g']],
    ['茶类', '普洱茶', ['熟普七子饼357g']],
    ['茶类', '普洱茶', ['生普沱茶100g'], { State: 2 }],
    ['茶类', '茶叶礼盒', ['明前双罐礼盒']],
    ['茶类', '茶叶礼盒', ['四季茶礼']],
    [
      '茶类',
      '绿茶',
      ['明前龙井250g', '安吉白茶200g', '洞庭碧螺春250g', '黄山毛峰250g'],
      { name: '江南绿茶系列 茶楼装', Brand: '云上春', from: { text: 951, notes: 961 } }
    ],
    ['茶类', '红茶', ['正山小种250g', '滇红金针200g'], { name: '罐装红茶系列 茶楼装', Brand: '云上春' }],
    [
      '茶类',
      '乌龙茶',
      ['高山乌龙300g', '武夷大红袍250g', '凤凰单丛250g', '安溪铁观音500g'],
      { name: '岩茶乌龙系列 茶楼装', Brand: '老枞记' }
    ],
    ['茶类', '白茶', ['福鼎白牡丹350g', '熟普七子饼357g'], { name: '饼茶收藏系列 茶楼装', Brand: '老枞记' }],
    ['茶类', '茶叶', ['茉莉花茶250g', '黄山毛峰250g', '安溪铁观音500g'], { name: '口粮茶 大袋实惠装' }],
    ['茶类', '袋泡茶', ['茉莉花茶250g'], { name: '茉莉花茶 待客袋泡', Brand: '云上春' }],
    ['茶类', '茶叶', ['滇红金针200g', '安溪铁观音500g'], { name: '开业茶样 任选一款' }],
    ['百货', '小商品', ['花生酥180g', '手剥松子200g', '桂花糕16枚装'], { name: '云仓茶点 共享铺货' }],
    ['百货', '小商品', ['密封茶罐']],
    ['百货', '小商品', ['手提礼袋', '烫金贺卡'], { name: '礼品包装配件' }],
    ['服务', '茶艺培训', ['上门茶艺课'], prepaid(200)],
    ['茶类', '红茶', ['祁门红茶250g'], { name: '祁门红茶 秋季预售', State: 3, ...pictured('qimen') }],
    ['茶类', '花茶', ['茉莉花茶250g'], { name: '茉莉花茶 七窨', State: 4, ...pictured('moli') }],
    ['茶类', '普洱茶', ['生普沱茶100g'], { name: '生普小沱 品鉴装', State: 0 }],
    ['茶类', '黑茶', [], { name: '安化黑茶 筹备中', State: 0 }]
  ],
  10: () => [
    ['茶具', '茶碗', ['白瓷盖碗150ml']],
    ['茶具', '茶壶', ['朱泥西施壶180ml'], prepaid(100)],
    ['茶具', '茶壶', ['青瓷提梁壶600ml']],
    ['茶具', '茶杯', ['玻璃公道杯300ml']],
    ['茶具', '茶杯', ['影青品茗杯六只装', '建盏主人杯'], { name: '清窑品茗杯' }],
    ['茶具', '茶盘', ['竹制茶盘60cm']],
    ['茶具', '茶台', ['乌金石茶台80cm'], prepaid(300)],
    ['茶具', '茶盘', ['茶道六君子']],
    ['茶具', '开水壶', ['静音电陶炉', '玻璃煮茶壶1L', '铸铁壶1.2L'], { name: '煮茶三件 可单选' }]
  ],
  11: () => [
    ['麻将机', '机麻套装', ['静音四口麻将机', '折叠麻将机'], { name: '茶楼麻将机 包安装', ...prepaid(500) }],
    ['麻将机', '机芯', ['麻将机机芯']],
    ['麻将机', '机麻台布', ['加厚麻将机台布']],
    ['麻将机', '净化灯', ['桌面净化灯']],
    ['家具', '椅子', ['榆木圈椅']],
    ['家具', '椅子', ['藤编茶椅']],
    ['家具', '沙发', ['布艺双人沙发']],
    ['家具', '桌子', ['老榆木茶桌'], prepaid(600)],
    ['设备', '电器', ['迷你消毒柜']],
    ['设备', '收银设备', ['双屏收银机']],
    ['设备', '智能设备', ['智能插座']],
    ['设备', '电器', ['恒温饮水机']],
    ['百货', '日用品', ['棉麻茶巾十条装']],
    ['百货', '日用品', ['一次性拖鞋50双']],
    ['百货', '酒水', ['桂花米酒500ml']],
    ['百货', '饮料', ['苏打水24瓶装']],
    ['装修', '新风', ['包间新风安装'], prepaid(1000)],
    ['装修', '设计', ['茶楼空间设计'], prepaid(1500)],
    ['装修', '施工', ['吊顶翻新']],
    ['服务', '员工培训', ['店长管理课']],
    ['服务', '营销培训', ['开业营销陪跑']],
    ['服务', '人员招聘', ['茶艺师招聘']]
  ]
}

/** These tea houses may have without buying them. */
const sharedAt: Record<string, number> = { 花生酥180g: 14, 手剥松子200g: 28, 桂花糕16枚装: 24 }

function listed(shop: Shop, [Class, GoodClass, names, more = {}]: Offered, Sort: number): Listing {
  const offers = names.map(GoodsName => {
    const goods = stockroom(shop).goods.find(each => each.GoodsName === GoodsName)!
    return { Id: nextId(), goods_id: goods.Id, name: GoodsName, ShareMoney: sharedAt[GoodsName] }
  })
  const { name: GoodsName = names[0]!, ...rest } = more
  return {
    Id: nextId(),
    shop,
    GoodsName,
    Class,
    GoodClass,
    Brand: profileOf(shop)!.Brand,
    State: 1,
    created: new Date(2026, 8, 1 + (Sort % 28), 10, Sort),
    Sort,
    Yongjin: 5,
    CoverImage: null,
    ImagesList: null,
    text: `<p>${GoodsName}，茶楼批发价供应。</p>`,
    notes: usualNotes,
    from: {},
    offers,
    ...rest
  }
}

/** Of all suppliers, in every state. */
export const listings = keptTogether(({ shops }): Listing[] =>
  shops.flatMap(shop => (offered[shop.id]?.() ?? []).map((each, index) => listed(shop, each, index + 1)))
)

const listingOf = (id: number) =>
  listings(company.shops[0]!).find(({ Id }) => Id === Number(id)) ?? refuse('商品不存在')

/** Only what is on sale can be looked at and bought. */
export function onSale(id: number) {
  const listing = listingOf(id)
  return listing.State === 1 ? listing : refuse(`${listing.GoodsName}已经下架`)
}

export const offerOf = (listing: Listing, goodsId: number) =>
  listing.offers.find(({ goods_id }) => goods_id === Number(goodsId)) ?? refuse(`${listing.GoodsName}没有这个规格`)

/** How many there are: of a package, as many as its contents allow; lessons don't run out. */
export function inStock(shop: Shop, id: number): number {
  const { contents, isKcjs, StockNum } = goodsOf(shop, id)
  if (contents) return Math.min(...contents.map(([content, count]) => Math.floor(inStock(shop, content) / count)))
  return isKcjs ? StockNum : 99
}

/** What a variant costs now, by the lowest price of the supplier's activities, and how many there are. */
export function offerNow({ shop }: Listing, { goods_id }: Offer, at: Date) {
  const { Price, GoodsName, GoodsType, sold } = goodsOf(shop, goods_id)
  const prices = mallActivities(shop)
    .filter(activity => isInForce(activity, at))
    .filter(({ ActInfo3 }) => ActInfo3 === 'true' || ActInfo3.split(',').includes(String(goods_id)))
    .map(({ ActName, Sendway, ActInfo1 }) => ({
      ActivityName: ActName,
      ActivityPrice: Math.max(0, cents(Number(Sendway) ? Price - Number(ActInfo1) : (Price * Number(ActInfo1)) / 10))
    }))
    .sort((one, other) => one.ActivityPrice - other.ActivityPrice)
  const [{ ActivityName, ActivityPrice } = { ActivityName: '', ActivityPrice: Price }] = prices
  return { GoodsName, GoodsType, Price, ActivityPrice, ActivityName, StockNum: inStock(shop, goods_id), sold }
}

/** Whether a listing lies in a category, by whatever name either of them knows it. */
export const isInCategory = ({ Class }: Listing, wanted: string) =>
  !wanted || Class === wanted || (!!mallCategory(Class) && mallCategory(Class) === mallCategory(wanted))

/** JSON in a text, as records carry HTML. */
export const htmlText = (html: string): Json<string> | null => (html ? JSON.stringify(html) : null)
