import { computed, reactive, shallowRef } from 'vue'
import type { CatalogueGoods, StockTakingLine } from '../../../../contract'
import { resultOf } from '../../../core/accepted'
import { carryOut, type Done } from '../../../core/carryOut'
import { covered } from '../../../core/covered'
import { formatDate, shortDate } from '../../../core/dates'
import { inForm } from '../../../core/inForm'
import { beforeSending, inTime, RequestFailure } from '../../../core/requests'
import { say } from '../../../core/say'
import { operator } from '../../../core/session'
import { shopNow } from '../../../core/shopTime'
import { newName } from '../../../core/text'
import { tellWrong } from '../../form/refusedBox'
import { lastDays } from '../../kit/dayRange'
import { inRows } from '../../list/inRows'
import type { CountBill, CountLine, Stockroom } from '../stockroom'
import {
  calledOff,
  countTotals,
  difference,
  newLine,
  resumedLine,
  stepCount,
  typeCount,
  waiting,
  withStock,
  type CountedLine,
  type CountingPlan
} from './count'

export type CountingRoom = Pick<
  Stockroom,
  | 'mark'
  | 'log'
  | 'lastDay'
  | 'days'
  | 'classes'
  | 'goodsToCount'
  | 'counts'
  | 'countRecords'
  | 'countLines'
  | 'countDifferences'
  | 'openCount'
  | 'addToCount'
  | 'dropFromCount'
  | 'bookCount'
  | 'callOffCount'
  | 'resumeCount'
>

/** Every line of a bill; a part of them would lose the rest when it is booked. */
export async function allLines({ countLines }: Pick<Stockroom, 'countLines'>, BillCode: string) {
  // they are told apart from the goods to pick by their ids
  async function page(pagesize: number) {
    const { rows, total } = await resultOf(
      inRows(countLines({ BillCode, pageindex: 1, pagesize }), line => inForm(line, { Id: 0, GoodsID: 0, StockNum: 0 }))
    )
    return { rows: rows ?? [], total }
  }
  const { rows, total } = await page(10)
  if (rows.length >= total) return rows
  const all = await page(total)
  if (all.rows.length < total) throw new RequestFailure(200, { message: '盘点单没有全部打开，请重新打开' })
  return all.rows
}

/** The bills of these days, the newest first. */
const billsOf = async ({ counts, lastDay }: CountingRoom, [st, last]: readonly [string, string], StaffID = 0) =>
  (await resultOf(counts({ st, ed: lastDay(last), StaffID, rows: 100, page: 1 }))).rows ?? []

/** A bill as it stands now; nothing when the list doesn't show it. A count may go on with one that has waited for days. */
export async function billNow(room: CountingRoom, { BillCode, CreateTime }: { BillCode: string; CreateTime?: string }) {
  const day = CreateTime && shortDate(CreateTime)
  return (await billsOf(room, day ? [day, day] : lastDays(30))).find(bill => bill.BillCode === BillCode)
}

