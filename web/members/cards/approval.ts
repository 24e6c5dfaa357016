import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { passwordTexts } from '../../shared/approval/passwordTexts'
import SecretDialog from '../../shared/approval/SecretDialog.vue'

/** How these pages ask for the shop's approval password. */
export const approvalQuestion = { ...passwordTexts, title: '授权密码验证', onlyByPress: true }

/** Asks for the approval password; true once the server has found it right. */
export async function askForApproval(dialogs: Dialogs) {
  let isRight = false
  async function tryCode(secret: string) {
    const check = () => post('Master/Checkpassword', { password: secret.trim() })
    isRight = (await carryOut({ send: check, doneBy: 'result 1', otherwise: '密码错误！' })) !== undefined
    return isRight
  }
  await dialogs.open(SecretDialog, { ...approvalQuestion, send: tryCode })
  return isRight
}
