import { chineseVoices, pickVoice } from '../../core/voiceSetting'

/** The recordings in the page's folder "media"; each is named by what it says. */
type Recording =
  | '有新的服务呼叫，请及时处理'
  | '自助扫码订单完成通知'
  | '尊贵的客户，您的消费已结束，欢迎下次光临'
  | '有桌台消费即将到期，请留意'
  | '尊敬的商户，供应商已经向您发起回货调整，请注意查看'
  | '尊敬的商户，供应商已经为您发起补货，请注意查收'

const soundsOn = () => localStorage.getItem('musicetop_up') === '1'

let last: Promise<void> = Promise.resolve()

/** Jobs run one after another, so that a burst of pushes is heard as one announcement after another. */
export function queueVoice(job: () => Promise<void>) {
  last = last.then(job).catch(() => {})
}

/** Queues a recording and then a sentence, where sounds are on; an empty sentence is left out. */
export function announce(recording: Recording | undefined, sentence = '') {
  if (!soundsOn() || !(recording || sentence)) return
  queueVoice(async () => {
    if (recording) await playVoiceFile(recording)
    if (sentence) await speakText(sentence)
  })
}

/** Plays a recording at once, whatever else is heard. */
export function playNow(recording: Recording) {
  if (soundsOn()) void playVoiceFile(recording)
}

/** Ends when the begun step says so, when it can't begin, and at the latest after `limit` ms. */
const within = (limit: number, begin: (done: () => void) => void) =>
  new Promise<void>(resolve => {
    const timer = setTimeout(resolve, limit)
    const done = () => {
      clearTimeout(timer)
      resolve()
    }
    try {
      begin(done)
    } catch {
      done()
    }
  })

export const playVoiceFile = (recording: Recording) =>
  within(20_000, done => {
    const sound = new Audio(`media/${encodeURIComponent(recording)}.mp3`)
    sound.onended = sound.onerror = done
    sound.play().catch(done)
  })

// the browser forgets the end of an utterance that nobody holds
const spoken = new Set<SpeechSynthesisUtterance>()

export async function speakText(text: string) {
  const words = text.trim()
  const speech = globalThis.speechSynthesis as SpeechSynthesis | undefined
  if (!words || !speech) return
  await within(Math.max(8000, 320 * words.length), done => {
    let started = false
    function start() {
      if (started) return
      started = true
      speech!.removeEventListener('voiceschanged', start)
      const utterance = new SpeechSynthesisUtterance(words)
      const end = () => {
        spoken.delete(utterance)
        done()
      }
      utterance.lang = 'zh-CN'
      utterance.rate = 1
      utterance.voice = pickVoice(chineseVoices()) ?? null
      utterance.onend = utterance.onerror = end
      spoken.add(utterance)
      try {
        speech!.cancel()
        speech!.speak(utterance)
      } catch {
        end()
      }
    }
    if (speech.getVoices().length) return start()
    // the list of voices comes late in a fresh window
    speech.addEventListener('voiceschanged', start)
    setTimeout(start, 300)
  })
}
