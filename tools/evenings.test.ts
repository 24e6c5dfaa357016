// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { playEvening, STEPS, type Hands } from './evenings/evening'

const hands = vi.hoisted(() => ({}) as Hands)
const standIn = vi.hoisted(() => async (name: string) => (await import('./evenings/standIn')).standIn(name, hands))

vi.mock('element-plus', () => ({
  ElMessage: ({ message }: { message: string }) => hands.say(message),
  ElLoading: {
    service() {
      hands.isCovered = true
      return { setText() {}, close: () => (hands.isCovered = false) }
    }
  }
}))
vi.mock('../web/core/boxes', () => ({
  showQuestion: (...asked: Parameters<Hands['question']>) => hands.question(...asked),
  showText: async (text: string) => hands.say(text)
}))
vi.mock('../web/shared/payment/openAlone', () => ({
  openAlone: (_dialog: unknown, ...shown: Parameters<Hands['scan']>) => hands.scan(...shown)
}))
vi.mock('../web/core/router', () => ({ currentRoute: () => 'desk' }))
vi.mock('../web/shared/kit/overPage', () => ({ overPage: () => hands.dialogs }))
vi.mock('../web/shared/payment/results', () => ({
  lastSettled: () => 0,
  showSuccess() {},
  showClosed() {},
  showFailure: (text: string) => hands.say(text),
  tellNoMerchantAccount() {}
}))
vi.mock('../web/shared/print/printer', () => ({ openRoomPhaseDetail: async () => {} }))
vi.mock('../web/desk/maintenance/maintenance', () => ({ maintainAfterCheckout() {} }))
vi.mock('../web/shared/approval/SecretDialog.vue', () => standIn('secret'))
vi.mock('../web/shared/payment/ScanDialog.vue', () => ({ default: {} }))
vi.mock('../web/shared/payment/PasswordDialog.vue', () => ({ default: {} }))
vi.mock('../web/desk/checkout/CheckoutDialog.vue', () => standIn('checkout'))
vi.mock('../web/desk/prepaid/PrepaidDialog.vue', () => standIn('prepaid'))
vi.mock('../web/shared/payment/writeOff/WriteOffDialog.vue', () => standIn('write-off'))

const first = Number(process.env.EVENING) || 1
const count = Number(process.env.EVENINGS) || (process.env.EVENING ? 1 : 200)

/** The same evening without the steps that its fault doesn't need. */
async function shortest(seed: number) {
  const leftOut = new Set<number>()
  let shown = await playEvening(hands, seed)
  const kind = (faults: string[]) => faults[0]?.replace(/\d+/g, '')
  const wanted = kind(shown.faults)
  for (let step = STEPS - 1; step >= 0; step--) {
    const shorter = await playEvening(hands, seed, new Set([...leftOut, step]))
    if (kind(shorter.faults) !== wanted) continue
    leftOut.add(step)
    shown = shorter
  }
  return shown
}

it('every yuan that a phone has paid has its place, whatever the evening brings', { timeout: 0 }, async () => {
  const failed = new Map<string, number[]>()
  for (let seed = first; seed < first + count; seed++) {
    const { faults } = await playEvening(hands, seed)
    const kind = faults[0]
      ?.split('\n')[0]!
      .replace(/账单\d+/g, '账单')
      .replace(/\d+/g, '#')
    if (kind) failed.set(kind, [...(failed.get(kind) ?? []), seed])
  }
  for (const [kind, seeds] of failed) {
    const { faults, story } = await shortest(seeds[0]!)
    console.log(`${seeds.length} evenings (${seeds.slice(0, 5)}): ${kind}\n${faults[0]}\n\n${story.join('\n')}\n`)
  }
  expect([...failed.keys()], 'EVENING=n plays one again').toEqual([])
})
