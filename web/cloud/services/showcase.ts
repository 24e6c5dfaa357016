/*
 * Holds fixed texts for display: the services on offer, and the steps of a booking by phone. Both
 * lists share one entry shape and contain no logic, so changing a text or adding an entry touches
 * nothing else here.
 */
import type { IconName } from '../../shared/kit/icons'

/**
 * The icon is typed by the shared icon names, so a misspelt one fails the type check instead of
 * going unnoticed.
 */
interface Shown {
  icon: IconName
  title: string
  text: string
}

export const services: Shown[] = [
  {
    icon: 'card',
    title: '微信会员卡',
    text: '通过关注微信公众号快速将到店散客转化为会员，增加顾客粘性，提升二次消费率'
  },
  {
    icon: 'calendar',
    title: '微信预订',
    text: '手机实时查看空闲包间、在线预订，帮助门店获取附近客源，提升客流量'
  },
  {
    icon: 'wallet',
    title: '客人自助充值/消费',
    text: '顾客可通过线上完成注册,充值消费,使用线上优惠券结账等操作'
  },
  {
    icon: 'scan',
    title: '扫码点单',
    text: '为每张桌台生成一个二维码，将二维码打印后贴到桌台上，顾客通过微信扫码进行自助点单、呼叫服务、查看账单'
  },
  { icon: 'message', title: 'Chat GPT智能客服', text: '顾客在线提问，智能客服随时回答营业时间、包间和价格' },
  { icon: 'stock', title: '云仓服务', text: '供应商把商品放在店里代销，卖出以后再结算，不占用门店资金' },
  { icon: 'shop', title: '开发平台', text: '把门店展示到线上平台，发布招聘和门店转让信息' },
  { icon: 'settings', title: '智能设备', text: '包间设备开台通电、结账断电，在线时长和收益随时查看' }
]

/** How a guest books a room by phone. */
export const steps: Shown[] = [
  { icon: 'tea', title: '选择包间', text: '进入茶楼选择喜欢的包间，点击包间可以查看包间环境价格等' },
  { icon: 'eye', title: '包间详情', text: '查看包间照片、可坐人数和计费方式，选好到店的日期和时间' },
  { icon: 'edit', title: '填写预订信息', text: '填写姓名、手机号和人数，提交后门店会收到预订提醒' },
  { icon: 'medal', title: 'VIP会员权益', text: '会员预订按会员价计费，到店消费可以累计积分、使用优惠券' }
]
