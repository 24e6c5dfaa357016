import { recordingOf, soundsOn, type Sound } from '../../core/sounds'
import { chineseVoices, pickVoice } from '../../core/voiceSetting'

let last: Promise<void> = Promise.resolve()
/** Changes with every login. */
let listener = Symbol()
let playing: HTMLAudioElement | undefined

/** Jobs run one after another, so that a burst of pushes is heard as one announcement after another. */
function queueVoice(job: () => Promise<void>) {
  const mine = listener
  last = last.then(() => (mine === listener ? job() : undefined)).catch(() => {})
}

/** Whoever logs in next doesn't hear what was meant for the last one. */
export function fallSilent() {
  listener = Symbol()
  last = Promise.resolve()
  playing?.pause()
  ;(globalThis.speechSynthesis as SpeechSynthesis | undefined)?.cancel()
}

/** Queues a recording and then a sentence, where sounds are on; an empty sentence is left out. */
export function announce(recording: Sound | undefined, sentence = '') {
  if (!soundsOn()) return
  if (recording) queueVoice(() => playVoiceFile(recording))
  if (sentence) queueVoice(() => speakText(sentence))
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

const playVoiceFile = (recording: Sound) =>
  within(20_000, done => {
    const sound = (playing = recordingOf(recording))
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
