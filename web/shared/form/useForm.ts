import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { isUnanswered, type Booking } from '../../core/booking'
import { carryOut, type Done, type Operation } from '../../core/carryOut'
import { newest } from '../../core/newest'
import { once, type Once } from '../../core/once'
import { lateSaves } from '../../core/progress'
import { inTime } from '../../core/requests'
import { failureReason, say } from '../../core/say'

interface FormPlan<Stored, Typed extends object, Answer> {
  /** Reads the record, by `resultOf(post(...))`; a new one gets its defaults here. */
  load: () => Stored | Promise<Stored>
  /** From the record to what is typed: values that JSON can hold. */
  typed: (record: Stored) => Typed
  /**
   * What is missing or wrong; an empty text where the fields say it themselves. Asked again right before the save, beside
   * the record as it is then.
   */
  fault?: (typed: Typed, record: Stored) => string | undefined | Promise<string | undefined>
  /** And back: what `carryOut()` sends and says. */
  save: (typed: Typed, record: Stored) => Operation<Answer>
  /** It stands on a page: whoever has pressed "保存" may go on to another one, and it is saved all the same. */
  onPage?: true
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
  /** Reads the record again; what was typed stays. */
  load: () => Promise<void>
  /** Puts back what the record holds. */
  undo: () => void
  /** The lock that the main button shares with the Enter key of a field, where a page wants it. */
  save: Once<[], Done<Answer> | undefined>
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

const isRecord = (value: unknown): value is object => typeof value === 'object' && !!value && !Array.isArray(value)

/** Takes over what is new in the record, but for what was typed over here. */
function follow<Typed extends object>(typed: Typed, before: Typed, now: Typed) {
  for (const key of Object.keys(now) as (keyof Typed)[]) {
    const [mine, old, fresh] = [typed[key], before[key], now[key]]
    if (isSame(mine, old)) typed[key] = fresh
    else if (isRecord(mine) && isRecord(old) && isRecord(fresh)) follow<object>(mine, old, fresh)
  }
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
  /** The last save that was sent, where nobody may know what came of it. */
  let tried: Booking | undefined
  const failure = ref('')
  const saved = shallowRef<Done<Answer>>()
  const entered = computed(() => !!typed.value && JSON.stringify(typed.value) !== start.value)
  let gone = false
  onScopeDispose(() => (gone = true))

  /** Whether somebody else has changed what the fields show. */
  function take(fresh: Stored) {
    record = fresh
    const before = start.value
    const now = (start.value = JSON.stringify(plan.typed(fresh)))
    if (!typed.value) typed.value = reactive(JSON.parse(now) as Typed) as Typed
    // also a save whose answer was lost, whatever was typed since
    const mine = [before, sent, JSON.stringify(typed.value)]
    sent = ''
    if (mine.includes(now)) return false
    follow(typed.value, JSON.parse(before) as Typed, JSON.parse(now) as Typed)
    return true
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
    if (typed.value) Object.assign(typed.value, JSON.parse(start.value))
  }

  async function isFaulty() {
    const fault = await plan.fault?.(typed.value!, record)
    if (fault) say.error(fault)
    return fault !== undefined
  }

  const save = once(async () => {
    if (!typed.value || (await isFaulty())) return

    try {
      const isOvertaken = await inTime(async () => {
        const again = plan.load()
        // what is made here, nobody else can change
        return again instanceof Promise && take(await again)
      })
      // what an own save without an answer has changed is nobody else's: it is asked about before the next is sent
      if (isOvertaken && !(tried && isUnanswered(tried)))
        return say.error('刚才有人改过这项内容，没有动过的地方已经更新。请核对后再保存')
    } catch (error) {
      return say.failure(error)
    }
    // closed while it was read, or no longer right beside what the record holds now
    if ((gone && !plan.onPage) || (await isFaulty())) return

    const mine = (sent = JSON.stringify(typed.value))
    async function finish(done: Done<Answer>) {
      start.value = JSON.stringify(typed.value)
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
    const done = await carryOut({ success: '保存成功', ...operation, late })
    return done && finish(done)
  })

  return reactive({ typed, failure, entered, saved, load, undo, save }) as unknown as Form<Typed, Answer>
}
