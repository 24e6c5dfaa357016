import { computed, ref, shallowRef, watch } from 'vue'
import type { MallGoods, MallSupplier } from '../../../contract'
import { accepted, quietly } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { inForm } from '../../core/inForm'
import { newest } from '../../core/newest'
import { once } from '../../core/once'
import { post } from '../../core/requests'
import { go, handed, open } from '../../core/router'
import { say } from '../../core/say'
import { madeOnce } from '../../shared/form/madeOnce'
import { picturesIn } from '../../shared/goods/pictures/album'
import { rowsOf } from '../../shared/list/pageOf'
import { mayBe, wantedOf, type Terms } from '../buying/sums'
import { useBuying } from '../buying/useBuying'
import { usePayment } from '../buying/usePayment'

/** Listing, variant, company and shop of the supplier; the cart knows no company. */
type Handed = { refresh: boolean; Id: number; DesId: number; CompID: number; ShopID: number }

/** A listing whose variants can be bought, at once or with the cart. */
export function useDetail(dialogs: Dialogs) {
  const goods = shallowRef<MallGoods>()
  const supplier = shallowRef<MallSupplier & { CompID: number; ShopID: number }>()
  /** `DesId` of the chosen variant: its place changes when the supplier adds or removes others. */
  const chosenId = ref<number>()
  const picture = ref(0)
  const count = ref(1)
  let terms: Terms = 'full'
  let memo = ''

  const specs = computed(() =>
    rowsOf(goods.value?.Containgood).map(spec =>
      inForm(spec, { DesId: 0, StockNum: 0, GoodsNameCopy: '', Ishare: false })
    )
  )
  const spec = computed(() => specs.value.find(({ DesId }) => DesId === chosenId.value))
  watch(
    spec,
    spec => {
      // what this variant can't be bought on is no choice for the next one
      if (!spec || !mayBe([wantedOf(goods.value!, spec)], terms)) terms = 'full'
    },
    { flush: 'sync' }
  )
  const pictures = computed(() => picturesIn(goods.value?.ImagesList))

  const readGoods = newest((gId: number) => accepted(post('WareGoodsList/WaregetGooddata', { gId })))
  const readSupplier = newest(async ({ CompID, ShopID = 0 }: Partial<Handed>) => {
    const ask = { GoodsName: '', GoodClass: '', Class: '', page: 1, ShopID }
    const company = CompID ?? (await quietly(post('WareGoodsList/GetShopGoodList', ask)))?.rows[0]?.CompID
    if (!company) return
    const answer = await accepted(post('WareGoodsList/WareGetCompDetail', { gId: company }), '加载失败', 'code 1')
    const [found] = rowsOf(answer?.result)
    return found && { ...found, CompID: company, ShopID }
  })

  /** What was shown before can't be bought while the next listing is on its way. */
  const isComing = ref(false)
  async function loadGoods(Id: number, DesId?: number) {
    isComing.value = true
    const answer = await readGoods(Id)
    isComing.value = false
    if (!answer?.result) return false
    goods.value = answer.result
    chosenId.value = DesId === undefined ? undefined : Number(DesId)
    const place = specs.value.findIndex(each => each === spec.value)
    picture.value = Math.max(0, Math.min(place, pictures.value.length - 1))
    count.value = 1
    terms = 'full'
    memo = ''
    return true
  }

  /** Both are asked for at once; no listing stands beside the card of another one's supplier. */
  async function enter({ Id, DesId, ...shop }: Partial<Handed> & { Id: number }) {
    const coming = readSupplier(shop)
    if (!(await loadGoods(Id, DesId))) return
    if (supplier.value?.ShopID !== shop.ShopID) supplier.value = undefined
    supplier.value = (await coming) ?? supplier.value
  }

  const readAgain = newest((gId: number) => quietly(post('WareGoodsList/WaregetGooddata', { gId })))
  /** How many there are now, and what they cost. */
  async function refresh() {
    if (!goods.value) return
    const { Id } = goods.value
    const fresh = await readAgain(Id)
    if (fresh && goods.value.Id === Id) goods.value = fresh
  }

  let isNew = true
  watch(
    () => handed<Handed>('goodsDetail'),
    given => {
      if (given.refresh && given.Id) void enter({ ...given, Id: given.Id })
      // after a reload nobody knows which listing it was
      else if (isNew) void go({ path: '/shopList', replace: true })
      isNew = false
    },
    { immediate: true }
  )

  /** What of the listing is meant; says so where nobody can know. */
  function chosen() {
    if (goods.value && spec.value) return { goods: goods.value, spec: spec.value }
    say.error('请选择规格')
  }

  const { buy } = useBuying(dialogs, usePayment(dialogs, refresh))
  async function buyNow() {
    const what = chosen()
    if (!what) return
    const { Id } = what.goods
    const line = { ...wantedOf(what.goods, what.spec, count.value), most: what.spec.StockNum, memo }
    const result = await buy([line], { terms, handed: { Id } })
    if (!result || goods.value?.Id !== Id) return
    terms = result.terms
    ;[{ count: count.value, memo }] = result.lines as [typeof line]
    await refresh()
  }

  const addToCart = once(async () => {
    const what = chosen()
    if (!what) return
    const { goods, spec } = what
    if (count.value > spec.StockNum) return say.error('库存不足')
    const added = {
      WareGoodsId: goods.Id,
      SpecificationsName: spec.GoodsNameCopy,
      GoodId: spec.DesId,
      Num: count.value
    }
    await carryOut({
      ...madeOnce(
        { about: 'WareGwc/Add', name: `购物车中的${spec.GoodsNameCopy}`, shown: [count.value], listedIn: '购物车' },
        () => post('WareGwc/Add', added),
        async () => {
          const lines = await quietly(post('WareGwc/GetWareGwcList'))
          return lines?.reduce((sum, { GoodId, Num }) => (Number(GoodId) === spec.DesId ? sum + Number(Num) : sum), 0)
        }
      ),
      cover: '加入中',
      success: '已放入购物车'
    })
  })

  function openStore() {
    if (!supplier.value) return
    const { CompID, ShopID } = supplier.value
    void open('shopListStore', { refresh: true, CompID, ShopID })
  }

  return { goods, isComing, supplier, specs, spec, chosenId, pictures, picture, count, buyNow, addToCart, openStore }
}
