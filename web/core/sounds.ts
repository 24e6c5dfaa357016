/** Recordings of the desk, in the page's folder "media"; each is named by what it says. */
export type Sound =
  | '有桌台即将结束暂停计费，请留意'
  | '有预定即将到期，请及时处理'
  | '您已经启用暂停计费，期间不会收取包间费'
  | '预订成功'
  | '预订已取消'

/** Plays a recording at once, where sounds are on. */
export function playSound(name: Sound) {
  if (localStorage.getItem('musicetop_up') !== '1') return
  // a workstation without loudspeakers, or a window that nobody has touched yet, stays silent
  new Audio(`media/${encodeURIComponent(name)}.mp3`).play().catch(() => {})
}
