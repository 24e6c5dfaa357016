// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import * as gun from './scanGun'
import type { HidDevice, SerialPort } from './scanGunReaders'

/**
 * A USB scanner whose reports a test sends itself. `listeners` shows how many readers are
 * attached, and `opened` whether the device was given back.
 */
class Device extends EventTarget implements HidDevice {
  opened = false
  listeners = 0
  vendorId = 1234
  productId = 5678
  productName = ''
  open = vi.fn(async () => {
    // Opening takes 10 ms of the fake clock, which leaves room for a second start or a stop to
    // arrive meanwhile.
    await new Promise(resolve => setTimeout(resolve, 10))
    this.opened = true
  })
  close = vi.fn(async () => void (this.opened = false))
  override addEventListener(...[type, listener]: Parameters<EventTarget['addEventListener']>) {
    this.listeners++
    super.addEventListener(type, listener)
  }
  override removeEventListener(...[type, listener]: Parameters<EventTarget['removeEventListener']>) {
    this.listeners--
    super.removeEventListener(type, listener)
  }
  /** One report of fixed length, filled up with zeros. */
  send(text: string) {
    // The text starts at byte 2 and the view at byte 1, so a reader sees one zero, the text and
    // zeros up to 11 bytes. More than 10 bytes of text would not fit, and `set` would throw.
    const bytes = new Uint8Array(12)
    bytes.set(new TextEncoder().encode(text), 2)
    this.dispatchEvent(Object.assign(new Event('inputreport'), { data: new DataView(bytes.buffer, 1) }))
  }
}

/**
 * A serial port whose `readable` exists from `open` to `close`. Each opening makes a new stream,
 * so a port can be used again after `unplug` has broken the old one.
 */
class Port implements SerialPort {
  readable: ReadableStream<Uint8Array> | null = null
  writable = null
  private input?: ReadableStreamDefaultController<Uint8Array>
  constructor(private readonly ids: ReturnType<SerialPort['getInfo']> = {}) {}
  getInfo = () => this.ids
  open = vi.fn(async (_options: { baudRate: number }) => {
    // `start` runs while the stream is being built, so `input` is ready as soon as `open`
    // resolves; `send` before that would fail.
    this.readable = new ReadableStream({ start: input => void (this.input = input) })
  })
  close = vi.fn(async () => {
    // A reader has to give up its lock on the stream before it closes the port.
    if (this.readable?.locked) throw new TypeError('locked')
    this.readable = null
  })
  send = (...bytes: number[]) => this.input!.enqueue(new Uint8Array(bytes))
  type = (text: string) => this.send(...new TextEncoder().encode(text))
  unplug = () => this.input!.error(new Error('lost'))
}

let codes: string[]
/**
 * It reads `codes` at each call, so it follows the new list that every test gets.
 */
const handler = (code: string) => codes.push(code)
/**
 * The async form also lets pending promises run, which is why `wait(0)` is enough for bytes to
 * travel through a stream.
 */
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const setting = (changes: Partial<gun.ScanGunConfig>) => ({ ...gun.loadScanGunConfig(), ...changes })
const hidSetting = () => setting({ mode: 'hid', vendorId: 1234, productId: 5678 })

/** Time passes while a device opens. */
async function started(config: gun.ScanGunConfig, take: (code: string) => unknown = handler) {
  // Awaiting the start right here would hang: the clock stands still, and the 10 ms of
  // `Device.open` pass only through `wait`.
  const answer = gun.startScanGun(take, config)
  await wait(20)
  return answer
}

/**
 * Choosers answer at once and ignore filters: the USB one returns the whole list, the serial one
 * the first port.
 */
