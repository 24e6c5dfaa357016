/** What the page asks of the desktop shell: every channel with what is sent and what comes back. */

interface PrinterEntry {
  name: string
  displayName: string
  /** Always empty here: a serial number marks a cloud printer. */
  sn: string
}

export interface RememberedLogin {
  vipname: string
  vippass: string
}

export interface LocalPrintRequest {
  html: string
  printname: string
}

export interface LocalPrintAnswer {
  success: boolean
  message?: string
}

export interface HelpVideo {
  /** The bytes of an MP4 file. */
  video: Uint8Array<ArrayBuffer>
  img: string
}

/** A folder of help videos, or one of them. */
export interface VideoTreeNode {
  title: string
  children?: VideoTreeNode[]
  /** "img" for a video that is shown with its picture. */
  fileDataType?: string
  /** That picture, as a source. */
  fileData?: string
}

type Printing = { ask: LocalPrintRequest; answer: LocalPrintAnswer }
type Unanswered = { ask: unknown; answer: undefined }

/** The channels that the shell answers. */
export interface Channels {
  GetCookie: { ask: ''; answer: RememberedLogin }
  SetCookie: { ask: { username: string; password: string }; answer: true }
  ClearCookie: { ask: { username: ''; password: '' }; answer: true }
  getPrinterList: { ask: undefined; answer: PrinterEntry[] }
  PrinterModel: Printing
  PrinterModel2: Printing
  PrinterModel3: Printing
  PrinterModel4: Printing
  uncaughtException: { ask: undefined; answer: true }
  checkForUpdater: { ask: undefined; answer: boolean }
  getV: { ask: undefined; answer: string }
  downVideo: Unanswered
  getVideoVersion: Unanswered
  findVideo: Unanswered
  downloadVersion: Unanswered
  /** Asked with a video's name. */
  getVideo: { ask: string; answer: HelpVideo | 'error' | undefined }
  walk: Unanswered
  getTree: { ask: undefined; answer: VideoTreeNode[] | undefined }
}

export type PrintChannel = 'PrinterModel' | 'PrinterModel2' | 'PrinterModel3' | 'PrinterModel4'

const answered = [
  'GetCookie',
  'SetCookie',
  'ClearCookie',
  'getPrinterList',
  'PrinterModel',
  'PrinterModel2',
  'PrinterModel3',
  'PrinterModel4',
  'uncaughtException',
  'checkForUpdater',
  'getV',
  'downVideo',
  'getVideoVersion',
  'findVideo',
  'downloadVersion',
  'getVideo',
  'walk',
  'getTree'
] as const satisfies readonly (keyof Channels)[]

/** Names that older pages knew. Nothing answers them, and they stay taken. */
const unanswered = [
  'test',
  'messageShow',
  'messageShowConfirm',
  'selectFolder',
  'openDirectory',
  'loadViewContent',
  'removeViewContent',
  'createWindow',
  'sendNotification',
  'initPowerMonitor',
  'getScreen',
  'openSoftware',
  'autoLaunch',
  'setTheme',
  'getTheme',
  'downloadApp',
  'dbOperation',
  'sqlitedbOperation',
  'uploadFile',
  'checkHttpServer',
  'doHttpRequest',
  'doSocketRequest',
  'ipcInvokeMsg',
  'ipcSendSyncMsg',
  'ipcSendMsg',
  'hello'
] as const

export type ChannelName = (typeof answered)[number] | (typeof unanswered)[number]

/** Every channel name of the bridge by its operation. */
export const channelNames = Object.fromEntries(
  [...answered, ...unanswered].map(name => [name, `controller.example.${name}`])
) as { [Name in ChannelName]: `controller.example.${Name}` }

/** The one object that the shell shows to the page. */
export interface Bridge {
  invoke(channel: string, payload?: unknown): Promise<unknown>
}

/** Where the page stands that the shell carries with it: a scheme of its own, and a host that is no server's. */
export const pageScheme = 'qilan'
export const pageHost = 'cashier.localhost'

/** The global name of that object. */
export const bridgeName = 'qlIpc'
