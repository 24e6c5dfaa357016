import { h, render } from 'vue'
import CodePrompt from './CodePrompt.vue'

/** Asks for an approval code or a password. Gives what was typed, or null when the question was closed. */
export function askSecret(question: { title: string; label?: string; pad?: boolean }): Promise<string | null> {
  const place = document.createElement('div')
  return new Promise<string | null>(resolve => {
    const answer = (secret: string | null) => {
      resolve(secret)
      // the dialog says null once more when it has gone
      if (secret === null) render(null, place)
    }
    render(h(CodePrompt, { pad: true, ...question, answer }), place)
  })
}
