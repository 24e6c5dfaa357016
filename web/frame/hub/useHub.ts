import type { HubConnection } from '@microsoft/signalr'
import { reactive } from 'vue'
import { groupOf, hubPath } from '../../../contract'
import { quietly } from '../../core/accepted'
import { takeFirstRooms } from '../../core/firstRooms'
import { newest } from '../../core/newest'
import { shown } from '../../core/page'
import { forceRelogin, isSameTokenUser, post, staticServer } from '../../core/requests'
import { closeNotices, notice, say } from '../../core/say'
import { operator, session } from '../../core/session'
import { rowsOf } from '../../shared/list/pageOf'
import { pushHandlers } from './pushes'

/** What pushes ask of the main frame. */
export interface HubFrame {
  logout(): void
  loadMessageCount(): void
  loadLoginAnnounce(): void
}

const retryDelays = [0, 1000, 2000, 5000]

/** The page's one connection to the hub of its shop. */
export function useHub(frame: HubFrame) {
  /** The shop's purchase orders that wait for somebody, by their state. */
  const orderCounts = reactive<Record<number, number>>({ 30: 0, 50: 0, 60: 0, 90: 0 })
  const group = groupOf(operator().shopId)
  let connection: HubConnection | undefined
  let lostNotice: ReturnType<typeof notice> | undefined
  let left = false

  const askCounts = newest(() => quietly(post('WareOrder/UnhandledorderList', {})))
  async function countOrders() {
    for (const { orderstate, counts } of rowsOf(await askCounts()))
      if (orderstate in orderCounts) orderCounts[orderstate] = Number(counts) || 0
  }

  /** The same account was opened elsewhere; a switch of the shop, which keeps its login mark, is let through. */
  function seatTaken(mark: string) {
    setTimeout(async () => {
      if (left || isSameTokenUser(mark)) return
      await stop()
      void forceRelogin('这个账号已在另一台电脑登录，请重新登录')
    }, 1500)
  }

  async function build() {
    const { HubConnectionBuilder, LogLevel } = await import('@microsoft/signalr')
    const built = new HubConnectionBuilder()
      .withUrl(staticServer + hubPath, { accessTokenFactory: () => session.get('SessionKey') })
      .withAutomaticReconnect(retryDelays)
      // a push that can't be read throws in its handler: the client logs it and goes on with the next
      .configureLogging(LogLevel.Error)
      .build()
    const handlers = pushHandlers({ ...frame, countOrders, seatTaken })
    for (const [method, handle] of Object.entries(handlers)) {
      built.on(method, payload => void (handle as (payload: unknown) => void)(payload))
    }
    built.onreconnecting(() => say.error('服务器已断开'))
    built.onreconnected(backAgain)
    built.onclose(() => {
      if (connection !== built) return
      built.invoke('OnDisconnected').catch(() => {})
      offerRestart()
    })
    return built
  }

  /** A new connection is in no group. What the shop was told until then is lost, so a board that is shown loads anew. */
  async function join() {
    await connection?.invoke('JoinGroup', group).catch(() => {})
    takeFirstRooms()
    if (connection) void shown('getRoomData')?.(-1, 0)
  }

  function backAgain() {
    say.success('服务器重连成功')
    void join()
    frame.loadMessageCount()
    void countOrders()
  }

  async function connect(onceConnected: () => void) {
    try {
      const held = (connection ??= await build())
      // the frame may have been left while the client was loading
      if (left) return void (connection = undefined)
      await held.start()
      if (connection === held) onceConnected()
    } catch {
      if (left) return
      say.error('连接服务器出错')
      offerRestart()
      // an expired login never connects again; the answer to any request then leads to the login page
      frame.loadMessageCount()
    }
  }

  /** Without the connection the shop gets no orders, calls and tickets, so this stays until it is back. */
  function offerRestart() {
    lostNotice = notice({
      title: '与服务器的连接已中断',
      message: '现在收不到扫码点单、服务呼叫和厨房小票。点击这里重新连接。',
      type: 'error',
      duration: 0,
      fixed: true,
      held: true,
      anywhere: true,
      onClick: () => void connect(backAgain)
    })
  }

  async function stop() {
    left = true
    const held = connection
    connection = undefined
    // a click on one would ask for a frame that is gone
    closeNotices()
    lostNotice?.close()
    // a client that is still connecting ends with the server's answer, which may never come
    await Promise.race([held?.stop().catch(() => {}), new Promise(resolve => setTimeout(resolve, 1000))])
  }

  return {
    orderCounts,
    countOrders,
    start: () => connect(join),
    /** Says goodbye to the group first; a server that doesn't answer holds nobody up. */
    leave: async () => {
      await connection?.send('LeaveGroup', group).catch(() => {})
      await stop()
    },
    stop
  }
}
