import type { FrameEndpoints } from '../../../contract'
import { announcements, dutyToday, startDuty } from '../books/duties'
import { handOver, shifts, statement } from '../books/handovers'
import { log } from '../books/log'
import { waitingOrders } from '../books/mall'
import { unhandled } from '../books/notices'
import { checkoutPrinter, printersOf, printing } from '../books/printing'
import { shopSettings } from '../books/settings'
import { staffOf } from '../books/staff'
import { stockroom } from '../books/stock'
import { dayText, minutesLater, now, timeOf, timeText } from '../clock'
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
    const shop = company.shops.find(shop => shop.id === Number(shopid) && operator.shops.includes(shop.id))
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
    shopSettings(shop).theme = theme
    return done(1)
  },
  'Setting/LoginOut': (_ask, visit) => {
    log(visit, '登出')
    closeSession(visit.token)
    return done(1)
  },
  'WareOrder/UnhandledorderList': (_ask, { shop }) => done(waitingOrders(shop)),
  'Announce/GetList': (_ask, { shop }) => done({ rows: announcements(shop) }),
  'Tea/PrintBillAck': () => done(1),

  'Duty/GetOneSet': (_ask, visit) => {
    const { shop } = needs(visit, '值班设置')
    return done(shopSettings(shop).duty)
  },
  'Duty/SaveDuty': (setting, visit) => {
    const { shop } = needs(visit, '值班设置')
    shopSettings(shop).duty = setting
    return done(1)
  },
  'Duty/GetIsDuty': (_ask, { shop }) => {
    const { StartTime, EndTime, AdvanceTime } = shopSettings(shop).duty
    if (!StartTime) return { code: '0', result: '未设置班时间' }
    // whoever is reminded may start at once
    if (minutesLater(now(), Number(AdvanceTime)) < timeOf(`${dayText(now())} ${StartTime}:00`))
      return { code: '2', result: '未到值班时间' }
    const { Id, State, names } = dutyToday(shop)
    return done({ dt1: names.map(MasterName => ({ MasterName })), dt2: { Id, StartTime, EndTime, State } })
  },
  'Duty/GetFwMaster': (_ask, { shop }) =>
    done(
      staffOf(shop).map(({ Id, MasterName, role }) => ({
        Id,
        MasterName,
        RoleId: role?.Id ?? 0,
        RoleName: role?.RoleName ?? '服务员'
      }))
    ),
  'Duty/SaveDutyBook': ({ Id, MasterID }, { shop }) => {
    startDuty(shop, Id, MasterID.split(',').map(Number))
    return done(1)
  },

  // whoever has handed over still gets that shift, for its statement
  'Tea/GetJiaoBan': (_ask, { shop, token }) => {
    const { running, handedOver } = shifts(shop)
    const shift = handedOver.get(token) ?? { ...running, ...statement(shop) }
    const { from, LiucunMoney, figures, Yjgoods, Wjgoods } = shift
    const { printname } = checkoutPrinter(shop)
    return done({
      jb: { StartTime: timeText(from), LiucunMoney },
      realdata: [figures],
      Yjgoods,
      Wjgoods,
      printer: { printname }
    })
  },
  'Tea/UpJiaoBan': (record, visit) => {
    needs(visit, '交班/交班')
    handOver(visit, record, visit.token)
    visit.push('Jiaoban', visit.operator.Id)
    return done(1)
  },
  'Setting/GetPrintById': ({ TypeId }, { shop }) => done(printing(shop).templates[TypeId]),

  'Printer/getPrintGoods': ({ goodids }, { shop }) => {
    const wanted = new Set(goodids.split(',').map(Number))
    const goods = stockroom(shop).goods.filter(({ Id }) => wanted.has(Id))
    return done(
      goods.flatMap(({ Id, PrintModel }) =>
        printersOf(shop, PrintModel).map(({ name, printname, sn }) => ({ Id, name, printname, sn }))
      )
    )
  },
  'Printer/print': () => done(1),
  'Printer/GetPrinterStatic': (_ask, { shop }) => done(checkoutPrinter(shop))
}
