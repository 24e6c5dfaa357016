import { EventEmitter } from 'node:events'
import type { HIDDevice, SerialPort, Session } from 'electron'
import { tell } from './options'

type DeviceHandler = NonNullable<Parameters<Session['setDevicePermissionHandler']>[0]>

const hid: Omit<HIDDevice, 'deviceId'>[] = [
  { name: 'USB Keyboard', vendorId: 0x046d, productId: 0xc31c, collections: [] },
  { name: 'Barcode Scanner', vendorId: 0x0c2e, productId: 0x0901, collections: [] }
]
const serial: Omit<SerialPort, 'portId'>[] = [
  { portName: 'COM1' },
  { portName: 'COM3', displayName: 'USB Serial Scanner', vendorId: '1659', productId: '8963' }
]

/** The browser asks the user itself; here a typed "hid" or "serial" plays a page that asks for a device. */
class DeviceSession extends EventEmitter {
  private allowed: DeviceHandler = () => false

  setPermissionCheckHandler() {}
  setPermissionRequestHandler() {}

  setDevicePermissionHandler(handler: DeviceHandler) {
    this.allowed = handler
  }

  /** Their ids change with each start, as on a real system. */
  askFor(type: 'hid' | 'serial') {
    const devices = (type === 'hid' ? hid : serial).map((device, place) => {
      const id = `${process.pid}-${place}`
      return { ...device, deviceId: id, portId: id }
    })
    const event = { preventDefault() {} }
    const chosen = () => {
      const open = devices.filter(device => this.allowed({ deviceType: type, origin: 'file://', device } as never))
      tell('devices', open.map(device => ('portName' in device ? device.portName : device.name)).join(', ') || 'none')
    }
    if (type === 'hid') this.emit('select-hid-device', event, { deviceList: devices, frame: null }, chosen)
    else this.emit('select-serial-port', event, devices, {}, chosen)
  }
}

export const session = { defaultSession: new DeviceSession() }
