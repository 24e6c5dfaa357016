/*
 * Turns a code into a hit, a hit into a line of the list, and the lines of one direction into a
 * booking. One reactive state carries all of it: ask fills the hit and its entry, add moves them
 * to the list and empties the box, and takeIn or takeOut sends the lines and takes off what was
 * booked. The rules for hits and lines are in scanList.ts; here are the order of calls, the
 * messages and the requests. Lookups and bookings can overlap with typing, so each works on what
 * it noted at its start.
 */
import { reactive } from 'vue'
import { writeStockOut, type GoodsClass } from '../../../../contract'
import { accepted } from '../../../core/accepted'
import { carryOut } from '../../../core/carryOut'
import { roundMoney } from '../../../core/money'
import { once } from '../../../core/once'
import { say } from '../../../core/say'
import type { Stockroom } from '../stockroom'
import {
  addHit,
  hitOf,
  listFault,
  withoutSent,
  type ScanEntry,
  type ScanHit,
  type ScanListLine,
  type ScanWay
} from './scanList'

export type { ScanWay } from './scanList'

/**
 * The stockroom type leaves lookUp and scanIn optional, so whoever calls must have made sure of
 * both. The shop and the classes come as functions, to be read when they are needed and not when
 * the page is set up.
 */
interface Particulars {
  stockroom: Required<Pick<Stockroom, 'mark' | 'log' | 'lookUp' | 'scanIn' | 'stockOut'>>
  outShop: () => number
  classes: () => readonly GoodsClass[]
  moved: () => unknown
}

/**
 * A new object each time, because the entry is changed in place. The empty class means that none
 * was chosen.
 */
const noEntry = (): ScanEntry => ({ qty: 1, price: 0, xPrice: 0, classId: '' })
const missed = {
  in: '没有查到这个条码。国内条码库和公开食品库都没有收录，茶叶、茶具也经常查不到。',
  out: '店内没有这个商品。出库只查本店库存，不会去查外部条码。'
}

