import { say } from '../../core/say'
import { recordingOf } from '../../core/sounds'
import { chineseVoices, pickVoice, speakNow, type VoiceSceneRow } from '../../core/voiceSetting'
import { sampleSounds, sampleSpeech } from './sample'

/** Lets a scene be heard, whatever the switches say; a new one takes the place of the one before. */
export function usePreview() {
  let mark = 0
  let playing: HTMLAudioElement | undefined

  function stop() {
    mark++
    playing?.pause()
    playing = undefined
    ;(globalThis.speechSynthesis as SpeechSynthesis | undefined)?.cancel()
  }

  function previewVoice(scene: VoiceSceneRow) {
    stop()
    const mine = mark
    function speak() {
      if (mine !== mark) return
      // a sound may both fail to begin and end
      mark++
      if (!speakNow(sampleSpeech(scene), pickVoice(chineseVoices()))) say.error('这台电脑现在念不出来')
    }
    const sound = sampleSounds[scene.key]
    if (!sound) return speak()
    playing = recordingOf(sound)
    playing.onended = playing.onerror = speak
    playing.play().catch(speak)
  }

  return { previewVoice, stop }
}
