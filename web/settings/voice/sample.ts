import type { Sound } from '../../core/sounds'
import { joinSpeech, sceneSpeech, type VoiceSceneRow } from '../../core/voiceSetting'

const table = '卡座，散1'

/** What the desk would say in this scene at a table that doesn't exist. */
export function sampleSpeech({ key, prompt, spec }: Pick<VoiceSceneRow, 'key' | 'prompt' | 'spec'>): string {
  if (key === 'print') return prompt.trim() || '小票已打出，请取票'
  // its own switch is no matter here
  if (key === 'member') return sceneSpeech(key, table, '普通会员', { enabled: true, prompt, spec })
  return joinSpeech(table, prompt)
}

/** What is heard before the sentence. */
export const sampleSounds: Partial<Record<VoiceSceneRow['key'], Sound>> = {
  call: '有新的服务呼叫，请及时处理',
  checkout: '有新的服务呼叫，请及时处理',
  order: '自助扫码订单完成通知'
}
