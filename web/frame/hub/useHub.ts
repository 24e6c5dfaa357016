import { HubConnectionBuilder, JsonHubProtocol, LogLevel, type HubConnection, type ILogger } from '@microsoft/signalr'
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
import { loseLine, watchKitchen } from '../../shared/print/kitchen'
import { useMissed } from './missed'
import { pushHandlers } from './pushes'

/** What pushes ask of the main frame. */
export interface HubFrame {
  logout(): void
  loadMessageCount(): void
  loadLoginAnnounce(): void
  openMessages(): void
}

type Timer = ReturnType<typeof setTimeout> | undefined

/** In ms: how soon the hub's client tries again after a loss, and then the page, the last one for as long as it takes. */
const quickTries = [0, 1000, 2000, 5000]
const laterTries = [5000, 10_000, 20_000, 30_000]
/** In ms. What has no outcome by then has failed: a dead line may tell nobody of it for minutes. */
const PATIENCE = 30_000
const MINUTE = 60_000

/** Tells of everything that the hub says, were it only that it is there. */
class HeardProtocol extends JsonHubProtocol {
  constructor(private readonly hear: () => void) {
    super()
  }
  override parseMessages(input: string, logger: ILogger) {
    this.hear()
    return super.parseMessages(input, logger)
  }
}

/** The page's one connection to the hub of its shop. */
export function useHub(frame: HubFrame) {
  /** The shop's purchase orders that wait for somebody, by their state. */
  const orderCounts = reactive<Record<number, number>>({ 30: 0, 50: 0, 60: 0, 90: 0 })
  const group = groupOf(operator().shopId)
  const missed = useMissed(frame.openMessages)
  const leaveKitchen = watchKitchen()
  let connection: HubConnection | undefined
  let left = false
  /** The shop's pushes come here. */
  let isJoined = false
  /** It was there, and is not. */
  let isLost = false
  let isTrying = false

  let tries = 0
  let nextTry: Timer
  /** Somebody waits for the outcome of the try under way. */
  let isPressed = false
  let lostNotice: ReturnType<typeof notice> | undefined
  let boardClock: Timer
  let seatClock: Timer

  const askCounts = newest(() => quietly(post('WareOrder/UnhandledorderList', {})))
  async function countOrders() {
    for (const { orderstate, counts } of rowsOf(await askCounts()))
      if (orderstate in orderCounts) orderCounts[orderstate] = Number(counts) || 0
  }

  /** The same account was opened elsewhere; a switch of the shop, which keeps its login mark, is let through. */
  function seatTaken(mark: string) {
    clearTimeout(seatClock)
    seatClock = setTimeout(async () => {
      if (left || isSameTokenUser(mark)) return
      await stop()
      void forceRelogin('这个账号已在另一台电脑登录，请重新登录')
    }, 1500)
  }

  function build() {
    const built = new HubConnectionBuilder()
      .withUrl(staticServer + hubPath, { accessTokenFactory: () => session.get('SessionKey') })
      .withHubProtocol(new HeardProtocol(missed.hear))
      .withAutomaticReconnect(quickTries)
      // a push that can't be read throws in its handler: the client logs it and goes on with the next
      .configureLogging(LogLevel.Error)
      .build()
    const handlers = pushHandlers({ ...frame, countOrders, seatTaken })
    for (const [method, handle] of Object.entries(handlers)) {
      built.on(method, payload => {
        missed.note(method)
        ;(handle as (payload: unknown) => void)(payload)
      })
    }
    built.onreconnecting(() => {
      if (connection !== built) return
      say.error('服务器已断开')
      lose()
      tryIn(PATIENCE)
    })
    built.onreconnected(() => connection === built && arrive(true))
    built.onclose(() => {
      if (connection !== built) return
      built.invoke('OnDisconnected').catch(() => {})
      tryOn()
    })
    return built
  }

  /** With a client of its own each time: the last one may still hang on a line that is dead. */
  async function connect() {
    tryIn(PATIENCE)
    const old = connection
    const mine = (connection = build())
    isTrying = true
    old?.stop().catch(() => {})
    try {
      await mine.start()
      if (connection === mine) arrive(isLost)
    } catch {
      if (connection !== mine) return
      isTrying = false
      if (isPressed || !lostNotice) say.error('连接服务器出错')
      tryOn()
    }
  }

  function lose() {
    isLost = true
    isJoined = false
    missed.lose()
    loseLine()
  }

  /** The computer has a line again: nobody waits for the next try. */
  const tryNow = () => void (isLost && !isTrying && connect())
  addEventListener('online', tryNow)

  function tryIn(delay: number) {
    clearTimeout(nextTry)
    nextTry = setTimeout(() => {
      isPressed = false
      tellLoss()
      void connect()
    }, delay)
  }

  /** Goes on for as long as the frame is there: most routers need longer to start again than the client has patience. */
  function tryOn() {
    isPressed = false
    tellLoss()
    tryIn(laterTries[tries++] ?? laterTries.at(-1)!)
    // an expired login never connects again; the answer to any request then leads to the login page
    frame.loadMessageCount()
  }

  /** Without the connection the shop gets no orders, calls and tickets, so this stays until it is back. */
  function tellLoss() {
    lose()
    if (lostNotice) return
    boardClock = setInterval(() => shown('updateRooms')?.(true), MINUTE)
    lostNotice = notice({
      title: '与服务器的连接已中断',
      message: '现在收不到扫码点单、服务呼叫和厨房小票。正在自动重新连接，点击这里马上再试。',
      type: 'error',
      duration: 0,
      fixed: true,
      held: true,
      anywhere: true,
      stays: true,
      onClick() {
        say.info('正在重新连接')
        // whoever presses again and again would never let a slow line answer
        if (isPressed) return
        isPressed = true
        void connect()
      }
    })
  }

  function endLoss() {
    clearTimeout(nextTry)
    clearInterval(boardClock)
    lostNotice?.close()
    lostNotice = undefined
    isPressed = isLost = isTrying = false
    tries = 0
  }

  function arrive(isBack: boolean) {
    endLoss()
    void join()
    if (!isBack) return
    say.success('服务器重连成功')
    frame.loadMessageCount()
    void countOrders()
  }

  /** A new connection is in no group. What the shop was told until then is lost: a board that is shown loads anew. */
  async function join() {
    const mine = connection
    const isIn = await mine?.invoke('JoinGroup', group).then(
      () => true,
      () => false
    )
    isJoined = isIn === true && connection === mine && !isLost
    takeFirstRooms()
    if (!connection) return
    void shown('getRoomData')?.(-1, 0)
    void missed.tell()
  }

  async function stop() {
    left = true
    isJoined = false
    removeEventListener('online', tryNow)
    const held = connection
    connection = undefined
    endLoss()
    clearTimeout(seatClock)
    missed.end()
    leaveKitchen()
    // a click on one would ask for a frame that is gone
    closeNotices()
    // a client that is still connecting ends with the server's answer, which may never come
    let patience: Timer
    const enough = new Promise(resolve => (patience = setTimeout(resolve, 1000)))
    await Promise.race([held?.stop().catch(() => {}), enough])
    clearTimeout(patience)
  }

  return {
    orderCounts,
    countOrders,
    isJoined: () => isJoined,
    start: connect,
    /** Says goodbye to the group first; a server that doesn't answer holds nobody up. */
    leave: async () => {
      await connection?.send('LeaveGroup', group).catch(() => {})
      await stop()
    },
    stop
  }
}
