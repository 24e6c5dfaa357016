import { jsonText } from './json'
import { soundSwitch } from './session'

type VoiceScene = 'call' | 'order' | 'member' | 'checkout' | 'print'

interface SceneSetting {
  enabled: boolean
  prompt: string
  /** The sentence also says the new member's level. */
  spec: boolean
}

export interface VoiceSetting {
  /** Switch and prompt of the scene "call". */
  enabled: boolean
  prompt: string
  /** Both empty: the system's Chinese voice. */
  voiceURI: string
  voiceName: string
  scenes: Record<VoiceScene, SceneSetting>
}

export interface VoiceSceneRow extends SceneSetting {
  key: VoiceScene
  title: string
  hasSpec: boolean
  placeholder: string
}

interface Scene {
  title: string
  prompt: string
  placeholder: string
  hasSpec?: true
  /** Default prompts of earlier versions, which the first form of the record may hold. */
  former?: string[]
}

const storageKey = 'ql-voice-call'
const version = 2
const newMember = '有新会员加入，'

const scenes: Record<VoiceScene, Scene> = {
  call: {
    title: '扫码呼叫',
    prompt: '',
    placeholder: '留空只念包间类型和桌台号',
    former: ['有客人呼叫，请就近服务人员前往', '有新的服务呼叫，请及时处理']
  },
  order: {
    title: '扫码点单完成',
    prompt: '',
    placeholder: '留空只念包间类型和桌台号',
    former: ['扫码点单成功，请及时处理', '自助扫码订单完成通知']
  },
  member: {
    title: '扫码注册会员',
    prompt: `${newMember}请及时跟进`,
    placeholder: '接在桌台后面念的一句',
    hasSpec: true
  },
  checkout: {
    title: '扫码消费详情结账',
    prompt: '客户呼叫结账',
    placeholder: '接在桌台后面念的一句',
    former: ['客人已结账，请及时跟进']
  },
  print: { title: '自动出票', prompt: '小票已打出，请取票', placeholder: '只念这一句' }
}
const keys = Object.keys(scenes) as VoiceScene[]

type Stored = Partial<Omit<VoiceSetting, 'scenes'>> & {
  version?: number
  scenes?: Partial<Record<VoiceScene, Partial<SceneSetting>>>
}

const trimmed = (text: unknown) => String(text ?? '').trim()

function readScene(record: Stored, key: VoiceScene): SceneSetting {
  const { prompt: standard, former = [], hasSpec } = scenes[key]
  // the first form of the record knew the scene "call" alone, and keeps it at its top
  const stored = record.scenes?.[key] ?? (key === 'call' ? { enabled: record.enabled, prompt: record.prompt } : {})
  const current = (record.version ?? 1) >= version && Boolean(record.scenes?.[key])
  const prompt = trimmed(stored.prompt)
  return {
    enabled: stored.enabled !== false,
    prompt: current || (prompt && !former.includes(prompt)) ? prompt : standard,
    spec: hasSpec === true && stored.spec === true
  }
}

const readScenes = (record: Stored) =>
  Object.fromEntries(keys.map(key => [key, readScene(record, key)])) as VoiceSetting['scenes']

/** How this workstation announces. Read anew for every announcement, so a change applies to the next one. */
export function loadVoiceSetting(): VoiceSetting {
  const record = jsonText<Stored>(localStorage.getItem(storageKey), {})
  const read = readScenes(record)
  return {
    enabled: read.call.enabled,
    prompt: read.call.prompt,
    voiceURI: record.voiceURI ?? '',
    voiceName: record.voiceName ?? '',
    scenes: read
  }
}

/** Stores what the patch gives and keeps the rest; a scene in it replaces the whole scene. */
export function saveVoiceSetting(patch: Partial<Omit<VoiceSetting, 'scenes'>> & Pick<Stored, 'scenes'>): VoiceSetting {
  const current = loadVoiceSetting()
  const read = readScenes({ version, scenes: { ...current.scenes, ...patch.scenes } })
  if (patch.prompt) read.call.prompt = trimmed(patch.prompt)
  if (typeof patch.enabled === 'boolean') read.call.enabled = patch.enabled
  const record: Stored = {
    version,
    enabled: read.call.enabled,
    prompt: read.call.prompt,
    voiceURI: patch.voiceURI ?? current.voiceURI,
    voiceName: patch.voiceName ?? current.voiceName,
    scenes: read
  }
  localStorage.setItem(storageKey, JSON.stringify(record))
  return loadVoiceSetting()
}

