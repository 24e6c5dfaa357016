import { computed, ref, shallowRef } from 'vue'
import type { HandoverAnswer, HandoverFigures, HandoverRecord, HandoverStatementSwitches } from '../../../contract'
import { accepted, firstText, quietly, resultOf } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { covered } from '../../core/covered'
import { formatDate } from '../../core/dates'
import { jsonText } from '../../core/json'
import { post } from '../../core/requests'
import { say, tell } from '../../core/say'
import { session } from '../../core/session'
import { shopNow } from '../../core/shopTime'
import { mayLeaveAll } from '../../core/unsaved'
import { tellWrong } from '../../shared/form/refusedBox'
import { drawn, printSilently } from '../../shared/print/print'
import { emptyRecord, filled, isHandedOver } from './figures'
import HandoverStatement from './HandoverStatement.vue'

/** What the operator enters. */
const typedIn = ({ JBName, ShangjiaoMoney, LiucunMoney, Memo }: HandoverRecord) =>
  JSON.stringify([JBName, ShangjiaoMoney, LiucunMoney, Memo])

/** By the shop's clock: what is taken right now belongs to this shift or to the next one, and never to neither. */
const timeNow = () => formatDate('YYYY-mm-dd HH:MM:SS', shopNow())

/** The handover of a shift: its figures, what the operator enters, and the statement that is printed on the way out. */
export function useHandover(logout: () => void) {
  const shown = ref(false)
  const shiftRecord = ref({ ...emptyRecord })
  const shift = shallowRef<HandoverAnswer>({ jb: null, realdata: [], Yjgoods: [], Wjgoods: [] })
  const figures = computed<Partial<HandoverFigures>>(() => shift.value.realdata[0] ?? {})
  const printsStatement = ref(false)
  const isResting = ref(false)
  const statementShown = ref(false)
  const statementGoods = ref<HandoverStatementSwitches>({ buymoney: true, nomoney: true })
  /** A handover is being saved, or may have been: only then its statement belongs to the logout that follows. */
  let handingOver = false
  let isLeaving = false

  const untouched = ref('')
  /** Something was typed since the drawer was opened. */
  const entered = computed(() => typedIn(shiftRecord.value) !== untouched.value)

  function fill(answer: HandoverAnswer) {
    const { realdata, Yjgoods, Wjgoods } = answer
    shift.value = { ...answer, realdata: realdata ?? [], Yjgoods: Yjgoods ?? [], Wjgoods: Wjgoods ?? [] }
    shiftRecord.value = filled(shiftRecord.value, shift.value)
  }

  /** Loads the figures of the shift as they are now; true when they are there. */
  async function load() {
    const JBTime = timeNow()
    const answer = await covered(() => accepted(post('Tea/GetJiaoBan', { ed: JBTime }), undefined, 'code 1'))
    if (!answer) return false
    shiftRecord.value.JBTime = JBTime
    fill(answer.result)
    return true
  }

  async function open() {
    if (!(await load())) return
    printsStatement.value = handingOver = false
    Object.assign(shiftRecord.value, { JBName: '', ShangjiaoMoney: '' })
    untouched.value = typedIn(shiftRecord.value)
    shown.value = true
  }

  /** New figures around what has been typed and chosen. */
  async function refresh() {
    if (!(await load())) return
    say.success('已刷新，一分钟后在重新刷新')
    isResting.value = true
    setTimeout(() => (isResting.value = false), 60_000)
  }

  async function hubEndsSession() {
    for (let look = 0; look < 20 && !isLeaving; look++) await new Promise(resolve => setTimeout(resolve, 100))
  }

  /** The hub ends the session; when it doesn't, nobody may go on in it and hand the same shift over again. */
  async function end(next: string) {
    if (isLeaving) return
    shown.value = false
    await covered(hubEndsSession, '交班中...')
    if (isLeaving) return
    await tell(`本班已交给${next}。请退出登录，由接班员工登录。`, '交班完成', { type: 'success', button: '退出登录' })
    logout()
  }

  async function save() {
    const { JBName, LiucunMoney, ShangjiaoMoney, Memo, StartTime } = shiftRecord.value
    if (!JBName) return tellWrong({ box: '接班员工', text: '请选择接班员工' })
    // the session ends with the shift
    if (!(await mayLeaveAll({ work: '交班' }))) return
    const record = {
      ...shiftRecord.value,
      LiucunMoney: LiucunMoney || 0,
      ShangjiaoMoney: ShangjiaoMoney || 0,
      Memo: Memo.trim()
    }
    // the hub may end the session before the answer is here
    handingOver = true
    const done = await carryOut({
      send: () => post('Tea/UpJiaoBan', record),
      cover: '交班中...',
      doneBy: 'result 1',
      refused: ({ result }, reason) => (reason === '' ? firstText(result) : reason),
      tell(reason, { isUnknown }) {
        // the hub has told more than the missing answer would have
        if (isLeaving) return
        handingOver = isUnknown
        say.error(isUnknown ? `交班：${reason}` : ['交班失败', reason].filter(Boolean).join('：'))
      },
      booking: {
        about: `Tea/UpJiaoBan ${StartTime}`,
        name: `交班给${JBName}`,
        arrived: async () => isHandedOver(record, await resultOf(post('Tea/GetJiaoBan', { ed: timeNow() }))),
        isOnly: true
      },
      late: () => end(JBName)
    })
    if (done) await end(JBName)
  }

  /** Fetches the shift as it was handed over, and which goods the shop wants on the statement. */
  async function loadStatement() {
    shiftRecord.value.JBTime = timeNow()
    const [switches, answer] = await Promise.all([
      quietly(post('Setting/GetPrintById', { TypeId: 3 }, { timeout: 5000 })),
      resultOf(post('Tea/GetJiaoBan', { ed: shiftRecord.value.JBTime }))
    ])
    if (switches) Object.assign(statementGoods.value, jsonText(switches, {}))
    fill(answer)
  }

  async function printStatement() {
    const { element, drop } = drawn(HandoverStatement, {
      record: shiftRecord.value,
      shift: shift.value,
      switches: statementGoods.value
    })
    const { ok, message } = await printSilently('PrinterModel4', element, shift.value.printer?.printname ?? '')
    drop()
    if (!ok) say.error(`交班单没有打印：${message}`)
  }

  let closed = () => {}

  /** Prints the statement, or shows it to be printed by hand; ends when that is done. */
  async function giveStatement() {
    if (!shiftRecord.value.JBName) return tellWrong({ box: '接班员工', text: '请选择接班员工' })
    const isSilent = session.get('Isjingmo') === '0'
    try {
      await covered(async () => {
        await loadStatement()
        if (isSilent) await printStatement()
      }, '正在打印交班单')
    } catch {
      return say.error('交班单没有打印：没有取到交班数据')
    }
    if (isSilent) return
    shown.value = false
    statementShown.value = true
    await new Promise<void>(resolve => (closed = resolve))
  }

  /** Before a logout: prints the statement that was asked for with the handover. */
  async function finish() {
    isLeaving = true
    if (printsStatement.value && handingOver) await giveStatement()
    printsStatement.value = false
  }

  return {
    shown,
    shiftRecord,
    entered,
    shift,
    figures,
    printsStatement,
    isResting,
    statementShown,
    statementGoods,
    statementClosed: () => closed(),
    open,
    refresh,
    save,
    giveStatement,
    finish
  }
}
