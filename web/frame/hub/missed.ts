import type { ShopNotice } from '../../../contract'
import { quietly } from '../../core/accepted'
import { readDate } from '../../core/dates'
import { post } from '../../core/requests'
import { notice } from '../../core/say'
import { readShopTime, shopNow } from '../../core/shopTime'
import { rowsOf } from '../../shared/list/pageOf'

/** What guests send themselves, by the type under which the shop's messages keep it. */
const types = { SendToWxDiandan: 3, Callservice: 4 } as const
type Sent = keyof typeof types
const isSent = (method: string): method is Sent => method in types

/** In ms. Messages carry whole seconds, and the shop's clock is known no better. */
const INEXACT = 2500

/** When the messages came from a moment on, without those that were told here. Each that was told stands for one of them. */
export function untold(messages: readonly Pick<ShopNotice, 'CreateTime'>[], from: Date, told: readonly Date[]) {
  const times = messages
    .map(({ CreateTime }) => readDate(CreateTime))
    .filter(time => time.getTime() > from.getTime() - INEXACT)
  for (const at of told) {
    const place = times.findIndex(time => Math.abs(time.getTime() - at.getTime()) < INEXACT)
    if (place >= 0) times.splice(place, 1)
  }
  return times
}

/**
 * The hub tells each order and each call once, and prints its ticket then. Of what came while this desk did not hear it,
 * a notice tells as soon as it does again.
 */
export function useMissed(openMessages: () => void) {
  const opened = performance.now()
  let isDeaf = false
  let isOver = false
  /** By the shop's clock: this computer may sleep meanwhile, or have its own set anew. Stands while nothing is heard. */
  let heard: Date | undefined
  let told: { method: Sent; at: Date }[] = []
  let missed = { orders: 0, calls: 0 }
  let shown: ReturnType<typeof notice> | undefined

  async function count(method: Sent, from: Date) {
    const ask = { State: 0, Type: types[method], page: 1, rows: 100 } as const
    const found = await quietly(post('Tea/GetSmsList_All', ask, { timeout: 60_000 }))
    if (!found) return
    const here = told.filter(each => each.method === method).map(({ at }) => at)
    const times = untold(rowsOf(found), from, here)
    // the line may be lost again before the hub has said anything: the next gap then begins where this one did
    told.push(...times.map(at => ({ method, at })))
    return times.length
  }

  function show(message: string) {
    shown?.close()
    shown = notice({
      title: '断线期间的消息',
      message: `${message}点击查看消息。`,
      type: 'warning',
      duration: 0,
      held: true,
      onClick: openMessages,
      onClose() {
        shown = undefined
        missed = { orders: 0, calls: 0 }
      }
    })
  }

  return {
    /** The hub has said something, were it only that it is there. */
    hear() {
      if (!isDeaf) heard = shopNow()
    },
    note(method: string) {
      if (isSent(method)) told = [...told.slice(-20), { method, at: shopNow() }]
    },
    /** Nothing is heard any more, or nothing yet. */
    lose: () => void (isDeaf = true),
    /** Everything is heard again. */
    async tell() {
      if (!isDeaf) return
      isDeaf = false
      let from = heard
      if (!from) {
        await quietly(readShopTime())
        from = new Date(shopNow().getTime() - (performance.now() - opened))
      }
      const [orders, calls] = await Promise.all([count('SendToWxDiandan', from), count('Callservice', from)])
      if (isOver) return
      if (orders === undefined || calls === undefined) {
        if (!shown) show('可能有扫码点单和服务呼叫没有提醒，这台电脑也没有打印厨房小票。')
        return
      }
      if (!orders && !calls) return
      // the gaps since somebody has looked are told together
      const all = { orders: missed.orders + orders, calls: missed.calls + calls }
      const parts = [all.orders && `${all.orders}个扫码点单`, all.calls && `${all.calls}次服务呼叫`].filter(Boolean)
      show(`有${parts.join('、')}没有提醒${all.orders ? '，这台电脑也没有打印厨房小票' : ''}。`)
      missed = all
    },
    end() {
      isOver = true
      shown?.close()
    }
  }
}
