/*
 * Stands in for Electron's session: it stores the handlers that the shell registers and calls them
 * when a request, a permission or a device comes up. Each setter replaces the handler before it,
 * and until one is set the field's initial value decides. Permission and device access are settled
 * separately, so a page may be permitted to ask for a device and still be given none.
 */
import { EventEmitter } from 'node:events'
import type { HIDDevice, SerialPort, Session, WebRequest } from 'electron'
import { tell } from './options'

type PictureHandler = Parameters<WebRequest['onBeforeRequest']>[0]
type PermissionHandler = NonNullable<Parameters<Session['setPermissionRequestHandler']>[0]>
type DeviceHandler = NonNullable<Parameters<Session['setDevicePermissionHandler']>[0]>

const hid: Omit<HIDDevice, 'deviceId'>[] = [
  { name: 'USB Keyboard', vendorId: 0x046d, productId: 0xc31c, collections: [] },
  { name: 'Barcode Scanner', vendorId: 0x0c2e, productId: 0x0901, collections: [] }
]
const serial: Omit<SerialPort, 'portId'>[] = [
  { portName: 'COM1' },
  { portName: 'COM3', displayName: 'USB Serial Scanner', vendorId: '1659', productId: '8963' }
]

/** The shell asks for pictures from servers alone. */
class Requests {
  private handler: PictureHandler = null

  onBeforeRequest(_filter: object, handler: PictureHandler) {
    this.handler = handler
  }

  refuses(url: string) {
    // Stays undefined when nobody decided: for a file: address the handler isn't asked at all, and
    // it is the same with no handler set or one that answers only after this method returns.
    let refused: boolean | undefined
    if (/^https?:/.test(url)) this.handler?.({ url } as never, ({ cancel }) => (refused = cancel))
    return refused
  }
}

/** The browser asks the user itself; here a typed "hid" or "serial" plays a page that asks for a device. */
class DeviceSession extends EventEmitter {
  private allowed: DeviceHandler = () => false
  /**
   * Grants everything until the shell sets its own handler, while devices start out denied.
   */
  private permit: PermissionHandler = (_contents, _permission, answer) => answer(true)
  readonly webRequest = new Requests()

  setPermissionCheckHandler() {}

  setPermissionRequestHandler(handler: PermissionHandler) {
    this.permit = handler
  }

  /** Whether the page at an address may have what it asks for. */
  permits(permission: Parameters<PermissionHandler>[1], requestingUrl: string) {
    // The handler has to answer before it returns; a later answer comes too late and counts as a
    // no.
    let permitted = false
    const details = { isMainFrame: true, requestingUrl }
    this.permit({} as never, permission, answer => (permitted = answer), details as never)
    return permitted
  }

  setDevicePermissionHandler(handler: DeviceHandler) {
    this.allowed = handler
  }

  /** Their ids change with each start, as on a real system. */
  askFor(type: 'hid' | 'serial') {
    const devices = (type === 'hid' ? hid : serial).map((device, place) => {
      // In process 4120 the two devices get 4120-0 and 4120-1. The same id goes in under both
      // names, so one mapping serves both lists.
      const id = `${process.pid}-${place}`
      return { ...device, deviceId: id, portId: id }
    })
    const event = { preventDefault() {} }
    // Takes no notice of the id that the listener passes. What gets reported is whatever the
    // device handler allows at that moment, so a choice shows only through that handler.
    const chosen = () => {
      const open = devices.filter(device => this.allowed({ deviceType: type, device } as never))
      tell('devices', open.map(device => ('portName' in device ? device.portName : device.name)).join(', ') || 'none')
    }
    if (type === 'hid') this.emit('select-hid-device', event, { deviceList: devices, frame: null }, chosen)
    else this.emit('select-serial-port', event, devices, {}, chosen)
  }
}

export const session = { defaultSession: new DeviceSession() }
