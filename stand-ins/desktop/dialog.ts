import type { MessageBoxOptions } from 'electron'
import { tell } from './options'
import type { BrowserWindow } from './windows'

/** The open question, for who types one of its buttons. */
let asked: { buttons: string[]; answer: (response: number) => void } | undefined

export const dialog = {
  showMessageBox(_window: BrowserWindow, { message, buttons = [] }: MessageBoxOptions) {
    tell('question', `${message} ${buttons.join(' ')}`)
    return new Promise<{ response: number }>(resolve => {
      asked = { buttons, answer: response => resolve({ response }) }
    })
  }
}

/** Whether this was one of its buttons. */
export function answerQuestion(typed: string) {
  const response = asked?.buttons.indexOf(typed) ?? -1
  if (response < 0) return false
  tell('question', `answered: ${typed}`)
  asked!.answer(response)
  asked = undefined
  return true
}
