import { computed, ref } from 'vue'
import type { MallGoodsQuery } from '../../../contract'
import { post } from '../../core/requests'
import { useList } from '../../shared/list/useList'

/** "所有" filters by nothing. */
export const everything = '所有'
const filterOf = (chosen: string) => (chosen === everything ? '' : chosen)

type By = 'SaleNum' | 'Price'
type Order = 'asc' | 'desc'

/**
 * The cards of the mall, or of one supplier's store: 20 on each of the server's pages. Whoever shows them sets the filters
 * and searches.
 */
export function useCards() {
  const list = useList({
    lazy: true,
    filters: {
      /** The name of the category; empty for all of them. */
      Class: '',
      kind: everything,
      brand: everything,
      searchText: '',
      /** The supplier's shop; 0 for all of them. */
      ShopID: 0,
      sort: 'Sort' as NonNullable<MallGoodsQuery['sort']>,
      order: 'asc' as Order
    },
    load: ({ Class, kind, brand, searchText, ShopID, sort, order }, page) =>
      post('WareGoodsList/GetShopGoodList', {
        GoodsName: searchText,
        GoodClass: filterOf(kind),
        Class,
        ...(ShopID ? { ShopID } : { Brand: filterOf(brand) }),
        page,
        sort,
        order
      })
  })
  const { filters } = list

  /** What is sorted by, also when its arrows are out and the suppliers' own order holds. */
  const sortedBy = ref<'Sort' | By>('Sort')
  const arrow = computed(() => (filters.sort === 'Sort' ? undefined : filters.order))

  /** The page number stays. */
  function sort(by: 'Sort' | By) {
    if (by === 'Sort' && sortedBy.value === by) return
    // none, up, down, and again none
    const next = sortedBy.value !== by || !arrow.value ? 'asc' : arrow.value === 'asc' ? 'desc' : undefined
    Object.assign(filters, next ? { sort: by, order: next } : { sort: 'Sort', order: 'asc' })
    sortedBy.value = by
    return list.turn()
  }

  return { list, filters, sortedBy, arrow, sort }
}
export type Cards = ReturnType<typeof useCards>
