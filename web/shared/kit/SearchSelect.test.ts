// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { createApp, h, type App } from 'vue'
import { RequestFailure } from '../../core/requests'
import { mayGoOn } from '../form/refusedBox'
import SearchSelect from './SearchSelect.vue'

const question = vi.hoisted(() => vi.fn())
// Only ask is replaced; the rest of the module stays real.
vi.mock('../../core/say', async original => ({ ...(await original<object>()), ask: question }))

/**
 * The values overlap on purpose: 1390 is the whole phone of the second member and part of the
 * first one's, and likewise card 7 and card 70. The last two differ only by card. The tests name
 * members by their index here.
 */
const members = [
  { name: '沈清', phone: '13901', card: '70' },
  { name: '沈禾', phone: '1390', card: '7' },
  { name: '周以宁', phone: '13601', card: '8' },
  { name: '周家两人', phone: '1355', card: '81' },
  { name: '周家两人', phone: '1355', card: '82' }
]
const find = (text: string) => members.filter(member => Object.values(member).some(value => value.includes(text)))
const search = vi.fn(async (text: string) => find(text))
/** The next answer takes so long. */
const late = (wait: number) =>
  search.mockImplementationOnce(async text => {
    // Under fake timers this wait passes only as a test advances the clock.
    await new Promise(resolve => setTimeout(resolve, wait))
    return find(text)
  })
const pick = vi.fn()
/**
 * Receives a promise for each Enter that has to wait for its answer; the test of Enter below reads
 * what they end with.
 */
const awaited = vi.fn<(ended: Promise<boolean>) => void>()
let app: App
let input: HTMLInputElement

/** Whom the picks have named so far. */
const picked = () => pick.mock.calls.map(([row]) => members.indexOf(row as (typeof members)[0]))

async function mount(free = false) {
  const place = document.body.appendChild(document.createElement('div'))
  // Phone and card are marked isName, the name is not. Where a text may stand for itself, 13601
  // therefore picks its member, while 周以宁 picks nobody.
  const columns = [
    { field: 'name' as const, label: '姓名' },
    { field: 'phone' as const, label: '电话', isName: true },
    { field: 'card' as const, label: '卡号', isName: true }
  ]
  const props = { search, columns, free: free ? '不选中' : undefined, onPick: pick, onAwait: awaited }
  app = createApp({ render: () => h(SearchSelect<(typeof members)[0]>, props) })
  app.mount(place)
  input = place.querySelector('input')!
  // the kit listens from the next step on
  await vi.advanceTimersByTimeAsync(0)
  input.focus()
}
beforeEach(async () => {
  // Comes before mounting, so that the timers of the component are fake from the start.
  vi.useFakeTimers()
  search.mockClear()
  pick.mockClear()
  awaited.mockClear()
  await mount()
})
afterEach(() => {
  app.unmount()
  document.body.replaceChildren()
  vi.useRealTimers()
})

/**
 * The default of 300 ms outlasts the pause after typing, so the search has begun. With 0 the next
 * step comes before that pause has ended.
 */
async function type(text: string, wait = 300) {
  input.value = text
  input.dispatchEvent(new Event('input', { bubbles: true }))
  await vi.advanceTimersByTimeAsync(wait)
}
/**
 * Advancing by 0 after each key lets waiting callbacks run before the next key arrives.
 */
async function press(...keys: string[]) {
  for (const key of keys) {
    input.dispatchEvent(new KeyboardEvent('keydown', { key, code: key, bubbles: true }))
    await vi.advanceTimersByTimeAsync(0)
  }
}

// 周 is replaced after 100 ms and never searched for. Two arrows then reach the second of the two
// rows for 沈.
it('searches once after a pause, and arrows and Enter pick a row', async () => {
  await type('周', 100)
  await type('沈')
  expect(search.mock.calls).toEqual([['沈']])
  await press('ArrowDown', 'ArrowDown', 'Enter')
  expect(picked()).toEqual([1])
})

it('takes an only match when Enter comes before the answer, as from a card reader', async () => {
  await type('周以宁', 0)
  await press('Enter')
  expect(picked()).toEqual([2])
})

// 沈 finds two members, so the first Enter picks none of them. The second comes when the rows are
// there, and takes the first.
it('does not pick from several when Enter comes before the answer', async () => {
  await type('沈', 0)
  await press('Enter')
  expect(pick).not.toHaveBeenCalled()
  await press('Enter')
  expect(picked()).toEqual([0])
})

