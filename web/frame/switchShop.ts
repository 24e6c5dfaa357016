import type { Answer, LoginAnswer } from '../../contract'
import { refusal, resultOf } from '../core/accepted'
import { covered } from '../core/covered'
import { allAnswered, post } from '../core/requests'
import { say } from '../core/say'
import { session, writePermissions, writeSession } from '../core/session'
import { letGo, mayLeaveAll, mayLose } from '../core/unsaved'
import { keepHere } from '../core/workstation'
import { isMoneyUnkept, letUnkeptGo } from '../shared/payment/till'

const refusals: Record<string, string> = {
  0: '没有权限 ',
  1: '不存在此用户！',
  2: '系统异常！',
  3: '获取公司信息失败！',
  4: '获取总店信息失败！',
  5: '获取分店信息失败！',
  6: '短信验证码验证频繁，请1个小时后再试！',
  7: '请发送验证码！',
  11: '未知设备'
}

/** An answer without a token has opened no shop, whatever form it has. */
const isRefused = (answer: Answer<'Default/ChangeShop'>): answer is Exclude<typeof answer, LoginAnswer> =>
  !answer.SessionKey || answer.SessionKey in refusals

/** Opens another shop of the company and starts the page anew in it. Until that is sure, everything stays as it is. */
export async function changeShop(shopid: number) {
  const way = { work: '切换店铺', button: '切换', cancel: '留在本店' }
  const isAgreed = isMoneyUnkept() ? mayLose('收到的款还没有保存，切换后就不会再提醒', way) : mayLeaveAll(way)
  if (!(await isAgreed)) return
  await covered(() => enter(shopid), '切换中').catch((error: unknown) => say.failure(error))
}

async function enter(shopid: number) {
  // a save under way belongs to the old shop, and would lose its answer with this page
  await allAnswered()
  const answer = await post('Default/ChangeShop', { shopid })
  if (isRefused(answer)) return say.error(answer.SessionKey ? refusals[answer.SessionKey] : refusal(answer))
  const rights = (await rightsUnder(answer.SessionKey))[0]?.PermissionString
  if (!rights) return say.error('没有取到新店铺的权限，请重试')
  keepHere('roomDatas', '')
  writeSession(answer, 'switch')
  writePermissions(rights)
  letGo()
  letUnkeptGo()
  location.reload()
  // until the new page has come, this one still shows the old shop: whoever worked on would save into the new one
  await new Promise(() => {})
}

/** Asks for the operator's rights under another token. A request takes its token as it is sent; the session keeps its own. */
function rightsUnder(token: string) {
  const own = session.get('SessionKey')
  session.set('SessionKey', token)
  const rights = post('Setting/GetAllPermission')
  session.set('SessionKey', own)
  return resultOf(rights)
}
