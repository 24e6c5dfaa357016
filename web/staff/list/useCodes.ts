import { reactive, ref, shallowRef } from 'vue'
import type { ApprovalHolder } from '../../../contract'
import { firstText, ofThisLogin } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { inForm } from '../../core/inForm'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { rowsOf } from '../../shared/list/pageOf'

/** Whose codes approve what a cashier may not do alone. There are none where the operator may not know them. */
export function useCodes() {
  const holders = shallowRef<ApprovalHolder[]>([])
  /** The list below waits for them: nothing moves under a finger. */
  const isRead = ref(false)
  /** What was typed and is not saved, by the holder's number. */
  const typed = reactive(new Map<number, string>())

  const read = newest(() => ofThisLogin(post('Master/AuthHolders')).catch(() => undefined))
  async function loadAuthHolders() {
    const answer = await read()
    // without an answer they are still those of the last one
    const found = answer?.code === '1' ? rowsOf(answer.result) : []
    if (answer) holders.value = found.map(holder => inForm(holder, { AuthCode: '' }))
    isRead.value = true
  }

  async function saveAuthCode({ Id, AuthCode }: ApprovalHolder) {
    const Code = (typed.get(Id) ?? AuthCode).trim()
    const send = () => post('Master/SaveAuthCode', { Id, Code })
    const done = await carryOut({
      send,
      doneBy: 'code 1',
      // the reason may stand in either place
      refused: ({ code, message }, reason) => (code === '1' ? reason : firstText(message)),
      otherwise: '保存失败',
      success: '授权码已保存'
    })
    if (!done) return
    // a code that was typed since is still to be saved
    if (typed.get(Id)?.trim() === Code) typed.delete(Id)
    holders.value = holders.value.map(holder => (holder.Id === Id ? { ...holder, AuthCode: Code } : holder))
  }

  return { holders, isRead, typed, loadAuthHolders, saveAuthCode }
}
