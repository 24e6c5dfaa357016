import type { FormRules } from 'element-plus'
import type { ListingDetail, ListingSpec, ListingToSave, MallListing } from '../../../../contract'
import { isYes } from '../../../core/inForm'
import { shownText } from '../../../core/text'

/** A listing with all that its editor changes. */
export type ListingRecord = ListingDetail & Pick<MallListing, 'Id' | 'GoodsName' | 'Class' | 'GoodClass'>

/** Goods of the supplier under the name that buyers read. */
export interface TypedSpec {
  Id: number
  GoodsNameCopy: string
}
export interface TypedListing extends Pick<ListingRecord, 'GoodsName' | 'Sort' | 'Class' | 'GoodClass' | 'Yufumoney'> {
  Yongjin: number | ''
  Isyufu: boolean
  specs: TypedSpec[]
}

export const newListing = (Class = '', GoodClass = ''): ListingRecord => ({
  Id: 0,
  GoodsName: '',
  Class,
  GoodClass,
  Sort: 0,
  Yongjin: 0,
  Isyufu: 'false',
  Yufumoney: 0,
  Containgood: [],
  ImagesList: null
})

export const listingTyped = (record: ListingRecord): TypedListing => ({
  GoodsName: shownText(record.GoodsName),
  Sort: record.Sort,
  Class: record.Class,
  GoodClass: record.GoodClass,
  Yongjin: record.Yongjin,
  Isyufu: isYes(record.Isyufu),
  Yufumoney: record.Yufumoney,
  specs: (record.Containgood ?? []).map(({ Id, GoodsNameCopy }) => ({ Id, GoodsNameCopy: shownText(GoodsNameCopy) }))
})

const needed = (message: string) => ({ required: true, message, trigger: 'save' })
export const listingRules: FormRules = {
  GoodsName: { ...needed('请填写商品名称'), whitespace: true },
  Sort: needed('请设置排序'),
  Yongjin: needed('请填写佣金比列')
}

export function specsFault(specs: readonly TypedSpec[]) {
  if (!specs.length) return '请添加规格参数'
  const names = new Set(specs.map(({ GoodsNameCopy }) => GoodsNameCopy.trim()))
  return names.size < specs.length ? '规格名称不能相同' : undefined
}

/** What has become of the stored variants. Goods that were taken out and chosen again are the same one. */
export function specChanges(
  stored: readonly Pick<ListingSpec, 'Id' | 'UnionId' | 'SouId' | 'DesId' | 'GoodsNameCopy'>[],
  typed: readonly TypedSpec[],
  SouId: number
): Pick<ListingToSave, 'delId' | 'addId' | 'upId'> {
  const nameOf = (id: number) => typed.find(({ Id }) => Id === id)?.GoodsNameCopy.trim()
  const renamed = stored.filter(({ Id, GoodsNameCopy }) => ![undefined, shownText(GoodsNameCopy)].includes(nameOf(Id)))
  return {
    delId: stored
      .filter(({ Id }) => nameOf(Id) === undefined)
      .map(({ UnionId }) => UnionId)
      .join(),
    upId: renamed.map(({ Id, UnionId, SouId, DesId }) => ({ Id: UnionId, SouId, DesId, GoodsNameCopy: nameOf(Id)! })),
    addId: typed
      .filter(({ Id }) => !stored.some(each => each.Id === Id))
      .map(({ Id, GoodsNameCopy }) => ({ Id: 0, SouId, DesId: Id, GoodsNameCopy: GoodsNameCopy.trim() }))
  }
}

export const listingToSave = (
  { specs, GoodsName, ...typed }: TypedListing,
  { Id, Containgood }: ListingRecord,
  Brand: string
): ListingToSave => ({
  ...typed,
  GoodsName: GoodsName.trim(),
  Brand,
  Id,
  ...specChanges(Containgood ?? [], specs, Id)
})
