import { computed, ref, shallowRef } from 'vue'
import type { HandoverAnswer, HandoverFigures, HandoverStatementSwitches } from '../../../contract'
import { covered } from '../../core/covered'
import { dateFtt } from '../../core/dates'
import { jsonText } from '../../core/json'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { session } from '../../core/session'
import { drawn, printSilently } from '../../shared/print/print'
import { emptyRecord, filled } from './figures'
import HandoverStatement from './HandoverStatement.vue'

const timeNow = () => dateFtt('YYYY-mm-dd HH:MM:SS', new Date())

/** The handover of a shift: its figures, what the operator enters, and the statement that is printed on the way out. */
export function useHandover() {
  const shown = ref(false)
  const jiaoban = ref({ ...emptyRecord })
  const shift = shallowRef<HandoverAnswer>({ jb: null, realdata: [], Yjgoods: [], Wjgoods: [] })
  const figures = computed<Partial<HandoverFigures>>(() => shift.value.realdata[0] ?? {})
  const PrintJb = ref(false)
  const isrefresh = ref(false)
  const statementShown = ref(false)
  const jbdan = ref<HandoverStatementSwitches>({ buymoney: true, nomoney: true })
  /** A handover is being saved or has been: only then its statement belongs to the logout that follows. */
  let handingOver = false

  function fill(answer: HandoverAnswer) {
    shift.value = answer
    jiaoban.value = filled(jiaoban.value, answer)
  }

  async function showjiaojie() {
    const JBTime = timeNow()
    try {
      const answer = await covered(post('Tea/GetJiaoBan', { ed: JBTime }, { timeout: 15_000 }))
      if (answer.code !== '1') return say.error(answer.result)
      PrintJb.value = handingOver = false
      Object.assign(jiaoban.value, { JBTime, JBName: '', ShangjiaoMoney: '' })
      fill(answer.result)
      shown.value = true
    } catch (error) {
      say.failure(error)
    }
  }

  function refresh() {
    say.success('已刷新，一分钟后在重新刷新')
    isrefresh.value = true
    setTimeout(() => (isrefresh.value = false), 60_000)
    void showjiaojie()
  }

  async function SaveJiaoban() {
    if (!jiaoban.value.JBName) {
      say.error('请选择接班员工')
      return false
    }
    // the hub may end the session before the answer is here
    handingOver = true
    try {
      const { LiucunMoney, ShangjiaoMoney, Memo } = jiaoban.value
      const record = {
        ...jiaoban.value,
        LiucunMoney: LiucunMoney || 0,
        ShangjiaoMoney: ShangjiaoMoney || 0,
        Memo: Memo.trim()
      }
      const answer = await covered(post('Tea/UpJiaoBan', record), '交班中...')
      handingOver = Number(answer.result) === 1
    } catch {
      handingOver = false
    }
    if (handingOver) shown.value = false
    else say.error('交班失败')
  }

  /** Fetches the shift as it was handed over, and which goods the shop wants on the statement. */
  async function loadStatement() {
    jiaoban.value.JBTime = timeNow()
    const [switches, answer] = await Promise.all([
      post('Setting/GetPrintById', { TypeId: 3 }, { timeout: 5000 }).catch(() => undefined),
      post('Tea/GetJiaoBan', { ed: jiaoban.value.JBTime }, { timeout: 15_000 })
    ])
    if (switches?.code === '1') Object.assign(jbdan.value, jsonText(switches.result, {}))
    if (answer.code !== '1') throw new Error(answer.result)
    fill(answer.result)
  }

  async function printStatement() {
    const { element, drop } = drawn(HandoverStatement, {
      record: jiaoban.value,
      shift: shift.value,
      switches: jbdan.value
    })
    const { ok, message } = await printSilently('PrinterModel4', element, shift.value.printer?.printname ?? '')
    drop()
    if (!ok) say.error(`交班单没有打印：${message}`)
  }

  let closed = () => {}

  /** Prints the statement, or shows it to be printed by hand; ends when that is done. */
  async function jiaobandz() {
    if (!jiaoban.value.JBName) return say.error('请选择接班员工')
    try {
      await loadStatement()
      if (session.get('Isjingmo') === '0') return await printStatement()
    } catch {
      return say.error('交班单没有打印：没有取到交班数据')
    }
    shown.value = false
    statementShown.value = true
    await new Promise<void>(resolve => (closed = resolve))
  }

  /** Before a logout: prints the statement that was asked for with the handover. */
  async function finish() {
    if (PrintJb.value && handingOver) await jiaobandz()
    PrintJb.value = false
  }

  return {
    shown,
    jiaoban,
    shift,
    figures,
    PrintJb,
    isrefresh,
    statementShown,
    jbdan,
    statementClosed: () => closed(),
    showjiaojie,
    refresh,
    SaveJiaoban,
    jiaobandz,
    finish
  }
}
