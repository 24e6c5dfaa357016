/*
 * Turns pushed messages into notices on the screen and, for some of them, into speech. Payloads
 * that come in several writings are first read into one set of field names; a known table number
 * gives the notice a click that opens that table's order. What is to be heard goes to announce,
 * which queues it. The set of waiting tables and the low-stock flag hold back a second notice
 * until the first one closes.
 */
import type { CallPack, HubPushes, ScanOrder } from '../../../contract'
import { shown, showing } from '../../core/page'
import { mayOpen } from '../../core/mayOpen'
import { go } from '../../core/router'
import { notice } from '../../core/say'
import { callLineToSpeech, joinSpeech, loadVoiceSetting, sceneSpeech } from '../../core/voiceSetting'
import { openRoomOrder } from './openRoomOrder'
import { announce } from './voice'

const DESK = '/index3'
/**
 * Asked anew for each message, so the hint to click appears just for those who may open the desk.
 */
const seeOrder = () => (mayOpen(DESK) ? '（点击查看这桌点单）' : '')

/** What a table's code has sent: the same fields, whatever their writing. */
export function readCallPack(payload: CallPack | string | null | undefined) {
  // A bare string becomes the text of a pack; null and undefined become an empty text, so the
  // reads below need no checks.
  const pack: CallPack = typeof payload === 'object' && payload ? payload : { text: String(payload ?? '') }
  const line = String(pack.text || pack.line || pack.Text || '')
  return {
    // some servers send the text in quotes
    line: line.replace(/^\s*"|"\s*$/g, '').trim(),
    roomid: Number.parseInt(String(pack.roomid || pack.roomId || pack.RoomID), 10) || 0,
    kind: String(pack.kind || pack.Kind || '').trim()
  }
}

/** A click opens the order of the table, when there is one. */
const toOrder = (roomid: number) => (roomid ? { to: DESK, onClick: () => void openRoomOrder(roomid) } : {})

/** Tables whose repeated call is still on the screen. */
const waiting = new Set<number>()

export function tellCall(payload: HubPushes['Callservice']) {
  const { line, roomid, kind } = readCallPack(payload)
  // A repeated call leaves here, before the sound: it is shown but not announced.
  if (kind === 'wait') return tellRepeatedCall(line, roomid)
  notice({
    title: '消息',
    message: (line || '有新的服务呼叫') + (roomid ? seeOrder() : ''),
    type: 'info',
    duration: 100_000,
    ...toOrder(roomid)
  })
  const { checkout, call } = loadVoiceSetting().scenes
  // Some calls for the bill are known by their words alone, so the text counts as well as the
  // kind.
  const scene = kind === 'checkout' || line.includes('客户呼叫结账') ? checkout : call
  if (scene.enabled) announce('有新的服务呼叫，请及时处理', joinSpeech(callLineToSpeech(line), scene.prompt))
}

function tellRepeatedCall(line: string, roomid: number) {
  // Table 0 means unknown and is not put into the set, so calls without a table each get their own
  // notice.
  if (waiting.has(roomid)) return
  if (roomid) waiting.add(roomid)
  notice({
    title: '消息',
    message: line || '这桌刚叫过',
    type: 'info',
    duration: 80_000,
    ...toOrder(roomid),
    // Without this the table would stay in the set, and its later repeated calls would show
    // nothing.
    onClose: () => void waiting.delete(roomid)
  })
}

export function tellMember(payload: HubPushes['MemRegister']) {
  const { line, roomid } = readCallPack(payload)
  // A string has no levels to take out, and null is replaced by an empty object because
  // destructuring it would throw.
  const { level, Level } = typeof payload === 'string' ? {} : (payload ?? {})
  const sentence = sceneSpeech('member', line, String(level || Level || ''))
  notice({
    title: '消息',
    message: sentence || '有新会员加入',
    type: 'info',
    duration: 0,
    stays: true,
    ...toOrder(roomid)
  })
  // There is no recording for this one; an empty sentence queues nothing, though the notice still
  // appears with its default text.
  announce(undefined, sentence)
}

/** The order of a scanned code: the same fields, whatever their writing. */
export const readScanOrder = (payload: ScanOrder) => ({
  ...payload,
  catename: payload.catename || payload.CateName || '',
  roomname: payload.roomname || payload.RoomName || '',
  roomid: payload.roomid || payload.roomId || 0
})

/**
 * Reads the lower-case names alone, so an order in the other writing has to go through
 * readScanOrder first.
 */
export function announceOrder({ catename, roomname }: ScanOrder) {
  const { order } = loadVoiceSetting().scenes
  if (order.enabled) announce('自助扫码订单完成通知', joinSpeech(joinSpeech(catename, roomname), order.prompt))
}

export function tellOrder({ catename, roomname, roomid, goodlist, staffNote }: ScanOrder) {
  // Every memo gets a comma behind it: memos 茶 and 面 give "茶,面,".
  const goods = goodlist.map(({ memo }) => `${memo},`).join('')
  notice({
    title: '成功',
    message: `${[catename, roomname].filter(Boolean).join('-')}已扫码点单;${goods}${staffNote ? ` ${staffNote}` : ''}${seeOrder()}`,
    type: 'success',
    duration: 0,
    ...toOrder(roomid)
  })
}

/**
 * True while the warning is on the screen; further pushes are dropped until onClose sets it back.
 */
let lowStock = false

export function tellLowStock() {
  if (lowStock) return
  lowStock = true
  notice({
    title: '警告',
    message: '商品库存不足',
    type: 'warning',
    duration: 4000,
    stays: true,
    to: '/goodslist',
    onClose: () => (lowStock = false)
  })
}

const TRANSFERS = '/allocation'

/** Tells of a transfer between shops; a click shows the lists of transfers on this tab. */
export const tellTransfer = (title: string, message: string, tab: string | number) =>
  notice({
    title,
    message,
    duration: 0,
    className: 'is-transfer',
    stays: true,
    to: TRANSFERS,
    onClick: () => openTransfers(tab)
  })

function openTransfers(tab: string | number) {
  // If the page is already shown, its own function switches the tab. Otherwise the tab travels in
  // the query, where '2' becomes 2 and anything unreadable, or 0, becomes 1.
  if (showing(TRANSFERS)) shown('showTransfers')?.(tab)
  else void go({ path: TRANSFERS, query: { curtab: Number.parseInt(String(tab), 10) || 1 } })
}
