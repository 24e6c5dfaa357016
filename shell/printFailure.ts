import type { PrinterInfo } from 'electron'

/** The printing system gives its reasons in English, and the people at the desk read Chinese. */
const known: Record<string, string> = {
  'Invalid printer settings': '打印机的设置无效',
  'Print job canceled': '这张小票的打印被取消了',
  'Print job failed': '打印机没有打出这张小票，请检查电源、连接和纸张'
}

/** `printer`: the system name that was asked for, empty for the system's default; `printers`: those there are. */
export function printFailure(reason: string, printer: string, printers: Pick<PrinterInfo, 'name'>[]) {
  // a receipt is a file before it is printed
  if (reason.startsWith('ENOSPC')) return '这台电脑的磁盘已满，请清理后再打印'
  const found = printer ? printers.some(({ name }) => name === printer) : printers.length > 0
  if (!found) return `没有找到打印机${printer && `“${printer}”`}`
  // a reason that nobody has translated still helps who is called for help
  return known[reason] ?? `打印机没有接受这张小票${reason && `（${reason}）`}`
}
