/*
 * Holds the state of the login page and leads a person from the form to the main frame. A submit
 * first asks which shops the credentials open; a single shop is entered at once, several are
 * offered as choices. Entering writes the session, then reads the rights and, on the password
 * road, the rooms, before the page changes. Refusals from both steps meet in one handler, which
 * keeps the count of failures that brings up the picture. The SMS code and the pictures have their
 * own helpers, which work on the same fields.
 */
import { reactive, ref, watch } from 'vue'
import type { Answer, CompanyChoice, LoginAnswer, LoginRefusal } from '../../contract'
import { keepFirstRooms } from '../core/firstRooms'
import { once } from '../core/once'
import { inTime, post } from '../core/requests'
import { currentRoute, go } from '../core/router'
import { writePermissions, writeSession } from '../core/session'
import { keepHere } from '../core/workstation'
import { failuresAfter, isRefusal, isResting, loginFailMessage, resetFailMessage, type Road } from './failures'
import { clearRemembered, rememberedAccount, rememberedByShell, writeRemembered, type Account } from './remembered'
import { forgetErrors, toast } from './toast'
import { usePictures } from './usePictures'
import { useSmsCode } from './useSmsCode'

/** One attempt to get in. It keeps what it was sent with, whatever is typed or shown meanwhile. */
interface Attempt {
  road: Road
  shops: () => Promise<Answer<'Account/LoginList'>>
  /**
   * Sends the same credentials as shops did, now with the chosen shop.
   */
  enter: (compid: number) => Promise<LoginAnswer | LoginRefusal>
  /** The pair that the box "记住账号和密码" is about. */
  account: Account
  /** What keeps the person out after the shops are known. */
  problem?: string
}