// The row for 周以宁 was already found; the failed search must not leave it for this Enter.
it('never picks what an earlier text has found when the search for this one fails', async () => {
  await type('周以宁')
  search.mockRejectedValueOnce(new RequestFailure())
  await type('沈清', 0)
  await press('Enter')
  expect(pick).not.toHaveBeenCalled()
})

// The answer takes 1000 ms, so Enter comes while the older row is the only one known. It has to
// wait and then pick from the new answer.
it('never picks what an earlier text has found while this one is still searched for', async () => {
  await type('周以宁')
  late(1000)
  await type('沈清')
  await press('Enter')
  expect(picked()).toEqual([])
  await vi.advanceTimersByTimeAsync(1000)
  expect(picked()).toEqual([0])
})

// 宁 fits one member, who is picked on the way. 沈 fits two and 王 nobody, so both hold the press. An
// empty text goes on without a pick.
it.each([
  ['宁', 300, true],
  ['宁', 0, true],
  ['沈', 300, false],
  ['王', 300, false],
  ['', 300, true]
])('whoever types “%s” and saves after %i ms may go on: %s', async (text, wait, may) => {
  await type(text, wait)
  const going = mayGoOn(input)
  // With a wait of 0 these 10 ms are all the time there is, so saving must start the search
  // without sitting out the pause after typing.
  await vi.advanceTimersByTimeAsync(10)
  expect(await going).toBe(may)
  expect(picked()).toEqual(text && may ? [2] : [])
})

// 1390 also finds 13901, but a number that fits whole wins over one that only contains it.
it.each([0, 300])('takes the row whose whole number was typed, %i ms before Enter', async wait => {
  await type('1390', wait)
  await press('Enter')
  expect(picked()).toEqual([1])
})

// The longer text would find nobody. As it only continues the one that Enter was pressed for, that
// Enter still gets its row.
it('keys behind Enter leave it its match', async () => {
  late(100)
  await type('周以宁', 0)
  await press('Enter')
  await type('周以宁2', 150)
  expect(picked()).toEqual([2])
})

it.each([false, true])(
  'who is asked for by Enter may still have to be chosen, by no arrow key (free: %s)',
  async free => {
    app.unmount()
    await mount(free)
    for (const text of ['1390', '沈', '王']) {
      await type(text, 0)
      await press('Enter')
    }
    await type('周家', 0)
    // The arrow must not add a fourth promise. Of the three from Enter, 1390 ends with false, as
    // its row was picked; 沈 and 王 end with true, as somebody still has to be chosen.
    await press('ArrowDown')
    expect(await Promise.all(awaited.mock.calls.map(([ended]) => ended))).toEqual([false, true, true])
  }
)

// Enter, the save and the second Enter all share one search, and its match is picked once. The
// clock moves 100 and then 400 ms, which is just the 500 that the answer takes.
it('another press before the answer to Enter waits for the same one, and the next text is searched for', async () => {
  late(500)
  await type('周以宁', 0)
  await press('Enter')
  await vi.advanceTimersByTimeAsync(100)
  const going = mayGoOn(input)
  await press('Enter')
  await vi.advanceTimersByTimeAsync(400)
  expect(await going).toBe(true)
  expect([picked(), search.mock.calls]).toEqual([[2], [['周以宁']]])

  await type('沈清')
  expect(search).toHaveBeenLastCalledWith('沈清')
  await press('Enter')
  expect(picked()).toEqual([2, 0])
})

// Unlike a text that is only continued, a different one replaces what Enter stood for. The slow
// answer for 周以宁 arrives last and must pick nobody.
it('who types another text over the one that Enter stands behind means the other', async () => {
  late(1000)
  await type('周以宁', 0)
  await press('Enter')
  await type('沈清', 0)
  await press('Enter')
  await vi.advanceTimersByTimeAsync(1000)
  expect(picked()).toEqual([0])
})

