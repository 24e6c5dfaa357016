import { say } from '../core/say'
import { floorLead } from '../core/session'

/** Whether one can go on with this approval code. Who runs the floor needs none. */
export function hasCode(code: string) {
  if (code || floorLead()) return true
  say.error('请输入经理或老板的授权码')
  return false
}
