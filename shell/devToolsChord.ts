import type { Input } from 'electron'

type Key = Pick<Input, 'type' | 'key' | 'code' | 'control' | 'meta' | 'alt' | 'shift'>

/** The key presses that open developer tools or the page's source. */
export function isDevToolsChord({ type, key, code, control, meta, alt, shift }: Key) {
  if (type !== 'keyDown') return false
  if (key === 'F12' || code === 'F12') return true
  const mac = process.platform === 'darwin'
  if (!(mac ? meta : control)) return false
  const letter = key.toLowerCase()
  if (letter === 'u') return !alt && !shift
  if (shift && ['i', 'j', 'c'].includes(letter)) return true
  // with Option held, the key gives another character than its letter
  return mac && alt && (letter === 'i' || code === 'KeyI')
}
