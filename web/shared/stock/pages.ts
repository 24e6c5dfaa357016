import type { CatalogueGoods } from '../../../contract'
import type { GoodsSource } from '../goods/useGoodsList'

/** How a list of goods is paged: sizes to choose from, or links to single pages in their place. */
export interface GoodsPages {
  size: number
  sizes?: number[]
  links?: '...'
}

export const pagerOf = ({
  sizes,
  links
}: GoodsPages): Pick<GoodsSource<CatalogueGoods>, 'sizes' | 'links' | 'jumps'> =>
  links ? { links } : { sizes, jumps: true }

/** The small marks behind the names: discounts for members, plain goods. */
export const plainMarks = ({ IsDiscount, GoodsType }: Partial<CatalogueGoods>) => ({
  惠: Number(IsDiscount) === 1,
  配: Number(GoodsType) === 1
})

export const tens: GoodsPages = { size: 10, sizes: [10, 20, 30, 40] }
export const eights: GoodsPages = { size: 8, sizes: [8, 20, 30, 40] }
