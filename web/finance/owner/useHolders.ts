import { ref, shallowRef } from 'vue'
import type { Shareholder } from '../../../contract'
import { accepted, resultOf, understood } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { isGone, withLastWord } from '../../core/lastWord'
import { newest } from '../../core/newest'
import { inTime, post } from '../../core/requests'
import { say } from '../../core/say'
import { passwordTexts } from '../../shared/approval/passwordTexts'
import SecretDialog from '../../shared/approval/SecretDialog.vue'
import HolderDialog from './HolderDialog.vue'
import { isTooMuch } from './holders'

/** A ratio as it is typed. */
interface Typed {
  ratio: number | string
  saving?: boolean
  /** It was sent, and nobody knows whether it was saved. */
  unheard?: number
  /** Why it can't be saved as it stands. */
  fault?: string
}

/** Who shares the profit. A ratio is changed where it stands, and stays open until it is saved. */
export function useHolders(dialogs: Dialogs) {
  const list = shallowRef<Shareholder[]>([])
  /** They have been asked for, whatever came of it: until then the month is no whole document. */
  const isAsked = ref(false)
  /** The ratios that are being changed, by the ids of their holders. */
  const typed = ref<Record<number, Typed>>({})

  const read = newest(() => inTime(() => accepted(post('Shareholder/GetShareholderList'))))
  async function load() {
    const answer = await read()
    isAsked.value = true
    if (!Array.isArray(answer?.result)) return
    const before = list.value
    list.value = answer.result
    // what was typed meanwhile stays, but for a ratio that is another one now
    for (const { Id, Bili } of before)
      if (!list.value.some(now => now.Id === Id && Number(now.Bili) === Number(Bili))) delete typed.value[Id]
  }

  /** Whether it is saved; a change by another desk is shown first, and never undone. */
  async function save({ Id, Name, Bili: before }: Shareholder, Bili: number, own: Typed) {
    const now = await inTime(() => understood(post('Shareholder/GetShareholderList'), found => [...found]))
    if (!now) return false
    list.value = now
    const holder = now.find(each => each.Id === Id)
    if (!holder) return say.error(`股东“${Name}”已经被删除`)
    if (Number(holder.Bili) === Bili) {
      if (own.unheard === Bili) say.success('已经保存')
      return true
    }
    if (Number(holder.Bili) !== Number(before))
      return say.error(`刚才有人把${Name}的比例改为${holder.Bili}%，请核对后再保存`)
    const changed = { Id, Name: holder.Name, Bili }
    const all = now.map(each => (each === holder ? changed : each))
    if (isTooMuch(all)) {
      const fault = '全部股东比例不可超过100%,请重新设置'
      if (typed.value[Id]) typed.value[Id].fault = fault
      return say.warning(fault)
    }
    const send = () => post('Shareholder/AddShareholder', changed)
    const done = await carryOut({
      send,
      success: '修改成功!',
      otherwise: '修改失败',
      doneBy: 'code 1',
      unheard: () => (own.unheard = Bili)
    })
    if (done) {
      list.value = all
      // a list that was asked for before may still be on its way
      void load()
    }
    return !!done
  }

  /** One ratio after the other: each counts in the sum that the next one is held against. */
  let saving: Promise<unknown> = Promise.resolve()
  async function submit(holder: Shareholder) {
    const own = typed.value[holder.Id]
    // another ratio has arrived and taken the box away
    if (!own || own.saving) return
    const Bili = Number(own.ratio) || 0
    own.saving = true
    delete own.fault
    const isSaved = Bili === Number(holder.Bili) || (await (saving = saving.then(() => save(holder, Bili, own))))
    own.saving = false
    if (isSaved) delete typed.value[holder.Id]
  }

  /** Closes the box; its ratio stays as it was. */
  const drop = ({ Id }: Shareholder) => delete typed.value[Id]

  const remove = ({ Id, Name }: Shareholder) =>
    dialogs.open(SecretDialog, {
      title: '授权密码',
      ...passwordTexts,
      async send(checkpassword) {
        const done = await carryOut({
          question: `此操作将永久删除该股东, 是否继续? “${Name}”`,
          send: () =>
            withLastWord(post('Shareholder/DelShareholder', { Id, checkpassword }), () =>
              isGone(Id, resultOf(post('Shareholder/GetShareholderList')))
            ),
          success: '删除成功!',
          doneBy: 'code 1'
        })
        // also after a try whose answer was lost
        void load()
        return !!done
      }
    })

  async function add() {
    await dialogs.open(HolderDialog)
    // also after a save whose answer was lost
    void load()
  }

  return { list, isAsked, typed, load, submit, drop, remove, add }
}
export type Holders = ReturnType<typeof useHolders>
