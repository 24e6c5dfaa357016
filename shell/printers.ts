import type { PrinterInfo } from 'electron'
import { mainWindow } from './window'

/** The system's printers; none while there is no main window to ask through. */
export const listPrinters = async (): Promise<PrinterInfo[]> =>
  (await mainWindow()?.webContents.getPrintersAsync()) ?? []

/** The system name of the printer that the shop's settings mean. Empty: the system's default, else its first one. */
export async function resolvePrinterName(wanted: string) {
  return matchPrinter(await listPrinters().catch(() => []), wanted.trim())
}

type Names = Pick<PrinterInfo, 'name' | 'displayName'>

export function matchPrinter(printers: Names[], wanted: string) {
  if (!wanted) return ''
  const lower = wanted.toLowerCase()
  const passes: ((printer: Names) => boolean)[] = [
    ({ name, displayName }) => name === wanted || displayName === wanted,
    ({ name, displayName }) => name.toLowerCase() === lower || displayName.toLowerCase() === lower,
    ({ name, displayName }) =>
      name.toLowerCase().includes(lower) ||
      displayName.toLowerCase().includes(lower) ||
      lower.includes(name.toLowerCase())
  ]
  for (const pass of passes) {
    const found = printers.find(pass)
    if (found) return found.name
  }
  return wanted
}
