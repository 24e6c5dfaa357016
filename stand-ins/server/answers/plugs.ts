/*
 * Keeps a shop's smart plugs: the login, the switching and the room that each is bound to. Login
 * and devices are in the record from `controlCentre`, while the binding is the `smartdevice` of a
 * room, so opening a room has to bring both together.
 */
import type { PlugsEndpoints } from '../../../contract'
import { controlCentre, plugPassword } from '../books/plugs'
import { house, roomOf } from '../books/rooms'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done, type Visit } from '../visit'
import type { Answers } from './types'

/** Without a login nobody sees the plugs. */
const state = (shop: Shop) => {
  const centre = controlCentre(shop)
  // The devices are emptied in a copy; the shop's own record keeps them for the next login.
  return { ...centre, devices: centre.logged ? centre.devices : [] }
}

/** Switches on the plug of a room that is opened, and tells the desks how that went. */
export function powerRoom({ shop, push }: Visit, roomid: number) {
  const { logged, devices } = controlCentre(shop)
  const plug = devices.find(({ id }) => id === roomOf(shop, roomid).smartdevice)
  // Without a login or a bound plug nothing is switched, and the desks get no message.
  if (!logged || !plug) return
  // An offline plug is not switched on, and one already on stays so: the message tells whether the
  // plug is online, not whether it has just changed.
  plug.on ||= plug.online
  push('Startsmartdevice', plug.online ? '1' : '0')
}

export const plugsAnswers: Answers<PlugsEndpoints> = {
  'Default/EwelinkStatus': (_ask, visit) => {
    const { shop } = needs(visit, '添加智能设备')
    return done(state(shop))
  },
  'Default/EwelinkLogin': ({ account, password }, visit) => {
    const { shop } = needs(visit, '添加智能设备')
    if (password !== plugPassword) return { code: '0', result: { connected: true }, message: '' }
    Object.assign(controlCentre(shop), { logged: true, account })
    return done(state(shop))
  },
  'Default/EwelinkSwitch': ({ device, on }, visit) => {
    const { shop } = needs(visit, '添加智能设备')
    const plug = controlCentre(shop).devices.find(({ id }) => id === device)
    // A device that is not found is answered like one that is offline, with the state unchanged.
    if (!plug?.online) return { code: '0', result: state(shop), message: '开关没有连上网络' }
    plug.on = on
    return done(state(shop))
  },
  'Default/Upsmartroom': ({ Id, smartdevice }, visit) => {
    needs(visit, '添加智能设备')
    const room = roomOf(visit.shop, Id)
    // An empty `smartdevice` unbinds the room, and then no other room is looked for.
    const other = house(visit.shop).rooms.find(each => smartdevice && each !== room && each.smartdevice === smartdevice)
    room.smartdevice = smartdevice || null
    // The room has been bound by now in either case; the answer merely names another room that has
    // the same plug.
    return other ? { code: '0', result: `${other.name}也绑定了这个开关，` } : done(null)
  }
}
