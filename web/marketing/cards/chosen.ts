import { computed, reactive, shallowRef } from 'vue'
import type { GoodsItem } from '../../../contract'

type CardGoods = Pick<GoodsItem, 'GoodsName'> & Partial<Pick<GoodsItem, 'Id' | 'Price' | 'MeasureUnit'>>

/** The goods of a new card. They begin with a sample, which counts for nothing. */
export function useChosen() {
  const goods = shallowRef<CardGoods[]>([{ GoodsName: '示例商品' }])
  return reactive({
    goods,
    count: computed(() => goods.value.filter(({ Id }) => Id !== undefined).length),
    add(added: CardGoods) {
      if (!goods.value.some(({ Id }) => Id === added.Id)) goods.value = [...goods.value, added]
    },
    remove(place: number) {
      goods.value = goods.value.filter((_goods, index) => index !== place)
    }
  })
}
export type Chosen = ReturnType<typeof useChosen>
