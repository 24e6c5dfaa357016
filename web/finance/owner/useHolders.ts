import { ref, shallowRef } from 'vue'
import type { Shareholder } from '../../../contract'
import { accepted } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { passwordTexts } from '../../shared/approval/passwordTexts'
import SecretDialog from '../../shared/approval/SecretDialog.vue'
import HolderDialog from './HolderDialog.vue'
import { isTooMuch } from './holders'

/** Who shares the profit. A ratio is changed where it stands, and stays open until it is saved. */
export function useHolders(dialogs: Dialogs) {
  const list = shallowRef<Shareholder[]>([])
  /** Whose ratio is being changed, and what is typed. */
  const edited = ref<{ Id: number; ratio: number | string }>()

  const read = newest(() => accepted(post('Shareholder/GetShareholderList')))
  async function load() {
    const answer = await read()
    if (!Array.isArray(answer?.result)) return
    list.value = answer.result
    edited.value = undefined
  }

  async function submit() {
    const { Id, ratio } = edited.value!
    const holder = list.value.find(each => each.Id === Id)!
    const changed = { Id, Name: holder.Name, Bili: Number(ratio) || 0 }
    const all = list.value.map(each => (each === holder ? changed : each))
    if (isTooMuch(all)) return say.warning('全部股东比例不可超过100%,请重新设置')
    if (changed.Bili !== holder.Bili) {
      const send = () => post('Shareholder/AddShareholder', changed)
      if (!(await carryOut({ send, success: '修改成功!', otherwise: '修改失败', confirmed: true }))) return
      list.value = all
    }
    if (edited.value?.Id === Id) edited.value = undefined
  }

  const remove = ({ Id }: Shareholder) =>
    dialogs.open(SecretDialog, {
      title: '授权密码',
      ...passwordTexts,
      async send(checkpassword) {
        const done = await carryOut({
          question: '此操作将永久删除该股东, 是否继续?',
          send: () => post('Shareholder/DelShareholder', { Id, checkpassword }),
          success: '删除成功!',
          confirmed: true
        })
        if (done) void load()
        return !!done
      }
    })

  const add = async () => void ((await dialogs.open(HolderDialog)) && load())

  return { list, edited, load, submit, remove, add }
}
export type Holders = ReturnType<typeof useHolders>
