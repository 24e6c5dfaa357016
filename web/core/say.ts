import { ElMessage } from 'element-plus'
import { RequestFailure } from './requests'

export { closeNotices, notice } from './notices'

type Kind = 'success' | 'error' | 'warning' | 'info'

const toast =
  (type: Kind, otherwise = '') =>
  (text?: string) => {
    ElMessage({ type, message: String(text || otherwise), grouping: true, duration: type === 'error' ? 4500 : 3000 })
  }

/** Brief messages at the top of the window. Texts are always text, never HTML. */
export const say = {
  success: toast('success'),
  // a refusal that carries no text of its own still has to say something
  error: toast('error', '操作没有完成，请稍后重试'),
  warning: toast('warning'),
  info: toast('info'),
  /** Says that a request failed. What is no failed request is a fault of the page and is thrown on. */
  failure(error: unknown) {
    if (!(error instanceof RequestFailure)) throw error
    // the end of the session speaks for itself
    if (error.status !== 401)
      say.error(error.reason || (error.status ? '服务器暂时无法处理，请稍后重试' : '网络连接失败，请检查网络后重试'))
  }
}

export interface BoxOptions {
  type?: Kind
  /** The main button: "确定" when nothing is given. */
  button?: string
  cancel?: string
}

// Only an open shop needs these; the login page stays light.
const boxes = () => import('./boxes')

/** Asks a question; true only when the main button was pressed. */
export const ask = async (text: string, title = '提示', options: BoxOptions = {}): Promise<boolean> =>
  (await boxes()).showQuestion(text, title, options)

/** Tells something that has to be read; its button is the only way out. */
export const tell = async (text: string, title = '提示', options: Omit<BoxOptions, 'cancel'> = {}): Promise<void> =>
  (await boxes()).showText(text, title, options)
