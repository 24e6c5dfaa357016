import type { SmsTemplate } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import type { Deed } from '../visit'
import type { LogEntry } from './log'

/** The texts that go out by themselves. Each belongs to a kind of operation in the log. */
export const templates = kept((): SmsTemplate[] => {
  const template = (
    Tempkey: LogEntry['Type'],
    TempType: 1 | 2,
    TempName: string,
    TempContent: string,
    isOn = true
  ) => ({
    Id: nextId(),
    TempName,
    TempContent,
    TempType,
    IsAble: isOn,
    IsAddAddress: false,
    Tempkey,
    TempCode: `SMS_${1000 + TempName.length}`,
    Systag: '',
    OldId: 0
  })
  return [
    template('新增会员', 1, '会员注册', '尊敬的[姓名]，您已成为[店名]会员，欢迎常来品茶。'),
    template('结账', 1, '消费提醒', '尊敬的[姓名]，您在[店名]消费[金额]元，感谢光临。'),
    template('赠送优惠卷', 1, '优惠券到账', '尊敬的[姓名]，[店名][内容]，请在有效期内使用。'),
    template('预订', 1, '预订成功', '[姓名]您好，您已预订[桌台]，[内容]，恭候光临。'),
    template('退款', 1, '退款提醒', '尊敬的[姓名]，[店名]已为您办理[内容]。'),
    template('手动赠送积分', 1, '积分变动', '尊敬的[姓名]，[店名][内容]。', false),
    template('反结账', 2, '反结账提醒', '账单[单号]已反结账，金额[金额]元，操作员工[员工]。'),
    template('免单', 2, '免单提醒', '账单[单号]已免单，金额[金额]元，操作员工[员工]。'),
    template('退货', 2, '退货提醒', '账单[单号]退货[金额]元，操作员工[员工]。'),
    template('取消桌台', 2, '取消桌台提醒', '[桌台]的账单[单号]已取消，操作员工[员工]。', false)
  ]
})

interface Message {
  at: Date
  Mobile: string
  TempName: string
  text: string
  /** "0" sent, or what went wrong. */
  State: string
}

export const messages = kept((): Message[] => [])

const ownersMobile = '13800000012'

/** Writes to the customer, or to the shop's owner, what has just been noted in the log. */
export function writeOf({ shop, at }: Deed, entry: LogEntry) {
  const template = templates(shop).find(({ Tempkey, IsAble }) => IsAble && Tempkey === entry.Type)
  const Mobile = template?.TempType === 2 ? ownersMobile : entry.Telphone
  if (!template || !Mobile) return
  const fields: Record<string, string | number> = {
    ...{ 姓名: entry.Mem, 店名: shop.name, 金额: entry.Total, 内容: entry.Memo },
    ...{ 桌台: entry.RoomName, 单号: entry.BillCode, 员工: entry.Operator }
  }
  const place = template.IsAddAddress ? `${shop.address}，${shop.telephone}` : ''
  messages(shop).push({
    at,
    Mobile,
    TempName: template.TempName,
    text: template.TempContent.replace(/\[(.+?)\]/g, (_whole, name: string) => String(fields[name] ?? '')) + place,
    State: Mobile.endsWith('13') ? '空号' : '0'
  })
}

/** Stores the switches; the texts are not the shop's to write. Gives the number of those that were found. */
export function switchTemplates(shop: Shop, changed: readonly SmsTemplate[]) {
  const found = changed.flatMap(({ Id, IsAble, IsAddAddress }) => {
    const template = templates(shop).find(each => each.Id === Id)
    return template ? [Object.assign(template, { IsAble, IsAddAddress })] : []
  })
  return found.length
}
