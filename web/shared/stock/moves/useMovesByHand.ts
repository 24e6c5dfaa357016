import { onScopeDispose, reactive } from 'vue'
import type { GoodsClass } from '../../../../contract'
import type { Dialogs } from '../../../core/dialogs'
import { guardTyped } from '../../../core/unsaved'
import { newGoodsFilter } from '../../goods/useGoodsList'
import ScanDialog from '../scan/ScanDialog.vue'
import { useScan, type ScanWay } from '../scan/useScan'
import type { Stockroom } from '../stockroom'
import MoveDialog from './MoveDialog.vue'
import type { MovesPlan } from './plan'

interface Page {
  dialogs: Dialogs
  stockroom: Pick<Stockroom, 'mark' | 'log' | 'goodsToMove' | 'stockIn' | 'stockOut' | 'lookUp' | 'scanIn'>
  plan: MovesPlan
  classes: () => readonly GoodsClass[]
  reloadClasses: () => unknown
  /** Runs after each try to book something. */
  moved: () => unknown
}

/** The ways to move goods by hand and by scan, for the page that offers them; what they keep lives as long as the page. */
export function useMovesByHand({ dialogs, stockroom, plan, classes, ...page }: Page) {
  const newFilter = () => ({ ...newGoodsFilter(), pagesize: plan.pages.size, page: 1 })
  /** The list of goods is the same in all dialogs. */
  const list = reactive({ filter: newFilter(), version: 0 })
  const { lookUp, scanIn } = stockroom
  const scan =
    lookUp && scanIn
      ? useScan({ stockroom: { ...stockroom, lookUp, scanIn }, outShop: plan.outShop, classes, moved })
      : undefined
  // closing its dialog loses nothing
  onScopeDispose(guardTyped(() => !!scan?.lines.length, '扫码清单里的商品还没有入库或出库'))

  function moved() {
    list.version++
    page.moved()
  }

  /** They may not have come with the page. */
  const needClasses = () => void (classes().length || page.reloadClasses())

  function openMove(way: '入库' | '出库') {
    needClasses()
    if (way === '入库' && !plan.keepsList) list.filter = newFilter()
    void dialogs.open(MoveDialog, {
      way,
      stockroom,
      plan,
      classes,
      list,
      onMoved: moved,
      onScan: scan ? () => openScanStock(way === '入库' ? 'in' : 'out') : undefined
    })
  }

  /** Without a direction in that of the last time. */
  function openScanStock(way?: ScanWay) {
    if (!scan) return
    needClasses()
    if (way) scan.way = way
    void dialogs.open(ScanDialog, { state: scan })
  }

  return {
    takeIn: () => openMove('入库'),
    takeOut: () => openMove('出库'),
    openScanStock
  }
}
