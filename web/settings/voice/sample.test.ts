// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { sampleSpeech } from './sample'

// A blank prompt gives print its fixed sentence; the level 普通会员 is heard only for member with spec
// on.
it.each([
  ['call', '', false, '卡座，散1'],
  ['checkout', '客户呼叫结账', false, '卡座，散1，客户呼叫结账'],
  ['print', ' ', false, '小票已打出，请取票'],
  ['member', '有新会员加入，请及时跟进', false, '卡座，散1，有新会员加入，请及时跟进'],
  ['member', '有新会员加入，请及时跟进', true, '卡座，散1，有新会员加入，普通会员，请及时跟进']
] as const)('%s with "%s" and the level %s: %s', (key, prompt, spec, sentence) =>
  expect(sampleSpeech({ key, prompt, spec })).toBe(sentence)
)
