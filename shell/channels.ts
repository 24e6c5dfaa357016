/*
 * Answers what the cashier page asks of the shell over Electron's IPC. One table holds a handler
 * for each channel, and registering wraps them all in the same two steps: the caller is verified,
 * then the payload is made an object. Its fields are still unchecked, so handlers that use them
 * pass them through asText.
 */
import { app, ipcMain, type IpcMainInvokeEvent } from 'electron'
import { channelNames, type Channels } from '../contract/bridge'
import { isCashierPage, resolveCashier } from './cashier'
import { printHtml } from './print'
import { listPrinters } from './printers'
import { asText, clearRemember, readRemember, writeRemember } from './remember'
import { checkForUpdate } from './update/check'
import { mainWindow } from './window'

/**
 * Mapped over Channels, so a channel added to the contract without a handler here does not
 * compile.
 */
type Handlers = {
  [Name in keyof Channels]: (
    payload: Record<string, unknown>
  ) => Channels[Name]['answer'] | Promise<Channels[Name]['answer']>
}

const print = ({ html, printname }: Record<string, unknown>) =>
  printHtml({ html: asText(html), printname: asText(printname) })
/** There is no store of help videos. */
const nothing = () => undefined

const handlers: Handlers = {
  GetCookie: () => readRemember(),
  SetCookie: async ({ username, password }) => {
    await writeRemember(asText(username), asText(password))
    return true as const
  },
  ClearCookie: () => {
    clearRemember()
    return true
  },
  // A printer with an empty display name is shown under its system name.
  getPrinterList: async () =>
    (await listPrinters()).map(({ name, displayName }) => ({ name, displayName: displayName || name, sn: '' })),
  PrinterModel: print,
  PrinterModel2: print,
  PrinterModel3: print,
  PrinterModel4: print,
  uncaughtException: () => true,
  checkForUpdater: () => checkForUpdate(),
  getV: () => app.getVersion(),
  downVideo: nothing,
  getVideoVersion: nothing,
  findVideo: nothing,
  downloadVersion: nothing,
  getVideo: nothing,
  walk: nothing,
  getTree: nothing
}

export function registerIpc() {
  // ipcMain.handle throws on a second handler for the same channel, so this may run only once.
  for (const name of Object.keys(handlers) as (keyof Channels)[]) {
    ipcMain.handle(channelNames[name], (event, payload: unknown) => {
      if (!isFromCashier(event)) throw new Error('refused')
      // A missing, null or primitive payload becomes {}, so that handlers can destructure it.
      return handlers[name](typeof payload === 'object' && payload ? (payload as Record<string, unknown>) : {})
    })
  }
}

/** Only the main window's own page is answered: no frame inside it, no other window, no page that took its place. */
function isFromCashier({ sender, senderFrame }: IpcMainInvokeEvent) {
  return (
    sender === mainWindow()?.webContents &&
    senderFrame !== null &&
    senderFrame === sender.mainFrame &&
    isCashierPage(resolveCashier(), senderFrame.url)
  )
}
