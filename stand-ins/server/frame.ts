/*
 * Answers the requests around the daily work: choosing a shop, staff lists, theme, announcements,
 * duty and simple printer calls. A handler gets what was asked and the visit, from which it picks
 * the shop, the operator or the token. Announcements and duties are kept by shop, while theme and
 * duty times live in `shopSettings`. For the duty, those settings decide whether it may start,
 * `dutyToday` supplies the day's entry, and `SaveDutyBook` fills it.
 */
import type { Announcement, FrameEndpoints } from '../../contract'
import type { Answers } from './answers'
import { staffName } from './bills'
import { dayText, minutesLater, now, timeOf } from './clock'
import { company, kept, nextId, type Shop } from './company'
import { getPrintGoods } from './printers'
import { closeSession, openSession } from './sessions'
import { shopSettings } from './settings'
import { shiftAnswers } from './shifts'
import { done, refuse } from './visit'

const announcements = kept((): Announcement[] => [
  {
    Id: 1,
    Title: '元旦假期客服安排',
    Content: '<p>元旦期间客服热线 <strong>9:00 - 21:00</strong> 照常值守。</p><p>祝各位掌柜新年生意兴隆。</p>',
    CreateDate: dayText(now()),
    Publisher: '栖岚客服'
  }
])

interface DutyDay {
  Id: number
  State: number
  names: string[]
}

/** The duties by their day. */
const duties = kept(() => new Map<string, DutyDay>())

/**
 * The first ask of a day makes the entry, with a new id and nobody on it. Later asks get the same
 * object, so what `SaveDutyBook` changes on it lasts.
 */
function dutyToday(shop: Shop) {
  const today = dayText(now())
  const duty = duties(shop).get(today) ?? { Id: nextId(), State: 0, names: [] }
  duties(shop).set(today, duty)
  return duty
}

export const frame: Answers<Omit<FrameEndpoints, 'Setting/GetPrintById' | 'Printer/GetPrinterStatic'>> = {
  'Default/GetShopList': (_ask, { operator }) =>
    done(
      company.shops.filter(shop => operator.shops.includes(shop.id)).map(shop => ({ Id: shop.id, ShopName: shop.name }))
    ),
  'Default/ChangeShop': ({ shopid }, { operator, token }) => {
    // An unknown shop and one where the operator does not work end alike: the key is '0' and no
    // session is opened.
    const shop = company.shops.find(shop => shop.id === Number(shopid) && operator.shops.includes(shop.id))
    return shop ? openSession(operator, shop, token) : { SessionKey: '0' }
  },
  'Tea/GetSmsList': () => done(2),
  'Master/GetAllMaster': (_ask, { shop }) =>
    done(
      company.staff
        .filter(staff => staff.shops.includes(shop.id))
        .map(({ Id, MasterName, RoleId, RoleName, Mobile }) => ({ Id, MasterName, RoleId, RoleName, Mobile }))
    ),
  'Wxtea/WxShopTheme': (_ask, { shop }) => done(shopSettings(shop).theme),
  'Wxtea/SaveShopTheme': ({ theme }, { shop }) => {
    shopSettings(shop).theme = theme
    return done(1)
  },
  'Setting/LoginOut': (_ask, { token }) => {
    closeSession(token)
    return done(1)
  },
  'WareOrder/UnhandledorderList': () =>
    done([
      { orderstate: 30, counts: 1 },
      { orderstate: 50, counts: 2 }
    ]),
  'Announce/GetList': (_ask, { shop }) => done({ rows: announcements(shop) }),
  'Tea/PrintBillAck': () => done(1),

  'Duty/GetOneSet': (_ask, { shop }) => done(shopSettings(shop).duty),
  'Duty/SaveDuty': (setting, { shop }) => {
    shopSettings(shop).duty = setting
    return done(1)
  },
  'Duty/GetIsDuty': (_ask, { shop }) => {
    // With `StartTime` 09:00 and `AdvanceTime` 30, 08:29 still gives code 2 and 08:30 goes on.
    // `EndTime` is passed along but not compared.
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
      company.staff
        .filter(staff => staff.shops.includes(shop.id))
        .map(({ Id, MasterName, RoleId, RoleName }) => ({ Id, MasterName, RoleId, RoleName }))
    ),
  'Duty/SaveDutyBook': ({ Id, MasterID }, { shop }) => {
    const duty = dutyToday(shop)
    // An id read yesterday no longer fits after midnight, because `dutyToday` has begun a new
    // entry.
    if (duty.Id !== Id) refuse('值班记录不存在')
    duty.State = 1
    // '3,5' becomes two names, which replace those saved before.
    duty.names = MasterID.split(',').map(id => staffName(Number(id)))
    return done(1)
  },

  ...shiftAnswers,

  'Printer/getPrintGoods': getPrintGoods,
  'Printer/print': () => done(1)
}
