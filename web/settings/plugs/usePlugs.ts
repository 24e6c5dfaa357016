import { reactive, ref, watch } from 'vue'
import type { RoomCategory } from '../../../contract'
import { notDone, understood } from '../../core/accepted'
import { newest } from '../../core/newest'
import { once } from '../../core/once'
import { inTime, post } from '../../core/requests'
import { say } from '../../core/say'
import { tellWrong } from '../../shared/form/refusedBox'
import { ewelinkFrom, unreachable, type Centre, type Plug } from './centre'

/** The shop's plugs: the server's control centre with its account, and the rooms that they are bound to. */
export function usePlugs() {
  const centre = reactive<Centre>({ ...unreachable, message: '' })
  /** The centre has answered, or was found not to. */
  const isKnown = ref(false)
  const rooms = ref<RoomCategory[]>()
  const hasFailed = ref(false)
  /** The login form stands in the place of an account that is logged in. */
  const relogin = ref(false)
  const typed = reactive({ account: '', password: '' })

  function lose() {
    Object.assign(centre, unreachable, { account: centre.account })
    say.error('控制中心未连接')
  }

  const readStatus = newest(() => inTime(() => post('Default/EwelinkStatus', {})))
  // it would close the form again under somebody's hands
  watch(relogin, readStatus.drop)
  async function loadEwelink() {
    try {
      const state = ewelinkFrom(await readStatus())
      Object.assign(centre, state, { account: state.account || centre.account })
      typed.account ||= centre.account
      if (state.logged) relogin.value = false
    } catch {
      Object.assign(centre, unreachable, { account: centre.account })
    }
    isKnown.value = true
  }

  async function loadRooms() {
    hasFailed.value = false
    const found = await understood(post('Default/GetRoom', { state: -1, catetype: 0 }), categories => [...categories])
    hasFailed.value = !found
    if (found) rooms.value = found
  }

  /** The password leaves the page with the request, whatever becomes of it. */
  const ewelinkLogin = once(async () => {
    const account = typed.account.trim()
    const { password } = typed
    if (!account || !password)
      return tellWrong({ box: account ? '密码' : '易微联账号', text: '请输入易微联账号和密码' })
    typed.password = ''
    const answer = await post('Default/EwelinkLogin', { account, password }).catch(() => undefined)
    if (!answer) return lose()
    readStatus.drop()
    const state = ewelinkFrom(answer)
    const reason = notDone(answer, 'code 1', '易微联账号或密码不正确，请重新登录')
    if (reason !== undefined) {
      // a nested refusal brings no state
      if (answer.code !== '1') centre.connected = state.connected
      return say.error(reason)
    }
    Object.assign(centre, state, { connected: true, logged: true, account: state.account || account })
    relogin.value = false
    if (state.message) say.info(state.message)
    else say.success('登录成功')
  })

  /** Switches a plug, to see which one it is. */
  async function testSwitch(plug: Plug, on: boolean) {
    // it would tell how the plug stood before
    readStatus.drop()
    const before = plug.on
    plug.on = on
    plug.testing = true
    const answer = await post('Default/EwelinkSwitch', { device: plug.id, on }).catch(() => undefined)
    plug.testing = false
    if (!answer) {
      plug.on = before
      return say.error('控制中心未连接')
    }
    const reason = notDone(answer, 'code 1', '开关没有动作')
    const isDone = reason === undefined
    plug.on = ewelinkFrom(answer).devices.find(({ id }) => id === plug.id)?.on ?? (isDone ? on : before)
    if (isDone) say.success(answer.message || `${plug.name}${plug.on ? '已打开' : '已关闭'}`)
    else say.error(reason)
  }

  void loadEwelink()
  void loadRooms()
  return { centre, isKnown, rooms, hasFailed, relogin, typed, loadEwelink, loadRooms, ewelinkLogin, testSwitch }
}