/** The scenes as the settings show them. */
export const voiceSceneRows = (setting = loadVoiceSetting()): VoiceSceneRow[] =>
  keys.map(key => {
    const { title, placeholder, hasSpec = false } = scenes[key]
    return { key, title, hasSpec, placeholder, ...setting.scenes[key] }
  })

const withPauses = (text: string) =>
  text
    .replaceAll('！', '')
    .replace(/\s*-\s*/g, '，')
    .trim()

/** The table that a call line names, as it is spoken. */
export function callLineToSpeech(line: string): string {
  const text = line.replaceAll('！', '').trim()
  const table = text.replace(/\s*(呼叫服务员|客户呼叫结账)$/, '')
  const dash = table.indexOf('-')
  // only the first dash parts the area from the table; a table's own name may have one
  return table === text || dash < 0 ? withPauses(table) : joinSpeech(table.slice(0, dash), table.slice(dash + 1))
}

/** Two texts as one sentence. */
export const joinSpeech = (first: string, second: string) => [first.trim(), second.trim()].filter(Boolean).join('，')

/**
 * The sentence of a scene; empty when it is switched off.
 * @param addition the new member's level, or what an order adds
 * @param unsaved fields that the settings try out
 */
export function sceneSpeech(key: string, line: string, addition = '', unsaved: Partial<SceneSetting> = {}): string {
  const none: SceneSetting = { enabled: true, prompt: '', spec: false }
  const scene = { ...(loadVoiceSetting().scenes[key as VoiceScene] ?? none), ...unsaved }
  if (!scene.enabled) return ''
  const extra = addition.trim()
  let prompt = scene.prompt.trim()
  if (key === 'member' && scene.spec && extra) {
    const [before, ...after] = prompt.split(newMember)
    prompt = after.length ? `${before}${newMember}${extra}，${after.join(newMember)}` : joinSpeech(extra, prompt)
  }
  if (key === 'order') prompt = joinSpeech(prompt, extra)
  return joinSpeech(withPauses(line), prompt)
}

/** The master switch of all sounds. */
export const voiceEnabled = () => soundSwitch() !== '0'

/** The setting in one line. */
export const voiceSettingText = (setting = loadVoiceSetting()) =>
  voiceEnabled() ? `播报 · ${setting.voiceName || '系统中文'}` : '播报已关闭'

const speech = () => (globalThis as { speechSynthesis?: SpeechSynthesis }).speechSynthesis

/** The voices to choose from: the Chinese ones, or all where there is none. */
export function chineseVoices(): SpeechSynthesisVoice[] {
  const voices = speech()?.getVoices() ?? []
  const chinese = voices.filter(voice => /^zh/i.test(voice.lang))
  return chinese.length ? chinese : voices
}

/** The voice to speak with: the chosen one while it is installed, else the best Chinese one. */
export const pickVoice = (voices: SpeechSynthesisVoice[], { voiceURI, voiceName } = loadVoiceSetting()) =>
  voices.find(voice => voiceURI && voice.voiceURI === voiceURI) ??
  voices.find(voice => voiceName && voice.name === voiceName) ??
  voices.find(voice => /^zh[-_]?CN/i.test(voice.lang)) ??
  voices.find(voice => /^zh/i.test(voice.lang)) ??
  voices[0]

/** Speaks at once, in place of what is being said; false where the computer can't speak. */
export function speakNow(text: string, voice?: SpeechSynthesisVoice): boolean {
  const synthesis = speech()
  if (!synthesis) return false
  const utterance = new SpeechSynthesisUtterance(text)
  utterance.lang = 'zh-CN'
  utterance.rate = 1
  if (voice) utterance.voice = voice
  synthesis.cancel()
  synthesis.speak(utterance)
  return true
}
