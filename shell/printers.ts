import type { PrinterInfo } from 'electron'
import { matchPrinter } from './matchPrinter'
import { mainWindow } from './window'

/** The system's printers; none while there is no main window to ask through. */
export const listPrinters = async (): Promise<PrinterInfo[]> =>
  (await mainWindow()?.webContents.getPrintersAsync()) ?? []

/** The system name of the printer that the shop's settings mean. Empty: the system's default, else its first one. */
export async function resolvePrinterName(wanted: string) {
  return matchPrinter(await listPrinters().catch(() => []), wanted.trim())
}
