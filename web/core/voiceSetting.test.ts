// @vitest-environment happy-dom
import { beforeEach, describe, expect, it } from 'vitest'
import * as voice from './voiceSetting'

/**
 * For undefined, `JSON.stringify` returns undefined and `setItem` stores the text "undefined",
 * which is no JSON.
 */
const store = (record: unknown) => localStorage.setItem('ql-voice-call', JSON.stringify(record))
const prompts = () => voice.voiceSceneRows().map(row => row.prompt)
/**
 * In the order of the scene table: call, order, member, checkout, print. The first two have no
 * prompt by default.
 */
const standard = ['', '', '有新会员加入，请及时跟进', '客户呼叫结账', '小票已打出，请取票']

beforeEach(() => localStorage.clear())

describe('the stored record', () => {
  it.each([
    ['nothing', undefined],
    ['a former default', { prompt: '有新的服务呼叫，请及时处理' }],
    ['former defaults of scenes', { scenes: { order: { prompt: '自助扫码订单完成通知' }, member: { prompt: '' } } }]
  ])('with %s gives the default prompts', (_, record) => {
    store(record)
    expect(prompts()).toEqual(standard)
  })

  it('keeps what the shop has written itself, also an emptied prompt', () => {
    // Without a version this is the first form of the record, whose top-level switch and prompt
    // belong to the scene "call".
    store({ enabled: false, prompt: ' 请去一下 ' })
    expect(voice.loadVoiceSetting()).toMatchObject({ enabled: false, prompt: '请去一下' })
    // From version 2 on, a scene that is present counts as written by the shop, so an empty prompt
    // stays empty and even a former default is kept. In the first form both would give way to the
    // standard prompt.
    store({ version: 2, scenes: { member: { prompt: '' }, checkout: { prompt: '客人已结账，请及时跟进' } } })
    expect(prompts()).toEqual(['', '', '', '客人已结账，请及时跟进', standard[4]])
  })

  it('keeps every scene when only another voice is saved', () => {
    const member = { enabled: false, prompt: '', spec: true }
    voice.saveVoiceSetting({ scenes: { member }, prompt: '请去一下', enabled: false })
    const saved = voice.saveVoiceSetting({ voiceName: 'Ting' })
    expect(saved).toMatchObject({ voiceName: 'Ting', enabled: false, prompt: '请去一下', scenes: { member } })
    // An empty name is a choice, not a gap: it replaces 'Ting' and leads back to the system's
    // voice.
    expect(voice.saveVoiceSetting({ voiceName: '' }).voiceName).toBe('')
  })

  it('that cannot be read counts as none', () => {
    localStorage.setItem('ql-voice-call', '{')
    expect(prompts()).toEqual(standard)
  })
})

// A known ending marks a call line, where only the first dash parts area and table, so "B-2" stays
// whole. Without it, every dash becomes a pause. An empty area is dropped with its comma.
it.each([
  ['大厅 - 3号！呼叫服务员', '大厅，3号'],
  ['大厅-B-2 客户呼叫结账 ', '大厅，B-2'],
  ['大厅-B-2', '大厅，B，2'],
  ['-3号呼叫服务员', '3号'],
  [' 请来前台！', '请来前台']
])('a call line "%s" is spoken as "%s"', (line, words) => expect(voice.callLineToSpeech(line)).toBe(words))

// The level goes right after the standard opening about a new member, or ahead of a prompt that
// lacks it, as with '欢迎'. An unknown scene has no prompt and speaks the line alone.
it.each([
  ['member', '大厅-3号', '金卡', { spec: true }, '大厅，3号，有新会员加入，金卡，请及时跟进'],
  ['member', '大厅-3号', '金卡', { spec: true, prompt: '欢迎' }, '大厅，3号，金卡，欢迎'],
  ['member', '大厅-3号', '金卡', {}, '大厅，3号，有新会员加入，请及时跟进'],
  ['order', '大厅-3号', '两壶龙井', {}, '大厅，3号，两壶龙井'],
  ['print', '', '', {}, '小票已打出，请取票'],
  ['print', '', '', { enabled: false }, ''],
  ['other', '大厅！', '', {}, '大厅']
])('the scene %s says of "%s", "%s" with %j: %s', (key, line, addition, unsaved, sentence) =>
  expect(voice.sceneSpeech(key, line, addition, unsaved)).toBe(sentence)
)

it('tells in one line whether and how it speaks', () => {
  expect(voice.voiceSettingText()).toBe('播报 · 系统中文')
  // The value '0' silences everything; with nothing stored, the line above still reports speech.
  localStorage.setItem('musicetop_up', '0')
  expect(voice.voiceSettingText()).toBe('播报已关闭')
})

it('picks the chosen voice, and a Chinese one when that is gone', () => {
  const of = (name: string, lang: string) => ({ name, lang, voiceURI: `uri:${name}` }) as SpeechSynthesisVoice
  const voices = [of('Anna', 'de-DE'), of('Sin', 'zh-HK'), of('Ting', 'zh_CN')]
  const picked = (voiceURI: string, voiceName: string, list = voices) =>
    voice.pickVoice(list, { ...voice.loadVoiceSetting(), voiceURI, voiceName })?.name
  // The URI outranks the name, even for a voice that isn't Chinese.
  expect(picked('uri:Anna', 'Sin')).toBe('Anna')
  expect(picked('uri:gone', 'Sin')).toBe('Sin')
  // Mainland Chinese wins over 'zh-HK' although it is listed later, and its tag may be written
  // with an underscore.
  expect(picked('uri:gone', 'gone')).toBe('Ting')
  expect(picked('', '', voices.slice(0, 2))).toBe('Sin')
  expect(picked('', '', [])).toBeUndefined()
})
