import { ElMessage } from 'element-plus'
import { progress } from './progress'
import { RequestFailure } from './requests'

export { closeNotices, notice } from './notices'

type Kind = 'success' | 'error' | 'warning' | 'info'

const toast =
  (type: Kind, otherwise = '') =>
  (text?: string) => {
    if (type === 'error') progress.errors++
    // a server may send its reason in a form of its own
    const message = (typeof text === 'string' && text) || otherwise
    ElMessage({ type, message, grouping: true, duration: type === 'error' ? 4500 : 3000 })
  }

/**
 * Why a request failed; empty for the end of the session, which speaks for itself. Who reads an answer in a form that
 * nobody expected runs into a `TypeError`; any other fault of the page is thrown on.
 */
export function failureReason(error: unknown): string {
  if (error instanceof TypeError) {
    console.error(error)
    return '服务器的回复无法识别'
  }
  if (!(error instanceof RequestFailure)) throw error
  if (error.status === 401) return ''
  return error.reason || (error.status ? '服务器暂时无法处理，请稍后重试' : '网络连接失败，请检查网络后重试')
}

/** Brief messages at the top of the window. Texts are always text, never HTML. */
export const say = {
  success: toast('success'),
  // a refusal that carries no text of its own still has to say something
  error: toast('error', '操作没有完成，请稍后重试'),
  warning: toast('warning'),
  info: toast('info'),
  /** What was refused has been done: nothing says any more that it was not. */
  forgetErrors: () => ElMessage.closeAll('error'),
  /** Says that a request failed. What is no failed request is a fault of the page and is thrown on. */
  failure(error: unknown) {
    const reason = failureReason(error)
    if (reason) say.error(reason)
  }
}

export interface BoxOptions {
  type?: Kind
  /** The main button: "确定" when nothing is given. */
  button?: string
  cancel?: string
}

// The login page stays light; the frame brings them, so that a lost line keeps no question from opening.
const boxes = () => import('./boxes')

/** Asks a question; true only when the main button was pressed, 'other' for a third answer. */
export async function ask(text: string, title?: string, options?: BoxOptions): Promise<boolean>
export async function ask(
  text: string,
  title: string,
  options: BoxOptions & { other?: string }
): Promise<boolean | 'other'>
export async function ask(text: string, title = '提示', options: BoxOptions & { other?: string } = {}) {
  return (await boxes()).showQuestion(text, title, options)
}

/** Takes open questions away, as the browser's way back does: they are answered with no. */
export const dropQuestions = () => void dispatchEvent(new Event('hashchange'))

/** Tells something that has to be read; its button is the only way out. */
export const tell = async (text: string, title = '提示', options: Omit<BoxOptions, 'cancel'> = {}): Promise<void> =>
  (await boxes()).showText(text, title, options)
