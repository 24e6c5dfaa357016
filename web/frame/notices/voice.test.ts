// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { announce, fallSilent, speakText } from './voice'

/**
 * Sounds and sentences in one list, in the order they begin, so a test can check how they
 * interleave.
 */
const heard: string[] = []
let sounds: Sound[]
let spoken: Utterance[]
let voices: object[]

/**
 * Stands in for the browser's Audio. It doesn't end by itself: a test calls onended or onerror, or
 * lets the time limit pass.
 */
class Sound {
  onended = () => {}
  onerror = () => {}
  pause = () => {}
  constructor(readonly address: string) {
    sounds.push(this)
  }
  async play() {
    // The first two characters of the decoded file name are enough to tell the recordings apart:
    // '有新' or '自助'.
    heard.push(decodeURIComponent(this.address).slice('media/'.length, 'media/'.length + 2))
  }
}

class Utterance {
  onend = () => {}
  constructor(readonly text: string) {}
}

/** Lets what is due happen, without moving the time. */
const settle = () => vi.advanceTimersByTimeAsync(0)

beforeEach(() => {
  vi.useFakeTimers()
  heard.length = 0
  sounds = []
  spoken = []
  // With a voice known from the start, speakText speaks at once; a test that empties this list
  // gets the delayed start.
  voices = [{ lang: 'zh-CN', name: 'Ting' }]
  vi.stubGlobal('Audio', Sound)
  vi.stubGlobal('SpeechSynthesisUtterance', Utterance)
  vi.stubGlobal('speechSynthesis', {
    getVoices: () => voices,
    cancel() {},
    addEventListener() {},
    removeEventListener() {},
    speak(utterance: Utterance) {
      spoken.push(utterance)
      heard.push(utterance.text)
    }
  })
  localStorage.setItem('musicetop_up', '1')
})
afterEach(() => vi.useRealTimers())

it('says one announcement after the other, each sound before its sentence', async () => {
  announce('有新的服务呼叫，请及时处理', '大厅，A1')
  announce('自助扫码订单完成通知', '大厅，A2')
  await settle()
  expect(heard).toEqual(['有新'])
  sounds[0]!.onended()
  await settle()
  expect(heard).toEqual(['有新', '大厅，A1'])
  spoken[0]!.onend()
  await settle()
  expect(heard).toEqual(['有新', '大厅，A1', '自助'])
  // A sound that fails must free the queue just as one that ends.
  sounds[1]!.onerror()
  await settle()
  expect(heard.at(-1)).toBe('大厅，A2')
  // The queue lives in the module and outlasts a test. A sentence left open here would hold up the
  // next test's announcements.
  spoken[1]!.onend()
})

it('goes on after 20 seconds of a sound and 320 ms for each character of a sentence', async () => {
  announce('有新的服务呼叫，请及时处理', '一'.repeat(40))
  announce(undefined, '下一句')
  // Nobody ends the sound, so the limit of 20,000 ms must do it, and not a millisecond earlier.
  await vi.advanceTimersByTimeAsync(19_999)
  expect(spoken).toHaveLength(0)
  await vi.advanceTimersByTimeAsync(1)
  expect(spoken).toHaveLength(1)
  // 40 characters at 320 ms make 12,800 ms, which is above the minimum of 8000 ms.
  await vi.advanceTimersByTimeAsync(12_799)
  expect(spoken).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(spoken).toHaveLength(2)
  spoken[1]!.onend()
  await settle()
})

it('speaks once, 300 ms late, where the voices are not known yet', async () => {
  voices = []
  const said = speakText('你好')
  await vi.advanceTimersByTimeAsync(299)
  expect(spoken).toHaveLength(0)
  // The timer fires 1 ms into this step; the rest of the time shows that no second start follows.
  await vi.advanceTimersByTimeAsync(500)
  expect(spoken).toHaveLength(1)
  spoken[0]!.onend()
  await said
})

it.each([null, '0'])('is silent with the master switch at %s', async value => {
  if (value === null) localStorage.removeItem('musicetop_up')
  else localStorage.setItem('musicetop_up', value)
  announce('有新的服务呼叫，请及时处理', '大厅，A1')
  await settle()
  expect(heard).toEqual([])
})

it('lets nobody hear what was meant for the login before', async () => {
  announce('有新的服务呼叫，请及时处理', '大厅，A1')
  announce('自助扫码订单完成通知', '大厅，A2')
  await settle()
  fallSilent()
  announce(undefined, '你好')
  await settle()
  expect(heard).toEqual(['有新', '你好'])
  // The end of the old sound lets the old chain run on, but its remaining jobs carry the former
  // listener and are skipped.
  sounds[0]!.onended()
  spoken[0]!.onend()
  await settle()
  expect(heard).toEqual(['有新', '你好'])
})
