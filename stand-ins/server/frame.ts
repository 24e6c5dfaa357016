import type { Announcement, FrameEndpoints, HandoverAnswer } from '../../contract'
import type { Answers } from './answers'
import { dayText, now, timeText } from './clock'
import { company, kept, nextId } from './company'
import { getPrintGoods } from './printers'
import { closeSession, openSession } from './sessions'
import { shopSettings } from './settings'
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

const duty = kept(() => ({ book: undefined as { Id: number; State: number; names: string[] } | undefined }))

export const frame: Answers<FrameEndpoints> = {
  'Default/GetShopList': (_ask, { operator }) =>
    done(
      company.shops.filter(shop => operator.shops.includes(shop.id)).map(shop => ({ Id: shop.id, ShopName: shop.name }))
    ),
  'Default/ChangeShop': ({ shopid }, { operator, token }) => {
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
    const { StartTime, EndTime, State } = shopSettings(shop).duty
    if (!State) return { code: '0', result: '未设置班时间' }
    if (timeText(now()).slice(11, 16) < StartTime) return { code: '2', result: '未到值班时间' }
    const today = (duty(shop).book ??= { Id: nextId(), State: 0, names: [] })
    return done({
      dt1: today.names.map(MasterName => ({ MasterName })),
      dt2: { Id: today.Id, StartTime, EndTime, State: today.State }
    })
  },
  'Duty/GetFwMaster': (_ask, { shop }) =>
    done(
      company.staff
        .filter(staff => staff.shops.includes(shop.id))
        .map(({ Id, MasterName, RoleId, RoleName }) => ({ Id, MasterName, RoleId, RoleName }))
    ),
  'Duty/SaveDutyBook': ({ Id, MasterID }, { shop }) => {
    const { book } = duty(shop)
    if (!book || book.Id !== Id) refuse('值班记录不存在')
    book.State = 1
    book.names = MasterID.split(',').map(id => company.staff.find(staff => staff.Id === Number(id))?.MasterName ?? id)
    return done(1)
  },

  'Tea/GetJiaoBan': () => done({ jb: null, realdata: [], Yjgoods: [], Wjgoods: [] } as HandoverAnswer),
  'Tea/UpJiaoBan': (_record, { push, operator }) => {
    push('Jiaoban', operator.Id)
    return done(1)
  },
  'Setting/GetPrintById': () => done(null),

  'Printer/getPrintGoods': getPrintGoods,
  'Printer/print': () => done(1),
  'Printer/GetPrinterStatic': () => done({ printname: '收银小票机', sn: '' })
}
