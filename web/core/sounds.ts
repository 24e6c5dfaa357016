import { soundSwitch } from './session'

/** The recordings in the page's folder "media"; each is named by what it says. */
export type Sound =
  | '有桌台即将结束暂停计费，请留意'
  | '有预定即将到期，请及时处理'
  | '您已经启用暂停计费，期间不会收取包间费'
  | '预订成功'
  | '预订已取消'
  | '有新的服务呼叫，请及时处理'
  | '自助扫码订单完成通知'
  | '尊贵的客户，您的消费已结束，欢迎下次光临'
  | '有桌台消费即将到期，请留意'
  | '尊敬的商户，供应商已经向您发起回货调整，请注意查看'
  | '尊敬的商户，供应商已经为您发起补货，请注意查收'

export const soundsOn = () => soundSwitch() === '1'

export const recordingOf = (sound: Sound) => new Audio(`media/${encodeURIComponent(sound)}.mp3`)

/** Plays a recording at once, where sounds are on, whatever else is heard. */
export function playSound(sound: Sound) {
  if (!soundsOn()) return
  // a workstation without loudspeakers, or a window that nobody has touched yet, stays silent
  recordingOf(sound)
    .play()
    .catch(() => {})
}
