/*
 * Plays a seeded evening in which chance presses the page's buttons while the clock, the network,
 * the shop and another desk are played too. `playEvening` puts its own functions into `hands`, so
 * the page's questions, prompts and dialogs come back here for an answer, and each dialog that
 * opens puts a form on `forms`, whose top one the next step works on. A window is known by
 * `evening.window`: whatever waits across an `await` compares that number, so that a window that
 * has gone changes nothing in the new one. `openWindow` has to run before the first step, since it
 * sets `page` and `desk`. Phone payments are noted in the accounts, whose checks call `fail`, and
 * the first fault ends the steps.
 */
import { createApp, h, onUnmounted, watch } from 'vue'
import { vi } from 'vitest'
import { openBillOf, type Bill } from '../../stand-ins/server/books/bills'
import { memberOf } from '../../stand-ins/server/books/members'
import { stockroom } from '../../stand-ins/server/books/stock'
import { merge, unmerge } from '../../stand-ins/server/books/tables'
import { company } from '../../stand-ins/server/company'
import { openSession } from '../../stand-ins/server/sessions'
import type { Board } from '../../web/desk/desk'
import { makeAccounts } from './accounts'
import { dice } from './chance'
import { makeClock } from './clock'
import { openNetwork, type Evening } from './network'
import {
  atAnotherDesk,
  checkOutElsewhere,
  deeds,
  hang,
  leaveCheckoutElsewhere,
  memberId,
  ofBill,
  openShop,
  seatGuests,
  shop,
  tables,
  tea
} from './shop'
import { standIn } from './standIn'
import { makeWindows } from './windows'

/** The page's side of an evening: what it shows to a person, and what it lets nobody press. */
export interface Hands {
  /**
   * Answers true for the button, false for turning away, or 'other' for the second choice.
   */
  question(text: string, title: string, options: { button?: string; other?: string }): Promise<unknown>
  /** Prompts for the code of the customer's phone. */
  scan(props: ScanProps, signal?: AbortSignal): Promise<string | undefined>
  /** Called while a dialog is set up: gives it its state. */
  open(kind: string, props: Record<string, never>): void
  say(text: string): void
  dialogs: unknown
  isCovered: boolean
}

interface ScanProps {
  payway: number
  amount: number
  /**
   * Resolves to the reason why a code is not taken, or to nothing when it may be used. A rejection
   * counts as a reason too, see `showCode`.
   */
  refusal: (code: string) => Promise<string | undefined>
}

interface Form {
  /**
   * Picks the entry in `stateOf` when the form is set up, and the one in `inForm` when a step
   * works on it.
   */
  kind: string
  /** What it takes money for, and how the page calls that. */
  thing: string
  name: string
  // each kind has another state, and only its own steps touch it
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  state: any
  /**
   * Hands `isDone` to the dialog's `onDone`; left out, it is false, as when somebody just closes
   * the form.
   */
  close(isDone?: boolean): void
}

const seconds = (count: number) => count * 1000
const minutes = (count: number) => count * 60_000

/** Their names don't meet. */
type Joined<Modules extends readonly unknown[]> = Modules extends readonly [infer First, ...infer Rest]
  ? First & Joined<Rest>
  : unknown

