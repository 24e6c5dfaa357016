import { computed, nextTick, onMounted, onUnmounted, ref, shallowRef, type Ref } from 'vue'
import { inTime } from '../../core/requests'
import { ask as askUser, failureReason, say } from '../../core/say'
import { findsOut } from '../form/refusedBox'
import { rowMeant, rowsNamed, type SearchColumn } from './rowMeant'

export interface Search<Row> {
  search: (text: string) => Promise<Row[]>
  columns: readonly SearchColumn<Row>[]
  /** An empty field finds something, too: that is offered from the start. */
  offers?: boolean
  /**
   * A text that is no row's whole number, code or name stands for itself. Says what that means, for the question that is
   * asked where nobody could look. Anywhere else something has to be picked, and an only match will do for any part of
   * its text.
   */
  free?: string
}

interface Field<Row> {
  text: Ref<string>
  /** Known once the field is shown. */
  box: () => HTMLInputElement | null | undefined
  picked: (row: Row, isTyped: boolean) => void
  /** Enter has asked for what is not found yet: ends with whether it still has to be chosen. */
  awaited?: (ended: Promise<boolean>) => void
}

/**
 * What a search field knows, and what its keys do: which text has found which rows, whether the list is open, and whom
 * the text means when somebody goes on without a pick.
 */
