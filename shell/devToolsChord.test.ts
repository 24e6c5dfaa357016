/*
 * Checks which key presses count as opening the tools on Windows and on macOS. `press` turns a
 * text into an input, and each case runs with a replaced `process.platform`, which the function
 * reads when it is called.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { isDevToolsChord } from './devToolsChord'

const none = { type: 'keyDown' as const, control: false, meta: false, alt: false, shift: false }
/**
 * The last part is the key, the parts before it are held down: 'Ctrl+Shift+j' gives key 'j', code
 * 'KeyJ', control and shift. `code` is given by hand where the key doesn't tell it, as for 'ˆ'
 * typed with Option on KeyI.
 */
const press = (keys: string, code?: string) => {
  const held = keys.split('+')
  const key = held.pop()!
  const holds = (name: string) => held.includes(name)
  return {
    ...none,
    key,
    code: code ?? `Key${key.toUpperCase()}`,
    control: holds('Ctrl'),
    meta: holds('Cmd'),
    alt: holds('Alt'),
    shift: holds('Shift')
  }
}

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['win32', press('F12', 'F12'), true],
  ['win32', press('Unidentified', 'F12'), true],
  ['win32', press('Ctrl+Shift+I'), true],
  ['win32', press('Ctrl+Shift+j'), true],
  ['win32', press('Ctrl+Shift+C'), true],
  ['win32', press('Ctrl+c'), false],
  ['win32', press('Ctrl+u'), true],
  ['win32', press('Ctrl+Shift+U'), false],
  ['win32', press('Ctrl+Alt+u'), false],
  ['win32', press('Cmd+Shift+I'), false],
  ['win32', { ...press('Ctrl+Shift+I'), type: 'keyUp' as const }, false],
  ['darwin', press('Cmd+Shift+C'), true],
  ['darwin', press('Cmd+Alt+ˆ', 'KeyI'), true],
  ['darwin', press('Cmd+u'), true],
  ['darwin', press('Ctrl+Shift+I'), false]
])('%s: %o opens the tools: %s', (platform, input, opens) => {
  vi.stubGlobal('process', { ...process, platform })
  expect(isDevToolsChord(input)).toBe(opens)
})
