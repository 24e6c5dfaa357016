import type { PrinterInfo } from 'electron'
import { matchPrinter } from './matchPrinter'
import { printFailure } from './printFailure'
import { mainWindow } from './window'

/** The system's printers; none while there is no main window to ask through. */
export const listPrinters = async (): Promise<PrinterInfo[]> =>
  (await mainWindow()?.webContents.getPrintersAsync()) ?? []

const printersOrNone = () => listPrinters().catch(() => [])

/** The system name of the printer that the shop's settings mean. Empty: the system's default, else its first one. */
export async function resolvePrinterName(wanted: string) {
  return matchPrinter(await printersOrNone(), wanted.trim())
}

/** Why a receipt is not printed, in the shop's language. */
export async function explainFailure(reason: string, wanted: string) {
  const printers = await printersOrNone()
  return printFailure(reason, matchPrinter(printers, wanted.trim()), printers)
}
