/** What is used here of the web view's access to USB HID devices and serial ports. */
export interface HidDevice extends EventTarget {
  readonly opened: boolean
  readonly vendorId: number
  readonly productId: number
  readonly productName: string
  open(): Promise<void>
  close(): Promise<void>
}

export interface SerialPort {
  readonly readable: ReadableStream<Uint8Array> | null
  readonly writable: WritableStream<Uint8Array> | null
  getInfo(): { usbVendorId?: number; usbProductId?: number }
  open(options: { baudRate: number }): Promise<void>
  close(): Promise<void>
}

interface DeviceAccess {
  readonly hid?: {
    getDevices(): Promise<HidDevice[]>
    requestDevice(options: { filters: { usagePage: number }[] }): Promise<HidDevice[]>
  }
  readonly serial?: { getPorts(): Promise<SerialPort[]>; requestPort(): Promise<SerialPort> }
}

export const access = () => navigator as DeviceAccess

export type CodeHandler = (code: string) => unknown

export interface Reader {
  stop(): Promise<void>
}

const silenceEndsCode = 80
const shortestCode = 4

/** Makes codes of the characters that a scanner sends: a line's end or a silence ends one. */
function gatherCodes(handler: CodeHandler) {
  let pending = ''
  let silence: ReturnType<typeof setTimeout> | undefined
  const emit = (piece: string) => {
    const code = piece.replace(/\s/g, '')
    // in its own step: a handler that fails must not end the reading
    if (code.length >= shortestCode) queueMicrotask(() => handler(code))
  }
  return {
    add(text: string) {
      const pieces = (pending + text).split(/[\r\n]+/)
      pending = pieces.pop()!
      pieces.forEach(emit)
      clearTimeout(silence)
      silence = setTimeout(() => {
        emit(pending)
        pending = ''
      }, silenceEndsCode)
    },
    discard: () => clearTimeout(silence)
  }
}

export async function readHid(device: HidDevice, handler: CodeHandler): Promise<Reader> {
  if (!device.opened) await device.open()
  const codes = gatherCodes(handler)
  const read = (event: Event) => {
    const { buffer, byteOffset, byteLength } = (event as Event & { data: DataView }).data
    const printable = new Uint8Array(buffer, byteOffset, byteLength).filter(byte => byte >= 32 && byte <= 126)
    codes.add(String.fromCharCode(...printable))
  }
  device.addEventListener('inputreport', read)
  return {
    async stop() {
      codes.discard()
      device.removeEventListener('inputreport', read)
      if (device.opened) await device.close()
    }
  }
}

export async function readSerial(port: SerialPort, baudRate: number, handler: CodeHandler): Promise<Reader> {
  if (!port.readable) await port.open({ baudRate })
  const input = port.readable!.getReader()
  const codes = gatherCodes(handler)
  const decoder = new TextDecoder()
  let stopped = false

  async function read() {
    try {
      for (;;) {
        const { done, value } = await input.read()
        if (done || stopped) return
        codes.add(decoder.decode(value, { stream: true }))
      }
    } catch {
      // the scanner was unplugged; the next start looks for it again
    } finally {
      // a port with a locked stream can't be closed
      input.releaseLock()
    }
  }
  const reading = read()

  return {
    async stop() {
      stopped = true
      codes.discard()
      await input.cancel().catch(() => {})
      await reading
      if (port.readable || port.writable) await port.close()
    }
  }
}
