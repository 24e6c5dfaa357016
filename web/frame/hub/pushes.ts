/*
 * Turns the hub's pushes into their effects on this workstation: sounds, notices, tickets, and
 * calls into the page on screen through shown, which are skipped where it gives no such function.
 * useHub registers each key of the handlers as the name of a hub method, so renaming a key cuts
 * off its push. Printing is started and not awaited, so the handlers return before the paper is
 * out.
 */
import type { HubPushes } from '../../../contract'
import { jsonText } from '../../core/json'
import { shown, showing } from '../../core/page'
import { notice, say } from '../../core/say'
import { operator } from '../../core/session'
import { playSound, type Sound } from '../../core/sounds'
import {
  announceOrder,
  readScanOrder,
  tellCall,
  tellLowStock,
  tellMember,
  tellOrder,
  tellTransfer
} from '../notices/tell'
import { announce } from '../notices/voice'
import { moves } from '../../shared/mall/moves'
import { takeOrder } from '../../shared/print/kitchen'
import { supplies } from '../../shared/stock/supplies'
import { PrintGoods, printScanOrder } from '../tickets/printTickets'
import { printBill, printRecharge } from './printRequests'
import type { HubFrame } from './useHub'

interface Frame extends HubFrame {
  countOrders(): void
  seatTaken(mark: string): void
}

const onWalletPage = () => showing('/accountdetail', '/cloudwarehouse/overviewof')

/**
 * Keyed by the text: a second restock message replaces the first, while an open notice about
 * returns stays beside it.
 */
const toldSupplies = new Map<Sound, ReturnType<typeof notice>>()

/**
 * A supplier has sent something for the shared stock: heard, and shown until somebody closes it. One notice says it for
 * all: more would cover the button that they call for.
 */
function tellSupply(text: Sound, type?: 'info') {
  playSound(text)
  supplies.value++
  toldSupplies.get(text)?.close()
  const told = notice({
    title: '提示',
    message: text,
    type,
    duration: 0,
    // the button that it calls for stands at the upper end of that page
    className: 'low',
    stays: true,
    to: '/sharedinvebtory'
  })
  toldSupplies.set(text, told)
}

/** What each push of the hub does on this workstation. */
export const pushHandlers = (frame: Frame): { [Method in keyof HubPushes]: (payload: HubPushes[Method]) => void } => ({
  SeatTaken: frame.seatTaken,
  // Number lets an id that comes as text match as well; for the id of another member of staff
  // nothing happens.
  Jiaoban(staffId) {
    if (Number(staffId) === operator().staffId) frame.logout()
  },
  SysAnnounce: frame.loadLoginAnnounce,
  UpdateSms() {
    frame.loadMessageCount()
    tellLowStock()
  },
  UpdateSmsall: frame.loadMessageCount,
  UpUnhandledorderList() {
    moves.value++
    frame.countOrders()
  },

  UpateRooms() {
    if (showing('/index3')) shown('updateRooms')?.()
  },
  SendToGroupss: rooms => shown('applyRoomPush')?.(rooms),
  Jiezhang(room) {
    announce('尊贵的客户，您的消费已结束，欢迎下次光临')
    shown('applyRoomPush')?.(room)
    shown('closeRoomDialogs')?.(room)
  },
  RealTeaDataMsg() {
    if (showing('/realdata', '/billreportrealdata')) shown('loadToday')?.()
  },

  Callservice: tellCall,
  MemRegister: tellMember,
  // The payload is read once, and voice, ticket, notice and board all work from that one order.
  SendToWxDiandan(payload) {
    const order = readScanOrder(payload)
    announceOrder(order)
    void printScanOrder(order)
    tellOrder(order)
    shown('applyRoomPush')?.(order.roomid)
  },
  SendToexpire(payload) {
    playSound('有桌台消费即将到期，请留意')
    notice({ title: '消息', message: JSON.stringify(payload), type: 'info', duration: 0 })
  },

  Printbill: request => void printBill(request),
  PrintRecharge: slip => void printRecharge(slip),
  // The call inside reaches the imported PrintGoods and not this method, because a method's key
  // makes no variable in its own body.
  PrintGoods(order) {
    // The order is taken before printing starts, and finally calls end whether the printing
    // succeeds or fails.
    const end = takeOrder(order)
    void PrintGoods(order.roomname, jsonText(order.goodlist, []), order.goodids).finally(end)
  },

  // Any other text is passed over in silence, whereas initShareMoney shows it as an error.
  PaySuccess(text) {
    if (text !== '购买成功') return
    say.success(text)
    shown('orderPaid')?.()
  },
  // Success is told on whatever page is open, but only the wallet pages close the pay code and
  // reload the balance.
  initShareMoney(text) {
    if (text !== '支付成功') return say.error(JSON.stringify(text))
    say.success(text)
    if (!onWalletPage()) return
    shown('closePayCode')?.()
    shown('reloadBalance')?.()
  },
  Reminderdays: text => void notice({ title: '提示', message: text, duration: 0 }),
  // Both 2 and '2' announce a new transfer; any other value is told as a rejected one.
  SendToDioabo: tab =>
    void tellTransfer('调拨信息', Number(tab) === 2 ? '有新的调拨单请查收' : '调拨单被驳回请查收', tab),
  ReturnOrder: () => tellSupply('尊敬的商户，供应商已经向您发起回货调整，请注意查看', 'info'),
  ReplenishmentNotice: () => tellSupply('尊敬的商户，供应商已经为您发起补货，请注意查收'),
  BaoxiuMsg(state) {
    if (Number(state) === 1) say.success('维修单已受理')
    if (Number(state) === 2) say.success('维修单已完成')
  },
  Startsmartdevice(state) {
    if (Number(state) === 1) say.success('智能设备开启成功')
    else say.error('开关没有连上网络，请检查插座的电源和 Wi-Fi，或在智能设备里重新登录账号')
  }
})
