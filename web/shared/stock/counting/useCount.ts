import { computed, reactive } from 'vue'
import type { CatalogueGoods, StockTakingBill, StockTakingLine } from '../../../../contract'
import { confirmed, confirmRefusal, readable, resultOf } from '../../../core/accepted'
import { carryOut } from '../../../core/carryOut'
import { covered } from '../../../core/covered'
import { dateFtt, processRealEndDate, ShortDateFormat } from '../../../core/dates'
import { RequestFailure } from '../../../core/requests'
import { say } from '../../../core/say'
import { lastDays } from '../../kit/dayRange'
import type { Stockroom } from '../stockroom'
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
  | 'classes'
  | 'goodsToCount'
  | 'counts'
  | 'countRecords'
  | 'countLines'
  | 'openCount'
  | 'addToCount'
  | 'dropFromCount'
  | 'bookCount'
  | 'callOffCount'
  | 'resumeCount'
>

/** Every line of a bill; a part of them would lose the rest when it is booked. */
export async function allLines({ countLines }: Pick<Stockroom, 'countLines'>, BillCode: string) {
  const page = (pagesize: number) => resultOf(countLines({ BillCode, pageindex: 1, pagesize }))
  const { rows, total } = await page(10)
  if (rows.length >= total) return rows
  const all = await page(total)
  if (all.rows.length < total) throw new RequestFailure(200, { message: '盘点单没有全部打开，请重新打开' })
  return all.rows
}

/** How a bill stands now; nothing when the list doesn't show it. */
export async function stateOf(
  { counts }: Pick<Stockroom, 'counts'>,
  { BillCode, CreateTime }: Pick<StockTakingBill, 'BillCode' | 'CreateTime'>
) {
  const day = ShortDateFormat(CreateTime)
  const ask = { st: day, ed: processRealEndDate(day, 0), StaffID: 0, rows: 40, page: 1 }
  return (await resultOf(counts(ask))).rows.find(bill => bill.BillCode === BillCode)?.BillType
}

/** A stock-taking that goes on: a new one, or one that waited with its lines. */
export function useCount(
  stockroom: CountingRoom,
  plan: CountingPlan,
  bill?: Pick<StockTakingBill, 'BillCode' | 'CreateTime' | 'Remark'>,
  stored: readonly StockTakingLine[] = []
) {
  const state = reactive({
    BillCode: bill?.BillCode ?? '',
    Remark: bill?.Remark ?? '',
    lines: stored.map(resumedLine) as readonly CountedLine[]
  })
  const totals = computed(() => countTotals(state.lines, plan))

  async function open() {
    const answer = await covered(() => confirmed(stockroom.openCount({}), '新建盘点失败！'))
    if (!answer) return false
    state.BillCode = answer.result
    say.success('新建盘点成功！盘点期间请勿进行点单，退单等出入库操作！')
    return true
  }

  /** The line that the bill has for these goods, whoever added it. */
  const lineOn = async (GoodsID: number) =>
    (await allLines(stockroom, state.BillCode)).find(line => line.GoodsID === GoodsID)

  /** Goods whose line is still being added. */
  const coming = new Set<number>()
  const has = (id: number) => coming.has(id) || state.lines.some(({ GoodsID }) => GoodsID === id)

  async function pick(goods: CatalogueGoods) {
    if (has(goods.Id)) return
    coming.add(goods.Id)
    try {
      if (state.BillCode || (await open())) await add(goods)
    } finally {
      coming.delete(goods.Id)
    }
  }
  async function add(goods: CatalogueGoods) {
    const { BillCode } = state
    let found: StockTakingLine | undefined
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
      refused: answer => confirmRefusal(readable(answer), '异常') ?? (Number(answer.result) > 0 ? undefined : '异常'),
      booking: {
        about: `StockInventory/AddInventoryAndDetails ${BillCode} ${goods.Id}`,
        name: `盘点${goods.GoodsName}`,
        arrived: async () => !!(found = await lineOn(goods.Id)),
        isOnly: true
      }
    })
    if (!done) return
    const id = done.answer?.result ?? found!.Id
    state.lines = [...state.lines, newLine(goods, id, dateFtt('YYYY-mm-dd HH:MM:SS', new Date()))]
  }

  const replace = (line: CountedLine, by: CountedLine) =>
    void (state.lines = state.lines.map(each => (each.Id === line.Id ? by : each)))

  async function remove({ Id, GoodsID, GoodsName }: CountedLine) {
    const done = await carryOut({
      send: () => stockroom.dropFromCount({ Id }),
      confirmed: true,
      booking: {
        about: `StockInventory/DelInventoryAndDetails ${Id}`,
        name: `移除${GoodsName}`,
        arrived: async () => !(await lineOn(GoodsID)),
        isOnly: true
      }
    })
    if (done) state.lines = state.lines.filter(line => line.Id !== Id)
  }

  /** Takes over what was sold or came in since the lines were read; gives the counts that no longer fit. */
  async function takeMoves() {
    const now = new Map((await allLines(stockroom, state.BillCode)).map(({ Id, StockNum }) => [Id, StockNum]))
    const before = state.lines
    state.lines = before.map(line => withStock(line, now.get(line.Id) ?? line.StockNum))
    return before.filter((line, at) => difference(line) && line.StockNum !== state.lines[at]!.StockNum)
  }

  /** Gives something when the count is booked. */
  async function book() {
    if (!state.lines.length) return say.error('请选择盘点商品')
    const open = state.lines.find(({ ReservedNumber1 }) => ReservedNumber1 === '')
    if (open) return say.error(`请填写${open.GoodsName}的盘点数`)
    const moved = await covered(takeMoves).catch(say.failure)
    if (!moved) return
    const names = moved.map(({ GoodsName }) => GoodsName).join('、')
    if (names) return say.error(`${names}在盘点期间有出入库，库存已经更新。请核对盘点数再执行`)
    const { lines, BillCode, Remark } = state
    const today = lastDays(0)[0].replaceAll('-', '')
    return carryOut({
      send: () =>
        stockroom.bookCount({ BillCode, list: lines as StockTakingLine[], ...totals.value, Remark: Remark.trim() }),
      cover: '加载中',
      success: '盘点成功',
      confirmed: true,
      booking: {
        about: `StockInventory/SubmitStockOrder ${BillCode}`,
        name: `盘点单${BillCode}`,
        async arrived() {
          const now = await stateOf(stockroom, { BillCode, CreateTime: bill?.CreateTime ?? today })
          return now === undefined ? undefined : ![waiting, calledOff].includes(now)
        },
        listedIn: '出入库明细',
        isOnly: true
      }
    })
  }

  return {
    state,
    totals,
    pick,
    type: (line: CountedLine, text: string) => replace(line, typeCount(line, text)),
    step: (line: CountedLine, by: 1 | -1) => replace(line, stepCount(line, by)),
    remove,
    book
  }
}
