import type { MerchantApplication } from '../../../contract'
import type { Tone } from '../../shared/list/columns'

/** How an application stands, and what its button says. */
export type Standing = readonly [state: string, button: string, tone: Tone]

const byState: Record<number, Standing> = {
  0: ['填写中', '继续填写', 'accent'],
  1: ['已提交，待进件', '查看资料', 'accent'],
  2: ['已驳回', '修改重提', 'danger']
}

/** Of the application for online payments; `isOpen` is what the login said of them. */
export function merchantStanding(
  application: Pick<MerchantApplication, 'State' | 'Opened'> | undefined,
  isOpen: boolean
): Standing {
  const State = Number(application?.State ?? -1)
  if (application ? application.Opened || State === 3 : isOpen) return ['已开通', '查看', 'ok']
  return State < 0 ? ['未申请', '去申请', 'info'] : (byState[State] ?? ['未申请', '查看资料', 'info'])
}

/** Of a partner programme. */
export const serviceStanding = (application?: { State?: number } | null): Standing =>
  Number(application?.State) === 1 ? ['已提交', '查看', 'ok'] : ['未申请', '去申请', 'info']
