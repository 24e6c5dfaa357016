import type { GoodsClass, GoodsItem } from '../../../contract'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { usePaged } from '../kit/paged'

/** What the goods list was last asked for. */
export interface GoodsFilter {
  /** -1: goods of every class. */
  searchGoodsClassId: number
  searchGoodsName: string
  pagesize: number
}

export const newGoodsFilter = (): GoodsFilter => ({ searchGoodsClassId: -1, searchGoodsName: '', pagesize: 10 })

/** The classes of the shop's goods, the first of them by the name of what it holds; nothing when they were refused. */
export async function loadClasses(): Promise<GoodsClass[] | undefined> {
  const answer = await post('goodsclass/GetListNoZero', {})
  if (answer.code === '0') {
    say.error(answer.result)
    return
  }
  const [first, ...others] = answer.result.rows
  return first ? [{ ...first, ClassName: '热销排行' }, ...others] : []
}

/** The goods of the chosen class whose name holds the typed text, page by page. */
export function useGoodsList(filter: GoodsFilter) {
  const { rows, state, show } = usePaged<GoodsItem>(async (page, size) => {
    const answer = await post('GoodsList/GetGoodsListNoZero', {
      page,
      rows: size,
      sort: '',
      order: '',
      CatelogId: Math.max(0, filter.searchGoodsClassId),
      searchKey: filter.searchGoodsName.trim()
    })
    if (answer.code === '1') return answer.result
    say.error(answer.result)
  }, filter.pagesize)

  const pause = newest(() => new Promise(resolve => setTimeout(resolve, 300)))
  void show()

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
    searchGoods
  }
}
