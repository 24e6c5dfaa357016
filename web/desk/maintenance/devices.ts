import { roomDeviceCode } from '../../shared/room/deviceCode'

/** The codes in a room's list of devices. */
export const devicesOf = (codes: string | null | undefined) =>
  roomDeviceCode(codes)
    .split(',')
    .map(code => code.trim())
    .filter(Boolean)
