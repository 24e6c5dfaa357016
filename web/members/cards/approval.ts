import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import SecretDialog from '../../shared/approval/SecretDialog.vue'
import { unlessOne } from '../../shared/member/outcome'

/** How the shop's approval password is asked for. */
export const approvalQuestion = {
  title: '授权密码验证',
  label: '授权密码：',
  placeholder: '请输入授权密码',
  note: '（如未设置，请到“设置”->“其它设置”->“授权密码”进行设置）',
  onlyByPress: true
}

/** Asks for the approval password; true once the server has found it right. */
export async function isApproved(dialogs: Dialogs) {
  let isRight = false
  async function send(secret: string) {
    const check = () => post('Master/Checkpassword', { password: secret.trim() })
    isRight = (await carryOut({ send: check, refused: unlessOne('密码错误！') })) !== undefined
    return isRight
  }
  await dialogs.open(SecretDialog, { ...approvalQuestion, send })
  return isRight
}
