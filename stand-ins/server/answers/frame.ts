/*
 * Answers the requests of the general frame around the pages: which shops there are and switching
 * between them, small counts and lists, the theme, and logging out. Most handlers read the shop
 * straight from the visit; only switching shops goes through `needs`.
 */
import type { FrameEndpoints } from '../../../contract'
import { announcements } from '../books/duties'
import { log } from '../books/log'
import { waitingOrders } from '../books/mall'
import { unhandled } from '../books/notices'
import { shopSettings } from '../books/settings'
import { staffOf } from '../books/staff'
import { company } from '../company'
import { closeSession, openSession } from '../sessions'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'

export const frameAnswers: Answers<FrameEndpoints> = {
  'Default/GetShopList': (_ask, { operator }) =>
    done(
      company.shops.filter(shop => operator.shops.includes(shop.id)).map(shop => ({ Id: shop.id, ShopName: shop.name }))
    ),
  'Default/ChangeShop': ({ shopid }, visit) => {
    const { operator, token } = needs(visit, '切换店铺')
    // The id is turned into a number first, so "3" finds shop 3. The shop must also be among the
    // operator's own, or nothing is found.
    const shop = company.shops.find(shop => shop.id === Number(shopid) && operator.shops.includes(shop.id))
    // A refused switch is told by the SessionKey '0', not by an error.
    return shop ? openSession(operator, shop, token) : { SessionKey: '0' }
  },
  'Tea/GetSmsList': (_ask, { shop }) => done(unhandled(shop).length),
  'Master/GetAllMaster': (_ask, { shop }) =>
    done(
      staffOf(shop).map(({ Id, MasterName, Mobile, role }) => ({
        Id,
        MasterName,
        RoleId: role?.Id ?? 0,
        RoleName: role?.RoleName ?? '',
        Mobile
      }))
    ),
  'Wxtea/WxShopTheme': (_ask, { shop }) => done(shopSettings(shop).theme),
  'Wxtea/SaveShopTheme': ({ theme }, { shop }) => {
    // Writes into the object that `shopSettings` returns, which must therefore be the one kept for
    // the shop.
    shopSettings(shop).theme = theme
    return done(null)
  },
  'Setting/LoginOut': (_ask, visit) => {
    // Logged before the session is closed, while the visit still belongs to an open one.
    log(visit, '登出')
    closeSession(visit.token)
    return done(null)
  },
  'WareOrder/UnhandledorderList': (_ask, { shop }) => done(waitingOrders(shop)),
  'Announce/GetList': (_ask, { shop }) => done({ rows: announcements(shop) }),
  'Tea/PrintBillAck': () => done(null)
}