describe('a text that may stand for itself', () => {
  /** With the time since it was typed. */
  const ways = {
    Enter: [0, () => press('Enter')],
    save: [0, () => mayGoOn(input)],
    'save once it is found': [600, () => mayGoOn(input)]
  } as const
  // Only a whole number picks, with spaces around it ignored. The lists hold indexes of members;
  // an empty list means that the text stays as typed.
  const cases: [text: string, picks: number[]][] = [
    ['13601', [2]],
    // part of another's number, too
    ['1390', [1]],
    [' 7 ', [1]],
    // a part, a person's name, nobody's
    ['136', []],
    ['周以宁', []],
    ['13812345678', []]
  ]
  const all = cases.flatMap(([text, picks]) =>
    Object.entries(ways).map(([name, [wait, go]]) => [text, name, picks, wait, go] as const)
  )
  it.each(all)('“%s”, then %s: %j', async (text, _name, picks, wait, go) => {
    app.unmount()
    await mount(true)
    // In the way that waits 600 ms, the pause and these 200 ms are over before the save; in the
    // other two the press comes before the answer.
    late(200)
    await type(text, wait)
    const going = go()
    await vi.advanceTimersByTimeAsync(500)
    // A press of Enter gives undefined and a save gives true, so only false would mean being held.
    expect(await going).not.toBe(false)
    expect(pick.mock.calls).toEqual(picks.map(index => [members[index], true]))
  })

  it('holds the first press where nobody could look, asks again at the next, and then goes on only if that is meant', async () => {
    app.unmount()
    await mount(true)
    // Fails every search until it is reset, not just the next one.
    search.mockRejectedValue(new RequestFailure(502))
    await type('1390')
    const answers = []
    for (const isMeant of [undefined, false, true]) {
      // The reset also sets the count back, so each answer shows whether its own press has asked:
      // the first does not, the second and third do. Later presses keep the count at 1 as long as
      // nobody is asked again.
      question.mockReset().mockResolvedValue(isMeant)
      answers.push([await mayGoOn(input), question.mock.calls.length])
    }
    // what was agreed to stands, and another text is another question
    answers.push([await mayGoOn(input), question.mock.calls.length])
    await type('13601')
    answers.push([await mayGoOn(input), question.mock.calls.length])
    expect(answers).toEqual([
      [false, 0],
      [false, 1],
      [true, 1],
      [true, 1],
      [false, 1]
    ])
    // The mock is shared and is only cleared between tests, so the failure has to be taken out
    // here. With the search working again, 13601 is picked without a question.
    search.mockReset().mockImplementation(async text => find(text))
    expect([await mayGoOn(input), picked()]).toEqual([true, [2]])
  })
})

// Without the free choice there is no question to agree to; the message on the field names the
// text, and emptying the field is the way on.
it('says that a text nobody could look for can be emptied, where nobody is asked about it', async () => {
  await type('1390', 0)
  search.mockRejectedValueOnce(new RequestFailure(502))
  expect(await mayGoOn(input)).toBe(false)
  expect(input.dataset.fault).toMatch(/没能查找“1390”.*清空/)
  await type('')
  expect(await mayGoOn(input)).toBe(true)
})

// Both members fit 1355 whole, so even a full number decides nothing, and neither does Enter
// alone. Two arrows reach the second of them, index 4, and after that pick the save may go on.
it.each([true, false])('of two with one number somebody has to be chosen (free: %s)', async free => {
  app.unmount()
  await mount(free)
  await type('1355')
  expect(await mayGoOn(input)).toBe(false)
  await press('Enter')
  expect(picked()).toEqual([])
  await press('ArrowDown', 'ArrowDown', 'Enter')
  expect([picked(), await mayGoOn(input)]).toEqual([[4], true])
})

// The field is left before the pause after typing has ended. The search still runs once, but its
// answer must not open the list.
it('an answer that comes after the field was left opens nothing over the next one', async () => {
  await type('沈', 0)
  input.blur()
  await vi.advanceTimersByTimeAsync(300)
  expect(search).toHaveBeenCalledOnce()
  expect(input.getAttribute('aria-expanded')).toBe('false')
})

// The listener on the document stands for whatever surrounds the field: the first Escape must not
// reach it, the second must.
it('Escape closes the list first, and only then what is around it', async () => {
  const outside = vi.fn()
  document.addEventListener('keydown', outside)
  await type('沈')
  await press('Escape')
  expect(outside).not.toHaveBeenCalled()
  await press('Escape')
  expect(outside).toHaveBeenCalledOnce()
  document.removeEventListener('keydown', outside)
})
