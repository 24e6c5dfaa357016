import { once } from 'node:events'
import { rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { app, BrowserWindow, type WebContents } from 'electron'
import type { LocalPrintAnswer, LocalPrintRequest } from '../contract/bridge'
import { receiptStyle } from '../contract/receiptStyle'
import { keepInPlace } from './guards'
import { ownSources } from './pictures'
import { explainFailure, resolvePrinterName } from './printers'
import { mainWindow } from './window'

/** In ms. A printer that is switched off may leave a job without any answer, and the desk waits for one. */
const PATIENCE = 30_000
/** In ms. A picture that can't be had keeps nothing from the paper. */
const PICTURES = 8_000
const NO_ANSWER = '打印机没有回应，请先看看有没有出纸'

export async function printHtml({ html, printname }: LocalPrintRequest): Promise<LocalPrintAnswer> {
  if (!html) return { success: false, message: '没有要打印的内容' }
  const random = Math.random().toString(36).slice(2)
  const file = join(app.getPath('temp'), `qilan-print-${Date.now()}-${random}.html`)
  // asked now, for the main window, which knows the printers, may be closed while the receipt is drawn
  const printer = resolvePrinterName(printname)
  let window: BrowserWindow | undefined
  try {
    window = openJobWindow()
    await writeFile(file, printDocument(html, mainWindow()?.webContents.getURL() ?? ''))
    const accepted = handOver(window, file, printer).then(() => true)
    if (!(await Promise.race([accepted, wait(PATIENCE, false)]))) return { success: false, message: NO_ANSWER }
    // accepted means handed over: a window that closes sooner takes the job with it on Windows
    await wait(4000)
    return { success: true }
  } catch (error) {
    const reason = error instanceof Error ? error.message : ''
    return { success: false, message: await explainFailure(reason, printname) }
  } finally {
    if (window && !window.isDestroyed()) window.destroy()
    rm(file, { force: true }).catch(() => {})
  }
}

async function handOver(window: BrowserWindow, file: string, printer: Promise<string>) {
  const written = once(window.webContents, 'dom-ready')
  await Promise.race([window.loadFile(file), written.then(() => wait(PICTURES))])
  await wait(400)
  await printSilently(window.webContents, await printer)
}

function openJobWindow() {
  const window = new BrowserWindow({
    show: false,
    width: 400,
    height: 800,
    frame: false,
    skipTaskbar: true,
    focusable: false,
    paintWhenInitiallyHidden: true,
    webPreferences: {
      sandbox: true,
      contextIsolation: true,
      nodeIntegration: false,
      backgroundThrottling: false,
      // a receipt is only looked at
      javascript: false
    }
  })
  keepInPlace(
    window.webContents,
    () => false,
    () => {}
  )
  // who quits right after the last checkout still gets its receipt: the application ends with its last window
  window.on('close', event => event.preventDefault())
  if (process.platform === 'win32') {
    try {
      window.setPosition(-32000, -32000)
    } catch {
      // it then flashes up, and prints all the same
    }
    // the system cancels the job of a window that stays hidden
    window.showInactive()
  }
  return window
}

/** `page`: the address that the receipt's own relative addresses start from. */
function printDocument(html: string, page: string) {
  const base = page.slice(0, page.lastIndexOf('/') + 1).replaceAll('"', '')
  // it stands in a file, and a frame in it could print any other
  const sources = ['data:', 'https:', ...ownSources()].join(' ')
  const policy = `default-src 'none'; img-src ${sources}; font-src ${sources}; style-src 'unsafe-inline' ${sources}`
  return `<!doctype html>
<html>
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="${policy}">
${base && `<base href="${base}">\n`}<style>${receiptStyle}</style>
</head>
<body>${html}</body>
</html>`
}

const printSilently = (contents: WebContents, deviceName: string) =>
  new Promise<void>((resolve, reject) => {
    contents.print(
      {
        silent: true,
        printBackground: true,
        margins: { marginType: 'custom', top: 0, bottom: 0, left: 0, right: 12 },
        usePrinterDefaultPageSize: true,
        ...(deviceName && { deviceName })
      },
      (accepted, reason) => (accepted ? resolve() : reject(new Error(reason)))
    )
  })
