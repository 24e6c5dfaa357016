import type { Ask, Envelope, GoodsClass, GoodsItem, SideItem } from '../../../contract'
import { accepted } from '../../core/accepted'
import { inForm, withNumbers } from '../../core/inForm'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { usePaged } from '../kit/paged'
import type { Gap } from '../kit/pageList'
import { inRows } from '../list/inRows'
import { rowsOf } from '../list/pageOf'

/** What the goods list was last asked for. */
export interface GoodsFilter {
  /** -1: goods of every class. */
  searchGoodsClassId: number
  searchGoodsName: string
  pagesize: number
  /** The shown page, for a list that opens on the page where it was left. */
  page?: number
}

export const newGoodsFilter = (): GoodsFilter => ({ searchGoodsClassId: -1, searchGoodsName: '', pagesize: 10 })

/** What every list of goods is asked, whatever its endpoint. */
export type GoodsAsk = Ask<'GoodsList/GetGoodsListNoZero'>

export type ListedGoods = Pick<GoodsItem, 'Id' | 'ClassName' | 'GoodsName' | 'Price' | 'StockNum' | 'MeasureUnit'>

const form: Partial<ListedGoods> = { GoodsName: '', Price: 0, StockNum: 0, MeasureUnit: '' }
const codes = ['GoodsType', 'isKcjs', 'ispz', 'isPeiping', 'IsDiscount', 'IsGiftMoney', 'Ishare', 'HavePeiPing']

/** Goods as a list offers them, also where the server leaves a field empty or writes a code as text. */
export const offered = <Goods extends ListedGoods>(goods: Goods) =>
  withNumbers(inForm(goods, form as Partial<Goods>), codes)

/** Where a list gets its goods, and what it shows of them. */
export interface GoodsSource<Goods extends ListedGoods> {
  load: (ask: GoodsAsk) => Promise<Envelope<{ rows: Goods[]; total: number }>>
  /** By default the price that customers pay; what goods cost has more decimals. */
  price?: (goods: Goods) => number
  /** By default the number with its unit. */
  stock?: (goods: Goods) => string
  /** Nothing is left of it. */
  isOut?: (goods: Goods) => boolean
  /** The small marks behind the name, each with whether it holds. */
  marks?: (goods: Goods) => Record<string, unknown>
  placeholder?: string
  /** What the list is called: "可选消费商品" without one. */
  title?: string
  /** Page sizes to choose from; none without them. */
  sizes?: number[]
  /** The pager also tells the number of goods, and jumps. */
  jumps?: boolean
  /** Links to single pages in its place, with this mark for the last gap. */
  links?: Gap
  /** Another value than before: the goods have changed, and the shown page is read anew. */
  version?: number
}

/** The first class stands for what is sold most, and is called so. */
export const withBestSellers = ([first, ...others]: readonly GoodsClass[]): GoodsClass[] =>
  first ? [{ ...first, ClassName: '热销排行' }, ...others] : []

/** The classes of the shop's goods; nothing when there is no answer. */
export async function loadClasses(): Promise<GoodsClass[] | undefined> {
  const answer = await accepted(post('goodsclass/GetListNoZero', {}))
  return answer && withBestSellers(rowsOf(answer.result))
}

/** What can go with these goods; nothing when there is no answer. */
export async function loadSides(gId: number): Promise<SideItem[] | undefined> {
  const answer = await accepted(post('GoodsList/getPeiping', { gId, ispei: 1 }))
  return answer && rowsOf(answer.result).map(offered)
}

const askFor = (filter: GoodsFilter, page: number, rows: number): GoodsAsk => ({
  page,
  rows,
  sort: '',
  order: '',
  CatelogId: Math.max(0, filter.searchGoodsClassId),
  searchKey: filter.searchGoodsName.trim()
})

/**
 * Asks for the page on which a list will open, beside whatever else it needs. Gives the answer to the list's first request,
 * once, or nothing where that is another one by then.
 */
export function askAhead<Answer>(filter: GoodsFilter, load: (ask: GoodsAsk) => Promise<Answer>) {
  const asked = askFor(filter, filter.page ?? 1, filter.pagesize)
  let answer: Promise<Answer> | undefined = load(asked)
  // the list tells of a failure, if it ever opens
  answer.catch(() => {})
  return (ask: GoodsAsk) => {
    const own = JSON.stringify(ask) === JSON.stringify(asked) ? answer : undefined
    answer = undefined
    return own
  }
}

/** The goods of the chosen class whose name holds the typed text, page by page. */
export function useGoodsList<Goods extends ListedGoods>(filter: GoodsFilter, load: GoodsSource<Goods>['load']) {
  const { rows, state, show } = usePaged<Goods>(async (page, size) => {
    if (filter.page) filter.page = page
    return (await accepted(inRows(load(askFor(filter, page, size)), offered)))?.result
  }, filter.pagesize)

  const pause = newest(() => new Promise(resolve => setTimeout(resolve, 300)))
  void show(filter.page)

  function searchGoods() {
    pause.drop()
    void show(1)
  }

  return {
    rows,
    state,
    turn(page: number, size: number) {
      filter.pagesize = size
      void show(page, size)
    },
    chooseClass(id: number) {
      filter.searchGoodsClassId = id
      searchGoods()
    },
    /** Searches once the typing has paused. */
    typeName(name: string) {
      filter.searchGoodsName = name
      void pause().then(() => show(1))
    },
    searchGoods,
    reload: () => void show()
  }
}
