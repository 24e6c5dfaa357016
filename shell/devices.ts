/*
 * Decides what a page may use and which devices it may reach. Permission checks and requests both
 * go through `mayUse`. When a device is asked for, a select handler opens the chooser, remembers
 * the marks of the picked one and answers with its session id; the device permission handler later
 * compares devices with the remembered marks.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { app, session, type HIDDevice, type SerialPort } from 'electron'
import { isCashierPage, resolveCashier, server } from './cashier'
import { chooseDevice } from './deviceChooser'
import { isSameDevice, marksOf, type DeviceMarks } from './deviceMarks'
import { isPublic } from './publicHost'
import { replaceFile } from './replaceFile'
import { mainWindow } from './window'

/** What the cashier page may use; the platform refuses it everything else, and other pages all of it. */
const allowed = ['hid', 'serial', 'clipboard-sanitized-write', 'fullscreen']
const nearby = ['local-network', 'local-network-access', 'loopback-network']

/**
 * The page's address is judged first, then the permission. With a public server and a cashier that
 * isn't of kind 'url', what `nearby` lists is refused.
 */
function mayUse(permission: string, address = '') {
  const cashier = resolveCashier()
  if (!isCashierPage(cashier, address)) return false
  if (!nearby.includes(permission)) return allowed.includes(permission)
  // only for a server, or a page, that stands in the shop itself
  return !isPublic(server) || (cashier.kind === 'url' && !isPublic(cashier.value))
}

/** Lets the cashier page reach the scan guns that the user chose, in this run or an earlier one. */
export function openDevices() {
  const { defaultSession } = session
  // A check can come without contents, and is then refused; so is one from a frame within the
  // page.
  defaultSession.setPermissionCheckHandler(
    (contents, permission, _origin, { isMainFrame }) =>
      isMainFrame && contents !== null && mayUse(permission, contents.getURL())
  )
  defaultSession.setPermissionRequestHandler((_contents, permission, answer, { isMainFrame, requestingUrl }) =>
    answer(isMainFrame && mayUse(permission, requestingUrl))
  )
  defaultSession.setDevicePermissionHandler(({ deviceType, device }) => {
    const marks = marksOf(deviceType, device)
    return chosenDevices().some(known => isSameDevice(known, marks))
  })

  defaultSession.on('select-hid-device', async (event, { deviceList }, answer) => {
    // Has to run before the first `await`: afterwards the event has already been dealt with, and
    // the user's choice would come too late.
    event.preventDefault()
    const device = await choose(deviceList, ({ name }) => name)
    if (device) remember(marksOf('hid', device))
    answer(device?.deviceId)
  })
  defaultSession.on('select-serial-port', async (event, ports, _contents, answer) => {
    event.preventDefault()
    const port = await choose(ports, ({ displayName, portName }) =>
      displayName ? `${displayName} (${portName})` : portName
    )
    if (port) remember(marksOf('serial', port))
    answer(port?.portId ?? '')
  })
}

/**
 * Gives undefined without a main window, and also for the chooser's -1, since an array has no
 * element there. With three devices, an answer of 1 gives the second.
 */
async function choose<Device extends HIDDevice | SerialPort>(devices: Device[], label: (device: Device) => string) {
  const parent = mainWindow()
  return parent && devices[await chooseDevice(parent, devices.map(label))]
}

const file = () => join(app.getPath('userData'), 'devices.json')

/**
 * Filled at the first need and kept up to date by `remember`, so the file is read at most once in
 * a run.
 */
let chosen: DeviceMarks[] | undefined
const chosenDevices = () => (chosen ??= storedDevices())

/**
 * A file that is absent or can't be parsed counts as no choice so far, and so does JSON that isn't
 * a list.
 */
function storedDevices(): DeviceMarks[] {
  try {
    const stored: unknown = JSON.parse(readFileSync(file(), 'utf8'))
    return Array.isArray(stored) ? stored : []
  } catch {
    return []
  }
}

function remember(device: DeviceMarks) {
  // Entries that count as the same device go first, so choosing a gun again leaves one entry, with
  // its newest marks.
  chosen = [...chosenDevices().filter(known => !isSameDevice(known, device)), device]
  try {
    replaceFile(file(), JSON.stringify(chosen))
  } catch {
    // it then holds until the application ends
  }
}
