import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { isUnanswered, type Booking } from '../../core/booking'
import { carryOut, type Done, type Operation } from '../../core/carryOut'
import { newest } from '../../core/newest'
import { once, type Once } from '../../core/once'
import { lateSaves } from '../../core/progress'
import { inTime } from '../../core/requests'
import { failureReason, say } from '../../core/say'
import { guardTyped } from '../../core/unsaved'
import { textOf, type Wrong, type WrongBox } from './wrong'

interface FormPlan<Stored, Typed extends object, Answer> {
  /** Reads the record, by `resultOf(post(...))`; a new one gets its defaults here. */
  load: () => Stored | Promise<Stored>
  /** From the record to what is typed: values that JSON can hold. */
  typed: (record: Stored) => Typed
  /**
   * What is missing or wrong; an empty text where the fields say it themselves. Asked again right before the save, beside
   * the record as it is then.
   */
  fault?: (typed: Typed, record: Stored) => Wrong | undefined | Promise<Wrong | undefined>
  /** And back: what `carryOut()` sends and says. */
  save: (typed: Typed, record: Stored) => Operation<Answer>
  /** What a save does that no field shows, such as handing in what is typed: with something else it is another save. */
  beside?: () => unknown
  /**
   * What it is called where it stands on a page ("6月薪资表"): whoever has pressed "保存" may go on to another one, and it
   * is saved all the same. Whoever leaves it without is asked first.
   */
  onPage?: string
  /**
   * How the operator reads what somebody else has put into a field, which comes by its keys: "林晓 奖金500元". Nothing for
   * what the fields don't show.
   */
  told?: (keys: string[], now: unknown, record: Stored) => string | undefined
  /** The box that the server alone can judge: its refusal leads there. */
  judged?: string
  /** What follows a save. */
  then?: (typed: Typed, done: Done<Answer>) => unknown
}

