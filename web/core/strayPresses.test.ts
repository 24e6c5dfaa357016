// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { covered } from './covered'
import { keepOutStrayPresses } from './strayPresses'

// Runs once for all tests, in a scope that is never stopped, while the buttons are made anew
// before each test.
effectScope().run(keepOutStrayPresses)

const pressed: string[] = []

beforeEach(() => {
  // Emptied in place, since the listeners push into this very array. They sit on the elements
  // themselves, so it holds only the presses that got through to one.
  pressed.length = 0
  document.body.innerHTML =
    '<button id="first"><b>删除</b></button><button id="next"><b>删除</b></button><input id="box">'
  for (const each of document.querySelectorAll<HTMLElement>('button, input'))
    for (const name of ['click', 'keydown']) each.addEventListener(name, () => pressed.push(each.id))
})

/**
 * `detail` is the browser's count of clicks in a row: 1 begins a new press, 2 is the second of a
 * double one, and 0 comes from a key.
 */
const click = (where: string, detail: number) =>
  document.querySelector(where)!.dispatchEvent(new MouseEvent('click', { detail, bubbles: true }))
const enter = (where: string, repeat: boolean) =>
  document.querySelector(where)!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', repeat, bubbles: true }))

test('quick presses hit what the first one has hit, and nothing that has come into its place', () => {
  click('#first b', 1)
  click('#first', 2)
  // The third click of the row lands on another button than the first and is dropped, while the
  // second one, on the same button, counted.
  click('#next b', 3)
  expect(pressed).toEqual(['first', 'first'])
  click('#next b', 1)
  click('#first', 0)
  expect(pressed.slice(2), 'a new press, and one by a key').toEqual(['next', 'first'])
})

test('the second press of a double one takes no cursor from what the first has opened', () => {
  const lower = (where: string, detail: number) =>
    document
      .querySelector(where)!
      .dispatchEvent(new MouseEvent('mousedown', { detail, bubbles: true, cancelable: true }))
  click('#first', 1)
  // `dispatchEvent` returns false when a listener has prevented the default, which for a mousedown
  // includes moving the focus. Only the second press on another element is held back.
  expect([lower('#next', 2), lower('#first b', 2), lower('#next', 1)]).toEqual([false, true, true])
})

test('a finger that taps on and on hits nothing that a slow answer has just brought under it', () => {
  vi.useFakeTimers()
  const tap = (where: string, clientX = 0) => {
    const event = new PointerEvent('click', { detail: 1, pointerType: 'touch', clientX, bubbles: true })
    // The event's time has to follow the fake clock, or the pauses below would mean nothing to it.
    Object.defineProperty(event, 'timeStamp', { value: performance.now() })
    document.querySelector(where)!.dispatchEvent(event)
  }
  // Says what lies under the finger, as there is no real layout here to find it by.
  const bring = (where: string) => (document.elementFromPoint = () => document.querySelector(where))
  bring('#first')
  tap('#first b')
  vi.advanceTimersByTime(2000)
  bring('#next b')
  // The new button has been there for 300 ms when it is tapped, and the tap is lost; after 300 ms
  // more the same tap counts. A tap 20 pixels aside on the other button counts at once.
  vi.advanceTimersByTime(300)
  tap('#next')
  expect(pressed).toEqual(['first'])
  vi.advanceTimersByTime(300)
  tap('#next')
  tap('#first', 20)
  expect(pressed, 'what has been there for long, and its neighbour').toEqual(['first', 'next', 'first'])
  vi.useRealTimers()
})

test('an Enter key that is held down presses once', () => {
  enter('#first', false)
  // `repeat` marks the keydowns of a key that is still held; they reach neither a button nor the
  // box.
  enter('#next', true)
  enter('#box', true)
  expect(pressed).toEqual(['first'])
})

test('an Enter that has sent its dialog away does not press the button that gets the cursor back', () => {
  const go = (kind: string, where: string) =>
    document
      .querySelector(where)!
      .dispatchEvent(new KeyboardEvent(kind, { key: 'Enter', bubbles: true, cancelable: true }))
  go('keydown', '#box')
  // The key went down in the box, but its keypress arrives at a button: the cursor has moved in
  // between, so the press is prevented. With both on the same button it goes through.
  expect(go('keypress', '#first')).toBe(false)
  go('keydown', '#first')
  expect(go('keypress', '#first')).toBe(true)
})

test('a question that has only just opened is not answered by the Enter that was pressed twice', () => {
  document.body.insertAdjacentHTML('beforeend', '<div class="el-message-box"><button id="yes">确定</button></div>')
  const yes = document.querySelector<HTMLElement>('#yes')!
  yes.addEventListener('keydown', () => pressed.push('yes'))
  yes.focus()
  const after = (pause: number) => {
    const event = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true })
    // The event is dated ahead instead of waiting: 120 ms after the question opened Enter does
    // nothing, at 700 ms it answers.
    Object.defineProperty(event, 'timeStamp', { value: performance.now() + pause })
    yes.dispatchEvent(event)
    return pressed.length
  }
  expect([after(120), after(700)]).toEqual([0, 1])
})

test('the second half of a double press means nothing new, when the first one has been answered in between', async () => {
  click('#first', 1)
  await covered(async () => {})
  // Without the `covered` call in between, this second click on the same button would count, as in
  // the first test.
  click('#first', 2)
  expect(pressed).toEqual(['first'])
  click('#next', 1)
  click('#next', 2)
  expect(pressed, 'presses that began since').toEqual(['first', 'next', 'next'])
})

test('a press beside a dialog, or the second one on what has opened it, leaves the cursor in its box', () => {
  document.body.insertAdjacentHTML(
    'beforeend',
    '<div class="el-overlay"><div class="el-dialog" tabindex="-1"><p id="bare">说明</p><input id="typed"></div></div>'
  )
  const lower = (where: string, pause = 0) => {
    // `detail` stays 1 even for what follows the click closely, so the count of clicks cannot tell
    // these presses apart; their time and target must.
    const event = new MouseEvent('mousedown', { detail: 1, clientX: 500, bubbles: true, cancelable: true })
    Object.defineProperty(event, 'timeStamp', { value: performance.now() + pause })
    return document.querySelector(where)!.dispatchEvent(event)
  }
  click('#first', 1)
  expect([lower('.el-overlay'), lower('#bare', 600), lower('#typed')]).toEqual([false, false, true])
  // Long after the click, a press on the bare overlay is still held back, while one on the text is
  // let through.
  expect([lower('.el-overlay', 5000), lower('#bare', 5000)], 'a text can be marked').toEqual([false, true])
  click('#bare', 1)
  expect(lower('#bare', 100), 'by a double press, too').toBe(true)
})