function plug({ devices = [], ports = [] }: { devices?: Device[]; ports?: Port[] }) {
  vi.stubGlobal('navigator', {
    hid: { getDevices: async () => devices, requestDevice: async () => devices },
    serial: { getPorts: async () => ports, requestPort: async () => ports[0] }
  })
}

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  codes = []
})
afterEach(async () => {
  // The running reader belongs to the module and would outlive the test. It is stopped before the
  // navigator and the real clock come back.
  await gun.stopScanGun()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

describe('the setting', () => {
  it('is unconfirmed typing until something is saved', () => {
    // A stored object without a mode is dropped as a whole, so the rate of 1 gives way to 9600.
    for (const text of ['', 'no json', '{"baudRate":1}', 'null']) {
      localStorage.setItem('ql-scan-gun', text)
      expect(gun.loadScanGunConfig()).toMatchObject({ mode: 'keyboard', baudRate: 9600, explicit: false })
    }
    expect(gun.scanGunModeLabel(gun.loadScanGunConfig())).toBe('未确定')
  })

  it('is confirmed by saving, and forgets the device when the scanner types', () => {
    expect(gun.scanGunModeLabel(gun.saveScanGunConfig(hidSetting()))).toBe('USB 扫码枪')
    expect(gun.scanGunModeLabel(gun.saveScanGunConfig({ mode: 'serial', baudRate: 115200 }))).toContain('· 115200')
    // Each save builds on the last one. Typing resets the name and the ids, so 'x' is lost, but
    // the rate of 115200 stays.
    gun.saveScanGunConfig({ mode: 'keyboard', name: 'x' })
    expect(gun.loadScanGunConfig()).toMatchObject({ name: '键盘模式', vendorId: 0, baudRate: 115200, explicit: true })
  })

  it('names a device without a name by its ids, and says why there is none to choose', async () => {
    plug({ devices: [new Device()] })
    // The ids are written in hexadecimal: 1234 is 4d2 and 5678 is 162e.
    expect(await gun.pickHidScanGun()).toMatchObject({ mode: 'hid', name: 'USB扫码枪 4d2:162e', explicit: false })
    // Here the browser offers USB access but nothing is chosen; the empty navigator below has no
    // such access at all. The two cases give different messages.
    plug({})
    await expect(gun.pickHidScanGun()).rejects.toThrow('没有选到扫码枪')
    vi.stubGlobal('navigator', {})
    await expect(gun.pickHidScanGun()).rejects.toThrow('不能绑定 USB 设备')
    await expect(gun.pickSerialScanGun(9600)).rejects.toThrow('不能绑定串口')
  })
})

describe('a USB scanner', () => {
  it('ends a code after 80 ms of silence and drops short ones', async () => {
    const device = new Device()
    plug({ devices: [device] })
    expect(await started(hidSetting())).toMatchObject({ mode: 'hid', connected: true })
    device.send('123')
    await wait(200)
    device.send('ABC ')
    await wait(50)
    // The second report starts the silence anew: 129 ms after the first one there is still no
    // code, and at 130 ms both parts arrive as one. The space and the line break are left out, and
    // the line break doesn't end the code early.
    device.send('123\r\n')
    await wait(79)
    expect(codes).toEqual([])
    await wait(1)
    device.send('6901')
    await wait(200)
    expect(codes).toEqual(['ABC123', '6901'])
  })

  it('has one reader however many starts overlap, and none after a stop', async () => {
    const device = new Device()
    plug({ devices: [device] })
    const first: string[] = []
    // Neither start is awaited, so the second queues behind the first and then releases its
    // reader. Both openings fit into the 50 ms.
    void gun.startScanGun(code => first.push(code), hidSetting())
    void gun.startScanGun(handler, hidSetting())
    await wait(50)
    device.send('ABCD')
    await wait(80)
    expect([first, codes, device.listeners]).toEqual([[], ['ABCD'], 1])

    void gun.startScanGun(handler, hidSetting())
    // The stop waits for the start before it, and so finds a reader to close even though the
    // device was not open yet when it was called.
    void gun.stopScanGun()
    await wait(50)
    expect([device.listeners, device.opened]).toEqual([0, false])
  })

  it('that is gone or busy leaves no reader and holds up no later start', async () => {
    plug({})
    expect(await started(hidSetting())).toMatchObject({ connected: false })
    const device = new Device()
    // This replaces the slow opening for one call, so the rejection needs no time to pass. The
    // next start must still get its turn.
    device.open.mockRejectedValueOnce(new Error('busy'))
    plug({ devices: [device] })
    await expect(gun.startScanGun(handler, hidSetting())).rejects.toThrow('busy')
    expect(await started(hidSetting())).toMatchObject({ connected: true })
    // Changing to typing also closes the USB device that was being read.
    expect(await started(setting({}))).toMatchObject({ mode: 'keyboard', connected: true })
    expect(device.opened).toBe(false)
  })
})

describe('a serial scanner', () => {
  const serial = (changes: Partial<gun.ScanGunConfig> = {}) => setting({ mode: 'serial', ...changes })

  it('ends a code with a line or with silence', async () => {
    const port = new Port()
    plug({ ports: [port] })
    expect(await started(serial({ baudRate: 19200 }))).toMatchObject({ connected: true, baudRate: 19200 })
    expect(port.open).toHaveBeenCalledWith({ baudRate: 19200 })
    // A line end gives the code out at once, without any silence. What follows it, 'WX', waits for
    // the next chunk and becomes 'WXYZ'.
    port.type('ABCD\r\nWX')
    port.type(' YZ\n')
    await wait(0)
    expect(codes).toEqual(['ABCD', 'WXYZ'])
    // Silence ends 'AB', which is too short to count. Had it been kept, 'CDE' would have completed
    // it to 'ABCDE'.
    port.type('AB')
    await wait(100)
    port.type('CDE\r')
    await wait(100)
    const tea = [...new TextEncoder().encode('茶001')]
    // The first character takes three bytes in UTF-8, and the cut falls after the second. Decoding
    // each chunk by itself would spoil it.
    port.send(...tea.slice(0, 2))
    port.send(...tea.slice(2))
    await wait(100)
    expect(codes).toEqual(['ABCD', 'WXYZ', '茶001'])
  })

  it('is closed by a stop, also after it was unplugged', async () => {
    const port = new Port()
    plug({ ports: [port] })
    await started(serial())
    // No line end follows, so the code is still pending when the stop comes, and it must not
    // arrive afterwards.
    port.type('ABCD')
    await wait(0)
    await gun.stopScanGun()
    await wait(100)
    expect([port.readable, codes]).toEqual([null, []])
    await started(serial())
    // The broken stream leaves `readable` set; it becomes null only if the stop still reaches
    // `close`.
    port.unplug()
    await wait(0)
    await gun.stopScanGun()
    expect(port.readable).toBe(null)
  })

  it('is found by what was chosen, by its ids, or as the only one', async () => {
    const [one, other] = [new Port({ usbVendorId: 1, usbProductId: 2 }), new Port({ usbVendorId: 3, usbProductId: 4 })]
    plug({ ports: [one, other] })
    // Without ids, two ports can't be told apart, so none is opened. A single port would have been
    // taken, as in the tests above.
    expect(await started(serial())).toMatchObject({ connected: false })
    await started(serial({ vendorId: 3, productId: 4 }))
    expect(other.readable).not.toBe(null)
    // The chooser returns `one`, and a rate that is no number falls back to 9600.
    expect(await gun.pickSerialScanGun('x')).toMatchObject({
      mode: 'serial',
      vendorId: 1,
      productId: 2,
      baudRate: 9600
    })
    // The ids belong to `other`, but the port chosen on this page goes first. The start also
    // closes `other`, which was being read until now.
    await started(serial({ vendorId: 3, productId: 4 }))
    expect([one.readable === null, other.readable]).toEqual([false, null])
  })
})
