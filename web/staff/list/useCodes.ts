import { reactive, ref, shallowRef } from 'vue'
import type { Answer, ApprovalHolder } from '../../../contract'
import { firstText, ofThisLogin } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { inForm } from '../../core/inForm'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { rowsOf } from '../../shared/list/pageOf'

/** The reason may stand in either place. */
const refused = ({ code, message, result }: Answer<'Master/SaveAuthCode'>) =>
  code === '1' ? undefined : (firstText(message, result) ?? '保存失败')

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
    if (!(await carryOut({ send, refused, success: '授权码已保存' }))) return
    // a code that was typed since is still to be saved
    if (typed.get(Id)?.trim() === Code) typed.delete(Id)
    holders.value = holders.value.map(holder => (holder.Id === Id ? { ...holder, AuthCode: Code } : holder))
  }

  return { holders, isRead, typed, loadAuthHolders, saveAuthCode }
}
