import { groupOf, holds, type LoginAnswer } from '../../contract'
import { log } from './books/log'
import { now } from './clock'
import { company, nextId, type Shop, type Staff } from './company'
import { push, pushTo } from './hub'
import { profileOf } from './books/mallListings'
import { shopSettings } from './books/settings'
import { suppliers } from './books/suppliers'
import type { Visit } from './visit'

interface Session {
  operator: Staff
  shop: Shop
  /** The mark of one login: it stays the same through a switch of the shop. */
  mark: string
}

const sessions = new Map<string, Session>()

const part = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url')
const surname = 'http://schemas.xmlsoap.org/ws/2005/05/identity/claims/surname'

/** Opens a session. A new login of the same account takes the seat of the older one. */
export function openSession(operator: Staff, shop: Shop, from?: string): LoginAnswer {
  const mark = (from && sessions.get(from)?.mark) || `login-${nextId()}`
  const token = `${part({ alg: 'none' })}.${part({ [surname]: mark, id: nextId() })}.demo`
  if (!from) {
    const taken = (token: string) => sessions.get(token)?.operator === operator
    pushTo(desk => taken(desk.token), 'SeatTaken', mark)
  }
  sessions.set(token, { operator, shop, mark })
  if (!from) log({ shop, operator, at: now() }, '登录')
  const role = operator.role!
  const companyId = suppliers[shop.id]?.CompID ?? company.id
  const { Isjingmo, Irounding, IshaveLklPay, IsScancode, videoFlag, Isgiftmember, IsMessage, duty } = shopSettings(shop)
  return {
    SessionKey: token,
    ckdata: [operator.Id, shop.id, companyId, role.Id, operator.MasterName, ''].join('|'),
    LogonUser: {
      TrueName: operator.MasterName,
      RoleName: role.RoleName,
      isJieBan: holds(role.rights, '交班/交班') ? 1 : 0
    },
    isware: shop.warehouse ? 1 : 0,
    ShopName: shop.name,
    ShopAddress: shop.address,
    PrintMobile: shop.telephone,
    LinkMobile: operator.Mobile,
    isDuty: duty.State,
    AdvanceTime: duty.AdvanceTime,
    DutyStarttime: duty.StartTime,
    DutyEndtime: duty.EndTime,
    Brand: profileOf(shop)?.Brand ?? '山岚',
    Classify: JSON.stringify(profileOf(shop)?.categories ?? []),
    IsMasterShop: shop === company.shops[0] ? 1 : 0,
    Isjingmo,
    Irounding,
    CompTel: shop.telephone,
    IshaveLklPay,
    IsScancode,
    videoFlag,
    Isgiftmember,
    IsMessage
  }
}

/** A session by its numbers, as one demo shop hands it to the next. */
export type Login = [token: string, operator: number, shop: number, mark: string]
export const currentLogins = () =>
  [...sessions].map(([token, { operator, shop, mark }]): Login => [token, operator.Id, shop.id, mark])
export function takeOver(logins: Login[]) {
  for (const [token, operatorId, shopId, mark] of logins) {
    const operator = company.staff.find(staff => staff.Id === operatorId)
    const shop = company.shops.find(shop => shop.id === shopId)
    if (operator && shop) sessions.set(token, { operator, shop, mark })
  }
}

/** The group of the hub that a login may join. */
export function groupOfLogin(token: string) {
  const session = sessions.get(token)
  return session && groupOf(session.shop.id)
}
export const closeSession = (token: string) => void sessions.delete(token)
export const closeSessions = () => sessions.clear()

/** The way to tell the desks of a shop. */
export const desksOf = (shop: Shop): Pick<Visit, 'push'> => ({
  push: (method, payload) => push(groupOf(shop.id), method, payload)
})

/** The visit behind a token, if it still holds a session. */
export function visitOf(token: string): Visit | undefined {
  const session = sessions.get(token)
  if (!session) return
  const { operator, shop } = session
  // who has left, and whoever stands in a shop that was closed
  if (operator.hasLeft || !company.shops.includes(shop)) return
  return {
    operator,
    shop,
    at: now(),
    token,
    ...desksOf(shop)
  }
}
