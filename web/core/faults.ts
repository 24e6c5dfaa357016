import type { App } from 'vue'

/**
 * What no page has expected: a fault of its own, an answer in a strange form, a piece of the page that did not load.
 * Whoever pressed something must not go on believing that it was done.
 */
export function tellFaults(app: App) {
  async function tell(fault: unknown) {
    // the browser also reports layouts that take a second round: they have none
    if (!fault) return
    const { say } = await import('./say')
    say.error('页面出错了，刚才的操作可能没有完成，请刷新后核对')
  }
  app.config.errorHandler = reportError
  addEventListener('error', ({ error }) => void tell(error).catch(() => {}))
  addEventListener('unhandledrejection', ({ reason }) => void tell(reason).catch(() => {}))
}
