import { createApp, type Component } from 'vue'
import type { PrintChannel } from '../../../contract/bridge'
import { ipcInvoke } from '../../core/bridge'
import { buildReceiptHtml } from '../../core/receiptHtml'
import { printBlock } from './printBlock'

export interface PrintResult {
  ok: boolean
  /** What to tell the people at the desk. */
  message: string
}

const REFUSED = '打印机没有接受这张小票'

/** Prints the content of an element through the shell, without a dialog. It never fails: the result says how it went. */
export async function printSilently(
  channel: PrintChannel,
  element: Element | null,
  printname: string
): Promise<PrintResult> {
  try {
    const answer = await ipcInvoke(channel, { html: buildReceiptHtml(element), printname })
    if (!answer) return { ok: false, message: '这台收银台没有本地打印组件' }
    if (!answer.success) return { ok: false, message: answer.message || REFUSED }
    return { ok: true, message: `小票已送到打印机 ${printname}`.trim() }
  } catch {
    return { ok: false, message: REFUSED }
  }
}

/** Prints the content of an element as a receipt through the page's own print dialog. */
export function printOnPage(element: Element) {
  const paper = document.createElement('div')
  paper.innerHTML = buildReceiptHtml(element)
  return printBlock(paper)
}

type Props<Shown> = Shown extends abstract new (...args: never) => { $props: infer Given } ? Given : never

/**
 * Draws a component off screen from its own props: two papers at once never share their values. The element holds it
 * until `drop()`.
 */
export function drawn<Shown extends Component>(component: Shown, props: Props<Shown>) {
  const element = document.createElement('div')
  const app = createApp(component, props as Record<string, unknown>)
  app.mount(element)
  return { element, drop: () => app.unmount() }
}
