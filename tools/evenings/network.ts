import { vi } from 'vitest'
import { isWallet, type Accounts } from './accounts'
import type { Dice } from './chance'
import type { Clock } from './clock'
import { answerTo, booking, type Booked } from './shop'

/** An evening, as those see it who take part in it. */
export interface Evening {
  clock: Clock
  chance: Dice
  /** Which window is open: the one before hears and does nothing any more. */
  window: number
  /** How many of 100 requests about money meet with trouble, how many saves the shop refuses, and how many get lost. */
  trouble: number
  refusing: number
  losing: number
  /** When the page last failed to hear of a bill or its clock. */
  troubled: number
  /** Writes the story of the evening. */
  tell(text: string): void
  fail(text: string): void
}

/** What the shop's books tell of a save that somebody is asked about. */
interface Save {
  name: string
  /** As questions tell it: "19:05". */
  at: string
  /** Nothing while it may yet be carried out. */
  isDone?: boolean
  /** When it was sent, in milliseconds, and the bill that a phone was to settle by it. */
  sent: number
  bill?: Booked['bill']
}
const minuteOf = (time: Date) => time.toTimeString().slice(0, 5)

const isSave = (path: string) => /AddPrePad|SaveBill|NewSaleBill|SaveRechargeMoney/.test(path)
const isMoney = (path: string) => isSave(path) || /ScanningMemeber|tradequery/.test(path)

const isAboutBill = (path: string) => /GetBillRoom|GetRoomBill|pauseTime/.test(path)

const textOf = ({ things, name, payments }: Booked) =>
  [
    `${things}${name}`,
    ...payments.filter(({ amount }) => amount).map(({ paytype, amount }) => `${paytype}:${amount}`)
  ].join(' ')

/**
 * Puts the demo shop behind the page's requests, over a network that loses and delays them. Gives what became of each
 * save.
 */
export function openNetwork(evening: Evening, accounts: Accounts) {
  const { clock, tell, fail } = evening
  const saves: Save[] = []

  function fateOf(path: string) {
    const { chance, trouble, refusing, losing } = evening
    if (isSave(path) && chance.happens(refusing)) return 'refused'
    if (isSave(path) && chance.happens(losing)) return 'lost'
    if (!chance.happens(isMoney(path) ? trouble : trouble / 8)) return 'fine'
    const fates = ['lost', 'unheard', 'late'] as const
    return chance.one(isSave(path) ? ([...fates, 'refused'] as const) : fates)
  }

  async function served(path: string, ask: unknown, token: string) {
    const fate = fateOf(path)
    const { roll } = evening.chance
    const wait = 1000 * (fate === 'fine' ? 0.05 : fate === 'late' ? 5 + roll() * 40 : roll() * 20)
    const brings = booking(path, ask)
    const what = brings ? textOf(brings) : path
    if (brings) accounts.checkAsked(brings)
    const save: Save | undefined = brings && {
      name: brings.name,
      at: minuteOf(new Date()),
      sent: Date.now(),
      bill: brings.payments.some(({ paytype, amount }) => amount && isWallet(paytype)) ? brings.bill : undefined
    }
    if (save) saves.push(save)
    const noteTrouble = () => fate !== 'fine' && isAboutBill(path) && (evening.troubled = Date.now())
    noteTrouble()
    if (save && (fate === 'lost' || fate === 'refused')) save.isDone = false
    if (fate === 'refused') {
      tell(`-> ${what}: refused`)
      return { status: 200, body: { code: '0', result: '系统繁忙' } }
    }
    if (fate === 'lost') {
      tell(`-> ${what}: lost`)
      await clock.after(wait)
      noteTrouble()
      return
    }
    await clock.after(wait * roll())
    const answer = await answerTo(path, ask, token)
    const { code, result } = answer.body as { code?: string; result?: { status?: number } }
    const isDone = Number(code) > 0 && result?.status !== 0
    if (save) save.isDone = isDone
    if (brings && isDone) accounts.book(brings)
    if (isMoney(path) || fate !== 'fine') tell(`-> ${what}: ${isDone ? 'done' : String(result)}, ${fate}`)
    await clock.after(wait)
    noteTrouble()
    return fate === 'unheard' ? undefined : answer
  }

  type Request = { headers: Headers; body?: string; signal?: AbortSignal }
  vi.stubGlobal('fetch', (url: string, { headers, body, signal }: Request) => {
    const path = url.split('/api/')[1]!
    const ask = body && (JSON.parse(body) as unknown)
    const { window } = evening
    return new Promise((resolve, reject) => {
      const isHeard = () => window === evening.window && !signal?.aborted
      signal?.addEventListener('abort', () => window === evening.window && reject(new Error('aborted')))
      served(path, ask, headers.get('Authorization')?.slice('Bearer '.length) ?? '').then(
        answer => {
          if (!isHeard()) return
          if (!answer) return reject(new Error('lost'))
          accounts.noteOutcome(ask, answer.body)
          resolve({ ok: answer.status === 200, status: answer.status, text: async () => JSON.stringify(answer.body) })
        },
        (problem: Error) => fail(`${path}: ${problem.stack}`)
      )
    })
  })

  // those of the test library don't follow the clock
  const after = (signal: (end: () => void) => void) => {
    const limit = new AbortController()
    signal(() => limit.abort())
    return limit.signal
  }
  vi.stubGlobal('AbortSignal', {
    any: (signals: AbortSignal[]) => after(end => signals.forEach(signal => signal.addEventListener('abort', end))),
    timeout: (milliseconds: number) => after(end => setTimeout(end, milliseconds))
  })
  return saves
}