export interface Form<Typed extends object, Answer = unknown> {
  /** What is typed; nothing before the record has arrived. */
  readonly typed?: Typed
  /** Why there is no record. */
  readonly failure: string
  /** Something was typed that is not saved. */
  readonly entered: boolean
  /** What the last save ended with. */
  readonly saved?: Done<Answer>
  /** The box that the last save has found wrong. */
  readonly wrong?: WrongBox
  /** Reads the record again; what was typed stays. */
  load: () => Promise<void>
  /** Puts back what the record holds. */
  undo: () => void
  /** The lock that the main button shares with the Enter key of a field, where a page wants it. */
  save: Once<[], Done<Answer> | undefined>
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** As the server may have kept it: a text without the blanks around it, and a 0 where no figure was typed. */
const asKept = (json: string) =>
  JSON.stringify(JSON.parse(json), (_key, value: unknown) =>
    typeof value === 'string' ? value.trim() || 0 : (value ?? 0)
  )

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && !!value && !Array.isArray(value)

/** A field that somebody else has changed. */
interface Change {
  keys: string[]
  now: unknown
  /** What was typed over it here still stands there. */
  isTypedOver: boolean
}

type Fields = Record<string, unknown>

/** Takes over what is new in the record, but for what was typed over here, and gives all that has changed. */
function follow(typed: Fields, before: Fields, now: Fields, above: string[] = []): Change[] {
  return Object.keys({ ...before, ...now }).flatMap(key => {
    const [mine, old, fresh] = [typed[key], before[key], now[key]]
    const keys = [...above, key]
    if (isSame(old, fresh)) return []
    if (isRecord(mine) && isRecord(old) && isRecord(fresh)) return follow(mine, old, fresh, keys)
    // a row that is gone can't be saved any more
    const isTypedOver = !isSame(mine, old) && !(isRecord(old) && fresh === undefined)
    if (!isTypedOver) {
      if (fresh === undefined) delete typed[key]
      else typed[key] = fresh
    }
    return isSame(mine, fresh) ? [] : [{ keys, now: fresh, isTypedOver }]
  })
}

/**
 * A form on a stored record. Nothing can be typed or saved before the record has arrived. Right before a save it is
 * read again: what somebody else has changed meanwhile is shown first, and never undone.
 */
export function useForm<Stored, Typed extends object, Answer>(
  plan: FormPlan<Stored, Typed, Answer>
): Form<Typed, Answer> {
  let record: Stored
  const typed = shallowRef<Typed>()
  /** What was typed when nobody had typed anything, as JSON. */
  const start = ref('')
  /** The same of a save since the record was read last. */
  let sent = ''
  /** What a save without an answer has sent, and what the record held before it, as JSON. */
  let unheard: { typed: string; before: string; beside: unknown } | undefined
  /** Whether the record, as it was read last, holds it. */
  const hasArrived = () => !!unheard && start.value !== unheard.before && asKept(start.value) === asKept(unheard.typed)
  /** The last save that was sent, where nobody may know what came of it. */
  let tried: Booking | undefined
  const failure = ref('')
  const saved = shallowRef<Done<Answer>>()
  const wrong = shallowRef<WrongBox>()
  const entered = computed(() => !!typed.value && JSON.stringify(typed.value) !== start.value)
  let gone = false
  onScopeDispose(() => (gone = true))
  if (plan.onPage) onScopeDispose(guardTyped(() => entered.value && !save.running))

  /** On another page nobody knows what a reason is about. */
  const refuse = (reason: string) =>
    say.error(gone && plan.onPage ? `${plan.onPage}没有保存${reason && `：${reason}`}` : reason)

  const tell = (reason: string, { isUnknown }: { isUnknown: boolean }) =>
    isUnknown ? say.error(`${plan.onPage}：${reason}`) : refuse(reason)

  /** What somebody else has changed in the fields; nothing where they show what the record holds. */
  function take(fresh: Stored) {
    record = fresh
    const before = start.value
    const now = (start.value = JSON.stringify(plan.typed(fresh)))
    if (!typed.value) typed.value = reactive(JSON.parse(now) as Typed) as Typed
    // also a save whose answer was lost, whatever was typed since
    const mine = [before, sent, JSON.stringify(typed.value)]
    sent = ''
    if (mine.includes(now) || hasArrived()) return
    return follow(typed.value as Fields, JSON.parse(before) as Fields, JSON.parse(now) as Fields)
  }

  /** What was typed over here first: a second press would undo it. */
  function tellOf(changes: readonly Change[]) {
    const { told = (_keys, now) => (typeof now === 'string' || typeof now === 'number' ? `“${now}”` : undefined) } =
      plan
    const mayTell = plan.told ? changes : changes.filter(({ isTypedOver }) => isTypedOver)
    const inOrder = mayTell.toSorted((one, other) => Number(other.isTypedOver) - Number(one.isTypedOver))
    const texts = [...new Set(inOrder.flatMap(({ keys, now }) => told(keys, now, record) ?? []))]
    const what = texts.length
      ? `，现在是：${texts.slice(0, 4).join('，')}${texts.length > 4 ? ` 等${texts.length}处` : ''}`
      : ''
    refuse(`刚才有人改过这项内容${what}。没有动过的地方已经更新，请核对后再保存`)
  }

  const read = newest(() => inTime(async () => plan.load()))
  async function load() {
    failure.value = ''
    try {
      take(await read())
    } catch (error) {
      failure.value = '内容没有加载出来'
      failure.value = failureReason(error) || failure.value
    }
  }
  void load()
  // the sheet of the same month may have been opened anew meanwhile
  if (plan.onPage) watch(lateSaves, load)

  function undo() {
    // what came of a save without an answer is news again
    sent = ''
    unheard = undefined
    if (typed.value) Object.assign(typed.value, JSON.parse(start.value))
  }

  async function isFaulty() {
    const fault = await plan.fault?.(typed.value!, record)
    wrong.value = typeof fault === 'object' ? fault : undefined
    const text = textOf(fault)
    if (text) refuse(text)
    return text !== undefined
  }

  const save = once(async () => {
    if (!typed.value || (await isFaulty())) return

    try {
      const changes = await inTime(async () => {
        const again = plan.load()
        // what is made here, nobody else can change
        return again instanceof Promise ? take(await again) : undefined
      })
      // what an own save without an answer has changed is nobody else's: it is asked about before the next is sent
      if (changes?.length && !(tried && isUnanswered(tried))) return tellOf(changes)
    } catch (error) {
      const reason = failureReason(error)
      return void (reason && refuse(reason))
    }
    // closed while it was read
    if (gone && !plan.onPage) return
    const beside = plan.beside?.()
    let mine = JSON.stringify(typed.value)
    if (hasArrived() && mine === unheard!.typed && beside === unheard!.beside) {
      say.success('已经保存')
      return finish({})
    }
    // no longer right beside what the record holds now
    if (await isFaulty()) return

    const before = start.value
    mine = sent = JSON.stringify(typed.value)
    async function finish(done: Done<Answer>) {
      // where the fields stay open, what was typed since is not saved
      start.value = mine
      unheard = undefined
      if (gone) lateSaves.value++
      // it is saved: what follows holds nobody up for long
      await inTime(async () => plan.then?.(typed.value!, done))
      saved.value = done
      return done
    }
    /** What was typed since is another save, beside the record as this one has left it. */
    function late(done: Done<Answer>) {
      if (gone) return
      return JSON.stringify(typed.value) === mine ? finish(done) : load()
    }
    const operation = plan.save(typed.value, record)
    tried = operation.booking
    let isUnheard = false
    const done = await carryOut({
      success: '保存成功',
      tell: plan.onPage ? tell : undefined,
      ...operation,
      late,
      unheard() {
        isUnheard = true
        unheard = { typed: mine, before, beside }
      }
    })
    if (!done && !isUnheard && plan.judged) wrong.value = { box: plan.judged, text: '' }
    return done && finish(done)
  })

  return reactive({ typed, failure, entered, saved, wrong, load, undo, save }) as unknown as Form<Typed, Answer>
}