/** The page of one login, with all modules loaded anew. */
async function loadPage() {
  // Has to come before the imports: modules that were loaded already would be handed out again,
  // with the state of the last window in them.
  vi.resetModules()
  const modules = await Promise.all([
    import('../../web/core/notices'),
    import('../../web/core/say'),
    import('../../web/core/session'),
    import('../../web/core/requests'),
    import('../../web/core/dialogs'),
    import('../../web/shared/payment/taken'),
    import('../../web/shared/payment/recall'),
    import('../../web/desk/visit'),
    import('../../web/desk/checkout/checkOut'),
    import('../../web/desk/checkout/heldForMoney'),
    import('../../web/desk/checkout/useRoomCheckout'),
    import('../../web/desk/prepaid/prepaid'),
    import('../../web/desk/prepaid/usePrepaid'),
    import('../../web/desk/sale/useSale'),
    import('../../web/desk/sale/unsaved'),
    import('../../web/shared/member/useRecharge'),
    import('../../web/shared/payment/writeOff/useWriteOff'),
    import('../../web/shared/payment/writeOff/writeOff')
  ])
  // these are loaded when they are first needed
  await Promise.all([import('../../web/core/boxes'), import('../../web/shared/payment/writeOff/hungBills')])
  // The exports are copied as they are now. One that its module assigns anew later would keep its
  // old value here, so what changes has to be changed in place.
  return Object.assign({}, ...modules) as Joined<typeof modules>
}
type Page = Awaited<ReturnType<typeof loadPage>>

/** The steps of an evening. */
export const STEPS = 28

/**
 * Plays one evening by chance: guests pay, desks merge and part, the network fails, and at its end the window dies and
 * somebody logs in anew. Steps that are left out change nothing about the others: each has dice of its own.
 */