export function useSearch<Row extends object>(
  props: Readonly<Search<Row>>,
  { text, box, picked, awaited }: Field<Row>
) {
  const found = shallowRef<Row[]>()
  /** The text that has found them. */
  let foundBy: string | undefined
  const active = ref(0)
  const open = ref(false)
  /** An answer that comes after the field was left opens nothing over the next one. */
  const hasFocus = ref(false)
  const busy = ref(false)
  const shown = computed(() => open.value && found.value !== undefined)
  let timer: ReturnType<typeof setTimeout> | undefined

  /** The search under way: ends with whether its answer counts. */
  let searching: Promise<boolean> | undefined
  /** Counts the searches, and whatever has let go of one. */
  let last = 0
  /** A text that is taken for its row as soon as that is found. Keys that come behind it change nothing. */
  let taking: { text: string; ended: Promise<boolean> } | undefined

  /** Why a text doesn't stand for itself: nobody could look for it, or it is the whole number of several. */
  const doubt = shallowRef<{ text: string; fault: string; isUnasked: boolean }>()
  /** A press has asked for this text, and got no answer. */
  let triedFor: string | undefined

  const typed = ref<string>()
  /** Nothing was picked for what was typed. */
  const isOpenEnded = computed(() => text.value.trim() !== '' && typed.value === text.value)
  const doubted = computed(() => (doubt.value?.text === text.value ? doubt.value : undefined))
  /** Why what stands in the field can't be saved. */
  const fault = computed(() => {
    if (!isOpenEnded.value || (props.free && !doubted.value)) return
    return doubted.value?.fault ?? `“${text.value}”还没有选中，请从查找结果中选择，或者清空`
  })

  /** What saves is waiting for the row that is meant: it says itself what is wrong. */
  let settling: Promise<void> | undefined
  onMounted(() => findsOut(box()!, () => (settling ??= settle().finally(() => (settling = undefined)))))
  onUnmounted(rest)

  /** Lets go of the search that is waiting or under way. */
  function rest() {
    clearTimeout(timer)
    last++
    busy.value = false
    timer = searching = taking = undefined
  }

  function type(entered: string) {
    text.value = entered
    typed.value = entered
    triedFor = undefined
    if (taking && entered.startsWith(taking.text)) return
    rest()
    if (entered.trim() || props.offers) timer = setTimeout(find, 300)
    else found.value = undefined
  }
  if (props.offers) void find()

  function find() {
    clearTimeout(timer)
    timer = undefined
    return (searching ??= ask(text.value))
  }

  async function ask(wanted: string) {
    const mine = ++last
    busy.value = true
    let rows: Row[] | undefined
    let reason = ''
    try {
      rows = await inTime(() => props.search(wanted.trim()))
    } catch (error) {
      if (mine === last) reason = failureReason(error)
    }
    if (mine !== last) return false
    searching = undefined
    busy.value = false
    // after a failure nothing is left: what an earlier text has found must not be picked by this one's Enter
    found.value = rows
    foundBy = wanted
    const named = rowsNamed(rows ?? [], props.columns, wanted)
    // of several with one number none is offered before the others
    active.value = named.length > 1 ? -1 : Math.max(0, rows?.indexOf(named[0]!) ?? 0)
    const failure = wanted.trim() ? `没能查找“${wanted}”：${reason}` : reason
    if (reason && !settling) say.error(failure)
    doubt.value = !rows
      ? {
          text: wanted,
          fault: props.free ? failure : `没能查找“${wanted}”，可以清空后继续：${reason}`,
          isUnasked: true
        }
      : named.length > 1
        ? { text: wanted, fault: `“${wanted}”查到${named.length}个，请选择`, isUnasked: false }
        : undefined
    open.value = hasFocus.value
    return true
  }

  /** Whether the list shows what this text finds, and not yet what an earlier one has found. */
  const isFound = () => found.value !== undefined && foundBy === text.value && !busy.value && timer === undefined

  /** Takes the text for the row that it means. Whoever asks for it meanwhile waits for the same answer. */
  function take() {
    taking ??= { text: text.value, ended: takeFound(text.value) }
    return taking.ended
  }
  async function takeFound(wanted: string) {
    if (!(await (isFound() || find()))) return false
    taking = undefined
    if (doubted.value?.isUnasked) triedFor = wanted
    const rows = found.value ?? []
    const row = rowMeant(rows, props.columns, wanted) ?? (props.free || rows.length > 1 ? undefined : rows[0])
    if (row) await pick(row, true)
    else if (text.value !== wanted) type(text.value)
    return !row
  }

  /** Whoever goes on without a pick means what the text says. */
  async function settle() {
    const before = text.value
    const isAgain = triedFor === before
    if (isOpenEnded.value) await take()
    // typed over meanwhile
    if (text.value !== before) return settle()
    if (!props.free || !isAgain || !isOpenEnded.value || !doubted.value?.isUnasked) return
    const isMeant = await askUser(`仍然没能查找“${before}”。${props.free}，继续吗？`, '提示', {
      type: 'warning',
      button: '继续'
    })
    if (isMeant && text.value === before) typed.value = undefined
  }

  async function pick(row: Row, isTyped = false) {
    rest()
    open.value = false
    picked(row, isTyped)
    await nextTick()
    // a pick that fails later may bring the typed text back
    if (typed.value === text.value) typed.value = undefined
    // a card that is read next takes the place of this one
    if (isTyped && hasFocus.value) box()?.select()
  }

  async function enter(event?: Event | KeyboardEvent) {
    // the key that ends the composition of a word picks nobody
    if (event && 'isComposing' in event && event.isComposing) return
    if (!shown.value || !isFound()) {
      // what was picked for, or put here from outside, means nobody else
      if (!text.value.trim() || !(isOpenEnded.value || isFound())) return
      const isKnown = isFound()
      const ended = take()
      // an arrow key goes on in the list
      if (event && !isKnown) awaited?.(ended)
      return void (await ended)
    }
    const row = found.value![active.value]
    // whether the answer has come before the key makes no difference
    if (row) await pick(row, row === rowMeant(found.value!, props.columns, text.value))
    else if (doubted.value) say.error(doubted.value.fault)
  }

  /** Goes on in the open list; a closed one opens first. */
  function move(by: number) {
    if (shown.value) active.value = Math.min(Math.max(active.value + by, 0), found.value!.length - 1)
    else if (isFound()) open.value = true
    else void enter()
  }

  /** What stood here before was picked for, or replaced from outside: its list would offer somebody else. */
  function come() {
    hasFocus.value = true
    open.value = isFound()
  }
  const leave = () => void (open.value = hasFocus.value = false)

  /** A press beside the list closes it, also one that takes no cursor: on the page that a dialog dims. */
  function pressed({ target }: Event) {
    const at = target as Element
    if (!at.closest('.search-select-list') && !box()?.closest('.el-input')?.contains(at)) open.value = false
  }
  onMounted(() => document.addEventListener('mousedown', pressed))
  onUnmounted(() => document.removeEventListener('mousedown', pressed))

  /** The key that closes the list closes no dialog around it. */
  function close(event: Event | KeyboardEvent) {
    if (shown.value) event.stopPropagation()
    open.value = false
  }

  return { found, active, shown, busy, fault, type, pick, enter, move, come, leave, close }
}