/** Goods that are scanned in and out, for as long as their page is shown: what is on the list outlives its dialog. */
export function useScan({ stockroom, outShop, moved, ...page }: Particulars) {
  /** Those that new goods can be put into. */
  const classes = () => page.classes().filter(({ Id, ClassName }) => Id && ClassName?.trim())
  const state = reactive({
    way: 'in' as ScanWay,
    code: '',
    hit: undefined as ScanHit | undefined,
    /** Why there is no hit. */
    missed: '',
    entry: noEntry(),
    lines: [] as readonly ScanListLine[]
  })

  async function ask(code: string) {
    // The direction is noted before the wait: the request, the reading of the answer and the
    // message for a miss must agree even if it is switched meanwhile.
    const { way } = state
    Object.assign(state, { hit: undefined, missed: '', entry: noEntry() })
    const answer = await accepted(stockroom.lookUp({ Code: code, WithPublic: way === 'in' }), '查询失败', 'code 1')
    if (!answer) return
    // An answer without a result is a failure. A result that names no goods, such as {}, goes on
    // and ends as a miss.
    if (!answer.result) return say.error('查询失败')
    const hit = hitOf(code, answer.result, way, classes())
    if (!hit) return void (state.missed = missed[way])
    state.hit = hit
    // Only the prices are filled in; the quantity and the class keep what was typed since the
    // reset.
    Object.assign(state.entry, { price: hit.price, xPrice: hit.xPrice })
  }

  let running = ''
  let queued = ''
  /** One at a time: of the codes that come meanwhile only the newest waits. */
  function lookUp(text = state.code) {
    // The trimmed text goes back into the box even when it is refused: ' 690 ' becomes '690' and
    // is too short, ' 6901 ' passes with its four characters.
    const code = (state.code = text.trim())
    if (code.length < 4) return say.error('请输入商品条码')
    // A later code takes the place of the waiting one: if B and then C come while A is asked, B is
    // never asked. The caller gets nothing to wait for here.
    if (running) return void (queued = code)
    return run(code)
  }
  /** The next code may be half typed by now: what stands in the box stays. */
  async function run(code: string) {
    running = code
    // Cleared on failure too, or each later code would only be queued.
    await ask(code).finally(() => (running = ''))
    const next = queued
    // Emptied before the next run, so that codes that come during it can wait in turn, and an old
    // one isn't asked again after some later lookup.
    queued = ''
    if (next && next !== code) await run(next)
  }

  /** Puts the hit on the list, or says why not. */
  function add() {
    if (!state.hit) return
    // A refusal leaves the hit and the entry as they are, to be corrected and added again.
    const { lines, refusal } = addHit(state.lines, state.hit, state.way, state.entry, classes())
    if (refusal) return say.error(refusal)
    Object.assign(state, { lines, hit: undefined, missed: '', entry: noEntry(), code: '' })
  }

  function change(line: ScanListLine, changes: Partial<ScanListLine>) {
    // Lines are compared by identity, so the one given must be read from the present list. After a
    // change it has been replaced, and the old object matches nothing.
    state.lines = state.lines.map(each => (each === line ? { ...line, ...changes } : each))
  }

  const sum = (lines: readonly ScanListLine[], of: (line: ScanListLine) => number) =>
    lines.reduce((total, line) => total + of(line), 0)
  // Two pieces at 10 and one at 5.5 are named as 3 pieces for 25.5. With the mark 'Ware', what a
  // scanned intake is about becomes 'WareStockIn/ScanStockIn'.
  const bookingOf = (lines: readonly ScanListLine[], way: '入库' | '出库') => ({
    about: stockroom.mark + (way === '入库' ? 'StockIn/ScanStockIn' : 'StockAppropriation/AppropriationOrder'),
    name: `扫码${way}${sum(lines, ({ qty }) => Number(qty))}件，共${roundMoney(sum(lines, amount))}元`,
    listedIn: stockroom.log
  })
  const amount = ({ qty, xPrice }: ScanListLine) => Number(qty) * xPrice

  /** Sends the lines of one direction, and leaves what is scanned meanwhile. */
  const confirming = (dir: ScanWay, send: (lines: readonly ScanListLine[], late: () => void) => Promise<unknown>) =>
    once(async () => {
      // These lines are both what is sent and what is taken off afterwards.
      const lines = state.lines.filter(line => line.dir === dir)
      const fault = listFault(lines, dir)
      if (fault) return say.error(fault)
      function finish() {
        // Reads the list as it is by now: if 2 were sent and the line has grown to 3, 1 stays.
        // This also runs when it is called late, after send has returned.
        state.lines = withoutSent(state.lines, lines)
        moved()
      }
      // Without success the lines stay on the list, but the page is told in either case.
      if (await send(lines, finish)) finish()
      else moved()
    })

  const takeIn = confirming('in', async (lines, late) => {
    const told = (answer: Awaited<ReturnType<typeof stockroom.scanIn>>) => {
      // The words may be in the message, in a result that is plain text, or in the msg of a result
      // object; the first that isn't empty counts.
      const { message, result } = answer
      return message || (typeof result === 'string' ? result : result?.msg)
    }
    const done = await carryOut({
      send: () =>
        stockroom.scanIn({
          Rows: lines.map(line => ({
            Code: line.code,
            Name: line.name,
            Qty: Number(line.qty),
            XPrice: line.xPrice,
            Price: line.price,
            Id: line.id,
            ClassId: line.local ? 0 : line.classId,
            Brand: line.brand,
            Image: line.image,
            Category: line.category
          }))
        }),
      doneBy: 'result 1',
      refused: (answer, reason) => (reason === undefined ? undefined : told(answer) || '入库失败'),
      booking: bookingOf(lines, '入库'),
      late
    })
    // It can be done without an answer at hand; then the standard words are shown.
    if (done) say.success((done.answer && told(done.answer)) || '入库成功')
    return done
  })

  const takeOut = confirming('out', (lines, late) =>
    carryOut({
      send: () =>
        stockroom.stockOut({
          data: writeStockOut(
            lines.map(line => ({
              Id: line.id,
              GoodsID: line.goodsId,
              GoodsName: line.name,
              XPrice: line.xPrice,
              quantity: line.qty,
              Price: line.price,
              ClassName: line.className
            }))
          ),
          q: sum(lines, ({ qty }) => Number(qty)),
          m: sum(lines, amount),
          OutShop: outShop(),
          InShop: 0,
          Remark: '扫码出库'
        }),
      success: '出库成功',
      doneBy: 'result 1',
      otherwise: '出库失败',
      booking: bookingOf(lines, '出库'),
      late
    })
  )

  // The methods are put on the reactive state itself, so a page that sets scan.code writes what
  // lookUp reads.
  return Object.assign(state, {
    classes,
    lookUp,
    add,
    change,
    remove: (line: ScanListLine) => void (state.lines = state.lines.filter(each => each !== line)),
    takeIn,
    takeOut
  })
}
export type Scan = ReturnType<typeof useScan>