export async function playEvening(hands: Hands, seed: number, leftOut: ReadonlySet<number> = new Set()) {
  const faults: string[] = []
  const story: string[] = []
  // The time is that of the played clock, such as "19:00:02", the first eight characters of what
  // `toTimeString` gives.
  const tell = (text: string) => void story.push(`${new Date().toTimeString().slice(0, 8)} ${text}`)
  function fail(text: string) {
    tell(`!! ${text}`)
    // The story names a fault as often as it is found, the list holds it once.
    if (!faults.includes(text)) faults.push(text)
  }
  // Replaces `Date` and the timers, so it stands before all that reads the time or loads the page.
  const clock = makeClock(new Date(2027, 0, 15, 19, 0, 0))
  // no two evenings are alike: one has a bad network, another only one table, or nobody who prepays
  const character = dice(seed)
  // The network holds this same object, so a new `window` or `chance` is seen there at once. The
  // rolls for the character are made in the order in which they are written; another roll in
  // between gives every seed another evening.
  const evening: Evening = {
    clock,
    chance: character,
    window: 0,
    troubled: 0,
    trouble: character.one([5, 20, 40]),
    refusing: character.one([0, 0, 0, 90]),
    losing: character.one([0, 0, 0, 0, 60]),
    tell,
    fail
  }
  const guests = character.one([1, 2, 2, 3])
  // Gives nothing, the usual twice as often, or four times as much: `mood(8)` is 0, 8, 8 or 32.
  const mood = (usual: number) => usual * character.one([0, 1, 1, 4])
  const [discounts, otherDesk] = [mood(8), mood(6)]
  // Looks up `evening.chance` at each call, because every step puts new dice there.
  const happens = (percent: number) => evening.chance.happens(percent)
  const one = <Item>(of: readonly Item[]) => evening.chance.one(of)

  let page: Page
  const windows = makeWindows(() => evening.window)
  /** A window that stays open while somebody works in another one of the same computer. */
  let beside: (Pick<Page, 'notices'> & { window: number }) | undefined
  /** Goods that are sold there are another customer's. */
  const toldBeside = () => beside?.notices.filter(({ message }) => !message.startsWith('商品销售')) ?? []
  // The notices are gathered at each call, since `page` is another object after each login.
  const accounts = makeAccounts(fail, () => [...toldBeside(), ...page.notices])
  // Storage outlives an evening that was played before in the same process, and a page would take
  // up what that one left.
  localStorage.clear()
  sessionStorage.clear()
  localStorage.setItem('printState', 'false')
  openShop()
  const saves = openNetwork(evening, accounts)

  // what a person is asked

  /** Questions and prompts that lie over the forms. */
  let onTop = 0
  async function over<Result>(work: () => Promise<Result>): Promise<Result> {
    const { window } = evening
    onTop++
    const result = await work()
    // nobody answers a window that has gone
    if (window !== evening.window) return new Promise(() => {})
    // Not reached for a window that has gone: `openWindow` has set the count to 0 by then, and
    // taking one off would leave -1.
    onTop--
    return result
  }

  /** How long this window has seen to the money of this computer, and heard of every bill and its clock. */
  const calm = () => Date.now() - Math.max(evening.troubled, aloneSince)
  /** Minutes after its save the bill tells that it was not saved. */
  const isSurelyOpen = ({ bill, sent }: (typeof saves)[number]) =>
    bill?.state === 0 &&
    !bill.reopenings.length &&
    accounts.attempts.some(attempt => attempt.thing === ofBill(bill.Id) && accounts.isNamed(attempt, '款已收到')) &&
    Date.now() - sent > minutes(2.5) &&
    calm() > seconds(30)

  /** Mostly somebody looks first, and tells the truth. */
  function answerTo(text: string, other?: string) {
    // A question about payments by phone. All that it names count as asked about before the dice
    // are thrown, so even a person who turns away has been asked, which is what `checkAsked` wants
    // to know.
    if (/没有结果|没有付款/.test(text)) {
      const payments = accounts.about(text)
      for (const payment of payments) payment.isAsked = true
      if (other && happens(30)) return 'other'
      if (happens(15)) return false
      // One in ten says that it was not made although it may have been. A question that names no
      // known payment is denied as well, because `some` finds nothing in an empty list.
      const isDenied = happens(10) || !payments.some(accounts.isPaid)
      if (isDenied) for (const payment of payments) payment.isSeenTo = true
      return isDenied
    }
    // Takes the time and the name from a text such as 19:05提交的“…”. Any other question leaves
    // `save` undefined and is agreed to three times out of four.
    const [, time, save] = /(\d+:\d+)提交的“(.*?)”/.exec(text) ?? []
    if (save === undefined) return happens(75)
    // of two alike the time tells which one is meant
    const named = saves.filter(({ name }) => save.endsWith(name))
    // The last one of that minute, or, when no time fits, the last one of that name.
    const meant = named.findLast(({ at }) => at === time) ?? named.at(-1)
    const isSaved = meant?.isDone
    if (text.includes('可能已经保存') && isSaved === false && isSurelyOpen(meant!))
      fail(`the bill is open, and tells: ${text}`)
    // An outcome that is not known yet, `undefined`, is left alone like a warning to wait; only
    // true or false can be answered truthfully.
    if (text.includes('请过两分钟再提交') || isSaved === undefined || happens(15)) return false
    // "已经保存" is the other answer, or the one beside the button
    return isSaved ? other !== undefined && 'other' : true
  }

  hands.say = text => tell(`   "${text}"`)
  /** What somebody didn't agree to, since a button was pressed last. */
  let refused = ''
  hands.question = async (text, _title, { button = '确定', other }) => {
    // Somebody thinks for 1 to 11 seconds. This wait belongs to the shop and not to the window, so
    // it ends even when the window goes, and `over` then holds the answer back.
    await over(() => clock.after(seconds(1 + evening.chance.roll() * 10)))
    const answer = answerTo(text, other)
    // Kept until the next question or the next step with nothing on top. A prompt for a code that
    // comes before that goes against the answer, and `showCode` reports it.
    refused = answer === false && /没有结果|没有付款|没有收到回复/.test(text) ? text : ''
    tell(`   ? ${text} [${answer === true ? button : answer === 'other' ? other : '-'}]`)
    return answer
  }

  // The order matters: the names are joined into `covered.things`, and `checkOwed` compares that
  // text with the names joined again.
  const paidTogether = ({ bills }: Pick<ReturnType<Page['useRoomCheckout']>, 'bills'>) =>
    bills.value.map(({ bill }) => ofBill(bill.Id))

  async function showCode({ payway, amount, refusal }: ScanProps, isOpen: () => boolean) {
    if (refused) fail(`a code is asked for against the answer to: ${refused}`)
    // A code that is refused, or gets no reply, leaves one more try. After the second the prompt
    // ends without a code, as it does when somebody gives up.
    for (let tries = 0; tries < 2; tries++) {
      await clock.after(seconds(2 + evening.chance.roll() * 10))
      if (!isOpen() || happens(12)) return
      // The part before the dash is drawn, the number is how many payments are noted so far. A
      // refused code is not noted, so the next try has the same number.
      const code = `${one(['paid', 'paid', 'paid', 'wait2', 'wait11', 'never', 'refuse'])}-${accounts.attempts.length}`
      const reason = await page.inTime(() => refusal(code)).catch(() => '没有回复')
      // Asked again because the window or the prompt may have gone during the reply; then nothing
      // is noted, as the page gets no code.
      if (!isOpen()) return
      if (reason) {
        tell(`   "${reason}"`)
        continue
      }
      const { thing, name, kind, state } = top()
      const toPay = kind === 'checkout' ? Number(state.checkout.sums.toPay) : undefined
      const covered = toPay && { toPay, things: paidTogether(state).join() }
      if (toPay) accounts.checkAmount(paidTogether(state), amount, toPay)
      // Has to read exactly as the page writes it, for example "临湖散座-A1 微信50元", because the
      // accounts find a payment in questions and notices by looking for this text.
      const text = `${name} ${payway === 2 ? '微信' : '支付宝'}${amount}元`
      // Noted before the code goes back to the page, so that the outcome finds its payment by the
      // code.
      accounts.attempts.push({ code, thing, text, covered, kind })
      tell(`   ${thing}: ${text} ${code}`)
      return code
    }
  }
  hands.scan = (props, signal) => {
    const { window } = evening
    const closed = new Promise<undefined>(resolve => signal?.addEventListener('abort', () => resolve(undefined)))
    const isOpen = () => window === evening.window && !signal?.aborted
    // An aborted prompt answers at once with nothing, while `showCode` ends by itself at its next
    // look at `isOpen`. Without a signal `closed` stays pending and the code alone decides.
    return over(() => Promise.race([showCode(props, isOpen), closed]))
  }

  // the page and its forms

  const rooms = tables.map((roomid, index) => {
    const roomname = ['A1', 'A2', 'A3'][index]!
    return { roomid, roomname, catename: '临湖散座', title: `临湖散座-${roomname}`, isweihu: 'False' }
  })
  // Guests come to the first one to three tables; merging may reach for the others too.
  const someRoom = () => one(rooms.slice(0, guests))
  const forms: Form[] = []
  const top = () => forms.at(-1)!
  /** Something was pressed that opens a form. */
  let isOpening = false
  let desk: Parameters<Page['visitRoom']>[0]

  /** Since when this window sees to all that this computer has taken. */
  let aloneSince = 0

  function closeBeside() {
    if (!beside) return
    tell('* the other window of this computer closes')
    windows.close(beside.window)
    beside = undefined
    // The notices of the closed window no longer count, so the calm that the checks ask for begins
    // anew.
    aloneSince = Date.now()
  }

  async function openWindow(isBeside = false) {
    if (isBeside) beside = { window: evening.window, notices: page.notices }
    else windows.close(evening.window)
    // Comes after `windows.close`, which needs the number of the old window, and before the page
    // is loaded, which belongs to the new one.
    evening.window++
    aloneSince = Date.now()
    clock.closeWindow()
    Object.assign(hands, { isCovered: false })
    onTop = 0
    isOpening = false
    forms.length = 0
    page = await loadPage()
    const boss = company.staff[0]!
    page.writeSession(openSession(boss, shop()), 'login')
    page.writePermissions(JSON.stringify(boss.role!.rights))
    const dialogs = page.makeDialogs()
    const board = { heldRoom: 0, rereadRoom() {}, noteAmount() {} } satisfies Partial<Board>
    desk = { board, dialogs } as unknown as typeof desk
    hands.dialogs = dialogs
    const show = ({ key, dialog, props, done }: (typeof dialogs.shown)[number]) =>
      h(dialog, { ...props, key, onDone: done })
    // Each dialog that `dialogs.shown` lists is set up by Vue, and its setup leads to
    // `hands.open`. The element is in no document; nothing has to be seen.
    createApp({ render: () => dialogs.shown.map(show) }).mount(document.createElement('div'))
    // Not awaited: whatever it waits for on the clock comes with the two seconds passed below.
    void page.recallTaken()
    page.holdForLeft()
    await clock.pass(seconds(2))
  }

  /** The states of the forms, as their dialogs make them. */
  const stateOf: Record<string, (form: Form, props: Record<string, never>) => unknown> = {
    checkout(form, { visit }) {
      const state = page.useRoomCheckout(visit, form.close)
      const { checkout } = state
      watch(
        () => checkout.sums && !checkout.busy,
        () => accounts.checkOwed(paidTogether(state), checkout.due, checkout.sums!.toPay),
        { once: true }
      )
      return state
    },
    prepaid(form, { visit, dire, surplus }) {
      const gone = new AbortController()
      // Works because `hands.open` is called while the dialog is set up; later Vue would have no
      // component to tie it to.
      onUnmounted(() => gone.abort())
      return page.usePrepaid(visit, { dire, surplus, gone: gone.signal, finish: () => form.close(true) })
    },
    sale: (form, { sale }) => page.useSale(sale, () => form.close()),
    'write-off'(form, { ask }) {
      const state = page.useWriteOff(ask)
      watch(
        () => state.isSettled,
        () => form.close()
      )
      onUnmounted(state.end)
      return state
    },
    // This state is made and loaded in `recharge` before its dialog opens, so here it is only
    // passed on and ended with the dialog.
    recharge(_form, { state }) {
      onUnmounted((state as ReturnType<Page['useRecharge']>).end)
      return state
    }
  }
  hands.open = (kind, props) => {
    const { visit, ask } = props as {
      visit?: ReturnType<Page['visitRoom']>
      ask?: Parameters<Page['useWriteOff']>[0]
    }
    // The name of a thing is what joins payments, bookings and forms, so a bill gets it from
    // `ofBill` here as everywhere else. A write-off goes by the first of its bills.
    const about = visit
      ? { thing: ofBill(visit.bill.Id), name: visit.room.title }
      : ask
        ? { thing: ofBill(ask.debts.bills[0]!.Id), name: ask.debts.name }
        : kind === 'recharge'
          ? { thing: `会员${memberId}`, name: '湖畔设计院' }
          : { thing: '商品销售', name: '商品销售' }
    const close = (isDone = false) => (props.onDone as (isDone: boolean) => void)(isDone)
    const form: Form = { kind, ...about, state: undefined, close }
    isOpening = false
    forms.push(form)
    onUnmounted(() => forms.splice(forms.indexOf(form), 1))
    form.state = stateOf[kind]!(form, props)
  }

  // what is done

  /** Goes on behind the next steps. */
  const run = (work: () => unknown) =>
    void Promise.resolve()
      .then(work)
      .catch((problem: Error) => fail(`the page fails: ${problem.stack}`))

  const open = (work: () => Promise<unknown>) =>
    run(async () => {
      const { window } = evening
      isOpening = true
      await work()
      // Work of an old window may end late and must not lift the mark of the new one.
      if (window === evening.window) isOpening = false
    })

  const atTable =
    (work: (visit: ReturnType<Page['visitRoom']>) => Promise<unknown>, at?: (typeof rooms)[number]) => () =>
      open(async () => {
        const room = at ?? someRoom()
        // An empty table gets guests from another desk, and with that the step is over; the form
        // can be opened another time.
        if (!openBillOf(shop(), room.roomid)) return atAnotherDesk(deed => seatGuests(deed, room.roomid))
        const visit = page.visitRoom(desk, room as never)
        await visit.reload()
        if (visit.record) await work(visit)
      })

  async function sell() {
    const goods = stockroom(shop()).goods.find(({ Id }) => Id === tea)!
    const lines = [{ ...goods, quantity: 1, sourceprice: goods.Price, total: goods.Price, LabelNames: '' }]
    // A sale that was left unsaved goes on with its own key and goods; otherwise one tea is sold
    // under a new key.
    const picked = (await page.unsavedSale()) ?? { key: page.keyOf.sale(Date.now()), goods: lines }
    const sale = { desk, taker: 12, sold() {}, ...picked }
    await desk.dialogs.open(standIn('sale', hands).default, { sale } as never)
  }

  async function recharge() {
    const { CardID, CardName, Money } = memberOf(shop(), memberId)!
    const onLate = () => forms.find(({ kind }) => kind === 'recharge')?.close()
    const state = page.useRecharge(
      { vipcard: memberId, CardID, CardName, Money },
      { place: 'checkout', print: false, isOnTop: () => true, onSlip() {}, onLate }
    )
    if (await state.load().catch(page.say.failure))
      await desk.dialogs.open(standIn('recharge', hands).default, { state } as never)
  }

  const debts: ReturnType<typeof hang>[] = []
  function writeOff() {
    // Without debts a bill is hung at once and no dice are thrown. Later six out of ten go on with
    // one that is there, which may have been written off in part.
    const bill = debts.length && happens(60) ? one(debts) : hang()
    if (!debts.includes(bill)) debts.push(bill)
    open(() => page.writeOff({ bills: [bill], memid: memberId, name: `挂单${bill.Id}` }, 'one', () => {}, 300))
  }

  function mergeOrPart() {
    const main = tables.map(table => openBillOf(shop(), table)).find(bill => bill?.merged.length)
    const part = main && happens(60) ? one(main.merged) : undefined
    const [room, other] = [someRoom(), one(rooms)]
    atAnotherDesk(deed => (part ? unmerge(deed, main!.roomid, part.Id) : merge(deed, room.roomid, [other.roomid])))
    return part ? `${ofBill(part.Id)} parted` : `${other.roomname} into ${room.roomname}`
  }

  /** A table for which the screen names a payment. */
  const namedTable = () =>
    rooms.find(({ roomid }) => {
      const thing = ofBill(openBillOf(shop(), roomid)?.Id ?? 0)
      return accounts.attempts.some(attempt => attempt.thing === thing && accounts.isNamed(attempt))
    })

  /** Chance alone hardly ever comes to this, and money is easily lost there. */
  function payWithAnother(room: (typeof rooms)[number]) {
    const main = one(rooms.filter(other => other !== room))
    atAnotherDesk(deed => merge(deed, main.roomid, [room.roomid]))
    tell(`* ${room.roomname} into ${main.roomname}, and both are paid for`)
    atTable(visit => page.checkOut(visit), main)()
  }

  /** Somebody reads a notice, sees to it and closes it; a question may follow. */
  function seeToNotice() {
    // With no such notice `one` reads the first place of an empty list and gives undefined,
    // although its type says otherwise.
    const notice = one(page.notices.filter(({ title }) => /收到|未知/.test(title)))
    if (!notice) return
    // Looked up before the notice closes and kept until the 20 seconds are over, so that a
    // question that follows has its time.
    const payments = accounts.toldBy(notice)
    notice.close()
    run(async () => {
      await clock.after(seconds(20))
      // another one of the same amount may be told of in another notice
      for (const payment of payments) if (!accounts.isNamed(payment, notice.title)) payment.isSeenTo = true
    })
  }

  const atWill: [share: number, name: string, step: () => unknown][] = [
    [mood(30), '结账', atTable(visit => page.checkOut(visit))],
    [mood(14), '预付款', atTable(visit => page.addPrepaid(visit))],
    [mood(5), '退回预付款', atTable(visit => page.returnPrepaid(visit))],
    [mood(8), '商品销售', () => open(sell)],
    [mood(8), '充值', () => open(recharge)],
    [mood(8), '销账', writeOff],
    [mood(16), '合并', mergeOrPart],
    [mood(6), '看过提醒', seeToNotice]
  ]

  type RoomCheckout = ReturnType<Page['useRoomCheckout']>
  function payAtCheckout({
    checkout,
    setMember,
    returnPrepaid
  }: Pick<RoomCheckout, 'checkout' | 'setMember'> & Partial<Pick<RoomCheckout, 'returnPrepaid'>>) {
    if (checkout.isFrozen) return
    // Money that is over goes back before anything is paid. A sale has no `returnPrepaid` and
    // passes by.
    if (returnPrepaid && Number(checkout.sums?.surplus) > 0) return run(returnPrepaid)
    // From here on somebody changes the checkout, so what an earlier payment had settled is no
    // measure for `checkOwed` any more.
    for (const payment of accounts.attempts) if (payment.thing === top().thing) payment.covered = undefined
    // who was only typed is linked by the press that goes on to the code
    if (happens(10)) run(() => setMember({ Id: memberId, CardName: '湖畔设计院' }))
    if (happens(35)) return run(() => checkout.chooseType(one([2, 3])))
    if (happens(discounts)) return void checkout.setManualDiscount(one([0, 10, 60]))
    if (happens(60)) {
      checkout.enter(one([0, 0, 1]))
      // Half of the time what is due, otherwise 50 more or just 20: for 80 due that is 80, 80, 130
      // or 20.
      checkout.setAmount(one([checkout.due, checkout.due, checkout.due + 50, 20]))
    }
    run(checkout.paymoney)
  }

  const inForm: Record<string, (form: Form) => unknown> = {
    checkout: ({ state }) => payAtCheckout(state),
    sale: ({ state }) => payAtCheckout(state),
    prepaid({ state }) {
      const { prepaidData, taken, save } = state as ReturnType<Page['usePrepaid']>
      const isIn = prepaidData.dire > 0
      // Once `taken` is set, kind and amount stay as they are and the press only saves again.
      if (!taken.value) prepaidData.paytype = isIn ? one(['2', '3', '0']) : '0'
      if (!taken.value && (isIn || !prepaidData.payvalue)) prepaidData.payvalue = one([50, 100])
      run(save)
    },
    'write-off'({ state }) {
      if (happens(50)) return run(() => state.chooseType(one([2, 3])))
      run(() => state.chooseType(0))
      state.setAmount(state.due)
      run(state.settle)
    },
    recharge({ state, close }) {
      if (state.busy) return
      if (!state.paid) {
        const type = one([0, 2])
        state.chooseType(type)
        state.setAmount(100)
      }
      // What is paid already, or has type 0, is submitted; any other type goes to the code first.
      // The form closes only when that succeeds.
      run(async () => (await (state.paid || !state.payType ? state.submit() : state.scan())) && close())
    }
  }

  /** The other desk has a checkout open, and the clock with it. */
  let openElsewhere: Bill | undefined

  function workElsewhere(bill: Bill, what: string) {
    const deed = deeds[what]
    // These deeds need no checkout. Taking cash, and just opening one, go on below and first ask
    // whether this desk holds the bill.
    if (deed && what !== '收现金结账') return atAnotherDesk(of => deed(of, bill))
    const thing = ofBill(bill.Id)
    const isTold = !checkOutElsewhere(bill.Id)
    if (isTold) {
      tell('   it is told that this desk takes the money')
      // Whoever is told and sees that a phone has paid takes no cash. If no payment was made, the
      // cash is taken all the same.
      if (accounts.attempts.some(attempt => attempt.thing === thing && accounts.isPaid(attempt))) return
    } else if (bill !== openElsewhere && !beside) accounts.checkTold(thing, calm())
    if (deed) atAnotherDesk(of => deed(of, bill))
    else if (!isTold) openElsewhere = bill
  }

  async function step() {
    // With a prompt still open the last answer stays, since a code may yet be asked for against
    // it.
    if (!onTop) refused = ''
    if (happens(3)) {
      tell('* the window dies, and somebody logs in')
      await openWindow()
    } else if (openElsewhere && happens(25)) {
      tell('* another desk closes its checkout')
      leaveCheckoutElsewhere(openElsewhere.Id)
      openElsewhere = undefined
    } else if (beside ? happens(10) : happens(3)) {
      if (beside) closeBeside()
      else {
        tell('* somebody goes on in another window')
        await openWindow(true)
      }
    } else if (happens(otherDesk)) {
      const { roomid, roomname } = (happens(60) && namedTable()) || someRoom()
      const what = one([...Object.keys(deeds), '打开结账'])
      tell(`* another desk: ${roomname}${what}`)
      const bill = openBillOf(shop(), roomid)
      if (bill) workElsewhere(bill, what)
    } else if (happens(8)) {
      tell('* time passes')
      await clock.pass(minutes(one([1, 3, 11])))
    } else if (hands.isCovered || onTop || isOpening) {
      tell('* the page is busy')
    } else if (forms.length) {
      // Where saves are refused a form is given up about twice as often, 45 times out of 100
      // instead of 22.
      const isClosed = happens(evening.refusing ? 45 : 22)
      tell(`* ${top().kind} ${top().thing}${isClosed ? ' closes' : ''}`)
      if (isClosed) top().close()
      else inForm[top().kind]!(top())
    } else if (happens(25) && namedTable()) {
      if (happens(60)) payWithAnother(namedTable()!)
      else {
        tell('* minutes later, in a new window, somebody goes on with what was paid')
        await openWindow()
        await clock.pass(minutes(3))
        // Looked up anew, as the new window may name no payment; without a table `atTable` draws
        // one.
        atTable(visit => page.checkOut(visit), namedTable())()
      }
    } else {
      const all = atWill.reduce((sum, [share]) => sum + share + 1, 0)
      // Each share counts one more, so that a mood of 0 still leaves a small chance. With shares 0
      // and 14 the whole is 16: a place of 0.9 falls to the first, and 5 becomes 4 and then -11 at
      // the second.
      let place = evening.chance.roll() * all
      const [, name, work] = atWill.find(([share]) => (place -= share + 1) < 0)!
      tell(`* ${name} ${work() ?? ''}`)
    }
    // What the step has started goes on during this time, and it may well reach into the next
    // steps.
    await clock.pass(seconds(one([1, 8, 20, 20, 45])))
  }

  await openWindow()
  for (let number = 0; number < STEPS && !faults.length; number++) {
    // Step 3 of seed 7 has the dice of 7003. With fewer than 1000 steps no two whole seeds share a
    // number.
    evening.chance = dice(seed * 1000 + number)
    if (!leftOut.has(number)) await step()
  }
  // The end has dice of its own too, so it doesn't hang on which steps were left out.
  evening.chance = dice(seed * 1000 + STEPS)
  // Closing may bring a question, so each try gets a minute, and after five the evening ends with
  // whatever is still open.
  for (let tries = 0; forms.length && tries < 5; tries++) {
    top().close()
    await clock.pass(minutes(1))
  }
  closeBeside()
  await clock.pass(minutes(4))
  accounts.checkAll('at the end')
  // The second check sees what is left when the memory of the page is gone: what the shop has
  // booked, and what a new login names again.
  tell('* the window dies, and somebody logs in')
  await openWindow()
  await clock.pass(minutes(3))
  for (const { title, message } of page!.notices) tell(`   [${title}] ${message}`)
  accounts.checkAll('after the next login')
  clock.closeWindow()
  // Whatever of the last page is still under way now belongs to a window that has gone, and its
  // questions stay without an answer.
  evening.window++
  return { faults, story }
}