export function useLogin() {
  const form = ref<Road | 'reset'>('password')
  const fields = reactive({
    UserName: rememberedAccount(),
    Password: '',
    /** The text of the password form's picture. */
    input: '',
    Mobile: '',
    PasswordCode: '',
    smsCaptcha: '',
    newPassword: ''
  })
  // Ticked from the start when a cookie still names an account.
  const remember = ref(fields.UserName !== '')
  const failureCount = ref(0)
  const formError = ref('')
  const submitting = ref(false)
  const entering = ref(false)
  // Set while the person has to pick a shop; until show clears it, onSubmit does nothing.
  const choices = ref<CompanyChoice[]>()
  let attempt: Attempt | undefined

  // Needs no catch: a failed call to the shell already comes back as empty texts.
  void rememberedByShell().then(({ UserName, Password }) => {
    // the system may take its time to unseal the password, and somebody may have begun to type
    if (fields.Password || fields.UserName !== rememberedAccount()) return
    if (UserName) fields.UserName = UserName
    if (Password) fields.Password = Password
    if (UserName || Password) remember.value = true
  })

  function complain(text: string) {
    formError.value = text
    void toast('error', text)
  }

  const { captchaSrc, smsCaptchaSrc, renewPicture, renewSmsPicture } = usePictures()
  const sms = useSmsCode({ fields, formError, complain, renewPicture: renewSmsPicture })

  function refreshSmsCaptcha() {
    if (sms.smsWait.value) void toast('warning', '倒计时结束前不能换图')
    else renewSmsPicture()
  }

  // Runs on every change of the count, so the fifth failure brings the first picture and the sixth
  // a new one. When handleLoginError has just asked for one itself, this second request is skipped
  // as long as the first is under way.
  watch(failureCount, count => {
    if (count >= 5 && form.value === 'password') renewPicture()
  })
  watch(form, shown => {
    // The SMS and reset forms need the other picture, except during a countdown, when it may not
    // be changed.
    if (shown !== 'password') return sms.smsWait.value || renewSmsPicture()
    // enough failures on the other form ask for a picture here too
    if (failureCount.value >= 5 && !captchaSrc.value) renewPicture()
  })

  function show(next: Road | 'reset') {
    form.value = next
    formError.value = ''
    choices.value = undefined
  }

  /** Keeps or forgets the pair, as the box stands. */
  function keepAccount(account: Account = fields) {
    // With the box ticked, an incomplete pair is neither written nor cleared, so what was kept
    // before stays.
    if (!remember.value) clearRemembered()
    else if (account.UserName && account.Password) writeRemembered(account)
  }

  function handleLoginError(refusal: LoginRefusal, road: Road) {
    failureCount.value = failuresAfter(failureCount.value, refusal, road)
    // A picture is used up by a wrong answer, even below five failures when the watcher does
    // nothing. A refusal that asks for waiting leaves picture and text alone, as a new one
    // wouldn't help.
    if (refusal.SessionKey === '6' && road === 'password' && !isResting(refusal, road)) {
      fields.input = ''
      renewPicture()
    }
    complain(loginFailMessage(refusal, road))
  }

  function findByPassword() {
    // These are copies: both requests below send what was typed at the submit, even if the fields
    // change while a shop is being chosen.
    const { UserName, Password, input: code } = fields
    if (!UserName) return complain('请输入用户名')
    if (!Password) return complain('请输入密码')
    // With four failures the request goes out without a code; from the fifth on it is stopped
    // here.
    if (failureCount.value >= 5 && !code) return complain('请输入验证码')
    return findShops({
      road: 'password',
      shops: () => post('Account/LoginList', { UserName, Password, code }),
      enter: compid => post('Account/Login', { UserName, Password, code, compid }),
      account: { UserName, Password }
    })
  }

  function findBySms() {
    const { Mobile, PasswordCode: Code } = fields
    if (!Mobile) return complain('请输入手机号或登录账号')
    if (!Code) return complain('请输入验证码')
    return findShops({
      road: 'sms',
      shops: () => post('Account/LoginSmsList', { Code, Mobile }),
      enter: compid => post('Account/LoginSms', { Mobile, Code, compid }),
      account: fields,
      problem: Code.length === 6 ? '' : '请输入正确验证码'
    })
  }

  async function findShops(next: Attempt) {
    submitting.value = true
    // A failed request becomes undefined and ends in the general complaint below, while a refusal
    // carries its own code and may count as a failure.
    const answer = await inTime(next.shops).catch(() => undefined)
    submitting.value = false
    if (answer && isRefusal(answer)) return handleLoginError(answer, next.road)
    if (!answer?.complist) return complain('登录失败，请重试')
    void forgetErrors()
    attempt = next
    // On this road the shops have already confirmed the password, so the pair is kept before one
    // is entered. The SMS road waits until persistSession.
    if (next.road === 'password') keepAccount(next.account)
    if (answer.complist.length === 1) return enterShop(answer.complist[0]!.CompID)
    choices.value = answer.complist
  }

  /** Logs into a shop, along the road that found it. */
  async function enterShop(compid: number) {
    // The attempt outlives a failed entry, so another shop can be tried from the same list. The
    // second check swallows a double click.
    if (!attempt || entering.value) return
    const { road, enter, account, problem } = attempt
    if (problem) return complain(problem)
    // Stays set through login, rights and the change of page, and is released in finally on every
    // outcome.
    entering.value = true
    await inTime(async () => {
      const answer = await enter(compid).catch(() => undefined)
      if (answer && isRefusal(answer)) return handleLoginError(answer, road)
      if (!answer?.SessionKey) return complain('登录失败，请重试')
      persistSession(answer, account)
      await openDesk(road)
    }).finally(() => (entering.value = false))
  }

  function persistSession(answer: LoginAnswer, account: Account) {
    if (answer.Notice) void toast('warning', answer.Notice)
    writeSession(answer, 'login')
    keepAccount(account)
  }

  async function openDesk(road: Road) {
    // Taken before the requests, so the time kept with the rooms is never later than their answer.
    const at = performance.now()
    // the board can load its rooms itself
    const readRooms = () => post('Default/GetRoom', { state: -1, catetype: 0 }).catch(() => undefined)
    // Both are read side by side to save a round trip. Each catches its own failure: missing rooms
    // are tolerated, missing rights end the login below.
    const [rights, rooms] = await Promise.all([
      post('Setting/GetAllPermission').catch(() => undefined),
      road === 'password' ? readRooms() : undefined
    ])
    if (rights?.code !== '1') return complain('进入收银台失败，请重新登录')
    const text = rights.result?.[0]?.PermissionString
    if (!text) return complain('没有权限，请重新登录')
    writePermissions(text)
    const isRead = rooms?.code === '1'
    if (isRead) keepFirstRooms({ at, answer: rooms })
    // what an earlier login left may be another shop's
    keepHere('roomDatas', isRead ? JSON.stringify(rooms.result) : '')
    await go({ path: '/index', replace: true })
    // Still being on the login page means that the navigation failed. Setting the hash first makes
    // the reload start at the main frame.
    if (currentRoute().path !== '/login') return
    // the code of the main frame was lost with the network, or replaced by a newer version since this page was opened
    location.hash = '#/index'
    location.reload()
  }

  const changePassword = once(async () => {
    const { Mobile, PasswordCode, newPassword: NewPassword } = fields
    const change = () => post('Account/ChangePassword', { Mobile, PasswordCode, NewPassword })
    const answer = await inTime(change).catch(() => undefined)
    if (!answer) return complain('修改失败，请重试')
    const refused = resetFailMessage(answer)
    // An empty text means that the password was saved.
    if (refused) return complain(refused)
    void toast('success', '修改成功！')
    // The code and the new password are cleared, but Mobile stays for a further login by SMS.
    Object.assign(fields, { PasswordCode: '', newPassword: '' })
    show('password')
  })

  function onSubmit() {
    formError.value = ''
    // Keeps a second submit from starting a search while one runs, a shop is being chosen or a
    // login is under way.
    if (choices.value || submitting.value || entering.value) return
    const submit = { password: findByPassword, sms: findBySms, reset: changePassword }
    void submit[form.value]()
  }

  return {
    ...{ form, fields, remember, failureCount, formError, submitting, entering, choices, captchaSrc, smsCaptchaSrc },
    ...{ ...sms, show, keepAccount, renewPicture, refreshSmsCaptcha, enterShop, changePassword, onSubmit }
  }
}
