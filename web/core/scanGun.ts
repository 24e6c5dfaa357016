import { jsonText } from './json'
import { access, readHid, readSerial, type CodeHandler, type Reader, type SerialPort } from './scanGunReaders'

export interface ScanGunConfig {
  /** "keyboard": the scanner types into the input that has the focus; nothing is read here. */
  mode: 'keyboard' | 'hid' | 'serial'
  name: string
  baudRate: number
  /** The user has confirmed the mode; until then the scanner counts as not bound. */
  explicit: boolean
  /** A test scan has arrived for this choice. */
  confirmed: boolean
  vendorId: number
  productId: number
}

export interface ScanGunStatus {
  mode: ScanGunConfig['mode']
  connected: boolean
  name: string
  explicit: boolean
  baudRate?: number
}

const storageKey = 'ql-scan-gun'
const keyboardName = '键盘模式'
const defaultBaudRate = 9600
const defaults: ScanGunConfig = {
  mode: 'keyboard',
  name: keyboardName,
  baudRate: defaultBaudRate,
  explicit: false,
  confirmed: false,
  vendorId: 0,
  productId: 0
}

/** The usage pages of bar-code scanners, and two that makers define for themselves. */
const scannerPages = [0x8c, 0xff00, 0xffa0]

/** The workstation's choice, shared by all who log in there. */
export function loadScanGunConfig(): ScanGunConfig {
  const stored = jsonText<Partial<ScanGunConfig>>(localStorage.getItem(storageKey), {})
  if (!stored.mode) return { ...defaults }
  return { ...defaults, ...stored, baudRate: stored.baudRate || defaultBaudRate }
}

/** Confirms a choice. */
export function saveScanGunConfig(changes: Partial<ScanGunConfig>): ScanGunConfig {
  const config = { ...loadScanGunConfig(), ...changes, explicit: true }
  if (config.mode === 'keyboard') Object.assign(config, { name: keyboardName, vendorId: 0, productId: 0 })
  localStorage.setItem(storageKey, JSON.stringify(config))
  return config
}

export function scanGunModeLabel(config?: ScanGunConfig | null): string {
  if (!config?.explicit) return '未确定'
  if (config.mode === 'hid') return 'USB 扫码枪'
  if (config.mode === 'serial') return `串口扫码枪 · ${config.baudRate || defaultBaudRate}`
  return keyboardName
}

export const hidScanGunSupported = () => Boolean(access().hid)
export const serialScanGunSupported = () => Boolean(access().serial)

/** Lets the user choose a USB scanner; stores nothing. */
export async function pickHidScanGun(allDevices = false): Promise<ScanGunConfig> {
  const { hid } = access()
  if (!hid) throw new Error('当前浏览器不能绑定 USB 设备，请用 Chrome 或 Edge')
  const filters = allDevices ? [] : scannerPages.map(usagePage => ({ usagePage }))
  const [device] = await hid.requestDevice({ filters })
  if (!device) throw new Error('没有选到扫码枪。键盘模式的枪不会出现在这个列表里')
  const { vendorId, productId, productName } = device
  const name = productName || `USB扫码枪 ${vendorId.toString(16)}:${productId.toString(16)}`
  return { ...defaults, mode: 'hid', name, vendorId, productId }
}

/** The port that was chosen while this page lives: ports without USB ids can't be told apart later. */
let chosenPort: SerialPort | undefined

/** Lets the user choose a serial port; stores nothing. */
export async function pickSerialScanGun(baudRate: number | string): Promise<ScanGunConfig> {
  const { serial } = access()
  if (!serial) throw new Error('当前浏览器不能绑定串口，请用 Chrome 或 Edge')
  chosenPort = await serial.requestPort()
  const { usbVendorId: vendorId = 0, usbProductId: productId = 0 } = chosenPort.getInfo()
  const rate = Number(baudRate) || defaultBaudRate
  return { ...defaults, mode: 'serial', name: '串口扫码枪', baudRate: rate, vendorId, productId }
}

async function findHid({ vendorId, productId }: ScanGunConfig) {
  const devices = (await access().hid?.getDevices()) ?? []
  return devices.find(device => device.vendorId === vendorId && device.productId === productId)
}

async function findPort({ vendorId, productId }: ScanGunConfig) {
  const ports = (await access().serial?.getPorts()) ?? []
  if (chosenPort && ports.includes(chosenPort)) return chosenPort
  const same = ports.find(port => {
    const { usbVendorId, usbProductId = 0 } = port.getInfo()
    return vendorId && usbVendorId === vendorId && usbProductId === productId
  })
  return same ?? (ports.length === 1 ? ports[0] : undefined)
}

let running: Reader | undefined
let lastTurn: Promise<unknown> = Promise.resolve()

/** Starts and stops follow one another, so that two that overlap leave one reader and no open device behind. */
function inTurn<Result>(job: () => Promise<Result>): Promise<Result> {
  const turn = lastTurn.then(job)
  lastTurn = turn.catch(() => {})
  return turn
}

async function release() {
  const reader = running
  running = undefined
  // a scanner that was unplugged can't be closed, and needn't be
  await reader?.stop().catch(() => {})
}

/** Ends the reading of codes. */
export const stopScanGun = () => inTurn(release)

/** Hands every scanned code to the handler, in place of the one that was there. Never opens a chooser. */
export const startScanGun = (handler: CodeHandler, config = loadScanGunConfig()): Promise<ScanGunStatus> =>
  inTurn(async () => {
    await release()
    const { mode, name } = config
    const explicit = Boolean(config.explicit)
    const baudRate = Number(config.baudRate) || defaultBaudRate
    if (mode === 'hid') {
      const device = await findHid(config)
      if (device) running = await readHid(device, handler)
      return { mode, connected: Boolean(device), name, explicit }
    }
    if (mode === 'serial') {
      const port = await findPort(config)
      if (port) running = await readSerial(port, baudRate, handler)
      return { mode, connected: Boolean(port), name, explicit, baudRate }
    }
    return { mode: 'keyboard', connected: true, name: keyboardName, explicit, baudRate }
  })