/** A stock-taking that goes on: a new one, or one that waited with its lines. */
export function useCount(
  stockroom: CountingRoom,
  plan: CountingPlan,
  /** It is booked, perhaps only found so after a while. */
  onBooked: () => void,
  bill?: Pick<CountBill, 'BillCode' | 'CreateTime' | 'Remark'>,
  stored: readonly CountLine[] = []
) {
  const state = reactive({
    BillCode: bill?.BillCode ?? '',
    Remark: bill?.Remark ?? '',
    lines: stored.map(resumedLine) as readonly CountedLine[]
  })
  const totals = computed(() => countTotals(state.lines, plan))
  const about = (what: string) => `${stockroom.mark}StockInventory/${what}`

  /** The server's bill for this count, once it is known. */
  let given = state.BillCode
  const opening = about(`GetCurrentInventoryAndDetailList ${newName()}`)

  /** Asks for a bill. Without an answer it is the one of this operator that wasn't there before. */
  async function askForBill() {
    const own = async () => (await billsOf(stockroom, lastDays(0), operator().staffId)).map(({ BillCode }) => BillCode)
    let before: string[] | undefined
    const take = ({ answer }: Done<Awaited<ReturnType<typeof stockroom.openCount>>>) => {
      given = answer?.result ?? given
    }
    const done = await carryOut({
      async send() {
        before = await beforeSending(() => inTime(own))
        return stockroom.openCount({})
      },
      doneBy: 'code 1',
      otherwise: '新建盘点失败！',
      success: plan.opened,
      late: take,
      booking: {
        about: opening,
        name: '新建盘点',
        async arrived() {
          const found = before && (await own()).find(code => !before!.includes(code))
          if (found) given = found
          return before && !!found
        },
        isOnly: true
      }
    })
    if (done) take(done)
  }

  /** The server chooses the bill. Lines that it has already come along, or the booking would close it without them. */
  async function findBill() {
    if (!given) await askForBill()
    if (!given) return false
    const there = await inTime(() => allLines(stockroom, given)).catch(say.failure)
    if (!there) return false
    state.BillCode = given
    state.lines = there.map(resumedLine)
    return true
  }

  const finding = shallowRef<Promise<boolean>>()
  /** Goods that are picked meanwhile go on the same bill. */
  const open = () => (finding.value ??= findBill().finally(() => (finding.value = undefined)))

  /** The line that the bill has for these goods, whoever added it. */
  const lineOn = async (GoodsID: number) =>
    (await allLines(stockroom, state.BillCode)).find(line => line.GoodsID === GoodsID)

  const has = (id: number) => state.lines.some(({ GoodsID }) => GoodsID === id)
  /** Goods whose line is still being added, and the lines that only the bill has told of. */
  const coming = reactive(new Set<number>())
  const lineIds = new Map<number, number>()

  const isPicked = (id: number) => coming.has(id) || has(id)

  async function pick(goods: CatalogueGoods) {
    if (isPicked(goods.Id)) return
    coming.add(goods.Id)
    try {
      if ((state.BillCode || (await open())) && !has(goods.Id)) await add(goods)
    } finally {
      coming.delete(goods.Id)
    }
  }
  async function add(goods: CatalogueGoods) {
    const { BillCode } = state
    const take = ({ answer }: Done<Awaited<ReturnType<typeof stockroom.addToCount>>>) => {
      const id = answer?.result ?? lineIds.get(goods.Id)
      if (id && !has(goods.Id))
        state.lines = [...state.lines, newLine(goods, id, formatDate('YYYY-mm-dd HH:MM:SS', shopNow()))]
    }
    const done = await carryOut({
      send: () =>
        stockroom.addToCount({
          BillCode,
          BatchCode: '',
          GoodsID: goods.Id,
          GoodsCode: goods.GoodsID,
          GoodsName: goods.GoodsName,
          ReservedNumber1: goods.StockNum,
          ReservedNumber2: 0,
          ReservedNumber3: 0,
          GoodsPrice: goods.XPrice
        }),
      doneBy: 'result above 0',
      otherwise: '异常',
      late: take,
      booking: {
        about: about(`AddInventoryAndDetails ${BillCode} ${goods.Id}`),
        name: `盘点${goods.GoodsName}`,
        async arrived() {
          const line = await lineOn(goods.Id)
          if (line) lineIds.set(goods.Id, line.Id)
          return !!line
        },
        isOnly: true
      }
    })
    if (done) take(done)
  }

  const replace = (line: CountedLine, by: CountedLine) =>
    void (state.lines = state.lines.map(each => (each.Id === line.Id ? by : each)))

  async function remove({ Id, GoodsID, GoodsName }: CountedLine) {
    const drop = () => void (state.lines = state.lines.filter(line => line.Id !== Id))
    const done = await carryOut({
      send: () => stockroom.dropFromCount({ Id }),
      doneBy: 'code 1',
      late: drop,
      booking: {
        about: about(`DelInventoryAndDetails ${Id}`),
        name: `移除${GoodsName}`,
        arrived: async () => !(await lineOn(GoodsID)),
        isOnly: true
      }
    })
    if (done) drop()
  }

  /**
   * Takes over what was sold or came in since the lines were read, and what another desk has put on the bill or taken off
   * it; gives the counts that no longer fit.
   */
  async function takeMoves() {
    const there = await allLines(stockroom, state.BillCode)
    const now = new Map(there.map(({ Id, StockNum }) => [Number(Id), Number(StockNum)]))
    const stockOf = ({ Id }: CountedLine) => now.get(Number(Id))
    const gone = state.lines.filter(line => stockOf(line) === undefined)
    const kept = state.lines.filter(line => !gone.includes(line))
    const moved = kept.filter(line => difference(line) && Number(line.StockNum) !== stockOf(line))
    state.lines = kept.map(line => withStock(line, stockOf(line)!))
    const added = there.filter(({ GoodsID }) => !has(GoodsID)).map(resumedLine)
    state.lines = [...state.lines, ...added]
    return { gone, moved, added }
  }
  const named = (lines: readonly CountedLine[]) => lines.map(({ GoodsName }) => GoodsName).join('、')

  /** Gives something when the count is booked. */
  async function book() {
    const open = state.lines.find(({ ReservedNumber1 }) => ReservedNumber1 === '')
    if (open) return tellWrong({ box: `${open.GoodsName}盘点数`, text: `请填写${open.GoodsName}的盘点数` })
    const news = await covered(takeMoves).catch(say.failure)
    if (!news) return
    const told = [
      news.gone.length && `${named(news.gone)}已经从盘点单上移除`,
      news.added.length && `盘点单上还有${named(news.added)}，已经列出`,
      news.moved.length && `${named(news.moved)}在盘点期间有出入库，库存已经更新`
    ].filter(Boolean)
    if (told.length) return say.error(`${told.join('。')}。请核对盘点数再执行`)
    const { lines, BillCode, Remark } = state
    const done = await carryOut({
      send: () =>
        stockroom.bookCount({ BillCode, list: lines as StockTakingLine[], ...totals.value, Remark: Remark.trim() }),
      cover: '加载中',
      success: '盘点成功',
      doneBy: 'code 1',
      late: onBooked,
      booking: {
        about: about(`SubmitStockOrder ${BillCode}`),
        name: `盘点单${BillCode}`,
        async arrived() {
          const now = await billNow(stockroom, bill ?? { BillCode })
          return now && ![waiting, calledOff].includes(Number(now.BillType))
        },
        listedIn: stockroom.log,
        isOnly: true
      }
    })
    if (done) onBooked()
  }

  return {
    state,
    totals,
    /** The bill is on its way. Goods can be picked, and nothing else. */
    isOpening: computed(() => !!finding.value),
    isPicked,
    pick,
    type: (line: CountedLine, text: string) => replace(line, typeCount(line, text)),
    step: (line: CountedLine, by: 1 | -1) => replace(line, stepCount(line, by)),
    remove,
    book
  }
}
