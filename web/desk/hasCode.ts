import { floorLead } from '../core/session'
import { tellWrong } from '../shared/form/refusedBox'

/** Whether one can go on with this approval code. Who runs the floor needs none. */
export function hasCode(code: string) {
  if (code || floorLead()) return true
  tellWrong({ box: '授权码', text: '请输入经理或老板的授权码' })
  return false
}
