import { onUnmounted, ref, shallowRef, watch } from 'vue'
import type { CodedGoods, SavedOrder } from '../../../contract'
import { quietly, resultOf, understood } from '../../core/accepted'
import { isWanted, type Booking } from '../../core/booking'
import { carryOut } from '../../core/carryOut'
import { covered } from '../../core/covered'
import { atMost3s } from '../../core/lasting'
import { once } from '../../core/once'
import { inTime, post } from '../../core/requests'
import { handed, open } from '../../core/router'
import { ask, failureReason, say, tell } from '../../core/say'
import { operator } from '../../core/session'
import { shopNow } from '../../core/shopTime'
import { guardPicked } from '../../core/unsaved'
import { useBasket } from '../../shared/goods/useBasket'
import { pageOf } from '../../shared/list/pageOf'
import { keyOf } from '../../shared/payment/taken'
import type { HandedOn } from '../handedOn'
import { basketOf, goodsToKeep, isOpen, markOf } from '../keptGoods'
import { soldLate } from '../soldLate'
import { keptSince } from './keptSince'
import { missingStock } from './missingStock'

interface OpenOrder {
  Id: number
  /** Its lines as they were when it was opened. */
  mark: string
}

/** The counter: a basket, and the orders that were kept for later. */
export function useCounter() {
  const basket = useBasket({ atCounter: true })
  const taker = ref<number | string | null>(operator().staffId)
  /** Nothing until they have come. */
  const savedOrders = shallowRef<SavedOrder[]>()

  /** The kept order whose lines are in the basket. It is no longer open when none of them is left. */
  const currentBill = shallowRef<OpenOrder>()
  /** The sale of a basket that has been at its checkout before. */
  let sale: string | undefined
  watch(
    () => basket.lines.length,
    count => count || (currentBill.value = sale = undefined),
    { flush: 'sync' }
  )

  /** Whether the basket holds what came into it from elsewhere. */
  let isAsBrought = () => false
  function bring(lines: typeof basket.lines) {
    basket.apply({ lines })
    isAsBrought = basket.mark()
  }
  // a kept order stays one, whatever becomes of this page
  onUnmounted(guardPicked(() => basket.lines.length > 0 && !(currentBill.value && isAsBrought())))
  watch(soldLate, key => {
    const mine = currentBill.value ? keyOf.bill(currentBill.value.Id) : sale
    // what was picked since is not sold
    if (key === mine && isAsBrought()) basket.clear()
    void loadSavedOrders()
  })

  /** What the kept orders were asked for last will bring; nothing where that fails. */
  let listing: Promise<SavedOrder[] | undefined> | undefined
  async function loadSavedOrders() {
    const mine = (listing = inTime(() => quietly(post('BiLLReport/inithistroyData', {}))))
    const orders = await mine
    if (mine === listing && orders) savedOrders.value = orders
    return orders
  }

  /** A kept order as it is now; nothing, once that was told, when it is no order any more. */
  async function readOrder(Id: number) {
    const found = await understood(post('Tea/openRoomBillDetail', { roomids: Id }), ({ bill, detail }) =>
      isOpen(bill?.[0]) ? (detail ?? []) : 'closed'
    )
    if (found !== 'closed') return found
    say.error('这张存单已经结账或取消')
  }

  /** Loads a kept order in the place of the basket. */
  async function openOrder(Id: number) {
    const detail = await covered(() => readOrder(Id))
    if (isGone) return
    void loadSavedOrders()
    if (!detail) return
    // what was picked right before belongs to nobody's order
    basket.clear()
    bring(basketOf(detail))
    if (basket.lines.length) currentBill.value = { Id, mark: markOf(detail) }
  }

  async function cancelOrder({ Id, total, orderdate }: SavedOrder) {
    const done = await carryOut({
      question: `此操作将取消订单, 是否继续? “${orderdate} ${total}元”`,
      send: () => post('BillReport/Del_room_bill', { billid: Id }),
      success: '取消成功'
    })
    void loadSavedOrders()
    return done !== undefined
  }

  /** Whether the basket can be kept or paid; says why not. */
  async function isReady() {
    if (!(await basket.isComplete())) return false
    const reason = !Number(taker.value)
      ? '请选择员工'
      : !basket.lines.length
        ? '请选择商品'
        : basket.lines.some(({ quantity }) => quantity === '')
          ? '请输入商品数量'
          : undefined
    if (reason) say.error(reason)
    return !reason
  }

  const toKeep = () => goodsToKeep(basket.lines, currentBill.value?.Id ?? 0, Number(taker.value), shopNow())

  /** Puts the basket into the open order. What another desk has done to that order meanwhile is not undone unasked. */
  async function saveInto({ Id, mark }: OpenOrder) {
    const detail = await covered(() => readOrder(Id))
    if (!detail) return false
    const question = '这张存单刚才在别处改过，要用现在的商品代替吗?'
    if (markOf(detail) !== mark && !(await ask(question, '提示', { type: 'warning' }))) return false
    const str = JSON.stringify(toKeep())
    const send = () => post('Tea/AddSelGoods2', { str, catetype: 0, Id })
    return (await carryOut({ send, cover: '加载中' })) !== undefined
  }

  /** The new order that was sent last, and whether its goods are still in the basket. */
  let sent: { booking: Booking; isThere: () => boolean } | undefined

  async function saveAsNew() {
    // the order before this one may hold the same goods: it has to be known, but no customer waits for a silent list
    const orders = await atMost3s((async () => (await listing) ?? loadSavedOrders())())
    const before = orders?.map(({ Id }) => Id)
    const goods = toKeep()
    const str = JSON.stringify(goods)
    const isThere = basket.mark()
    const booking = {
      about: 'Tea/AddSelGoods3',
      name: `存单${basket.amount}元`,
      // beside an unknown list an older order with the same total would be taken for this one
      arrived: before && keptSince(before, goods)
    }
    const done = await carryOut({
      send() {
        sent = { booking, isThere }
        return post('Tea/AddSelGoods3', { str, catetype: 6 })
      },
      cover: '加载中',
      booking,
      late() {
        // what was picked since is not kept
        if (isThere()) basket.clear()
        void loadSavedOrders()
      }
    })
    return done !== undefined
  }

  /** Goods that may have become an order are not sold beside it unasked. */
  async function isKeptNowhere() {
    if (!sent?.isThere()) return true
    const { booking } = sent
    const wanted = await isWanted({ ...booking, isOnly: true })
    if (wanted !== 'done') return wanted
    say.info(`“${booking.name}”已经保存，请从“历史存单”中打开后结账`)
    basket.clear()
    void loadSavedOrders()
    return false
  }

  /** "存单": the basket is kept, and the next customer's begins. */
  const keepOrder = once(
    async () => {
      if (!(await isReady())) return false
      const isKept = await (currentBill.value ? saveInto(currentBill.value) : saveAsNew())
      if (isKept) basket.clear()
      void loadSavedOrders()
      if (isKept) say.success('存单成功')
      return isKept
    },
    isKept => isKept
  )

  /** Takes the basket to its checkout as it is, without keeping it first. */
  function checkOutBasket() {
    const goods = basket.lines.map(line => ({ ...line, opuser: Number(taker.value) }))
    return open('retailCheckout2', { goods, sale } satisfies HandedOn)
  }

  /** "去结账" */
  const toCheckout = once(async () => {
    if (!(await isReady())) return
    if (!currentBill.value) return (await isKeptNowhere()) && checkOutBasket()
    const { Id } = currentBill.value
    const ids = basket.lines.map(line => line.Id).join(',')
    const missing = await covered(() =>
      understood(post('GoodsList/GetGoodStack', { ids }), stock => missingStock(basket.lines, stock))
    )
    if (missing === undefined) return
    if (missing) return tell(`${missing}请重新选择购买数量`, '购买数量不足')
    if (await saveInto(currentBill.value)) await open('retailCheckout', { order: Id } satisfies HandedOn)
  })

  async function clearBasket() {
    const question = '此操作将清空所有已选商品, 是否继续?'
    if (await ask(question, '提示', { type: 'warning' })) basket.clear()
  }

  /** Finds the goods with this barcode; says when there are none. */
  async function goodsWith(code: string) {
    const search = { page: 1, rows: 40, sort: '', order: '', CatelogId: 0, searchKey: code } as const
    const find = () => resultOf(post('GoodsList/GetGoodsList', search))
    try {
      const page = pageOf(await find().catch(find))
      const found: CodedGoods | undefined = page?.rows.find(({ GoodsID }) => GoodsID === code)
      if (!found) say.error(`没有条码为${code}的商品`)
      return found
    } catch (error) {
      // of several goods that were scanned quickly, whoever scans has to know which one is missing
      const reason = failureReason(error)
      if (reason) say.error(`条码${code}的商品没有录入：${reason}`)
    }
  }

  let isGone = false
  onUnmounted(() => (isGone = true))

  const { goods, order, ...before } = handed<HandedOn>('retail')
  if (goods?.length) {
    sale = before.sale
    // back from the checkout: whoever took the order still has, until somebody else is chosen
    taker.value = goods[0]!.opuser ?? taker.value
    bring(goods.map(line => ({ ...line, opuser: undefined })))
  }
  if (order) void openOrder(order)
  else void loadSavedOrders()

  return {
    basket,
    taker,
    savedOrders,
    loadSavedOrders,
    openOrder,
    cancelOrder,
    keepOrder,
    toCheckout,
    clearBasket,
    addByCode: (code: string) => basket.add(goodsWith(code))
  }
}
