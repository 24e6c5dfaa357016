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

/** What the editor changes, each field from the one that holds it: answers may bring others of the same name. */
export const listingOf = (row: MallListing, detail: ListingDetail): ListingRecord => ({
  Id: row.Id,
  GoodsName: row.GoodsName,
  Class: row.Class,
  GoodClass: row.GoodClass,
  Sort: detail.Sort,
  Yongjin: detail.Yongjin,
  Isyufu: detail.Isyufu,
  Yufumoney: detail.Yufumoney,
  Containgood: detail.Containgood,
  ImagesList: detail.ImagesList
})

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

const told: Record<string, string> = {
  GoodsName: '商品名称',
  Sort: '排序',
  Class: '商品类型',
  GoodClass: '商品类别',
  Yongjin: '佣金比例',
  Yufumoney: '预付款金额'
}
/** What somebody else has put into a field. */
export function toldListing(field: string, now: unknown) {
  if (field === 'specs') return '规格'
  if (field === 'Isyufu') return now ? '可以预付' : '不能预付'
  return `${told[field]}“${String(now)}”`
}

const needed = (message: string) => ({ required: true, message, trigger: 'save' })
export const listingRules: FormRules = {
  GoodsName: { ...needed('请填写商品名称'), whitespace: true },
  Sort: needed('请设置排序'),
  Yongjin: needed('请填写佣金比列')
}

/** `boxOf` says what the box is called in which a variant gets its name. */
export function listingFault(
  { specs, Isyufu, Yufumoney }: Pick<TypedListing, 'specs' | 'Isyufu' | 'Yufumoney'>,
  boxOf: (spec: TypedSpec) => string
) {
  if (!specs.length) return '请添加规格参数'
  const names = specs.map(({ GoodsNameCopy }) => GoodsNameCopy.trim())
  const open = specs[names.indexOf('')]
  if (open) return { box: boxOf(open), text: '请填写规格名称' }
  const twin = specs.find((_spec, index) => names.indexOf(names[index]!) < index)
  if (twin) return { box: boxOf(twin), text: '规格名称不能相同' }
  // buyers would pay nothing at first, which only a typed 0 means
  if (Isyufu && (Yufumoney ?? '') === '') return { box: '预付款金额', text: '请填写预付款金额' }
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
